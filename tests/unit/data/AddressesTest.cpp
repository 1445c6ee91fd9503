// The app ships without outside addresses, and the tests' own list fills each of them.
#include <gtest/gtest.h>

#include "data/Addresses.h"
#include "data/XMLParser.h"
#include "stage/device/Device.h"
#include "stage/device/Resources.h"
#include "unit/Logged.h"

using namespace abacoro;
using namespace stage;

TEST(AddressesTest, AllAreEmptyUntilAFileFillsThem) {
    ASSERT_TRUE(Resources::open());
    const XmlDocument own = XMLParser::ParseXML("DataFiles/Addresses", XMLParser::FileLocation::ApplicationResource);
    ASSERT_TRUE(own && own->document_element().first_child());
    for (const pugi::xml_node entry : own->document_element()) {
        const std::string name = entry.attribute("name").value();
        Device::setFact("addresses", "");
        EXPECT_EQ(address(name), "") << name;
        Device::setFact("addresses", "tests/resources/Addresses.xml");
        EXPECT_NE(address(name).find("example.org"), std::string::npos) << name;
    }
    Device::setFact("addresses", "there is none");
    EXPECT_EQ(address("shop"), "");
    EXPECT_TRUE(logged({"there is none"}));
    Device::setFact("addresses", "");
}
