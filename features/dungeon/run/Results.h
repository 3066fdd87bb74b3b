#pragma once
#include "client/model/items/InvenSlotData.h"
#include "protocol/message_contents.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

class DungeonFailResultPanel;
class DungeonRuneResultPanel;
class UIEndlessSuccessResultPanel;
class UIProveSuccessResultPanel;

// How a run ended, and what the player has from it.
struct RunResult {
    protocol::Shared<projectvosk_messages::NotiPveResult> notice;
    std::vector<InvenSlotData> items;
};
template <>
struct OpenArgs<DungeonFailResultPanel> : Takes<RunResult> {};
template <>
struct OpenArgs<DungeonRuneResultPanel> : Takes<RunResult> {};
template <>
struct OpenArgs<UIEndlessSuccessResultPanel> : Takes<RunResult> {};
template <>
struct OpenArgs<UIProveSuccessResultPanel> : Takes<RunResult> {};

// What all results share: the way out, which is taken by itself after a while, and one more button. The time stands
// still as long as the party is asked whether to go on.
class RunResultPanel : public UIBasePanel {
public:
    RunResultPanel() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}
    void AwakeInit() override;

    ui::Text titleText{this, "title"};
    ui::Text nameText{this, "nameText"};

protected:
    void Begin(uint32_t secondsConfig, std::string text, double after = 0);
    void Leave();
    // Asks the party, or the server for a tower that one climbs alone; without rewards left the player first.
    void TryAgain();
    static std::string AgainText();  // with the rewards that are left
    static bool IsPartyBelow(int least);
    static constexpr uint32_t kExitSeconds = 101501, kSmallPartySeconds = 101503;

private:
    virtual ui::Text& TimeText() = 0;
    void Tick();
    void ShowTime();
    std::string text;
    int left = 0;
};

class DungeonFailResultPanel : public RunResultPanel {
public:
    void AwakeInit() override;
    void LateInit(const RunResult& result);

    ui::Text powerTitle{this, "powerTitleText", "CommonUI_1908"}, powerText{this, "powerText"};
    ui::Text timeText{this, "timeText"};
    ui::Button Btn_Exit2{this, "exitBtn", "CommonUI_0174"}, Btn_ReTry2{this, "okBtn", "CommonUI_0265"};

private:
    ui::Text& TimeText() override { return timeText; }
};

class DungeonRuneResultPanel : public RunResultPanel {
public:
    void AwakeInit() override;
    void LateInit(const RunResult& result);

    ui::Text expTitle{this, "expTitle", "CommonUI_1320"}, expText{this, "expText"};
    ui::Text GetRewardTitleText{this, "rewardTitle", "CommonUI_0023"};
    RondoRect<InvenObject> rewards{this, "rewardList"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1910"};
    ui::Text timeText{this, "timeText"};
    ui::Button Btn_Exit{this, "exitBtn", "CommonUI_0174"}, Btn_ReTry{this, "okBtn", "CommonUI_0265"};

private:
    ui::Text& TimeText() override { return timeText; }
};
