/*
 * Declares the HUD panel in which quest talk is shown, with its widgets under one group, a
 * coroutine that takes a page group, and the little state that has to outlast a single frame.
 */
#pragma once
#include "ui/doors/Quest.h"
#include "ui/panel/UIBasePanel.h"

struct Quest_DirectTable;
struct Quest_InfoTable;

// Somebody talks, page by page. A tap shows the whole page at once, the next one turns it.
class UIQuestDialog : public UIBasePanel {
public:
    UIQuestDialog() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(uint32_t quest, uint32_t pageGroup, eQuestDialogOpenType type);
    void Close(float delayTime = 0) override;
    void OnPanelDisable() override;

    void OnClickScreen();

    ui::Group talk{this, "talk"};
    ui::Picture ActorImage{talk, "ActorImage"};
    ui::Text ActorNameText{talk, "ActorNameText"}, ActorTalkText{talk, "ActorTalkText"};
    ui::Icon ArrowObj{talk, "ArrowObj"};
    ui::Button SkipButton{talk, "SkipButton", "CommonUI_1907"};

private:
    Routine Talk(uint32_t pageGroup);
    void End();

    // Null until a quest is set, so whatever may run before that has to check it.
    const Quest_InfoTable* quest = nullptr;
    eQuestDialogOpenType openType = eQuestDialogOpenType::TalkNormal;
    double tapsCountFrom = 0;
    bool isTapped = false, hasEnded = false;
};
