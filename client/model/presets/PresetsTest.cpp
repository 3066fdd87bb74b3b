/*
 * Checks the preset entries through the events they send and the queries they answer, and the
 * order in which quick slots are used. The preset tests share a fixture that owns one weapon,
 * serial 100, and one crest, serial 200, and makes preset 1 current. Events are noted as text with
 * their arguments in order, so both their content and their sequence are compared. The quick slot
 * test stands apart from the fixture and has to reset the model itself.
 */
#include "client/model/presets/Presets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/presets/QuickSlots.h"
#include "gamedata/table/TestTables.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum projectvosk_enum::eEquipSlotType;

namespace {

struct PresetsTest : testing::Test {
    gamedata::TestTables tables;
    Heard heard;

    PresetsTest() {
        tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4, "ItemGroup": 50, "UseClass": 3},
                                     {"TID": 2, "ItemCategory": 6}, {"TID": 3, "ItemCategory": 5}])");
        tables.Set("Item_Equip", R"([{"TID": 1, "EquipSlotType": 1}])");
        tables.Set("Item_CrestTable", R"([{"TID": 2, "EquipSlotType": "17"}])");
        // Wrapped in a lambda because AddEquipmentData takes a second argument, which Own doesn't
        // pass.
        Own<NetData::EquipmentData>(100, 1, [](auto& item) { NetData::AddEquipmentData(item, false); });
        Own<NetData::CrestInfoData>(200, 2, NetData::AddCrestInfoData);
        NetData::m_PresetIndex = 1;
        // Listening starts only after the items are added, so their own events don't show up in
        // the first Take. EquipmentUpdate isn't listened to and is therefore absent from the
        // expected lists.
        heard.Event(events::OnSlotTypeUpdate)
            .Event(events::EquipmentUpdateByRedDot)
            .Event(events::CrestUpdateByRedDot)
            .Event(events::RuneUpdateByRedDot)
            .Port<ports::ChangeSlotEvent>();
    }
    ~PresetsTest() { NetData::DestroyGameObject(); }

    template <class Record, class Add>
    void Own(uint64_t gsn, uint32_t tid, Add add) {
        auto record = protocol::New<Record>();
        record->Gsn = gsn;
        record->Tid = tid;
        add(record);
    }
    static protocol::Shared<NetData::PresetData> Entry(uint64_t gsn, uint32_t preset, NetData::eEquipSlotType slot,
                                                       uint32_t index = 0) {
        auto entry = protocol::New<NetData::PresetData>();
        entry->Gsn = gsn;
        entry->PresetIndex = preset;
        entry->SlotType = slot;
        entry->SlotIndex = index;
        return entry;
    }
};

}  // namespace

TEST_F(PresetsTest, AnAnswerLeavesOnlyItsOwnEntries) {
    // Serial 9 belongs to nothing owned, which makes its badge event below a Delete with item id
    // 0.
    NetData::SetEquipPresets({Entry(100, 1, EquipSlotType_Weapon), Entry(9, 1, EquipSlotType_Rune, 2)});
    EXPECT_THAT(heard.Take(), IsEmpty());
    // The weapon is told again although nothing about it changed, and the rune that the answer
    // lacks is told afterwards. In the badge texts the first number is 1 for Update and 2 for
    // Delete, followed by serial and item id.
    NetData::UpdateEquipPresetInfos({Entry(100, 1, EquipSlotType_Weapon)});
    EXPECT_THAT(heard.Take(),
                ElementsAre("OnSlotTypeUpdate 1 0", "EquipmentUpdateByRedDot 1 100 1", "ChangeSlotEvent 1 0 1",
                            "OnSlotTypeUpdate 21 2", "RuneUpdateByRedDot 2 9 0", "ChangeSlotEvent 21 2 1"));
    EXPECT_EQ(NetData::GetEquipPresetInfos().size(), 1u);
}

TEST_F(PresetsTest, TheAlarmLooksAtTheCurrentPresetAndAtAllCrests) {
    // Preset 0 isn't the current one, so the weapon raises no alarm, while the crest does. Neither
    // sends change events, as needEvent is false.
    NetData::AddEquipPreset(Entry(100, 0, EquipSlotType_Weapon), false);
    NetData::AddEquipPreset(Entry(200, 0, EquipSlotType_CrestSub), false);
    EXPECT_THAT(heard.Take(), ElementsAre("ChangeSlotEvent 20 0 1"));
}

TEST_F(PresetsTest, AnItemIsWornOnlyWhereItFitsAndWhileItIsOwned) {
    NetData::SetEquipPresets({Entry(100, 0, EquipSlotType_Weapon), Entry(200, 1, EquipSlotType_CrestSub)});
    EXPECT_TRUE(NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, 1, 100));
    EXPECT_FALSE(NetData::HasMatchedPresetByTidNGsn(1, 1, 100)) << "another preset";
    EXPECT_TRUE(NetData::HasMatchedPresetByTidNGsn(1, 2, 200)) << "any crest may stand in the sub slot";
    EXPECT_TRUE(NetData::HasMatchedPresetByTID(0, 50)) << "by item group";
    EXPECT_EQ(NetData::GetPresetItem(0, EquipSlotType_Weapon)->tid, 1u);
    // The same question was answered with yes for this weapon before; only its ownership has
    // changed.
    NetData::DeleteEquipmentInfo(100);
    EXPECT_FALSE(NetData::HasMatchedPresetByTidNGsn(0, 1, 100));
}

TEST_F(PresetsTest, ALostItemLeavesAllPresets) {
    // The crest is worn in two presets and in two different crest slots, and a single call has to
    // clear both. Only the weapon remains.
    NetData::SetEquipPresets({Entry(200, 0, EquipSlotType_CrestAtk), Entry(200, 1, EquipSlotType_CrestSub),
                              Entry(100, 1, EquipSlotType_Weapon)});
    NetData::RemoveEquipPresetAtAllPresetIdx(2, 200);
    EXPECT_EQ(NetData::GetEquipPresetInfos().size(), 1u);
}

TEST_F(PresetsTest, TheWeaponMustSuitTheClassGroup) {
    tables.Set("Character",
               R"([{"TID": 5, "ClassGroup": 1, "ClassType": 4}, {"TID": 6, "ClassGroup": 1, "ClassType": 2},
                                {"TID": 7, "ClassGroup": 2, "ClassType": 8}])");
    EXPECT_FALSE(NetData::IsClassMatchWeaponKind()) << "no weapon";
    // The weapon goes into preset 1 because the check looks at the current preset.
    NetData::SetEquipPresets({Entry(100, 1, EquipSlotType_Weapon)});
    NetData::GetCharInfo().CharacterTid = 5;
    // Character 5 brings its whole group: 4 + 2 = 6, and 6 & 3 is 2, so the weapon suits.
    EXPECT_TRUE(NetData::IsClassMatchWeaponKind());
    NetData::GetCharInfo().CharacterTid = 7;
    // Class group 2 has only class 8, and 8 & 3 is 0.
    EXPECT_FALSE(NetData::IsClassMatchWeaponKind());
}

TEST(QuickSlots, AreUsedSkillsFirstThenThePagesOfBothBarsInTurn) {
    using enum NetData::eQuickSlotPosType;
    using enum NetData::eQuickSlotItemType;
    gamedata::TestTables tables;
    // The ids 7 and 8 that the slots use below are the SkillID of these rows, not their TID.
    tables.Set("Skill_Info",
               R"([{"TID": 1, "SkillID": 7, "SkillAttribute": 1}, {"TID": 2, "SkillID": 8, "SkillAttribute": 2}])");
    auto add = [](NetData::eQuickSlotPosType position, uint32_t slot, NetData::eQuickSlotItemType type, uint64_t id) {
        auto record = protocol::New<NetData::QuickSlotData>();
        record->SlotPosType = position;
        record->Slot = slot;
        record->ItemType = type;
        record->IDData = id;
        NetData::AddQuickSlotData(record);
    };
    auto order = [] {
        std::vector<uint64_t> ids;
        for (const auto& slot : NetData::GetSortQuickSlotList()) ids.push_back(slot->IDData);
        return ids;
    };
    add(QuickSlotPosType_Left, 0, QuickSlotType_Item, 1);
    add(QuickSlotPosType_Middle, 5, QuickSlotType_Item, 2);
    add(QuickSlotPosType_Right, 0, QuickSlotType_Item, 3);
    add(QuickSlotPosType_Middle, 4, QuickSlotType_Item, 4);
    add(QuickSlotPosType_Right, 1, QuickSlotType_Skill, 7);
    add(QuickSlotPosType_Right, 2, QuickSlotType_Skill, 8);
    // Both skills precede the items, and 8 comes before 7 although it sits in the later slot.
    // Among the items, Middle 4 is followed by Right 0 and only then by Middle 5, so neither bar
    // is read through to its end first. Item 1 on the left bar doesn't appear at all.
    EXPECT_THAT(order(), ElementsAre(8, 7, 4, 3, 2));

    EXPECT_FALSE(NetData::CheckAutoUseItemSettingByItemTID(3));
    NetData::SetQuickSlotAutoType(QuickSlotPosType_Right, 0, true);
    // Switched on as well, so that the check for item 1 fails because of its bar and not for want
    // of the setting.
    NetData::SetQuickSlotAutoType(QuickSlotPosType_Left, 0, true);
    EXPECT_TRUE(NetData::CheckAutoUseItemSettingByItemTID(3));
    EXPECT_FALSE(NetData::CheckAutoUseItemSettingByItemTID(1)) << "the potion has a bar of its own";

    NetData::SetEquipAutoPotion();
    EXPECT_FALSE(NetData::GetCurrentSettingHpPotion()) << "none is left";
    // Taking out skill 7 must leave the order of the others untouched.
    NetData::RemoveQuickSlotData(*NetData::GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Right, 1));
    EXPECT_THAT(order(), ElementsAre(8, 4, 3, 2));
    // There is no fixture to do this. The checks above are all EXPECTs, which carry on after a
    // failure, so a failed one doesn't skip the reset.
    NetData::DestroyGameObject();
}
