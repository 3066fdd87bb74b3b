/*
 * Lets HalcyVersionControl load tables from a local content server and compares what it hands
 * over, what it requests and what it keeps in the cache. Serve writes a set of tables together
 * with the list of their sums, and Load runs one pass and turns the outcome into a line such as
 * "Config old1, Mail old1, good". The cache lasts from one Load to the next within a test, so each
 * step builds on those before it.
 */
#include "libs/table_storage/HalcyVersionControl.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "libs/table_storage/FlatTableWriter.h"
#include "platform/scene/TestWait.h"
#include "platform/storage/Folders.h"
#include "practice/content/ContentServer.h"

using Fault = ContentServer::Fault;
using platform::WriteFile;

namespace {

class HalcyVersionControlTest : public testing::Test {
protected:
    // Each table's text is also its sum.
    void Serve(const platform::OrderedMap<std::string, std::string>& tables) {
        // Emptied first, so that a table left out of the new set is gone from the server as well
        // as from the list.
        std::filesystem::remove_all(served);
        for (const auto& [name, text] : tables) WriteFile(served + name + ".tsf", Table(text));
        WriteFile(served + "VersionData.tsf", FlatTableWriter().Add(FlatTableWriter::Dictionary(tables)).File());
    }
    // The length is given because the text has zeros in it; without it the string would end after
    // the first byte. Load cuts these four bytes off again.
    static std::string Table(const std::string& text) { return std::string("\4\0\0\0", 4) + text; }

    // The tables that were handed over, then how it ended.
    std::string Load(bool writeToCache = true) {
        std::string said;
        bool done = false;
        HalcyVersionControl::ProcessRevision(address, writeToCache, {},
                                             {&owner, [&](HalcyByteRegistry& loaded, bool retError) {
                                                  for (const auto& [name, bytes] : loaded.bytesRegistry)
                                                      tables[name] = bytes.substr(4);
                                                  done = true;
                                                  said = retError ? "failed" : "good";
                                              }});
        EXPECT_TRUE(platform::PlayUntil(world, [&] { return done; }));
        std::string all;
        // Empties the member for the next Load, so that no table of an earlier pass can appear in
        // its answer. The map sorts by name, which keeps the order in the text fixed.
        for (const auto& [name, text] : std::exchange(tables, {})) all += name + " " + text + ", ";
        return all + said;
    }

    std::map<std::string, std::string> tables;
    platform::TestWorld world;
    // Members are made in the order in which they stand: the served folder and the server need
    // this one, and the address needs the server.
    platform::TemporaryFolders folders;
    const std::string served = folders.Path() + "/server/AssetTables/KO/";
    ContentServer server{folders.Path() + "/server"};
    std::string address = server.Address() + "/AssetTables/KO";
    const std::string here = platform::CacheFolder() + "/AssetTables/KO/";
    platform::Entity owner;
};

}  // namespace

TEST_F(HalcyVersionControlTest, HandsOverAllTablesAndFetchesOnlyWhatDiffers) {
    Serve({{"Config", "old1"}, {"Mail", "old1"}});
    EXPECT_EQ(Load(false), "Config old1, Mail old1, good");
    EXPECT_TRUE(platform::IsAbsent(here));
    EXPECT_EQ(Load(), "Config old1, Mail old1, good");
    // Sets the count to 0. All sums match the cache now, so a single request is left.
    server.Forget();
    EXPECT_EQ(Load(), "Config old1, Mail old1, good");
    EXPECT_EQ(server.Requests(), 1) << "the list";

    Serve({{"Config", "old1"}, {"Shop", "new1"}});
    EXPECT_EQ(Load(), "Config old1, Shop new1, good");
    // Still counted since Forget: Config has kept its sum and isn't fetched, while Mail, no longer
    // in the list, leaves the cache.
    EXPECT_EQ(server.Requests("Config"), 0);
    EXPECT_TRUE(platform::IsAbsent(here + "Mail.tsf"));
    // A cached file that no longer fits its sum must be noticed and replaced.
    WriteFile(here + "Config.tsf", "cut");
    EXPECT_EQ(Load(), "Config old1, Shop new1, good");
}

TEST_F(HalcyVersionControlTest, LeavesOutWhatDidNotComeAndTellsIt) {
    Serve({{"Config", "old1"}, {"Mail", "old1"}});
    ASSERT_EQ(Load(), "Config old1, Mail old1, good");
    Serve({{"Config", "new1"}, {"Mail", "new1"}});
    // Config is in the cache as old1, yet it is left out and not handed over beside the new Mail,
    // which would mix two revisions.
    for (Fault fault : {Fault::Cut, Fault::Refuse}) {
        server.Misbehave("Config", fault);
        EXPECT_EQ(Load(), "Mail new1, failed");
        server.Forget();
    }
    // This arrives whole and with a good status, so only its content can show that it isn't the
    // table.
    WriteFile(served + "Config.tsf", "<html>Back at noon</html>");
    EXPECT_EQ(Load(), "Mail new1, failed");
    // Without the list the cache is all there is. It still holds the old Mail, so the failed
    // passes before didn't write their new one.
    server.Misbehave("VersionData", Fault::Refuse);
    EXPECT_EQ(Load(), "Config old1, Mail old1, failed") << "the cache is still of one revision";
    std::filesystem::remove_all(here);
    EXPECT_EQ(Load(), "failed");
}
