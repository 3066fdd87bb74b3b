#pragma once
#include "features/creatures/panel/CreatureContent.h"
#include "features/creatures/souls/SoulKinds.h"
#include "rules/creatures/SoulWorth.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UICommonPreset.h"
#include "ui/kit/UISkillIcon.h"
#include "views/creatures/UIPortraitCard.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UINameValuePairSlot.h"

// A slot for a soul: who is in it, or what opens it.
struct SoulSlotCell : ui::View {
    UIPortraitCard card{this, "card"};
    ui::Text nameText{this, "nameText"};
    ui::Text stateText{this, "stateText"};
    SoulSlotCell() { stateText.SetAlign(ui::Along::Centre, ui::Down::Top); }
};

// The slots in which creatures lend their owner their powers, even while they aren't in use, and what all of it adds up
// to.
template <class Kind>
class CreatureSoulTab : public CreatureContent<Kind> {
public:
    CreatureSoulTab(CreaturePanel<Kind>& panel, const char* name);
    bool HasCards() const override { return false; }
    void Enter() override { hasLooked = false; }
    void Refresh() override;

    UICommonPreset preset{this, "preset"};
    ui::Text mainTitle{this, "mainTitle", "CommonUI_0554"};
    ui::List<SoulSlotCell> mainSlots{this, "mainSlots"};
    ui::Text sideTitle{this, "sideTitle", "CommonUI_0555"};
    ui::List<SoulSlotCell> sideSlots{this, "sideSlots"};
    ui::Text skillTitle{this, "skillTitle", "CommonUI_0506"};
    ui::List<UISkillIcon> skillList{this, "skillList"};
    ui::Text noSkillText{this, "noSkillText", creatures::SoulViewOf<Kind>::noSkills};

    ui::Text effectTitle{this, "effectTitle", "CommonUI_0505"};
    ui::Button helpBtn{this, "helpBtn"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text potentialTitle{this, "potentialTitle", "CommonUI_0487"};
    RondoRect<UINameValuePairSlot> potentialList{this, "potentialList"};
    ui::Text statTitle{this, "statTitle", "CommonUI_0540"};
    RondoRect<UINameValuePairSlot> effectList{this, "effectList"};
    ui::Text noEffectText{this, "noEffectText", "CommonUI_0616"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    using Slot = typename Tables::Soul;

    void ShowSlots(ui::List<SoulSlotCell>& list, uint32_t type);
    void ShowSlot(const Slot& slot, SoulSlotCell& cell);
    void ShowClosed(const Slot& slot, SoulSlotCell& cell);
    void Press(uint32_t slot);
    void ShowSum();
    void ShineOnNew();

    OneRequest emptying{[this] { this->panel.RefreshLater(); }};
    std::vector<uint64_t> gone;   // souls that aren't owned, whose slots were asked to be emptied
    std::vector<uint32_t> known;  // open slots, as they were seen last
    bool hasLooked = false;
};
