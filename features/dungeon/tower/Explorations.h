/*
 * Declares a list of explorations, a view that shows the chosen one with its rewards, condition
 * and pets, and a dialog that wraps this view. The view keeps the listed records, the id of the
 * chosen one and the ids of the picked pets side by side, and its buttons are declared next to the
 * texts they belong with. The dialog holds the view as a child and fills it through CreateObject
 * when it is initialised.
 */
#pragma once
#include "client/model/contents/AbyssExplore.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// An exploration in the list: its rewards, and how long its pets are away.
struct EndlessAdventureSlot : ui::View {
    void Init(const NetData::AbyssExploreData& exploration, bool isSelected);

    // The string is the name of the child's node and need not match the member: slotButton goes by
    // pressBtn, selectGroup by selectFrame.
    ui::Button slotButton{this, "pressBtn"};
    ui::Effect selectGroup{this, "selectFrame"};
    ui::Icon gradeIcon{this, "gradeIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text timeText{this, "timeText"};
    InvenObject firstReward{this, "firstReward"}, secondReward{this, "secondReward"};
};

// Explorations for pets, the chosen one and what it asks of them.
class AdventureView : public ui::View {
public:
    AdventureView(Node* parent, const char* name);
    AdventureView(Node& parent, const char* name) : AdventureView(&parent, name) {}
    void CreateObject(bool keepsChoice);
    void ShowTimes();

    ui::Text infoText{this, "infoText", "CommonUI_0742"};
    ui::Text needItemTitle{this, "needItemTitle", "CommonUI_1990"}, needItemCntText{this, "needItemText"};
    ui::Button iconInfoBtn{this, "helpBtn"};
    RondoVerticalRect<EndlessAdventureSlot> scrollRect{this, "scrollRect"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1991"};
    ButtonComponent resetButton{this, "resetBtn", "CommonUI_0254"};
    ui::Text resetCostText{this, "resetCostText"};

    ui::Icon gradeIcon{this, "gradeIcon"};
    FontColor contentsText{this, "contentsText"};
    ui::Text timeTex{this, "timeTex"};
    ui::Text rewardTitle{this, "rewardTitle", "CommonUI_1368"};
    RondoRect<InvenObject> rewards{this, "rewards"};
    ui::Text conditionTitle{this, "conditionTitle", "CommonUI_1995"}, conditionText{this, "conditionText"};
    ui::List<UIPortraitCard> pets{this, "pets"};  // that go
    ui::Button autoAddButton{this, "autoBtn", "CommonUI_1994"}, setButton{this, "startBtn", "CommonUI_0018"};
    ui::Button goldButton{this, "instantBtn", "CommonUI_0255"}, getRewardButton{this, "rewardBtn", "CommonUI_0108"};
    ui::Text costText{this, "costText"};

private:
    void Choose(uint32_t id);
    void ShowChosen();
    void Renew();
    void ChoosePets();
    void Start();
    void Complete(bool isInstant);
    void AllowPresses();

    RecordList<NetData::AbyssExploreData> listed;
    // An id and not a pointer into listed, so it does not dangle when the records are replaced.
    uint32_t chosen = 0;
    bool wasFinished = false;
    std::vector<uint64_t> chosenPets;
    double renewsAgain = 0;
    // The callback captures this, so a copied or moved view would still call AllowPresses on the
    // old one. Being declared last, it is destroyed before the fields above it.
    OneRequest asking{[this] { AllowPresses(); }};
};

class EndlessAdventurePopup : public UIBasePanel {
public:
    EndlessAdventurePopup() : UIBasePanel({.form = Form::Dialog, .width = 1060}) {}
    // Passing false means that an earlier choice is not asked to be kept when the dialog is
    // initialised.
    void LateInit() { view.CreateObject(false); }
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title", "ContentsMenu_145"};
    ui::Button closeBtn{this, "closeBtn"};
    AdventureView view{this, "view"};
};
