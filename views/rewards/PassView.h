#pragma once
#include "platform/ui/Slider.h"
#include "rules/events/PassSteps.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "views/rewards/RewardCell.h"

// A step of a pass: what everybody gets above its number, what the premium rewards add below.
struct PassStepSlot : ui::View {
    PassStepSlot() = default;
    PassStepSlot(ui::Node* parent, const char* name) : View(parent, name) {}
    void Show(const Record_MissionPassGroup& step);

    RewardCell normalReward{this, "normalReward"};
    ui::Gauge link{this, "link"};  // from the step before
    ui::Text orderText{this, "orderText"};
    RewardCell premiumReward{this, "premiumReward"};
};

// Only whole steps stand beside the last one, however wide the window is.
class PassStepList : public RondoHorizontalRect<PassStepSlot> {
public:
    PassStepList(ui::Node& parent, const char* name) : RondoHorizontalRect(parent, name) {}

private:
    void OnLaidOut() override;
};

// A pass with all its steps, the last one apart, and the way to the next. Where its points come from is for whoever
// shows it, and so is taking the rewards.
class PassView : public ui::View {
public:
    // What it asks before the premium rewards are bought, and what it says afterwards.
    PassView(ui::Node* parent, const char* name, const char* askKey, const char* boughtKey = nullptr);
    void Show(const Pass_InfoTable& pass, bool isOpen = true);  // one that isn't sells nothing
    void ScrollToOpenStep();                                    // to what can be taken, or was taken last
    const PassSteps& Pass() const { return state; }

    ui::Group head{this, "head"};
    ui::Text stepCaption{head, "stepCaption", "PassUI_Step"}, stepText{head, "stepText"};
    ui::Text pointCaption{head, "pointCaption", "PassUI_PointsToGo"}, pointText{head, "pointText"};
    ui::Gauge pointGauge{head, "pointGauge"};

    ui::Group track{this, "track"};
    ui::Group titles{track, "titles"};
    ui::Text normalTitle{titles, "normalTitle", "CommonUI_1774"}, premiumTitle{titles, "premiumTitle", "CommonUI_0219"};
    PassStepList steps{track, "steps"};
    ui::Group last{track, "last"};  // apart from the list
    ui::Text lastTitle{last, "lastTitle", "CommonUI_0211"};
    PassStepSlot lastStep{&last, "lastStep"};

    ui::Group foot{this, "foot"};
    ui::Many<ButtonComponent, 2> buyBtn{&foot, "buyBtn"};
    ui::Button takeAllBtn{foot, "takeAllBtn", "CommonUI_0109"};

private:
    void ShowPoints();
    void ShowPrices();
    void Buy(size_t price);

    const char *askKey, *boughtKey;
    uint32_t product = 0;  // 0: not for sale
    PassSteps state;
    OneRequest asking{[this] { ShowPrices(); }};
};

// Takes rewards of a pass one after another, until one is refused: for the routine of a BatchPanel. Answers what came,
// each thing once.
platform::Task<std::vector<InvenSlotData>> TakePassRewards(uint32_t pass, std::vector<uint32_t> rewards);
