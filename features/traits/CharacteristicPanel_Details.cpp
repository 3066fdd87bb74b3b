// What the chosen trait is good for, and what it asks for.
#include "client/model/character/Skills.h"
#include "features/traits/CharacteristicPanel.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "platform/text/Format.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/SkillTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// Without a text the header is hidden too, so callers pass an empty string to leave out a whole
// paragraph.
void CharacteristicPanel::Show(ui::Text& header, ui::Text& text, std::string_view what) {
    header.SetActive(!what.empty());
    text.SetActive(!what.empty());
    text.Set(what);
}

void CharacteristicPanel::ShowSelected() {
    const Skill_TraitTable* trait = GetSkillTraitByTid(selected);
    // An unknown id, such as the 0 of an empty tree, leaves the side as it stands.
    if (!trait) return;
    skillIcon.Set({.sprite = std::string(Traits::IconOf(*trait)), .grade = 1});
    nameText.Set(Traits::NameOf(*trait));
    // Switched off first, because ShowSkill and ShowTrait only ever switch it on, and ShowTrait
    // asks at its end whether a warning is already there.
    warningText.SetActive(false);
    warningText.OnColorChanger(1);
    const bool isSkill = Traits::IsSkill(*trait);
    const uint32_t level = levels.Get(selected);
    // Skills take no points here, so the buttons and the number appear only for a trait that is
    // available.
    const bool isOpen = !isSkill && Traits::IsAvailable(*trait, levels, bearer);
    btn_minus.SetActive(isOpen);
    levelNumText.SetActive(isOpen);
    btn_plus.SetActive(isOpen);
    levelNumText.Set(std::to_string(level));
    // The same limits as in Change, so that a button which can be pressed also has an effect.
    btn_minus.SetInteractable(level && Traits::MayLower(*trait, levels));
    btn_plus.SetInteractable(level < trait->TraitMaxLevel && FreePoints() > 0);
    Btn_Source.SetActive(isSkill);
    isSkill ? ShowSkill(*trait) : ShowTrait(*trait);
}

static std::string TextOf(const std::vector<SkillLogic::SkillInfoStrData>& lines) {
    std::string text;
    // Title "A" with info "5" becomes "A: 5", and a line without a title is its info alone. Lines
    // after the first begin with a line break.
    for (const auto& line : lines)
        text += Format("{0}{1}{2}{3}", text.empty() ? "" : "\n", line.m_Title, line.m_Title.empty() ? "" : ": ",
                       line.m_Info);
    return text;
}

void CharacteristicPanel::ShowSkill(const Skill_TraitTable& trait) {
    const uint32_t skill = trait.BaseSkillID;
    const auto* known = NetData::GetSkillBySkillID(skill);
    // A skill that isn't known yet is described as it would be at level 1.
    const uint32_t level = known ? uint32_t(known->SkillLevel) : 1;
    const Skill_InfoTable* row = SkillLogic::GetSkillInfoBySkillIDNLevel(skill, level);
    if (!row) return;
    // The skill can grow further if the table has a row for the level above. This decides between
    // the level number and the text for the last level, and whether a next effect is shown.
    const bool hasMore = !GetSkillInfoBySkillIdNSkillLevel(skill, level + 1).empty();
    levelText.Set(!known    ? std::string(GetLocaleByTid("CommonUI_1273"))
                  : hasMore ? Format("Lv.{0}", level)
                            : std::string(GetLocaleByTid("CommonUI_0149")));
    levelText.OnColorChanger(known ? 2 : 3);
    combatPower.Init(SkillLogic::GetSkillCombatPowerBySkillIDNLevelNClassType(skill, level, bearer.classType), false);
    std::string weapons;
    for (const auto kind : row->NeedEquipItemKind)
        if (kind != projectvosk_enum::eItemKind::ItemKind_None) {
            // The name of a weapon kind is taken from the first item of that kind, with a general
            // text if there is none.
            const auto items = GetItemInfoByItemKind(kind);
            weapons += Format("{0}{1}", weapons.empty() ? "" : ", ",
                              GetLocaleByTid(items.empty() ? "CommonUI_0584" : (*items.begin())->ItemKindName));
        }
    Show(conditionHeader, conditionText, weapons);
    Show(effectHeader, effectText, TextOf(SkillLogic::GetSkillInfoStrDataByLevel(skill, level)));
    // For an unknown skill the effect above is already that of its first level, so no next one is
    // shown.
    Show(nextHeader, nextText,
         known && hasMore ? TextOf(SkillLogic::GetSkillInfoStrDataByLevel(skill, level + 1)) : std::string());
    constexpr uint32_t kFromBook = 2;
    if (!known && row->SkillGetType == kFromBook) {
        warningText.SetActive(true);
        warningText.Set(GetLocaleByTid("CommonUI_1287"));
    }
    // Bound anew for each skill, with its own copy of the location. A second click closes the
    // window again.
    Btn_Source.OnClick(ui::Sound::Press, [where = row->GetLocation] {
        if (UIMgr::isOpenPanel<SourceInfoPanel>())
            UIMgr::Close<SourceInfoPanel>();
        else
            UIMgr::OpenPanel<SourceInfoPanel>(where);
    });
}

void CharacteristicPanel::ShowTrait(const Skill_TraitTable& trait) {
    const uint32_t level = levels.Get(trait.TID);
    levelText.Set(Format("{0}/{1}", level, trait.TraitMaxLevel));
    levelText.OnColorChanger(level ? 2 : 3);
    // The table counts from 0 and levels from 1: level 3 reads entry 2. At level 0 the entry of
    // level 1 is shown, and the second argument tells that it isn't reached yet.
    combatPower.Init(trait.CombatPower.Get(level ? level - 1 : 0), level > 0, true);

    std::string conditions;
    bool isMet = true;
    // Puts each condition on its own line, coloured by whether it holds. One that fails is enough
    // to make isMet false.
    const auto add = [&](const std::string& condition, bool holds) {
        if (!conditions.empty()) conditions += "\n";
        conditions += FontColor::Coloured(condition, holds ? 0 : 1);
        isMet &= holds;
    };
    if (trait.OpenCharacterLevel)
        add(GetLocaleFormatByTid("CommonUI_1289", trait.OpenCharacterLevel), bearer.level >= trait.OpenCharacterLevel);
    // Of several traits one is enough.
    std::string traits;
    bool hasOne = false;
    for (size_t at = 0; at < trait.PreConditionTraitID.size(); ++at) {
        const Skill_TraitTable* needed = GetSkillTraitByTid(trait.PreConditionTraitID[at]);
        if (!needed) continue;
        if (Traits::IsSkill(*needed)) {
            // A needed skill is a condition of its own and isn't part of the choice among traits.
            add(GetLocaleFormatByTid("CommonUI_1290", Traits::NameOf(*needed)), bearer.Knows(needed->BaseSkillID));
            continue;
        }
        // The ids and the levels are parallel lists, so the level is read at the same position.
        const uint32_t need = trait.PreConditionTraitLevel.Get(at);
        const std::string one = GetLocaleFormatByTid("CommonUI_1291", Traits::NameOf(*needed), need);
        // Three traits nest from the left: first A or B, then that text or C. The result is added
        // below as a single condition, which holds if one of them has its level.
        traits = traits.empty() ? one : GetLocaleFormatByTid("Trait_Or", traits, one);
        hasOne |= levels.Get(needed->TID) >= need;
    }
    if (!traits.empty()) add(traits, hasOne);
    Show(conditionHeader, conditionText, conditions);
    const auto effectAt = [&](uint32_t step) {
        // Level 1 reads text 0. Level 0 and the level above the last text give an empty one, so
        // Show hides the effect of an unlearned trait and the next effect of a finished one.
        return step && step <= trait.TraitDes.size() ? GetLocaleByTid(trait.TraitDes[step - 1]) : std::string_view();
    };
    Show(effectHeader, effectText, effectAt(level));
    Show(nextHeader, nextText, effectAt(level + 1));

    // An id of 0 is an unused place in the list. Only traits that have points at present, tried
    // out or saved, cause the warning; if there are several, the last is named.
    for (const uint32_t other : trait.NotDuplicateTraitID)
        if (const Skill_TraitTable* row = other && levels.Get(other) ? GetSkillTraitByTid(other) : nullptr) {
            warningText.SetActive(true);
            warningText.Set(GetLocaleFormatByTid("CommonUI_1292", Traits::NameOf(*row)));
        }
    // The general warning comes last and gives way to the one about a conflicting trait, which
    // says more.
    if (!isMet && !warningText.IsSwitchedOn() && !Traits::IsAvailable(trait, levels, bearer)) {
        warningText.SetActive(true);
        warningText.Set(GetLocaleByTid("CommonUI_1286"));
    }
}
