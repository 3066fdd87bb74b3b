// What is worn, over all rows: its text holds, each form wields what it is offered, and what is lent goes back.
#include <cmath>

#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Creatures.h"
#include "client/requests/Items.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Character_EquipItemSlotTable.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "gamedata/table/Table.h"
#include "practice/PlayTest.h"
#include "practice/TestRefusal.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/items/ItemRules.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/creatures/KindTables.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemOptions.h"
#include "rules/items/ItemUse.h"
#include "rules/items/RuneSets.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/StatTexts.h"

using namespace practice;
using enum projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eActorStat;
using projectvosk_enum::eItemType;

namespace {

AddedStats extra;  // on top of all that a character has
// Joins the sources that RunAll goes through. While extra is empty it adds nothing, so a test that
// fills extra must empty it again.
StatSource addExtra{[](const Character&, AddedStats& stats) {
    for (const auto& [type, value] : extra) stats[type] += value;
}};

// Adds up what the stat sources give, starting from nothing, before it is turned into the final
// stats of StatsOf.
AddedStats StatsFrom(const Character& character) {
    AddedStats stats;
    StatSource::RunAll(character, stats);
    return stats;
}

// "Attack +2 (+5)" gives 7 of what it names, "Melee damage 10 - 14 (+2)" up to 16.
void Read(std::string_view line, std::map<std::string, double>& into) {
    std::string text(line);
    // Colour and other tags are cut out first, since digits inside them would be read as values. A
    // tag without an end takes the rest of the line with it.
    for (size_t tag; (tag = text.find('<')) != std::string::npos;) text.erase(tag, text.find('>', tag) + 1 - tag);
    // A line without a number promises no amount and is passed over.
    size_t at = text.find_first_of("0123456789");
    if (at == std::string::npos) return;
    std::string name = text.substr(0, at);
    // What stands before the first digit is the name, less the signs and spaces at its end:
    // "Attack +2" is filed under "Attack".
    name.erase(name.find_last_not_of(" +-") + 1);
    // Reads the next number and moves past it, or gives 0 when there is none left. It starts at a
    // digit, so a minus sign is not seen; both sides of the comparison go through here and lose it
    // alike.
    const auto next = [&] {
        at = text.find_first_of("0123456789", at);
        if (at == std::string::npos) return 0.0;
        size_t length = 0;
        const double value = std::stod(text.substr(at), &length);
        at += length;
        return value;
    };
    const double first = next();
    // A range is recognised by the dash directly after the first number, so a dash further on does
    // not count.
    const bool isRange = text.find(" - ", at) == at;
    const double most = isRange ? next() : first;
    // The upper end of a range goes under the one name "damage", whatever kind of weapon it is, to
    // match how the test files the maximum damage. Lines with the same name add up.
    into[isRange ? "damage" : name] += most + (text.find("(+", at) != std::string::npos ? next() : 0);
}

struct GearTest : PlayTest, platform::Entity {
    // If the town is not reached, the failed assertion here keeps the test's body from running.
    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }

    // Both sides know it at once.
    void TakeShape(uint32_t preset, const Shared<PolymorphInfo>& form) {
        // Writes the form straight into the server's preset and the client's data, with no request
        // and so none of its checks or effects: a worn weapon stays on even if it does not fit. A
        // null form means the character's own shape.
        auto entry = protocol::New<razevazurov_urediv::PolymorphPresetInfo>();
        entry->PresetIndex = preset;
        entry->Gsn = form ? uint64_t(form->Gsn) : 0;
        Mine().state.Preset->Polymorphs.clear();
        if (form) {
            Mine().state.Preset->Polymorphs.push_back(entry);
            // The client must know the form before the preset names its serial.
            NetData::AddPolymorphInfo(form, false);
        }
        // The client gets the entry even without a form; its serial of 0 then clears the place,
        // where the server's list is just left empty.
        NetData::AddPolymorphPreset(entry);
    }
    // The weapon as the client sees it, or 0 for an empty hand.
    uint64_t WornWeapon() {
        const auto* worn = NetData::GetCurrentPresetBySlotType(EquipSlotType_Weapon);
        return worn ? uint64_t(worn->Gsn) : 0;
    }
    // Goes through a real request, so the server's rules apply, and waits until the client shows
    // the weapon.
    void Wear(uint64_t weapon) {
        MClient::OnReqEquipment(weapon, EquipSlotType_Weapon, 0);
        EXPECT_TRUE(Comes([=, this] { return WornWeapon() == weapon; }));
    }
};

}  // namespace

TEST_F(GearTest, GivesWhatItsWindowSays) {
    // Collects the stats that gear changes, to check at the end that each of them counts for
    // something.
    std::set<eActorStat> promised;
    auto& worn = Mine().state.Preset->Equips;
    for (const Item_InfoTable* row : gamedata::All<Item_InfoTable>()) {
        const auto category = projectvosk_enum::eItemCategory(row->ItemCategory);
        // This relies on the order of the categories: those from equipment to accessory lie next
        // to each other.
        if (category < ItemCategory_Equip || category > ItemCategory_Accessory) continue;
        if (row->ItemType == eItemType::ItemType_Artifact) {  // nobody can wear it
            constexpr auto kMagic = uint32_t(projectvosk_enum::eLimitedUseType::LimitedUseType_MagicEnchant);
            // The client has to turn down magic enchanting for it at each grade, the highest
            // included.
            for (uint32_t grade = 0; grade <= GameCoreGroupLowData::GetItemEquipByTid(row->TID)->MaxEnchantGrade;
                 ++grade)
                EXPECT_FALSE(ItemHelper::CheckLimitUseType(row->TID, grade, kMagic)) << row->TID;
            continue;
        }
        for (const uint32_t grade : {0u, 2u}) {
            if (grade && category == ItemCategory_Accessory) continue;
            SCOPED_TRACE(platform::Format("{0} +{1}", row->TID, grade));
            uint64_t gsn = 0;
            const auto refusal = RefusalOf([&] { gsn = Give(row->TID, 1, grade); });
            // Some things cannot be raised to 2, and that refusal is expected. For any other, the
            // serial stays 0 and the next line stops the test.
            if (grade && refusal == eServerErrorCode::EnchantEquip_MaxGrade) continue;
            ASSERT_TRUE(gsn);
            const auto slot = ItemHelper::GetEquipSlotType(row->TID);
            ASSERT_NE(slot, EquipSlotType_None);
            const auto kept = worn;
            // The slot is emptied first, so that the difference between before and after comes
            // from this thing alone. The entry is put into the list by hand, past the rules on who
            // may wear it, and the old list is restored afterwards.
            std::erase_if(worn, [=](const auto& each) { return each->SlotType == slot; });
            const AddedStats before = StatsFrom(Mine());
            auto& entry = protocol::Add(worn);
            entry.Gsn = gsn;
            entry.SlotType = slot;
            const AddedStats after = StatsFrom(Mine());
            worn = kept;

            // One side is worked out from the change in stats, the other read from the window's
            // lines; both pass through the same texts and Read, so names and rounding can be
            // compared exactly.
            std::map<std::string, double> given, said;
            for (const auto& [type, value] : after) {
                const auto old = before.find(type);
                // A stat that was absent before counts as 0.
                const int32_t more = value - (old == before.end() ? 0 : old->second);
                if (!more) continue;
                using enum eActorStat;
                // A weapon's damage is a single line in the window, so its maximum is filed under
                // "damage" by hand. The branch after it leaves out the minimum, which has no entry
                // of its own; it relies on the damage stats lying together in the enum.
                if (type == ActorStat_MeleeWeaponMaxDamage || type == ActorStat_RangedWeaponMaxDamage ||
                    type == ActorStat_MagicWeaponMaxDamage)
                    given["damage"] += more;
                else if (type < ActorStat_MeleeWeaponMinDamage || type > ActorStat_MagicWeaponMaxDamage)
                    Read(platform::Format("{0} {1}", ItemHelper::ConvertStatTypeToStatName(type),
                                          ItemHelper::GetStatPointTypeLocale(type, more)),
                         given);
                // Minimum damage is noted here too, though it was not compared.
                promised.insert(type);
            }
            // Accessories are not among the equipment, so there may be nothing here, and the power
            // is then 0.
            const auto* equipment = NetData::GetEquipmentInfo(gsn);
            const ItemOptions options = ItemHelper::GetMainSubOptionDataList(
                InvenSlotData(row->TID, 1, gsn, grade, equipment ? uint32_t(equipment->PowerId) : 0));
            EXPECT_FALSE(options.main.empty());
            // Locked lines tell of options not yet in force, so they are not counted as promised.
            for (const auto* lines : {&options.main, &options.sub})
                for (const auto& line : *lines)
                    if (!line.isLock) Read(line.optionText, said);
            EXPECT_EQ(given, said);
        }
    }
    // Rune sets promise stats as well, and these have to count too.
    for (const Rune_SetOptionTable* set : gamedata::All<Rune_SetOptionTable>())
        promised.insert(eActorStat(uint32_t(set->StatType)));
    const auto plain = StatsOf(Mine());
    for (const eActorStat type : promised) {
        // One stat at a time gets 100 on top. If the final stats stay as they were, no rule makes
        // use of it and the promise is empty.
        extra = {{type, 100}};
        EXPECT_NE(StatsOf(Mine()), plain) << ItemHelper::ConvertStatTypeToStatName(type) << " counts nowhere";
    }
    // This variable outlives the test, and whatever remained in it would be added to the
    // characters of later ones.
    extra.clear();
}

TEST_F(GearTest, EachGradeOfASlotRaisesWhatLiesInIt) {
    auto& slots = Mine().state.listAccessorySlotInfo;
    auto& worn = Mine().state.Preset->Equips;
    for (const Item_AccessoryTable* row : gamedata::All<Item_AccessoryTable>()) {
        const auto slot = ItemHelper::GetEquipSlotType(row->TID);
        const auto kept = worn;
        std::erase_if(worn, [=](const auto& each) { return each->SlotType == slot; });
        const uint64_t gsn = Give(row->TID);
        // Each accessory starts from slots without any grade.
        slots.clear();
        // Sums up the stats with the accessory and takes off those without it. The slots are the
        // same in both, so their own bonus cancels out and what they add to the accessory remains.
        // The entry is removed again before returning.
        const auto gives = [&] {  // besides what the slots themselves do
            AddedStats before = StatsFrom(Mine());
            auto& entry = protocol::Add(worn);
            entry.Gsn = gsn;
            entry.SlotType = slot;
            int32_t sum = 0;
            for (const auto& [type, value] : StatsFrom(Mine())) sum += value - before[type];
            worn.pop_back();
            return sum;
        };
        int32_t last = gives();
        // Climbs until the table has no further grade for this slot.
        for (uint8_t grade = 1;
             const auto* step = GameCoreGroupLowData::GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(
                 gamedata::Number(uint32_t(slot)), grade);
             ++grade) {
            // Earlier grades stay in the list, each at its full completion, so the slot looks like
            // one raised step by step.
            auto& full = protocol::Add(slots);
            full.SlotType = slot;
            full.EnchantGrade = grade;
            full.CompletionGrade = step->MAXCompletionGrade;
            const int32_t now = gives();
            // Equal is not enough: each grade must add something to what the accessory gives.
            EXPECT_GT(now, last) << row->TID << ", grade " << int(grade);
            last = now;
        }
        worn = kept;
    }
    slots.clear();
}

TEST_F(GearTest, SetsAndSlotsHaveThingsThatFillThem) {
    for (const Rune_SetOptionTable* set : gamedata::All<Rune_SetOptionTable>()) {
        // The best that there is for each place, without those of a higher grade.
        std::map<uint32_t, RuneSets::Rune> places;
        // Runes of the set itself come first. Where several fit one place the last row wins, and
        // the tid doubles as the serial to keep them distinct.
        for (const Rune_InfoTable* rune : gamedata::All<Rune_InfoTable>())
            if (rune->SetID == set->SetID) places[rune->RuneSlotType] = {rune->TID, rune->TID};
        // Places that are still empty are filled by runes of the same name from another grade;
        // try_emplace leaves those already taken alone.
        for (const Rune_InfoTable* rune : gamedata::All<Rune_InfoTable>())
            if (rune->SetName == set->SetCategoryName) places.try_emplace(rune->RuneSlotType, rune->TID, rune->TID);
        std::vector<RuneSets::Rune> runes;
        for (const auto& [place, rune] : places) runes.push_back(rune);
        const RuneSets sets(runes);
        // Wearing these runes must complete this very set, or no player could ever get its bonus.
        EXPECT_TRUE(std::ranges::any_of(sets.completed, [&](const auto& each) { return each[0] == set; }))
            << set->SetID;
    }
    for (const Character_EquipItemSlotTable* slot : gamedata::All<Character_EquipItemSlotTable>())
        EXPECT_TRUE(std::ranges::any_of(gamedata::All<Item_InfoTable>(), [&](const Item_InfoTable* item) {
            // The second crest slot passes whatever the item is; for the other slots some item has
            // to name the slot as its own.
            const auto type = projectvosk_enum::eEquipSlotType(uint32_t(slot->EquipSlotType));
            return type == EquipSlotType_CrestSub || ItemHelper::GetEquipSlotType(item->TID) == type;
        })) << slot->TID;
    // Holds both ways: an item that teaches a skill is known as a book, and no other item is.
    for (const Item_NormalTable* item : gamedata::All<Item_NormalTable>())
        EXPECT_EQ(item->ItemFunctionType == projectvosk_enum::eItemFunctionType::ItemFunctionType_AquireSkill,
                  ItemHelper::IsSkillBook(item->TID))
            << item->TID;
}

TEST_F(GearTest, EachFormWieldsWhatItIsOffered) {
    // The character's class is changed on both sides below, so the real one is kept to be put
    // back.
    const uint32_t own = Mine().Info().CharacterTid;
    // The list begins with an empty entry, so the character's own shape is tried along with the
    // forms.
    std::vector<Shared<PolymorphInfo>> forms = {{}};
    for (const Polymorph_InfoTable* row : gamedata::All<Polymorph_InfoTable>())
        forms.push_back(GivePolymorph({*practice.server, Mine()}, row->TID));
    for (const auto& form : forms) {
        TakeShape(0, form);
        for (const CharacterTable* character : gamedata::All<CharacterTable>()) {
            Mine().Info().CharacterTid = NetData::GetCharInfo().CharacterTid = character->TID;
            // Client and server decide separately whether a weapon may be used. If they disagreed,
            // the client would offer what the server refuses, or hold back what it allows.
            for (const Item_InfoTable* item : gamedata::All<Item_InfoTable>())
                if (item->ItemType == eItemType::ItemType_Weapon)
                    EXPECT_EQ(ItemHelper::ReturnItemUseable(item->TID).IsRefused(),
                              RefusalOf([&] { CheckWearer(Mine(), *item); }) != eServerErrorCode::ErrorNone)
                        << (form ? uint32_t(form->Tid) : 0) << " " << character->TID << " " << item->TID;
        }
    }
    Mine().Info().CharacterTid = NetData::GetCharInfo().CharacterTid = own;

    // The character's window tells what the form gives with the weapon that is worn.
    for (const uint32_t weapon : {101001u, 102001u, 103001u, 104001u, 105001u, 106001u, 107001u, 108001u}) {
        // Wear asks the server, which refuses a weapon that does not fit, so the last form in the
        // list is put on first; it must be able to wield all eight. The other forms are then taken
        // with the weapon already in hand.
        TakeShape(0, forms.back());
        Wear(Give(weapon));
        for (const auto& form : forms) {
            if (!form) continue;
            TakeShape(0, form);
            const auto* row = creatures::RowOf<creatures::Polymorphs>(form.Get());
            // The kind of weapon picks the condition, and the condition picks which of the form's
            // skills applies. The values shown in the window must be those of that skill.
            const int condition =
                GetPolymorphCondition(row, uint32_t(GameCoreGroupLowData::GetItemInfoByTid(weapon)->ItemKind));
            EXPECT_EQ(
                ItemHelper::GetPolymorphAbilityStatValues(*GameCoreGroupLowData::GetPolymorphInfoByTid(form->Tid),
                                                          form->Grade),
                SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(row->PolymorphApplySklill[size_t(condition)]))
                << form->Tid << " " << weapon;
        }
    }
}

TEST_F(GearTest, WhatNoLongerFitsGoesIntoTheBag) {
    constexpr uint32_t kStaff = 107001, kBorrowedSword = 101092;
    const uint64_t own = WornWeapon(), staff = Give(kStaff);
    const auto refuse = [this](uint64_t weapon) {
        // Stays empty until an answer comes, which tells no answer from success, the latter being
        // the default code. The callback writes to this local, so the wait has to come before the
        // return.
        std::optional<eServerErrorCode> code;
        MClient::OnReqEquipment(weapon, EquipSlotType_Weapon, 0,
                                {this, [&](const auto& reply) {
                                     code = reply ? eServerErrorCode() : eServerErrorCode(reply.error->Code);
                                 }});
        EXPECT_TRUE(Comes([&] { return code.has_value(); }));
        return code.value_or(eServerErrorCode());
    };
    // Without a form the character cannot use a staff, which makes the form the reason that it
    // works below.
    EXPECT_EQ(refuse(staff), eServerErrorCode::ItemCannotUse);
    const auto wolf = GivePolymorph({*practice.server, Mine()}, 4001);
    // The form was given on the server's side alone, so the client is told of it here before it
    // asks to change.
    NetData::AddPolymorphInfo(wolf, false);
    MClient::OnReqPolymorph(wolf->Gsn, 0);
    EXPECT_TRUE(Comes([] { return NetData::CurrentPolymorphType() != 0; }));
    Wear(staff);
    // A serial of 0 asks for the character's own shape again, and the staff must leave the hand
    // without a request of its own.
    MClient::OnReqPolymorph(0, 0);
    EXPECT_TRUE(Comes([this] { return !WornWeapon() && !IsWorn(Mine(), WornWeapon()); }));
    Look("taken-off");
    Wear(own);

    const uint64_t lent = Give(kBorrowedSword);
    Wear(lent);
    // Time passes with the loan still running, to show that the sword is not taken back early.
    Wait(3);
    EXPECT_EQ(WornWeapon(), lent);
    // Moves the end of the loan to just before now, on the server. From here on no request is
    // made, so the return has to start from the server.
    for (const auto& item : Mine().state.EquipmentInfos)
        if (item->Gsn == lent) item->ExpireDT = Accounts::Now() - 1;
    EXPECT_TRUE(Comes([this] { return !WornWeapon(); }));
    EXPECT_FALSE(IsWorn(Mine(), lent));
    // Once run out, the sword cannot be put on again, and the reason given is the expiry and not
    // the fit.
    EXPECT_EQ(refuse(lent), eServerErrorCode::ItemExpired);
}
