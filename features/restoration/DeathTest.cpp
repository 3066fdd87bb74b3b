/*
 * Checks how TakeLosses turns a death notice into the data of the death panel and brings NetData
 * up to date on the way. Each test fills a NotiDeathPenalty, hands it over and looks at the
 * returned DeathPanelData, and where the model matters at NetData too. The fixture sets up small
 * tables and the points held before the death, and its destructor tears the shared game state down
 * so that the next test does not inherit it.
 */
#include "features/restoration/Death.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "gamedata/table/TestTables.h"
#include "protocol/enum.h"

using namespace projectvosk_messages;
using projectvosk_enum::eActorType;

namespace {

struct DeathTest : testing::Test {
    DeathTest() {
        tables.Set("Locale", R"([{"TID": "Wolf", "Text": "Grey wolf"}])");
        tables.Set("Monster", R"([{"TID": 5, "Name": "Wolf"}])");
        tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}])");
        tables.Set("Item_Equip", R"([{"TID": 1, "EquipSlotType": 1}])");
        NetData::SetCharInfoExp(100);
        NetData::SetCharInfoHunterPoint(10);
    }
    ~DeathTest() { NetData::DestroyGameObject(); }
    gamedata::TestTables tables;
};

}  // namespace

TEST_F(DeathTest, LosesWhatIsGoneAndNeverLessThanNothing) {
    NotiDeathPenalty notice;
    notice.Exp = 70;
    notice.HunterPoint = 12;  // a kill counted meanwhile
    notice.KillerActorType = uint64_t(eActorType::Monster);
    notice.KillerTid = 5;
    DeathPanelData death = TakeLosses(notice);
    // The notice carries what is left, not what was taken: 100 before and 70 now make a loss of
    // 30.
    EXPECT_EQ(death.lostExp, 30);
    // The points rose from 10 to 12, and a gain counts as a loss of 0.
    EXPECT_EQ(death.lostHunterPoint, 0);
    EXPECT_EQ(death.lostWarPoint, 0);
    EXPECT_EQ(death.killerNickName, "Grey wolf");
    EXPECT_EQ(NetData::GetCharInfoExp(), 70);
    EXPECT_EQ(NetData::GetCharInfoHunterPoint(), 12);

    // This notice is measured against the 70 that the first one left in NetData, so 90 is a gain
    // again. No Monster row has TID 6, which leaves the killer without a name.
    notice.Exp = 90;
    notice.KillerTid = 6;
    death = TakeLosses(notice);
    EXPECT_EQ(death.lostExp, 0);
    EXPECT_EQ(death.killerNickName, "");
}

TEST_F(DeathTest, NamesPlayersAndTheirGuilds) {
    NotiDeathPenalty notice;
    // The killer's type is a set of flags, so a team bit beside the player bit must not hide that
    // a player did it.
    notice.KillerActorType = uint64_t(eActorType::Player) | uint64_t(eActorType::Team_A);
    notice.KillerGuildName = "";
    DeathPanelData death = TakeLosses(notice);
    EXPECT_EQ(death.killerNickName, "None Name");
    EXPECT_FALSE(death.isKillerGuild);
    notice.KillerNickName = "Mira";
    notice.KillerGuildName = "Lanterns";
    notice.KillerGuildIconId = 3;
    death = TakeLosses(notice);
    EXPECT_EQ(death.killerNickName + death.killerGuildName, "MiraLanterns");
    EXPECT_EQ(death.killerGuildIconId, 3);
}

TEST_F(DeathTest, TakesALostWeaponOutOfEveryPreset) {
    NotiDeathPenalty notice;
    auto& weapon = protocol::Add(notice.listEquipmentInfo);
    weapon.Gsn = 100;
    weapon.Tid = 1;
    NetData::AddEquipmentData(notice.listEquipmentInfo[0], false);
    // The presets have a gap between them, so a search that stopped at the first hit or at an
    // unused preset would leave an entry behind.
    for (const uint32_t preset : {0, 2}) {
        auto entry = protocol::New<NetData::PresetData>();
        entry->Gsn = 100;
        entry->PresetIndex = preset;
        entry->SlotType = NetData::eEquipSlotType::EquipSlotType_Weapon;
        NetData::AddEquipPreset(entry, false);
    }
    EXPECT_EQ(TakeLosses(notice).lostItemList.size(), 1);
    EXPECT_TRUE(NetData::GetPresetInfosByGsn(100).empty());
}
