#pragma once
#include "ui/framework/doors/Quest.h"
#include "ui/framework/panel/UIBasePanel.h"

struct Gacha_ResultTable;

// A light runs around a few prizes and stops on the one that the server has drawn.
class UIQuestSummonsRoulettePopUp : public UIBasePanel {
public:
    UIQuestSummonsRoulettePopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(eQuestRouletteType type, uint32_t tid);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text Title{this, "Title"};
    ui::List<ui::Item> prizeScroll{this, "prizeScroll"};
    ui::Button CloseButton{this, "CloseButton", "CommonUI_0026"};
    ui::Button ConfirmButton{this, "ConfirmButton"};

private:
    bool IsPossible() const;
    Routine Idle();
    Routine Draw();
    platform::Task<uint32_t> AskForPrize();  // 0 without one
    void Light(int index);                   // -1 for none

    eQuestRouletteType type{};
    uint32_t tid = 0;
    std::vector<const Gacha_ResultTable*> prizes;
    bool isDrawing = false;
};
