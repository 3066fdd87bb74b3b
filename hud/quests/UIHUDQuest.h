#pragma once
#include "hud/control/UIHUDScan.h"
#include "hud/quests/UIHUDDamageReport.h"
#include "hud/quests/UIHUDQuestSlot.h"

enum class eHudQuestSelectType : int32_t { QuestNormal, QuestRepeat, UnitScan, DamageReport };

// What there is to do: the main line above all others, or today's hunts. The other tabs tell who is near and, in
// dungeons, who of the party does most.
class UIHUDQuest : public HudPart {
public:
    using HudPart::HudPart;

    ui::Tabs tabs{this, "tabs"};
    ui::List<UIHUDQuestSlot> MainQuestSlot{this, "MainQuestSlot"};
    RondoVerticalRect<UIHUDQuestSlot> SubQuestScrollRect{this, "SubQuestScrollRect"};
    RondoVerticalRect<UIHUDQuestSlot> HudQuestRepeat{this, "HudQuestRepeat"};
    UIHUDScan HudScan{this, "HudScan"};
    UIHUDDamageReport HudDamageReport{this, "HudDamageReport"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void InitGroup(eHudQuestSelectType view);

private:
    eHudQuestSelectType inField = eHudQuestSelectType::QuestNormal;  // what one looked at there
    HUDType shownFor = HUDType::None;
    void ShowQuests();
    void Fill(RondoVerticalRect<UIHUDQuestSlot>& list, std::vector<const Quest_InfoTable*> quests);
    int listed = -1;  // how many rows the list had
    bool isMarked = false;
};
