/*
 * Fills one row of the trait tree with up to five icons and the lines between them. Init hides
 * what an earlier call showed, titles the row after its first trait, then puts each trait at the
 * place its SlotNum names. FaceOf turns the State into an icon's picture, lock and texts, while
 * Traits::WayTo and IsAvailable decide how the line leading to it looks. A click only hands the
 * trait's TID to the caller's callback; no points change here.
 */
#include "features/traits/CharacteristicSlot.h"

#include "client/model/character/Skills.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "platform/text/Format.h"
#include "rules/skills/SkillChecks.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

// The places are a skill, what follows it, and then one, or two above each other.
const ui::LayoutFile layout{"CharacteristicSlot", R"(
    size          536x118 plate
    top-left      18,6    lineText~text.small
    left          76,12   listLines:0 88x5
    left          220,12  listLines:1 88x5
    left          220,-14 listLines:2 88x5
    left          220,38  listLines:3 88x5
    left          20,12   icons:0@56
    left          164,12  icons:1@56
    left          308,12  icons:2@56
    left          308,-25 icons:3@50
    left          308,29  icons:4@50
    left          376,12  skillNameTexts:2~text.name
    left          376,-25 skillNameTexts:3~text.name
    left          376,29  skillNameTexts:4~text.name
)"};

// The row of a trait's skill, as the character knows it.
const Skill_InfoTable* SkillOf(const Skill_TraitTable& trait) {
    // Zero stands for no skill. One that the character hasn't learned is looked up at level 1, so
    // that it still has a name and an icon to show.
    if (!trait.BaseSkillID) return nullptr;
    const auto* known = NetData::GetSkillBySkillID(trait.BaseSkillID);
    return SkillLogic::GetSkillInfoBySkillIDNLevel(trait.BaseSkillID, known ? uint32_t(known->SkillLevel) : 1);
}

ui::ItemFace FaceOf(const Skill_TraitTable& trait, const CharacteristicSlot::State& state) {
    constexpr int kPlain = 1, kTaken = 2;
    ui::ItemFace face;
    face.sprite = Traits::IconOf(trait);
    face.chosen = trait.TID == state.selected;
    if (Traits::IsSkill(trait)) {
        const auto* known = NetData::GetSkillBySkillID(trait.BaseSkillID);
        face.locked = !known;
        face.grade = known ? kTaken : kPlain;
        // The level is shown only while a row for the next one exists: at level 3, a row for level
        // 4 gives the text with a 3 behind it, and no such row gives the other text alone.
        if (!known)
            face.note = GetLocaleByTid("CommonUI_1273");
        else if (!GetSkillInfoBySkillIdNSkillLevel(trait.BaseSkillID, uint32_t(known->SkillLevel) + 1).empty())
            face.text = Format("{0}{1}", GetLocaleByTid("CommonUI_1274"), uint32_t(known->SkillLevel));
        else
            face.text = GetLocaleByTid("CommonUI_0149");
        return face;
    }
    const uint32_t level = state.points.Get(trait.TID);
    face.locked = !Traits::IsAvailable(trait, state.points, state.bearer);
    face.barred = Traits::WayTo(trait, state.points, state.bearer) == Traits::Way::Excluded;
    face.grade = level ? kTaken : kPlain;
    // Two of five points read "2/5". An excluded trait shows no count, but can still get the level
    // note below.
    if (!face.barred) face.text = Format("{0}/{1}", level, trait.TraitMaxLevel);
    if (state.bearer.level < trait.OpenCharacterLevel) face.note = Format("Lv.{0}", trait.OpenCharacterLevel);
    return face;
}

}  // namespace

std::string_view Traits::NameOf(const Skill_TraitTable& trait) {
    const Skill_InfoTable* skill = IsSkill(trait) ? SkillOf(trait) : nullptr;
    return GetLocaleByTid(skill ? skill->SkillName : trait.TraitName);
}
std::string_view Traits::IconOf(const Skill_TraitTable& trait) {
    const Skill_InfoTable* skill = IsSkill(trait) ? SkillOf(trait) : nullptr;
    return skill ? skill->SkillIcon : trait.TraitIcon;
}

CharacteristicSlot::CharacteristicSlot() {
    constexpr const char* kTag = "characteristicpanel_characteristicSlot";
    Clear();
    ui::MarkForTutorial(icons[0], {.tag = kTag});
    ui::MarkForTutorial(icons[1], {.button = "CharacteristicPanel_CharacteristicSlot", .tag = kTag});
}

// Only hides: texts and click handlers stay until Init sets them again for a place that it shows.
void CharacteristicSlot::Clear() {
    for (ui::Item& icon : icons) icon.SetActive(false);
    for (ui::Text& name : skillNameTexts) name.SetActive(false);
    for (ui::Gauge& line : listLines) line.SetActive(false);
}

// The icons keep the pointer to the callback, not a copy, so it has to outlive the last click. The
// State is read only during the call.
void CharacteristicSlot::Init(const std::vector<const Skill_TraitTable*>& traits, const State& state,
                              const ui::Callback<void(uint32_t)>* select) {
    Clear();
    if (traits.empty()) return;
    const Skill_InfoTable* skill = SkillOf(*traits[0]);  // also one that a trait merely improves
    Text_info.Set(GetLocaleByTid(skill ? skill->SkillName : traits[0]->TraitName));
    // Looks at the first entry alone, so the trait of slot 1 has to lead the list. Otherwise the
    // line to the second place is left out too.
    const bool beginsWithSkill = traits[0]->SlotNum == 1 && traits[0]->BaseSkillID;
    for (const Skill_TraitTable* trait : traits) {
        const int place = trait->SlotNum - 1;
        // SlotNum counts from 1; a number outside 1 to 5 is passed over, as it has no icon.
        if (place < 0 || place >= icons.size()) continue;
        icons[place].SetActive(true);
        icons[place].Set(FaceOf(*trait, state));
        icons[place].OnClick(ui::Sound::Select, [select, tid = trait->TID] { (*select)(tid); });
        skillNameTexts[place].SetActive(place > 1);
        skillNameTexts[place].Set(Traits::NameOf(*trait));
        // Nothing leads to the first place, and nothing to the second when the row doesn't begin
        // with the first.
        if (!place || (place == 1 && traits[0]->SlotNum != 1)) continue;
        const Traits::Way way = Traits::WayTo(*trait, state.points, state.bearer);
        listLines[place - 1].SetActive(true);
        const bool isTaken =
            way == Traits::Way::Taken || (place == 1 && beginsWithSkill && state.points.Get(trait->TID));
        // Full when taken, half when it could be taken now, else empty. Behind a skill, a single
        // point in the second trait is enough to fill the line.
        listLines[place - 1].Set(isTaken ? 1 : Traits::IsAvailable(*trait, state.points, state.bearer) ? 0.5 : 0);
        listLines[place - 1].SetAlpha(way == Traits::Way::Excluded ? 0.4f : 1);
    }
}
