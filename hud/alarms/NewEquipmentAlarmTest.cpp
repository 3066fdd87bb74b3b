/*
 * Checks which gear is proposed, in what order and with what gain. The fixture builds tables in
 * which an item's power equals its number, wears helmet 10 and owns 20 before GearProposals learns
 * what is there. The tests then add, wear or delete things through NetData, and Proposed lets time
 * pass before it reads the card. Expected texts such as "30 (▲20)" are the thing's power and its
 * gain over what is worn in its place.
 */
#include "hud/alarms/NewEquipmentAlarm.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/presets/Presets.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/Theme.h"
#include "protocol/message_item.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/BrassTheme.h"

namespace {

using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eEquipSlotType;

// Helmets 10, 20 and 30 and crests 41 to 44 are as strong as their number; 41 and 43 are of one group, of which one may
// be worn.
struct NewEquipmentAlarmTest : testing::Test {
    NewEquipmentAlarmTest() {
        std::string items, equips, powers, options, crests, enchants;
        // Opens the array with the first row and puts a comma before later ones; the closing
        // bracket is added when the table is set.
        const auto row = [](std::string& rows, const std::string& text) {
            rows += (rows.empty() ? "[{" : ", {") + text + "}";
        };
        for (const int tid : {10, 20, 30, 41, 42, 43, 44}) {
            const std::string id = "\"TID\": " + std::to_string(tid), number = std::to_string(tid);
            const bool isCrest = tid > 40;
            // Crest 43 gets group 41, so it competes with 41 for one place; the others are each a
            // group of their own.
            row(items, id +
                           ", \"ItemGrade\": 2, \"UseClass\": 1, \"ItemName\": \"Thing\", \"Icon\": \"Helmet_1\", "
                           "\"ItemCategory\": " +
                           (isCrest ? "6" : "4") + ", \"ItemGroup\": " + (tid == 43 ? "41" : number));
            // The numbers link the tables: a helmet leads over its PowerGroup and MinPowerOpt to
            // the option of the same number, a crest over its enchant group and EquipOption.
            // CombatPowerPoint then gives one point for each unit of stat 34, so item 30 has a
            // power of 30.
            row(options, id + ", \"StatType1\": 34, \"StatType1Value\": " + number);
            if (isCrest) {
                row(crests,
                    id + ", \"EquipSlotType\": \"17\", \"MAXMainEquipCnt\": 1, \"CrestEnchantGroup\": " + number);
                row(enchants, id + ", \"Group\": " + number + ", \"EquipOption\": " + number);
            } else {
                row(equips, id + ", \"EquipSlotType\": 2, \"PowerGroup\": " + number);
                row(powers,
                    id + ", \"PowerRange\": \"1;9\", \"PowerGroup\": " + number + ", \"MinPowerOpt\": " + number);
            }
        }
        tables.Set("Item_Info", items + "]").Set("Item_Equip", equips + "]").Set("Item_EquipPower", powers + "]");
        tables.Set("Common_StatOption", options + "]").Set("Item_CrestTable", crests + "]");
        tables.Set("Item_CrestEnchantTable", enchants + "]")
            .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 34, "StatReferenceValue": 1, "CombatPowerPoint": 1}])")
            .Set("Character", R"([{"TID": 1, "ClassType": 1}])")
            .Set("Locale",
                 R"([{"TID": "Thing", "Text": "Iron helmet"}, {"TID": "CommonUI_0485", "Text": "Combat power"},
                {"TID": "CommonUI_1935", "Text": "Equip"}])");
        NetData::GetCharInfo().CharacterTid = 1;
        ui::Theme::Use(&ui::BrassTheme());
        ui::Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        UIMgr::Init();
        Own(10);
        Wear(10, EquipSlotType_Helmet);
        Own(20);
        // Learning comes last, so that helmet 20 counts as already there and isn't proposed,
        // though it is stronger than the worn 10.
        GearProposals::instance()->Learn();
    }
    ~NewEquipmentAlarmTest() override {
        UIMgr::DestroyAllPanels();
        // GearProposals is reached through instance() and isn't a member, so what it has seen
        // would otherwise carry over into the next test.
        GearProposals::Drop();
        platform::FrameLoop::Reset();
        ui::Screen::Main(nullptr);
        ui::Theme::Use(nullptr);
        NetData::DestroyGameObject();
    }

    // Serials are the items' numbers.
    static void Own(uint32_t tid) {
        // Works for both record types, as each has a Tid and a Gsn. With the two equal, a test can
        // name a thing by one number.
        const auto fill = [=](auto item) {
            item->Tid = tid;
            item->Gsn = tid;
            return item;
        };
        if (tid > 40) return NetData::AddCrestInfoData(fill(protocol::New<NetData::CrestInfoData>()));
        auto item = fill(protocol::New<NetData::EquipmentData>());
        item->PowerId = 1;
        NetData::AddEquipmentData(item);
    }
    static void Wear(uint64_t gsn, eEquipSlotType type, uint32_t index = 0) {
        auto entry = protocol::New<NetData::PresetData>();
        entry->Gsn = gsn;
        entry->SlotType = type;
        entry->SlotIndex = index;
        NetData::AddEquipPreset(entry, true);
    }
    // What is proposed after a while: "30 (▲20)", or nothing.
    std::string Proposed() {
        // Longer than the wait before a proposal appears, which the first test shows to be more
        // than half a second.
        world.Play(1.2);
        const auto* panel = UIMgr::isOpenPanel<NewEquipmentAlarm>() ? &*UIMgr::GetPanel<NewEquipmentAlarm>() : nullptr;
        return panel ? std::string(panel->combatPowerValueText.Value()) + " " +
                           std::string(panel->combatPowerDifValueText.Value())
                     : "";
    }
    void TurnDown() { ui::test::Press(UIMgr::GetPanel<NewEquipmentAlarm>()->closeBtn); }

    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    ui::Screen screen;
};

TEST_F(NewEquipmentAlarmTest, ProposesWhatIsGainedButNothingThatWasThere) {
    EXPECT_EQ(Proposed(), "");
    Own(30);
    world.Play(0.5);
    EXPECT_FALSE(UIMgr::isOpenPanel<NewEquipmentAlarm>()) << "a reward may bring more";
    // Measured against the worn helmet 10, not the owned 20: 30 - 10 = 20.
    EXPECT_EQ(Proposed(), "30 (▲20)");
    EXPECT_THAT(ui::test::FaultsIn(*UIMgr::GetPanel<NewEquipmentAlarm>(), ui::Form::Hud), testing::IsEmpty());
    ui::test::SavePicture(screen, "NewEquipmentAlarm");
    TurnDown();
    // Helmet 20 would gain 10 as well, but it was there at Learn, so nothing follows.
    EXPECT_EQ(Proposed(), "");
    EventListner::TriggerEvent(events::OnNotiLevelUp);
    EXPECT_EQ(Proposed(), "") << "a new level forgets nothing";
    EventListner::TriggerEvent(events::ChangePreset);
    EXPECT_EQ(Proposed(), "30 (▲20)") << "but another preset does";

    ui::test::Press(UIMgr::GetPanel<NewEquipmentAlarm>()->equipBtn);
    world.Frame();
    EXPECT_EQ(server.Last<projectvosk_messages::ReqEquip>().Gsn, 30u);
    // The press only sent a request. The test itself brings in the changed preset, after which 30
    // has nothing more to gain and the card closes.
    Wear(30, EquipSlotType_Helmet);
    EXPECT_EQ(Proposed(), "");
}

TEST_F(NewEquipmentAlarmTest, ProposesNothingTwiceAndBeginsAnewWithAnotherPreset) {
    auto slots = protocol::New<NetData::CharSlotData>();
    // Gives the crests places to go to.
    slots->CrestAttackSlotCnt = 2;
    NetData::SetCharSlotInfo(slots);
    Own(30);
    Own(42);
    // Comes before crest 42, though that would gain more, so the order isn't by gain.
    EXPECT_EQ(Proposed(), "30 (▲20)");
    Own(30);  // changed while it shows
    EXPECT_EQ(Proposed(), "30 (▲20)");
    // Helmet 30 was added again while it showed, yet it isn't proposed a second time; crest 42 is
    // next.
    TurnDown();
    EXPECT_EQ(Proposed(), "42 (▲42)");
    // Crest 42 is still on the card here, and the new round starts with helmet 30 again although
    // it was turned down.
    EventListner::TriggerEvent(events::ChangePreset);
    EXPECT_EQ(Proposed(), "30 (▲20)");
    TurnDown();
    EXPECT_EQ(Proposed(), "42 (▲42)");
    TurnDown();
    EXPECT_EQ(Proposed(), "");
}

TEST_F(NewEquipmentAlarmTest, GoesOnWhenTheThingIsGone) {
    Own(30);
    EXPECT_EQ(Proposed(), "30 (▲20)");
    // The card can't draw a thing that is gone and finds no other candidate, so it closes.
    NetData::DeleteEquipmentInfo(30);
    EXPECT_EQ(Proposed(), "");
}

TEST_F(NewEquipmentAlarmTest, CrestsTakeAnEmptySlotOrTheWeakestOnes) {
    auto slots = protocol::New<NetData::CharSlotData>();
    slots->CrestAttackSlotCnt = 2;
    NetData::SetCharSlotInfo(slots);
    Own(41);
    // Against an empty slot the whole power is gain: 41 - 0 = 41.
    EXPECT_EQ(Proposed(), "41 (▲41)");
    Wear(41, EquipSlotType_CrestAtk, 0);
    Own(42);
    // The second slot is still empty, so 42 counts in full and 41 stays where it is.
    EXPECT_EQ(Proposed(), "42 (▲42)");
    Wear(42, EquipSlotType_CrestAtk, 1);
    Own(43);
    // Of the group of 41 and 43 only one may be worn, so 43 has to replace 41: 43 - 41 = 2.
    EXPECT_EQ(Proposed(), "43 (▲2)") << "only its own group's place";
    TurnDown();
    Own(44);
    // Crest 44 is free to replace either one and takes the weaker: 44 - 41 = 3, where replacing 42
    // would gain only 2.
    EXPECT_EQ(Proposed(), "44 (▲3)");
}

}  // namespace
