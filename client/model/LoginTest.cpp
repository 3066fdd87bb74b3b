/*
 * Tests the way from a login answer to the model and on to the events that later changes cause. A
 * recorded answer is kept as text, encoded by protoc, decoded by the program's own classes and
 * handed to RecvHandler; Describe then reads the whole model back as one text, which has to equal
 * a stored one. Another test gives a nearly empty answer, and the last makes single changes and
 * compares the lines that Heard has noted. The fixture gives each test its own folders, world and
 * tables, and drops the model afterwards, since that is shared by the whole process.
 */
#include "client/model/Login.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "client/model/Heard.h"
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/character/Skills.h"
#include "client/model/collections/Collections.h"
#include "client/model/collections/Relics.h"
#include "client/model/collections/SummonBook.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/contents/GameOptions.h"
#include "client/model/contents/MemoryPositions.h"
#include "client/model/contents/Quests.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/creatures/Souls.h"
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/guild/Union.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/items/MakingLimits.h"
#include "client/model/market/Market.h"
#include "client/model/presets/Presets.h"
#include "client/model/presets/QuickSlots.h"
#include "client/model/pvp/PvpRecords.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/NpcShopSettings.h"
#include "client/model/shop/Passes.h"
#include "client/model/social/Chat.h"
#include "client/model/social/Friends.h"
#include "client/model/social/Mail.h"
#include "client/model/social/Party.h"
#include "client/model/storage/Storage.h"
#include "client/receive/CharacterLogin.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"

namespace {

// Relative, like the schema's path in RecordedAnswer, so the tests have to run in the folder that
// contains both client and protocol.
const std::string kFolder = "client/model/testdata/";

// A file that can't be opened gives an empty string and no error, so a lost character.txt shows up
// as a difference in the comparison.
std::string Load(const std::string& path) {
    std::ostringstream all;
    all << std::ifstream(path, std::ios::binary).rdbuf();
    return all.str();
}

// Builds the answer from login.txt. It needs protoc on the search path, and a shell, since the
// command redirects input and output.
projectvosk_messages::ResCharacterLogin RecordedAnswer() {
    const std::string text = Load(kFolder + "login.txt");
    const auto& type = projectvosk_messages::ResCharacterLogin::descriptor;
    // Every field of the message has to be in login.txt, at the start of a line and not on the
    // very first one, because the search includes the line break before the name. A field added to
    // the protocol fails here by name until it is recorded too, and all that are missing are named
    // in one run.
    for (int i = 0; i < type.count; ++i)
        EXPECT_NE(text.find("\n" + std::string(type.fields[i].name)), text.npos)
            << type.fields[i].name << " is missing";

    // The process number keeps tests that run at the same time from writing to the same file.
    const std::string bytes = testing::TempDir() + "login" + std::to_string(getpid());
    const std::string command =
        "protoc --proto_path=protocol/schema --encode=projectvosk_messages.ResCharacterLogin message_character.proto "
        "<" +
        kFolder + "login.txt >" + bytes;
    // EXPECT and not ASSERT, because gtest allows fatal checks only in functions that return
    // nothing. After a failure the test goes on with whatever was written.
    EXPECT_EQ(std::system(command.c_str()), 0);
    projectvosk_messages::ResCharacterLogin answer;
    answer.Decode(Load(bytes));
    std::remove(bytes.c_str());
    return answer;
}

// The destructor's body runs before any member goes, so the model is dropped while world and
// tables are still there. Heard is declared last and goes first.
class LoginTest : public testing::Test {
protected:
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;

    LoginTest() {
        // The Tids are the ones that the tests use: 102 is gained and spent, 201 is the item of
        // equipment 9001, and 301 that of accessory 9102. A row changed here can change the
        // weight, the slots and the order of items in character.txt.
        const char* items = R"([
            {"TID": 101, "ItemKind": 1003, "ItemCategory": 2, "InventoryType": 0, "InventorySortType": 2},
            {"TID": 102, "ItemKind": 7, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 2.5},
            {"TID": 103, "ItemKind": 8, "ItemCategory": 3, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 1},
            {"TID": 201, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 20, "ItemGrade": 2},
            {"TID": 202, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 30, "ItemGrade": 3},
            {"TID": 301, "ItemCategory": 7, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 3},
            {"TID": 401, "ItemCategory": 6, "InventoryType": 1, "InventorySortType": 4, "ItemWeight": 4},
            {"TID": 501, "ItemCategory": 5, "InventoryType": 2, "ItemWeight": 5}])";
        // Things that can be worn need a second row for their slot: 201 and 202 as equipment, 301
        // as an accessory, 401 as a crest and 501 as a rune. Shops 41 and 42 have different
        // BuyLimitTypes, and Describe reads the one by account and the other by character.
        tables.Set("Item_Info", items)
            .Set("Item_Equip", R"([{"TID": 201, "EquipSlotType": 1}, {"TID": 202, "EquipSlotType": 2}])")
            .Set("Item_AccessoryTable", R"([{"TID": 301, "EquipSlotType": 11}])")
            .Set("Item_CrestTable", R"([{"TID": 401, "EquipSlotType": "17"}])")
            .Set("Rune_Info", R"([{"TID": 501, "RuneSlotType": 1}])")
            .Set("Quest_Info", R"([{"TID": 801, "QuestType": 1}, {"TID": 802, "QuestType": 2}])")
            .Set("Pass_Reward", R"([{"TID": 21, "Group": 2, "Order": 5}, {"TID": 22, "Group": 2, "Order": 4}])")
            .Set("Config", R"([{"TID": 90501, "ConfigValue_1": "4"}, {"TID": 2401, "ConfigValue_1": "3600"},
                               {"TID": 2411, "ConfigValue_1": "7200"}])")
            .Set("Shop_Info",
                 R"([{"TID": 41, "BuyLimitType": 1, "BuyLimitCount": 999}, {"TID": 42, "BuyLimitType": 3}])")
            .Set("Shop_ProductList", R"([{"TID": 1, "Group": 41}, {"TID": 2, "Group": 42}])")
            .Set("Stage_Dungeon", R"([{"TID": 61}])");
        // Answer and not Port, so that these calls leave no lines among the events that a test
        // compares.
        heard.Answer(ports::LastLoginServerID, [] { return 1; });
        heard.Answer(ports::RecentAccountId, [] { return uint64_t(700); });
    }
    // The model and both sort sets outlive the fixture; without this the next test would begin
    // with the character of this one.
    ~LoginTest() {
        NetData::InventorySortDataSet::CharLogout();
        NetData::StorageSortDataSet::CharLogout();
        NetData::DestroyGameObject();
    }
};

// The whole character as text: a line for each record, below the name of its container.
class Description {
public:
    std::string text;

    // The overloads choose the form by type. A record is one line, its dump.
    void operator()(const char* name, const protocol::Message& record) { Line(name, record.Dump()); }
    // One line for each record. An empty list leaves no trace, not even its name.
    template <class Record>
    void operator()(const char* name, const RecordList<Record>& list) {
        for (const auto& record : list) (*this)(name, *record);
    }
    // All values on one line. Unlike a list of records, an empty vector still shows its name, with
    // a blank entry below it.
    template <class Value>
    void operator()(const char* name, const std::vector<Value>& list) {
        std::ostringstream line;
        for (const auto& value : list) line << value << ' ';
        Line(name, line.str());
    }
    // Each entry as tid/gsn, in the order of the list, so equipment 9001 would show as 201/9001.
    void operator()(const char* name, const InventorySortList& order) {
        std::ostringstream line;
        for (const auto& entry : order) line << entry.tid << '/' << entry.gsn << ' ';
        Line(name, line.str());
    }
    // Whole numbers come here too, by conversion. The stream keeps six significant digits, so
    // 1234567 would be written as 1.23457e+06; where every digit counts, pass a text made with
    // std::to_string.
    void operator()(const char* name, double value) {
        std::ostringstream line;
        line << value;
        Line(name, line.str());
    }
    void operator()(const char* name, const std::string& value) { Line(name, value); }

private:
    // Calls in a row with the same name share one heading, which is how the three calls for "soul
    // presets" become one block. An empty line parts the blocks, except before the first. The test
    // for that has to see last before the new name is assigned, which holds since C++17 evaluates
    // chained calls from left to right.
    void Line(const char* name, std::string_view value) {
        if (last != name) text.append(last.empty() ? "" : "\n").append(last = name).append("\n");
        text.append("  ").append(value).append("\n");
    }
    std::string last;
};

// Reads the model through the functions that the rest of the program uses. Names and order are
// part of the expected text, so renaming, moving or adding a line here means a change to
// character.txt as well.
std::string Describe() {
    using namespace NetData;
    Description say;
    say("character", GetCharInfo());
    say("slots", GetCharSlotInfo());
    say("skills", GetSkillInfos());
    say("trait preset", m_CurrentSkillTraitPresetIdx);
    say("extra trait points", m_TotalExtraSkillTraitPoint);
    // Only the presets 0 and 1 are looked at; traits recorded under another index wouldn't appear.
    for (uint32_t preset : {0, 1})
        for (const auto& [trait, points] : GetSkillTraitDataDic(preset))
            say("traits", std::to_string(preset) + ": " + std::to_string(trait) + " " + std::to_string(points));
    for (const auto& slot : GetRestorationData().GetRestoreExpList())
        say("lost experience", std::to_string(slot.slotNum) + ": " + std::to_string(slot.loseExp));
    for (const auto& slot : GetRestorationData().GetRestoreItemList())
        say("lost equipment", std::to_string(slot.slotNum) + ": " + std::to_string(slot.gsn));
    // Free and paid restorations as one sum, so the text doesn't tell which of the two a change
    // comes from.
    say("restorations today", GetRestorationData().freeUsedExpCount + GetRestorationData().cashUsedExpCount);

    say("equipment", GetEquipmentInfos());
    say("accessories", GetAccessoryInfos());
    say("accessory slots", GetAccessorySlotInfo());
    say("crests", GetCrestInfos());
    say("runes", GetRuneInfoList());
    say("items", GetItemDatas());
    say("unique items", GetUniqueItemInfos());
    say("storage", GetStorageInfos());
    say("weight", InventoryWeight());
    say("used slots", GetNormalInvenSlotDataCount());
    say("order of items", InventorySortDataSet::GetSortData(eInvenMenuType::Normal));
    say("order of runes", InventorySortDataSet::GetSortData(eInvenMenuType::Rune));
    say("order of storage", StorageSortDataSet::GetSortData());
    say("makings", GetMakeItemLimitCount(1, 81));

    say("preset", m_PresetIndex);
    say("worn", GetEquipPresetInfos());
    say("quick slots", GetSortQuickSlotList());
    say("healing potions", double(GetCurrentSettingHpPotion()->cnt));
    say("preset names", std::string(GetPresetName(ePresetType::PresetType_Trait, 78)));
    say("preset names", std::string(GetPresetName(ePresetType::PresetType_PolymorphSoul, 80)));
    say("polymorphs", GetPolymorphDatas());
    say("pets", GetPetDatas());
    // The preset index was set by TakePresets, so this line also shows that creatures and presets
    // fit together. The result is read without a test for null: login.txt has to contain a
    // polymorph for the current preset, and likewise a pet.
    say("polymorph now", *GetPolymorphDataByPresetIndex(m_PresetIndex));
    say("pet now", *GetPetItemByPresetIndex(m_PresetIndex));
    say("soul slots", GetSoulSlotInfos());
    say("soul presets", std::vector<uint32_t>{polymorphSoulPresetIdx, petSoulPresetIdx});
    say("soul presets", GetSoulPresetInfosByGsn(eSoulSlotType::SoulSlotType_Polymorph, 85));
    say("soul presets", GetSoulPresetInfosByGsn(eSoulSlotType::SoulSlotType_Pet, 95));

    say("friends", GetFriendDataMsgs());
    say("friends counted", GetFriendCountInfoDataMsgData());
    say("friendships asked for", GetFriendReadyDataMsgs());
    say("watched", GetAlertInfos());
    say("account's mail", GetAccountMailInfos());
    say("mail", GetMailInfos());
    say("notes", GetNoteInfos());
    say("notes today", GetNoteLimitData());
    say("macros", GetDicChatMacroInfo());
    say("blocked", GetDicChatBlockUserInfo());
    say("guild", GetGuildData());
    say("guild members", GetGuildMemberDatas());
    say("guilds watched", GetGuildAlertDatas());
    say("guild attendance", GetGuildAttendanceData());
    say("guild attendance", GetGuildAttendanceCntData());
    say("guild places", GetGuildMemoryPositionDatas());
    say("guild dungeons", GetGuildRaidInfoList());
    say("guilds asked", GetGuildRequireInfoListForCharacters());
    say("guilds that ask", GetGuildInvitationInfoListForCharacters());
    say("union", *GetUnionMainInfo());
    say("union members", GetUnionMemberInfos());

    say("main quests", GetQuestNormalInfos(eQuestType::Main));
    say("side quests", GetQuestNormalInfos(eQuestType::Sub));
    say("places", GetMemoryPositionDatas());
    say("dungeon rewards", GetDungeonLimitRewardInfos(61, 0, false));
    say("dungeon times", GetDungeonTimeInfos());
    say("tower floors", GetTowerProofInfos());
    say("endless tower", GetTowerInfinityInfos());
    say("options", GetGameOptionInfos());
    say("cities", GetWeeklyCityExpInfo());
    say("cities last week", GetPrevWeeklyCityExpInfo());
    say("saved texts", *strClientDataOption);
    say("saved texts", *strClientDataSellShop);
    say("saved texts", *strClientDataStorage);

    say("fights", GetPvpData().info);
    say("fights", GetPvpData().pvpRecordInfoes);
    say("item collections", GetItemCollectionInfos(71));
    say("summon book", GetSummonBookInfosByTid(601));
    say("collections", GetPolymorphCollection());
    say("collections", GetPetCollection());
    say("relics", GetPrayRelicInfos());
    say("relics offered", GetSelectRelicList());
    say("check-ins", GetAccountAttendanceDatas());
    // The numbers here and in the next lines are keys of records in login.txt. They have to stay
    // in step with it, because the results are used without a test for null.
    say("passes", *GetServerPassInfoData(657));
    say("passes", *GetServerPassInfoData(659));
    say("last pass reward", GetEventServerPassRewardTid(2, 0));
    say("bought", *GetShopBuyData(41));
    say("bought", *GetShopBuyData(42));
    say("bought within limits", *GetShopBuylimitData(41, BuyLimitType::Account)->info);
    say("bought within limits", *GetShopBuylimitData(42, BuyLimitType::Character)->info);
    say("listings", GetTradeMarketInfos());
    say("market purchases", GetTradeMarketBuyHistoryInfos());
    say("market sales", GetTradeMarketCalculateHistoryInfos());
    say("bookmarks", *bookMarkTidList);
    say("bought by itself", GetNpcShopItemAutoSetting(3, 101)->cnt);
    // Adds two answers: 2 when both cool-downs are held, 1 when one of them got lost.
    say("cool-downs",
        double(GameCoreManager::instance()->HasCoolTime(51) + GameCoreManager::instance()->HasCoolTime(52)));
    return say.text;
}

// What the server would send of a record after a change.
template <class Record, class Change>
protocol::Shared<Record> Changed(const Record* held, Change change) {
    // Works on a copy, so the held record stays as it is until the model takes over the new one
    // and can still compare the two. The held record must exist. A change that does nothing is
    // allowed: the same content is then sent again, as in the cases of the relic and the listing.
    auto record = protocol::New<Record>();
    *record = *held;
    change(*record);
    return record;
}

}  // namespace

TEST_F(LoginTest, TheRecordedAnswerBecomesTheWholeCharacter) {
    const auto answer = RecordedAnswer();
    // The clock has to be set before the answer is taken over, since cool-downs sent as a duration
    // count from the server's present time.
    ServerTime::InitServerTime(answer.ServerTime);
    // Listening starts before the login, so that the changes made by it are heard.
    heard.Event(NetData::InventoryChangeEvent).Event(NetData::GoodsChangeEvent).Event(NetData::GuildChangeEvent);
    RecvHandler::SetCharacterLoginData(answer);

    const std::string now = Describe();
    // Comparing whole texts in gtest's output would be hard to read, so the new text is written to
    // a file for a diff. When the difference is intended, that file becomes the new character.txt.
    if (now != Load(kFolder + "character.txt")) {
        const std::string file = testing::TempDir() + "character.txt";
        std::ofstream(file) << now;
        ADD_FAILURE() << "compare " << kFolder << "character.txt with " << file;
    }

    // The change that hundreds of records make is told once.
    world.Frame();
    // Three events are listened to, and only the number of lines is compared, not their order.
    EXPECT_EQ(heard.Take().size(), 3u);
}

TEST_F(LoginTest, WhatTheAnswerLeavesOutStopsNothing) {
    // All other fields stay as they are in a new message, with empty lists and no character, guild
    // or presets. If a step on the way threw or gave up, relic 5 would never arrive.
    projectvosk_messages::ResCharacterLogin answer;
    protocol::Add(answer.listPrayRelicInfo).relicid = 5;  // the last to be taken over
    RecvHandler::SetCharacterLoginData(answer);
    EXPECT_TRUE(NetData::HaveRelicInfo(5));
}

TEST_F(LoginTest, EveryLaterChangeIsToldOnce) {
    using namespace NetData;
    const auto answer = RecordedAnswer();
    ServerTime::InitServerTime(answer.ServerTime);
    RecvHandler::SetCharacterLoginData(answer);
    // Lets the events that the login has left for the next frame go out before anyone listens, so
    // that the first case doesn't hear them.
    world.Frame();
    // All of these are heard in every case, so a case fails not only when its event is missing but
    // also when another one is told needlessly.
    heard.Event(InventoryChangeEvent).Event(GoodsChangeEvent).Event(GuildChangeEvent).Event(PartyChangeEvent);
    heard.Event(events::ItemUpdate).Event(events::EquipmentUpdate).Event(events::UniqueItemUpdate);
    heard.Event(events::PetUpdate).Event(events::PolymorphUpdate).Event(events::SkillUpdateByRedDot);
    heard.Event(events::MailUpdate).Event(events::RelicUpdate).Event(events::PresetEvent);
    heard.Event(events::ExchangeMarketAddOrUpdateByRedDot).Event(events::TowerInfinityInfoUpdateByRedDot);

    // The change is a plain function pointer, so its lambda can't capture anything and works on
    // the shared model. The cases run in this order on the same character, and each finds what
    // those before it have left. The lines in told have to match in number and order.
    const struct {
        const char* what;
        void (*change)();
        std::vector<std::string> told;
    } cases[] = {
        {"an item gained and spent",
         [] {
             // Two changes give four lines: ItemUpdate comes with each of them, while the two
             // general events are collected and come once, in the frame that follows.
             AddItemData(102, 5, true);
             SubtractItemData(102, 1);
         },
         {"ItemUpdate 102", "ItemUpdate 102", "GoodsChangeEvent", "InventoryChangeEvent"}},
        {"equipment enchanted",
         [] { AddEquipmentInfo(Changed(GetEquipmentInfo(9001), [](auto& item) { ++item.EnchantGrade; }), true); },
         {"EquipmentUpdate 9001 201", "InventoryChangeEvent"}},
        {"an accessory lost", [] { DeleteAccessoryInfo(9102); }, {"EquipmentUpdate 9102 301"}},
        {"a box used", [] { DeleteUniqueItemInfo(118); }, {"UniqueItemUpdate 118"}},
        {"a pet evolved",
         [] { AddPetInfo(Changed(GetPetData(9501), [](auto& pet) { ++pet.Grade; }), true); },
         {"PetUpdate 9501"}},
        {"a polymorph locked", [] { SetPolymorphLock(9402, true); }, {"PolymorphUpdate 9402"}},
        {"a skill improved",
         [] { AddSkillInfo(Changed(GetSkillInfo(132), [](auto& skill) { ++skill.SkillLevel; })); },
         {"SkillUpdateByRedDot 1 132 1"}},
        {"a mail come",
         [] { AddCharacterMailInfo(Changed(GetMailInfo(465), [](auto& mail) { mail.MailGsn = 1; })); },
         {"MailUpdate 1"}},
        {"a relic locked",
         [] { AddPrayRelicInfo(Changed(GetPrayRelicInfo(662), [](auto&) {}), true); },
         {"RelicUpdate 662"}},
        {"a preset named", [] { AddPresetNameInfo(ePresetType::PresetType_Crest, 1, "Boss"); }, {"PresetEvent 5"}},
        {"a listing sold",
         [] { AddTradeMarketInfo(Changed(GetTradeMarketInfo(250), [](auto&) {})); },
         {"ExchangeMarketAddOrUpdateByRedDot 1 250"}},
        {"a floor climbed",
         [] { AddTowerInfinityInfo(protocol::New<TowerInfinityData>()); },
         {"TowerInfinityInfoUpdateByRedDot 0"}},
        {"two guilds gone from the union",
         [] {
             // Two members go, but the guild's change is told a single time, again because it
             // waits for the frame.
             RemoveUnionMemberInfo(424);
             RemoveUnionMemberInfo(436);
         },
         {"GuildChangeEvent"}},
        {"a party joined", [] { OnEnterParty(protocol::New<PartyData>()); }, {"PartyChangeEvent"}},
    };
    for (const auto& [what, change, told] : cases) {
        // Drops what is left from before, so that each case is compared with its own lines only.
        heard.Take();
        change();
        // Without a frame the collected events, such as InventoryChangeEvent, would be missing
        // from the lines.
        world.Frame();
        EXPECT_EQ(heard.Take(), told) << what;
    }
}
