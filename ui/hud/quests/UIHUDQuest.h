#pragma once
#include "ui/hud/control/UIHUDScan.h"
#include "ui/hud/quests/UIHUDDamageReport.h"

struct Quest_InfoTable;

enum class eHudQuestSelectType : int32_t { QuestNormal, QuestRepeat, UnitScan, DamageReport };

// A quest in the tracker. Pressing it goes on with it; what one follows has a golden frame.
struct UIHUDQuestSlot : ui::View {
    UIHUDQuestSlot();
    void Show(const Quest_InfoTable* to);

    ui::Icon questTypeDecoIcon{this, "questTypeDecoIcon"};
    ui::Text QuestTitleText{this, "QuestTitleText"}, ContentsText{this, "ContentsText"};
    ui::Icon QuestRewerdGetObj{this, "QuestRewerdGetObj"};
    ui::Button ButtonTeleport{this, "ButtonTeleport"};
    ui::Button ButtonScreen{this, "ButtonScreen"};
    ui::Group selectFrame{this, "selectFrame"};

private:
    void GoOn();
    const Quest_InfoTable* quest = nullptr;
};

// What there is to do: the main line, which always stands first, and the others, or today's hunts. The other tabs tell
// who is near and, in dungeons, who of the party does most.
class UIHUDQuest : public HudPart {
public:
    using HudPart::HudPart;

    ui::Tabs tabs{this, "tabs"};
    ui::List<UIHUDQuestSlot> MainQuestSlot{this, "MainQuestSlot"};
    RondoVerticalRect<UIHUDQuestSlot> SubQuestScrollRect{this, "SubQuestScrollRect"};
    UIHUDScan HudScan{this, "HudScan"};
    UIHUDDamageReport HudDamageReport{this, "HudDamageReport"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void InitGroup(eHudQuestSelectType view);

private:
    eHudQuestSelectType inField = eHudQuestSelectType::QuestNormal;  // what one looked at there
    HUDType shownFor = HUDType::None;
    void ShowQuests();
    int listed = -1;  // how many rows the list had
    bool isMarked = false;
};
