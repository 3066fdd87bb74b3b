#include "client/model/Login.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <sstream>

#include "client/model/Heard.h"
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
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
#include "client/model/storage/Storage.h"
#include "client/receive/CharacterLogin.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"

namespace {

const std::string kFolder = "client/model/testdata/";

std::string Load(const std::string& path) {
    std::ostringstream all;
    all << std::ifstream(path, std::ios::binary).rdbuf();
    return all.str();
}

projectvosk_messages::ResCharacterLogin RecordedAnswer() {
    const std::string bytes = testing::TempDir() + "login" + std::to_string(getpid());
    const std::string command =
        "protoc --proto_path=protocol/schema --encode=projectvosk_messages.ResCharacterLogin message_character.proto "
        "<" +
        kFolder + "login.txt >" + bytes;
    EXPECT_EQ(std::system(command.c_str()), 0);
    projectvosk_messages::ResCharacterLogin answer;
    answer.Decode(Load(bytes));
    std::remove(bytes.c_str());
    return answer;
}

class LoginTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;

    LoginTest() {
        const char* items = R"([
            {"TID": 101, "ItemKind": 1003, "ItemCategory": 2, "InventoryType": 0, "InventorySortType": 2},
            {"TID": 102, "ItemKind": 7, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 2.5},
            {"TID": 103, "ItemKind": 8, "ItemCategory": 3, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 1},
            {"TID": 201, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 20, "ItemGrade": 2},
            {"TID": 202, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 30, "ItemGrade": 3},
            {"TID": 301, "ItemCategory": 7, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 3},
            {"TID": 401, "ItemCategory": 6, "InventoryType": 1, "InventorySortType": 4, "ItemWeight": 4},
            {"TID": 501, "ItemCategory": 5, "InventoryType": 2, "ItemWeight": 5}])";
        tables.Set("Item_Info", items)
            .Set("Item_Equip", R"([{"TID": 201, "EquipSlotType": 1}, {"TID": 202, "EquipSlotType": 2}])")
            .Set("Item_AccessoryTable", R"([{"TID": 301, "EquipSlotType": 11}])")
            .Set("Item_CrestTable", R"([{"TID": 401, "EquipSlotType": "17"}])")
            .Set("Rune_Info", R"([{"TID": 501, "RuneSlotType": 1}])")
            .Set("Quest_Info", R"([{"TID": 801, "QuestType": 1}, {"TID": 802, "QuestType": 2}])")
            .Set("Pass_Reward", R"([{"TID": 21, "Group": 2, "Order": 5}, {"TID": 22, "Group": 2, "Order": 4}])")
            .Set("Config", R"([{"TID": 90501, "ConfigValue_1": "4"}])")
            .Set("Stage_Dungeon", R"([{"TID": 61}])");
        heard.Answer(ports::LastLoginServerID, [] { return 1; });
    }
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

    void operator()(const char* name, const protocol::Message& record) { Line(name, record.Dump()); }
    template <class Record>
    void operator()(const char* name, const RecordList<Record>& list) {
        for (const auto& record : list) (*this)(name, *record);
    }
    template <class Value>
    void operator()(const char* name, const std::vector<Value>& list) {
        std::ostringstream line;
        for (const auto& value : list) line << value << ' ';
        Line(name, line.str());
    }
    void operator()(const char* name, const InventorySortList& order) {
        std::ostringstream line;
        for (const auto& entry : order) line << entry.tid << '/' << entry.gsn << ' ';
        Line(name, line.str());
    }
    void operator()(const char* name, double value) {
        std::ostringstream line;
        line << value;
        Line(name, line.str());
    }
    void operator()(const char* name, const std::string& value) { Line(name, value); }

private:
    void Line(const char* name, std::string_view value) {
        if (last != name) text.append(last.empty() ? "" : "\n").append(last = name).append("\n");
        text.append("  ").append(value).append("\n");
    }
    std::string last;
};

std::string Describe() {
    using namespace NetData;
    Description say;
    say("character", GetCharInfo());
    say("slots", GetCharSlotInfo());
    say("skills", GetSkillInfos());
    say("trait preset", m_CurrentSkillTraitPresetIdx);
    say("extra trait points", m_TotalExtraSkillTraitPoint);
    for (uint32_t preset : {0, 1})
        for (const auto& [trait, points] : GetSkillTraitDataDic(preset))
            say("traits", std::to_string(preset) + ": " + std::to_string(trait) + " " + std::to_string(points));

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
    say("polymorphs", GetPolymorphDatas());
    say("pets", GetPetDatas());
    say("polymorph now", *GetPolymorphDataByPresetIndex(m_PresetIndex));
    say("pet now", *GetPetItemByPresetIndex(m_PresetIndex));
    say("soul slots", GetSoulSlotInfos());
    say("soul presets", std::vector<uint32_t>{polymorphSoulPresetIdx, petSoulPresetIdx});

    say("friends", GetFriendDataMsgs());
    say("friendships asked for", GetFriendReadyDataMsgs());
    say("watched", GetAlertInfos());
    say("account's mail", GetAccountMailInfos());
    say("mail", GetMailInfos());
    say("notes", GetNoteInfos());
    say("macros", GetDicChatMacroInfo());
    say("blocked", GetDicChatBlockUserInfo());
    say("guild", GetGuildData());
    say("guild members", GetGuildMemberDatas());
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
    say("last pass reward", GetEventServerPassRewardTid(2, 0));
    say("bought", *GetShopBuyData(41));
    say("listings", GetTradeMarketInfos());
    say("market purchases", GetTradeMarketBuyHistoryInfos());
    say("market sales", GetTradeMarketCalculateHistoryInfos());
    say("bookmarks", *bookMarkTidList);
    say("bought by itself", GetNpcShopItemAutoSetting(3, 101)->cnt);
    say("cool-downs",
        double(GameCoreManager::instance()->HasCoolTime(51) + GameCoreManager::instance()->HasCoolTime(52)));
    return say.text;
}

}  // namespace

TEST_F(LoginTest, TheRecordedAnswerBecomesTheWholeCharacter) {
    const auto answer = RecordedAnswer();
    ServerTime::InitServerTime(answer.ServerTime);
    heard.Event(NetData::InventoryChangeEvent).Event(NetData::GoodsChangeEvent).Event(NetData::GuildChangeEvent);
    RecvHandler::SetCharacterLoginData(answer);

    const std::string now = Describe();
    if (now != Load(kFolder + "character.txt")) {
        const std::string file = testing::TempDir() + "character.txt";
        std::ofstream(file) << now;
        ADD_FAILURE() << "compare " << kFolder << "character.txt with " << file;
    }

    // The change that hundreds of records make is told once.
    world.Frame();
    EXPECT_EQ(heard.Take().size(), 3u);
}
