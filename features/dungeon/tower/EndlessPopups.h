#pragma once
#include "client/model/items/InvenSlotData.h"
#include "features/dungeon/run/Results.h"
#include "features/dungeon/tower/EndlessContent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"

class UIEndlessRewardPopup;
template <>
struct OpenArgs<UIEndlessRewardPopup> : Takes<std::vector<InvenSlotData>, std::string> {};  // and a title

// Takes what the store has gathered, or some hours' worth at once: a few times a day, first for nothing.
class UIEndlessAcquisitionPopUp : public UIBasePanel {
public:
    UIEndlessAcquisitionPopUp() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    ui::Text titleText{this, "title"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::List<TowerResourceSlot> resources{this, "resourceList"};
    ui::Text gatherText{this, "gatherText"};
    ui::Gauge gatherGauge{this, "gatherGauge"};
    ui::Text costText{this, "costText"};
    ui::Button receiveImmediatelyBtn{this, "instantBtn", "CommonUI_1968"},
        cancelBtn{this, "cancelBtn", "CommonUI_0026"};
    ui::Button receiveBtn{this, "receiveBtn", "CommonUI_0108"};

private:
    void Receive();
    bool isInstant = false;
    OneRequest asking{[this] { Refresh(); }};
};

// What came in.
class UIEndlessRewardPopup : public UIBasePanel {
public:
    UIEndlessRewardPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(const std::vector<InvenSlotData>& items, const std::string& title);

    ui::Text titleText{this, "title", "CommonUI_0023"};
    RondoRect<InvenObject> rewards{this, "rewardList"};
    ui::Button okBtn{this, "okBtn", "CommonUI_0027"};
};

// A resource of the store: what it gathered of it before the floor was cleared, and what it does now.
struct UIEndlessResultOptionSlot : ui::View {
    void Init(const Endless::Resource& now, int64_t before);

    InvenObject item{this, "item"};
    ui::Text nameText{this, "nameText"}, amountText{this, "amountText"};
    FontColor gainText{this, "gainText"};
};

// A floor is cleared: what the store gathers from now on, and the way on.
class UIEndlessSuccessResultPanel : public RunResultPanel {
public:
    void AwakeInit() override;
    void LateInit(const RunResult& result);

    ui::Text gatherTitle{this, "gatherTitle"};
    ui::List<UIEndlessResultOptionSlot> gains{this, "gainList"};
    ui::Text keepTitle{this, "keepTitle", "TowerUI_012"}, keepText{this, "keepText"};
    ui::Text expTitle{this, "expTitle", "CommonUI_1320"}, expText{this, "expText"},
        rewardTitle{this, "rewardTitle", "CommonUI_0023"};
    RondoRect<InvenObject> rewards{this, "rewardList"};
    ui::Text timeText{this, "timeText"};
    ui::Button Btn_Exit{this, "exitBtn", "CommonUI_0174"}, Btn_Next{this, "okBtn", "TowerUI_002"};

private:
    Routine ShowRewards();
    ui::Text& TimeText() override { return timeText; }
    int shown = 0;  // of the rewards
};
