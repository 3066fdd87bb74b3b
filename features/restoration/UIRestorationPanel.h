/*
 * Declares a window that lists what deaths took and offers it back through a free and a priced
 * button. The panel holds experience losses and equipment losses in two vectors, and currentTab
 * tells which kind is in view. One slot view serves both kinds through its two setters and carries
 * a countdown that writes the slot's time text. The request guard is built with a callback that
 * refreshes the panel.
 */
#pragma once
#include "client/model/character/Restoration.h"
#include "platform/ui/Picture.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

// Something that a death took, with how long it can still be had back.
struct UIRestorationSlot : ui::View {
    void SetExpData(const RestoreExpSlotInfo& loss);
    void SetItmeData(const RestoreEquipItemSlotInfo& loss);

    InvenObject invenObject{this, "item"};
    ui::Text slotTextName{this, "nameText"}, slotTextNum{this, "levelText"}, timeText{this, "timeText"};
    ui::Button slotSelectBtn{this, "slotSelectBtn"};
    ui::Picture SlotSelect{this, "selectFrame"};

private:
    void ShowTime(int64_t until);
    static std::string Wording(platform::TimeSpan rest);
    // The countdown hands over finished text and the callback puts it into timeText, dropping the
    // float. Wording is static because it is passed as a plain function, so it can't read the
    // slot. As a later member than timeText, the countdown is built after it and destroyed before
    // it.
    ui::Countdown rest{*this, [this](float, const std::string& text) { timeText.Set(text); }, Wording};
};

// Gives back experience and gear that deaths took: some experience for free each day, all else for its price.
class UIRestorationPanel : public UIBasePanel {
public:
    UIRestorationPanel() : UIBasePanel({.form = Form::Window, .width = 440, .dock = ui::Dock::Left}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Text titleText{this, "title"};
    ui::Tabs tabGroup{this, "tabGroup"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<UIRestorationSlot> slots{this, "slotScroll"};
    ui::Text txtEmpty{this, "emptyText", "Restore_001"};
    UISimpleCostGroup restoreCost{this, "costGroup"};
    ui::Button restoreBtn_Free{this, "freeBtn", "CommonUI_1941"}, restoreBtn_Gold{this, "restoreBtn", "CommonUI_1109"};

private:
    struct Price {
        uint32_t tid = 0, count = 0;
    };
    void ShowTab(RestoreType tab);
    void ShowTabs();
    void ShowList();
    void ShowButtons();
    void Select(int32_t slot);
    void LookedAt(RestoreType tab);
    uint32_t FreeLeft() const;
    // An empty optional is distinct from a Price whose fields are still 0, so test it before
    // reading tid or count.
    std::optional<Price> PriceOfSelected() const;
    const char* ObstacleToItem() const;
    void RestoreFree();
    void RestoreForPrice();
    void Ask(bool isItem, bool useCP);
    Routine FollowTime();
    size_t Alive() const;

    RestoreType currentTab = RestoreType::EXP;
    int32_t selected = 0;  // the server's slot; 0: none
    OneRequest asking{[this] { Refresh(); }};
    std::vector<RestoreExpSlotInfo> exp;
    std::vector<RestoreEquipItemSlotInfo> items;
};
