/*
 * Draws what the character wears and which creatures the current preset brings along.
 * GearPage::Refresh fills two lists from the slot table, where each cell shows the item worn or an
 * empty face, and OnSlot handles presses on worn items. Its state is selected, the serial of the
 * item pressed last, or 0. CreaturePage fills two cards through the same Show template, and a
 * missing creature turns its card to the empty text.
 */
#include "features/character/GearPage.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "features/character/Worn.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Character_EquipItemSlotTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemTexts.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/IconNames.h"
#include "rules/texts/StatTexts.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Creatures.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eEquipSlotType;
using UILogic::Ask;

// ---- a place

void UIChaEquipSlot::Show(eEquipSlotType slot, uint32_t index) {
    // The index tells places of one slot type apart, as for runes; other slots use the default 0.
    const auto item = NetData::GetPresetItem(NetData::GetPresetIndex(), slot, index);
    if (item) return Init(*item, eInvenViewType::MyItem, false, eSelectTextType::Default);
    // Has to come before the empty face is set, or a cell used again would still hold its former
    // item and count as filled.
    Clear();
    // The index counts from 0, pictures and labels from 1: index 0 gives inven_rune_2_1 and the
    // text 1. Runes return here and so never show a level.
    if (slot == eEquipSlotType::EquipSlotType_Rune)
        return Set({.sprite = platform::Format("inven_rune_2_{0}", index + 1), .text = std::to_string(index + 1)});
    const EquipSlotState state = GetEquipSlotStateBySlotType(slot);
    // For a slot that opens at level 50, level 49 is closed and level 50 is open. A closed place
    // names the level it needs, an open one its slot.
    const bool isClosed = NetData::GetCharInfoCurrentLevel() < state.OpenCoditionValue;
    ui::ItemFace face{.sprite = std::string(ResourcesLoader::GetEquipSlotIcon(slot)), .closed = isClosed};
    face.note = isClosed ? platform::Format("Lv.{0:N0}", state.OpenCoditionValue)
                         : std::string(ItemHelper::GetEquipSlotNameByType(slot));
    Set(std::move(face));
}

// ---- all places

GearPage::GearPage(Node* parent, const char* name) : View(parent, name) {
    equipSlotList.SetColumns(4);
    accessorySlotList.SetColumns(4);
}

void GearPage::Refresh() {
    Fill(equipSlotList, uint32_t(eEquipSlotType::EquipSlotType_Weapon));
    Fill(accessorySlotList, uint32_t(eEquipSlotType::EquipSlotType_Necklace));
}

// Takes the eight slot types from first on: with first at 1 these are 1 to 8, and 9 is left out.
void GearPage::Fill(RondoRect<UIChaEquipSlot>& list, uint32_t first) {
    constexpr uint32_t kOfAKind = 8, kHidden = 2;
    std::vector<const Character_EquipItemSlotTable*> slots;
    for (const Character_EquipItemSlotTable* row : GetCharacterEquipItemSlotDataList()) {
        const bool isOfKind = uint32_t(row->EquipSlotType) >= first && uint32_t(row->EquipSlotType) < first + kOfAKind;
        const bool isClosed = NetData::GetCharInfoCurrentLevel() < row->OpenCoditionValue;
        // A place above the character's level is normally shown as closed. It is left out if its
        // row says kHidden, and turns up once the level is reached.
        if (isOfKind && row->EquipSlotOpen && !(isClosed && row->EquipSlotPreInfo == kHidden)) slots.push_back(row);
    }
    // Places with the same position keep the order of the table.
    std::ranges::stable_sort(slots, {}, &Character_EquipItemSlotTable::EquipSlotPosition);
    // Counted before the call below moves slots away. Arguments are evaluated in no fixed order,
    // so a size() inside the call might see an empty vector.
    const int count = int(slots.size());
    list.SetScrollItems(
        count,
        [this, slots = std::move(slots)](int at, UIChaEquipSlot& cell) {
            const auto slot = eEquipSlotType(slots[size_t(at)]->EquipSlotType);
            cell.Show(slot);
            cell.SetAlpha(cell.IsFilled() ? 1 : 0.6f);
            // Cells are used again, so each of the three branches sets or clears the click;
            // otherwise an old handler would stay.
            if (const auto& item = cell.Data()) {
                cell.SetSelect(item->gsn == selected, eSelectTextType::OnlySelect);
                // The item is copied into the handler, as the cell may show something else by the
                // time of the press.
                cell.OnClick(ui::Sound::Press, [this, item = *item] { OnSlot(item); });
            } else if (cell.Face().closed) {
                cell.ClearClick();
            } else {
                cell.OnClick(ui::Sound::Press, [slot] { ShowWhatFits(slot); });
            }
            // The slot number is the value the rule for CharacterInfoEquip reports, which is how
            // the badge finds its cell.
            UIMgr::CreateReddotObject(&cell,
                                      {eReddotContentsType::CharacterInfoEquip, eReddotContentsType::AccessoryEnchant},
                                      {uint64_t(slot)});
        },
        false);
}

// exchange stores the new serial and returns the old one. With nothing selected, pressing 7
// returns 0 and opens its info; pressing 7 again returns 7 and takes it off. Pressing 9 instead
// just moves the selection to 9.
void GearPage::OnSlot(const InvenSlotData& item) {
    if (std::exchange(selected, item.gsn) == item.gsn) {
        // Reset before the info panel closes: the callback given to ShowWorn then finds another
        // serial and does not refresh in between.
        selected = 0;
        UIMgr::Close<UIItemInfoPanel>();
        UILogic::OnUnEquipment(item.gsn, ItemHelper::GetEquipSlotType(item.tid));
    } else {
        // The serial is kept with the callback. If the info of 7 ends after 9 was pressed,
        // selected is 9 and the new selection survives.
        ShowWorn(item, {Life(), [this, gsn = item.gsn] {
                            if (selected == gsn) ReleaseSelect();
                        }});
    }
    Refresh();
}

// Drops the mark and nothing more; the item stays on.
void GearPage::ReleaseSelect() {
    selected = 0;
    Refresh();
}

// ---- creatures

template <class Panel>
static void LeadTo(CreatureCard& card, gamedata::Number content) {
    // The checks run at the press and not when the card is built, since being alive or on a
    // certain stage changes during play.
    const auto open = [content] {
        if (!UILogic::Passes(UILogic::MayOpen(content, {Ask::Content, Ask::Alive, Ask::FieldStage}))) return;
        UIMgr::Close<UIItemInfoPanel>();
        UIMgr::OpenPanel<Panel>(CreatureContentType::Info);
    };
    card.openBtn.OnClick(ui::Sound::Press, open);
    card.portrait.OnClick(ui::Sound::Press, open);
}

CreaturePage::CreaturePage(Node* parent, const char* name) : View(parent, name) {
    polymorphsSlot.emptyText.SetKey("Polymorph_0013");
    petSlot.emptyText.SetKey("Pet_0008");
    LeadTo<UIPolymorphNewPanel>(polymorphsSlot, eContentsType::Polymorph);
    LeadTo<UIPetNewPanel>(petSlot, eContentsType::Pet);
}

static std::string StatLines(const std::vector<uint32_t>& options) {
    std::string lines;
    // Options without a row are skipped. The line break depends on the text so far and not on the
    // position, so a skipped first option leaves no blank line.
    for (const uint32_t tid : options)
        if (const auto* option = GetSkillAbilityOptionByTid(tid))
            lines += platform::Format("{0}{1} {2}", lines.empty() ? "" : "\n",
                                      ItemHelper::ConvertStatTypeToStatName(option->StatType),
                                      ItemHelper::GetStatPointTypeLocale(option->StatType, option->FixValue.Get(0)));
    return lines;
}

template <class Row>
static void Show(CreatureCard& card, const Row* row, const PortraitCardData& portrait,
                 const std::vector<uint32_t>& options) {
    // The casts give the three parts one common type, which the braced list needs.
    for (ui::Node* part : {(ui::Node*)&card.portrait, (ui::Node*)&card.nameText, (ui::Node*)&card.statText})
        part->SetActive(row);
    card.emptyText.SetActive(!row);
    // With no row the parts are already hidden, and their old content may stay until the next
    // creature.
    if (!row) return;
    card.portrait.Init(portrait);
    card.nameText.SetText(GetLocaleByTid(row->Name));
    card.nameText.OnColorChangerByGrade(row->Grade);
    card.statText.Set(StatLines(options));
}

static std::vector<uint32_t> PassiveOptions(const Pet_InfoTable& row, uint32_t starGrade) {
    // The passive skill hangs on the star grade within the pet's group. If no row has this grade
    // the list is empty, and the card shows no stats.
    for (const Pet_StarGradeTable* star : GetPetStarGradesByGroup(row.StarGradeGroup))
        if (star->StarGrade == starGrade)
            return SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(star->PassiveSkillID);
    return {};
}

void CreaturePage::Refresh() {
    const auto* polymorph = NetData::GetPolymorphDataByPresetIndex(NetData::GetPresetIndex());
    // form can be set only if polymorph is, so the tests of form below also guard the reads of
    // polymorph.
    const auto* form = polymorph ? GetPolymorphInfoByTid(polymorph->Tid) : nullptr;
    Show(polymorphsSlot, form, {PortraitCardType::Polymorph, form ? polymorph->Gsn : 0},
         form ? ItemHelper::GetPolymorphAbilityStatValues(*form, polymorph->Grade) : std::vector<uint32_t>());
    const auto* pet = NetData::GetPetItemByPresetIndex(NetData::GetPresetIndex());
    // The same holds here: a row implies a pet.
    const auto* row = pet ? GetPetInfoByTid(pet->Tid) : nullptr;
    Show(petSlot, row, {PortraitCardType::Pet, row ? pet->Gsn : 0},
         row ? PassiveOptions(*row, pet->Grade) : std::vector<uint32_t>());
}
