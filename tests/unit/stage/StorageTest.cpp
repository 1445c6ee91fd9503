#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Aids.h"
#include "stage/device/Storage.h"
#include "unit/Logged.h"

namespace fs = std::filesystem;
using stage::Storage;

namespace {

struct StorageTest : testing::Test {
    const OwnFolder folder;
    void SetUp() override { ASSERT_TRUE(Storage::open(folder)); }
    void TearDown() override { Storage::close(); }
};

TEST_F(StorageTest, ValuesSurviveRestartsAndTornLines) {
    const std::string odd = "tab\there, line\nthere, \\back\\n";
    Storage::set("launches", 3);
    Storage::set("launches", -4);
    Storage::set(odd, odd);
    Storage::set("gone", 1);
    Storage::remove("gone");
    for (int restart = 0; restart < 2; ++restart) {
        Storage::open(folder);
        EXPECT_EQ(Storage::getInt("launches"), -4);
        EXPECT_EQ(Storage::getText(odd), odd);
        EXPECT_FALSE(Storage::has("gone"));
        EXPECT_EQ(Storage::getText("launches", "otherwise"), "otherwise"); // a number is no text
        // The app is killed in the middle of a line.
        std::ofstream(folder / "values", std::ios::app) << "i\tlaunches\t99";
    }
}

TEST_F(StorageTest, DocumentsKeepTheirLastGoodCopy) {
    EXPECT_TRUE(Storage::writeDocument("a.xml", "one"));
    EXPECT_TRUE(Storage::writeDocument("a.xml", "two"));
    EXPECT_EQ(Storage::readDocument("a.xml"), "two");
    EXPECT_EQ(Storage::readLastGood("a.xml"), "one");

    EXPECT_TRUE(Storage::writeDocument("b.xml", "other"));
    EXPECT_FALSE(Storage::renameDocument("a.xml", "b.xml"));
    EXPECT_EQ(Storage::readDocument("b.xml"), "other");
    EXPECT_TRUE(Storage::renameDocument("a.xml", "c.xml"));
    EXPECT_FALSE(Storage::hasDocument("a.xml"));
    EXPECT_EQ(Storage::readLastGood("c.xml"), "one");

    // A damaged document must not become the good copy.
    Storage::setAside("c.xml");
    EXPECT_TRUE(Storage::writeDocument("c.xml", "three"));
    EXPECT_EQ(Storage::readLastGood("c.xml"), "one");
    EXPECT_TRUE(logged({"a.xml cannot be renamed to b.xml"}));
}

TEST_F(StorageTest, OnlyOneAppUsesAFolder) {
    const auto opensElsewhere = [this] {
        const pid_t other = fork();
        if (other == 0) _exit(Storage::open(folder) ? 1 : 0);
        int answer = 0;
        waitpid(other, &answer, 0);
        return WEXITSTATUS(answer) == 1;
    };
    EXPECT_FALSE(opensElsewhere());
    Storage::close();
    EXPECT_TRUE(opensElsewhere());
}

TEST_F(StorageTest, ValuesThatCannotBeWrittenAreKeptUntilTheyCan) {
    Storage::set("launches", 3);
    fs::create_directory(folder / "values.new"); // nothing can be written beside them
    EXPECT_TRUE(Storage::open(folder));
    EXPECT_EQ(Storage::getInt("launches"), 3);
    Storage::set("language", "HI");
    EXPECT_TRUE(logged({"values cannot be written"}));

    fs::remove(folder / "values.new");
    Storage::set("launches", 4);
    EXPECT_EQ(Storage::readDocument("values"), "t\tlanguage\tHI\ni\tlaunches\t4\n");
}

TEST_F(StorageTest, ValuesThatCannotBeReadAreNotWrittenOverAndComeBack) {
    Storage::set("child", "Mia");
    Storage::close();
    fs::rename(folder / "values", folder / "kept");
    fs::create_symlink("/proc/self/mem", folder / "values"); // a file whose beginning cannot be read
    EXPECT_TRUE(Storage::open(folder));
    Storage::set("child", "Child 1");
    Storage::set("launches", 1);
    EXPECT_TRUE(fs::is_symlink(folder / "values"));

    fs::remove(folder / "values");
    ASSERT_EQ(mkfifo((folder / "values").c_str(), 0600), 0); // reading it would never end
    EXPECT_TRUE(Storage::open(folder));
    EXPECT_EQ(Storage::getInt("launches"), 1);
    EXPECT_TRUE(logged({"values cannot be read", "values cannot be read"}));

    fs::rename(folder / "kept", folder / "values");
    EXPECT_TRUE(Storage::open(folder));
    EXPECT_EQ(Storage::getText("child"), "Mia");
    EXPECT_EQ(Storage::getInt("launches"), 1);
    EXPECT_FALSE(Storage::hasDocument(Storage::standInOf("values")));
}

TEST_F(StorageTest, AFailedWriteLeavesTheOldDocument) {
    EXPECT_TRUE(Storage::writeDocument("a.xml", "one"));
    fs::create_directory(folder / "a.xml.new"); // nothing can be written beside it
    EXPECT_FALSE(Storage::writeDocument("a.xml", "two"));
    EXPECT_EQ(Storage::readDocument("a.xml"), "one");
    EXPECT_TRUE(logged({"a.xml cannot be written"}));
}

} // namespace
