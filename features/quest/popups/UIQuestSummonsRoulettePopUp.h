#pragma once
#include "platform/ui/Motion.h"
#include "ui/doors/Quest.h"
#include "ui/kit/Icon.h"
#include "ui/kit/Item.h"
#include "ui/panel/UIBasePanel.h"

struct Gacha_ResultTable;

// A prize on the wheel: the light passes over it, and in the end it is won or lost.
class UIItemRouletteSlot : public ui::Item {
public:
    UIItemRouletteSlot(ui::Node* parent, const char* name);
    void OnInit(const Gacha_ResultTable& prize);
    void OnEnableSelect(bool on) { SetChosen(on); }
    void ShowResult(bool isWon);

private:
    void Reset();
    ui::Effect* winEffect;
    ui::Tween leap;
};

// A light runs around a few prizes and stops on the one that the server has drawn.
class UIQuestSummonsRoulettePopUp : public UIBasePanel {
public:
    static constexpr int kSlots = 8;
    UIQuestSummonsRoulettePopUp() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(eQuestRouletteType type, uint32_t tid);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text Title{this, "Title"};
    ui::Group wheel{this, "wheel"};
    ui::Many<UIItemRouletteSlot, kSlots> UIItemRouletteSlotArr{wheel, "UIItemRouletteSlotArr"};
    ui::Button CloseButton{this, "CloseButton", "CommonUI_0026"};
    ui::Button ConfirmButton{this, "ConfirmButton"};

private:
    bool IsPossible() const;
    Routine Idle();
    Routine Draw();
    platform::Task<uint32_t> AskForPrize();    // 0 without one
    UIItemRouletteSlot& SlotOf(size_t prize);  // few prizes stand apart
    void ShowPrizes();
    void Light(int index);  // -1 for none

    eQuestRouletteType type{};
    uint32_t tid = 0;
    std::vector<const Gacha_ResultTable*> prizes;
    bool isDrawing = false;
};
