#include "data/DataEncryptor.h"
#include "unit/data/DataTest.h"

namespace {

struct CipherTest : DataTest {
    const std::string builtIn = std::exchange(DataEncryptor::key, "01234567890123456789012345678901");
    ~CipherTest() override { DataEncryptor::key = builtIn; }
};

TEST_F(CipherTest, TextsComeBack) {
    // As `openssl enc -aes-256-ecb -a` writes it.
    EXPECT_EQ(DataEncryptor::Encrypt("<Child>Zoë</Child>"), "13SJLqsBlF3tlRJ7y7hRdjsMoh4MWKNwUwKTtmWgspc=");
    for (std::string text; text.size() < 40; text += 'a') {
        EXPECT_EQ(DataEncryptor::Decrypt(DataEncryptor::Encrypt(text)), text);
        EXPECT_EQ(DataEncryptor::DecryptBase64(DataEncryptor::EncryptBase64(text)), text);
    }
    for (const char* other : {"<Child/>", "abc", "a=bc", "===="}) {
        EXPECT_EQ(DataEncryptor::Decrypt(other), other);
        EXPECT_TRUE(logged({"Base64"})) << other;
    }
}

TEST_F(CipherTest, ADocumentNeedsItsKey) {
    const auto read = [] { return XMLParser::ParseXML("secret", XMLParser::FileLocation::PersistantResource, true); };
    start();
    ASSERT_TRUE(XMLParser::SaveXML(*GameDataManager::StudentData, "secret", true, true));
    EXPECT_EQ(file("secret").find("Prefference"), std::string::npos);
    EXPECT_TRUE(read() && read()->select_node("//Prefference"));
    DataEncryptor::key.back() = '7';
    EXPECT_FALSE(read());
    DataEncryptor::key.clear();
    EXPECT_FALSE(XMLParser::SaveXML(*GameDataManager::StudentData, "secret", true, true));
    EXPECT_TRUE(logged({"secret", "no key"}));
}

} // namespace
