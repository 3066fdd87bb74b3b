/*
 * Declares the endless tower's tab and the slot that shows one resource with its amount. The tab
 * holds two groups of nodes: the next floor with its time, goal, power, rewards and challenge
 * button, and the store with its gains, keeps, gauges and the buttons to the depository and the
 * explorations. Both resource lists are built from the same slot type, which the store's own
 * window uses as well.
 */
#pragma once
#include "features/dungeon/tower/Endless.h"
#include "platform/ui/Slider.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "views/items/UICommonCombatPower.h"

// A resource of the tower's store.
struct TowerResourceSlot : ui::View {
    // Without periods the slot stands for a single one; the store's window passes how many were
    // gathered, or the number an instant harvest gives.
    void Init(const Endless::Resource& resource, int64_t periods = 1);
    InvenObject item{this, "item"};
    ui::Text amountText{this, "amountText"};
};

// The endless tower's tab: the next floor, and what the cleared ones gather.
class UIEndlessTowerContent : public ui::View {
public:
    UIEndlessTowerContent(Node* parent, const char* name);
    // Hands the address on to the pointer constructor, so that both ways of making the tab share
    // one set-up.
    UIEndlessTowerContent(Node& parent, const char* name) : UIEndlessTowerContent(&parent, name) {}
    void UpdateData();
    void ShowStore();

    ui::Text floorText{this, "floorText"};
    ui::Button helpBtn{this, "helpBtn"};
    ui::Text timeTitle{this, "timeTitle", "CommonUI_1634"}, timeText{this, "timeText"};
    ui::Text goalTitle{this, "goalTitle", "TowerUI_021"}, goalText{this, "goalText"};
    ui::Text powerTitle{this, "powerTitle", "CommonUI_1908"}, powerText{this, "powerText"};
    ui::Text rewardTitle{this, "rewardTitle", "CommonUI_0023"};
    RondoRect<InvenObject> rewards{this, "rewards"};
    ui::Text lockText{this, "lockText"};
    ButtonComponent challengeBtn{this, "challengeBtn", "CommonUI_0247"};

    ui::Text gatherTitle{this, "gatherTitle"};
    ui::List<TowerResourceSlot> gains{this, "gains"};
    ui::Text fullText{this, "fullText"}, storeTitle{this, "storeTitle"};
    ui::List<TowerResourceSlot> keeps{this, "keeps"};
    ui::Text storeText{this, "storeText"}, suppliesText{this, "suppliesText"};  // those are for explorations
    ui::Gauge storeGauge{this, "storeGauge"}, suppliesGauge{this, "suppliesGauge"};
    ui::Button storeHelpBtn{this, "storeHelpBtn"};
    ui::Text storeLock{this, "storeLock"}, exploreLock{this, "exploreLock"};
    ButtonComponent depositoryBtn{this, "depositoryBtn", "CommonUI_2002"};
    ButtonComponent exploreBtn{this, "exploreBtn", "ContentsMenu_145"};

private:
    void Challenge();
    void Enter();
};
