/*
 * Runs the loading, the language switch, the steps in the game and the converter against a store
 * filled by hand. The fixture gives every loaded table a packed file and a few of them real rows;
 * Load starts Init and turns frames until its listener hears an end. The converter's uploads go to
 * a small HTTP server inside the test. The last test checks the table comparison with tables of
 * its own.
 */
#include "gamedata/loading/Loading.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <filesystem>
#include <map>
#include <thread>

#include "core/GameDataStore.h"
#include "core/GameDefine.h"
#include "core/UILanguageSettingHelper.h"
#include "gamedata/loading/Converter.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/Table.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"

using namespace gamedata;
using Code = GameCoreSetting::eGameCoreErrorCode;
using testing::ElementsAre;

namespace {

struct Listener : platform::Component {
    std::vector<Code> codes;  // each once
    std::string text;

    bool IsDone() const {
        return !codes.empty() &&
               (codes.back() == Code::GameCoreLowDataDone || codes.back() == Code::GameCoreLowData_Error_412);
    }
    // Repeats of the same code in a row are kept as one entry, so the tests don't depend on how
    // many frames a load takes. The text is that of the latest report.
    GameCoreProgress Progress() {
        return {this, [this](Code code, float, std::string_view said) {
                    if (codes.empty() || codes.back() != code) codes.push_back(code);
                    text = said;
                }};
    }
};

// A store with every table that start-up would have fetched, most of them empty.
class LoadingTest : public testing::Test {
protected:
    LoadingTest() {
        GameDefine::LowDataBinaryLoad = true;
        // Tables and the loaded state outlive a single test, so they are emptied before the store
        // is filled.
        GameCoreGroupLowData::Drop();
        for (TableSlot* table : AllTables())
            if (table->schema.use == TableUse::Loaded) GameDataStore::Put(table->schema.PackedFile(), "\x80");
        Put("Locale", R"([{"TID": "Hello", "Text": "안녕"}])");
        Put("Locale_TW", R"([{"TID": "Hello", "Text": "你好"}])");
        Put("Config", R"([{"TID": 7, "ConfigValue_1": "1"}])");
    }
    // Puts back what the whole process shares, including the upload server and country that the
    // converter's test sets.
    ~LoadingTest() override {
        GameDefine::LowDataBinaryLoad = false;
        UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::KR);
        GameCoreGroupLowData::Drop();
        GameDataStore::Clear();
        GameCoreSetting::Drop();
    }
    // Takes the table's name, not the file's, and packs the JSON the way the converter does.
    static void Put(std::string_view name, std::string_view json) {
        const Schema& schema = FindTable(name)->schema;
        GameDataStore::Put(schema.PackedFile(), WritePacked(ReadJson(schema, json)));
    }
    Listener* Load() {
        auto* listener = platform::Object::Create("listener")->Add<Listener>();
        GameCoreGroupLowData::Init(listener->Progress());
        Wait(listener);
        return listener;
    }
    // Frames have to turn for the routine to go on, and the pauses give the workers time. It gives
    // up after 20000 turns, at least 2 seconds, without failing by itself; the checks that follow
    // do that.
    void Wait(Listener* listener) {
        for (int i = 0; i < 20000 && !listener->IsDone(); ++i) {
            world.Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(100));
        }
    }

    platform::TemporaryFolders folders;
    // Declared after the folders, so it is destroyed before they are.
    platform::TestWorld world;
};

TEST_F(LoadingTest, LoadsOnceAndReportsTheEnd) {
    auto* early = platform::Object::Create("early")->Add<Listener>();
    // This load is still waiting for its first frame when Load below calls Init again, so the
    // second listener joins it and both hear the end.
    GameCoreGroupLowData::Init(early->Progress());
    EXPECT_FALSE(GameCoreGroupLowData::IsLoaded());
    EXPECT_THAT(Load()->codes, ElementsAre(Code::GameCoreJson_Load, Code::GameCoreLowDataDone));
    EXPECT_EQ(early->codes.back(), Code::GameCoreLowDataDone);
    EXPECT_NE(Find<ConfigTable>(7), nullptr);
    EXPECT_EQ(GameCoreGroupLowData::GetLocaleByTid("Hello"), "안녕");
    EXPECT_THAT(Load()->codes, ElementsAre(Code::GameCoreLowDataDone)) << "the files are gone, so it loaded nothing";

    const std::string_view before = GameCoreGroupLowData::GetLocaleByTid("Hello");
    UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::TW);
    // Its file is still in the store: the first load ran in Korean and passed over the Taiwanese
    // table without taking its bytes.
    GameCoreGroupLowData::OnLoadCurrentLocaleData();
    EXPECT_EQ(GameCoreGroupLowData::GetLocaleByTid("Hello"), "你好");
    EXPECT_EQ(before, "안녕") << "what is still shown stays readable";

    for (std::string_view damaged : {std::string_view(), std::string_view("\x81\x07", 2)}) {
        // The first load took this file, so each turn puts in a new one: first an empty one, then
        // one that breaks off.
        GameDataStore::Put("Locale_LocaleTable_Binary.json", std::string(damaged));
        UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::KR);
        EXPECT_FALSE(GameCoreGroupLowData::OnLoadCurrentLocaleData());
        // A failed switch leaves the chosen language as it was set, so the test chooses the one
        // whose texts are still there.
        UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage::TW);
        EXPECT_EQ(GameCoreGroupLowData::GetLocaleByTid("Hello"), "你好") << "the old texts stay";
    }
}

TEST_F(LoadingTest, NamesTheTableThatIsMissingOrDamaged) {
    GameDataStore::Put("Config_ConfigTable_Binary.json", "\x81\x07\x92\x07\x05");
    auto* listener = Load();
    EXPECT_EQ(listener->codes.back(), Code::GameCoreLowData_Error_412);
    // Rows are counted from 1 by position; the 7 in the data is the TID and doesn't appear in the
    // text.
    EXPECT_EQ(listener->text, "Config, row 1, ConfigKey: expected a text");
    EXPECT_FALSE(GameCoreGroupLowData::IsLoaded());

    // The failed load has used up the files, so now all are missing. Which table is named depends
    // on the worker that reports first, hence only the end of the text is checked.
    listener = Load();
    EXPECT_EQ(listener->codes.back(), Code::GameCoreLowData_Error_412);
    EXPECT_THAT(listener->text, testing::EndsWith("the file is missing or empty"));
}

TEST_F(LoadingTest, StepsWhilePlayingAreTakenOneByOne) {
    auto* listener = platform::Object::Create("listener")->Add<Listener>();
    GameCoreGroupLowData::StartLowDataLoadUpdateInGame(listener->Progress());
    EXPECT_THAT(listener->codes, ElementsAre(Code::GameCoreLowDataDone));

    // Without this the earlier end would still be the last code, and Wait would return at once.
    listener->codes.clear();
    int steps = 0;
    for (int i = 0; i < 3; ++i) GameCoreGroupLowData::LowDataLoadListInGame().push_back([&] { ++steps; });
    GameCoreGroupLowData::StartLowDataLoadUpdateInGame(listener->Progress());
    // Starting runs no step yet; the first one needs frames to pass.
    EXPECT_EQ(steps, 0);
    Wait(listener);
    EXPECT_EQ(steps, 3);
    // Three reports, one for each step, shrink to a single entry in the listener.
    EXPECT_THAT(listener->codes, ElementsAre(Code::GameCoreLowDataLoading, Code::GameCoreLowDataDone));
}

TEST_F(LoadingTest, ConverterPacksAndSendsWhatItCanAndNamesTheRest) {
    httplib::Server server;
    server.set_keep_alive_max_count(1);  // else its end waits for idle connections
    std::map<std::string, std::string> received;
    // Only this address is answered, so the test also covers how the converter puts country and
    // version together.
    server.Post("/ProjectVOSK_TW/1.2/upload_file.php", [&](const httplib::Request& request, httplib::Response& answer) {
        const auto& file = request.get_file_value("files");
        const std::string name = std::filesystem::path(file.filename).filename().string();
        received[name] = request.get_file_value("os").content + " " + file.content;
        // A single refusal stays below the three in a row that end the sending, so the tables
        // after it still arrive.
        if (name == "Level_LevelTable_Binary.json") answer.status = 500;
    });
    // The port is picked and bound before the thread starts, so the address is known by the time
    // the converter needs it.
    GameCoreSetting::instance()->TableUploadServer =
        "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
    GameCoreSetting::instance()->CountryType = eCountryType::Tw;
    std::thread thread([&] { server.listen_after_bind(); });

    GameDataStore::Clear();
    for (TableSlot* table : AllTables()) GameDataStore::Put(table->schema.JsonFile(), "[]");
    GameDataStore::Put("Config_ConfigTable.json", R"([{"TID": 7, "ConfigValue_1": "1"}])");
    // The text stands where a whole number belongs, so this table fails while packing and is
    // neither written nor sent.
    GameDataStore::Put("Bot_BotTable.json", R"([{"TID": "x"}])");
    auto* listener = platform::Object::Create("listener")->Add<Listener>();
    GameCoreGroupLowData::LowDataConverterLoadUpdateStart("1.2", false, listener->Progress());
    Wait(listener);
    // The server's thread fills the map, so it is stopped and joined before the map is read here.
    server.stop();
    thread.join();

    EXPECT_EQ(listener->codes.back(), Code::GameCoreLowData_Error_412);
    EXPECT_THAT(listener->text, testing::AllOf(testing::StartsWith("Bot, row 1, TID: expected a whole number\n"),
                                               testing::HasSubstr("\nLevel: ")));
    // One line break means exactly two problems, which also rules out the note that sending was
    // given up.
    EXPECT_EQ(std::ranges::count(listener->text, '\n'), 1) << listener->text;
    EXPECT_TRUE(received.contains("Npc_Info_Npc_InfoTable_Binary.json")) << "the rest goes on";
    EXPECT_FALSE(received.contains("Bot_BotTable_Binary.json"));
    EXPECT_EQ(received["Config_ConfigTable_Binary.json"], "android \x81\x07\x95\x07\xc0\x91\x01\xc0\xc0");
    EXPECT_FALSE(std::filesystem::exists(platform::DataFolder() + "/jsonbinary_export/Bot_BotTable_Binary.json"));
}

TEST(TableCheckTest, NamesRowsThatDontAgree) {
    TestTables tables;
    EXPECT_TRUE(GameCoreGroupLowData::TableCheck().empty());
    // Each table breaks one rule. Accessory 2 has no item. Polymorph 3 has three conditions but
    // two skills, and its missing skill 6 is named once though two columns hold it. Both pet
    // skills are missing, and group 9 is named once for two crests.
    tables.Set("Item_AccessoryTable", R"([{"TID": 1}, {"TID": 2}])")
        .Set("Item_Info", R"([{"TID": 1}])")
        .Set("Skill_Info", R"([{"TID": 5}])")
        .Set("Polymorph_StarGradeTable",
             R"([{"TID": 3, "PolymorphConditionType": "1;2;3", "PolymorphApplySklill": "5;6",
                                              "PolymorphBookSklill": 6}])")
        .Set("Pet_StarGradeTable", R"([{"TID": 4, "PassiveSkillID": 8, "PetBookSklill": 7}])")
        .Set("Item_CrestTable", R"([{"TID": 1, "CrestEnchantGroup": 9}, {"TID": 2, "CrestEnchantGroup": 9}])");
    EXPECT_THAT(GameCoreGroupLowData::TableCheck(),
                ElementsAre("Item_AccessoryTable rows without an item: 2",
                            "Polymorph_StarGradeTable rows with unlike numbers of conditions and skills: 3",
                            "skills of polymorphs that don't exist: 6", "skills of pets that don't exist: 8, 7",
                            "enchant groups of crests that don't exist: 9"));
}

}  // namespace
