/*
 * Declares the page that awakens a crest. It is at once a section of the window, a page that
 * crests are chosen for, and a page whose attempts the window runs, so all three share the one
 * chosen crest.
 */
#pragma once
#include "features/enhancement/crest/CrestPage.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/Section.h"
#include "views/enhance/UIMaterialItemSlot.h"

// A crest at its highest grade is awakened once: then it can rise further.
class CrestAwakenPage : public ui::Section, public CrestPage, public TryingPage {
public:
    CrestAwakenPage(UICrestPanel* window, const char* name, const char* titleKey);

    bool Lists(const NetData::CrestInfoData& crest) const override;
    bool IsChosen(uint64_t gsn) const override { return gsn == chosen; }
    // Taking the chosen crest a second time puts it back.
    void Take(uint64_t gsn) override { chosen = gsn == chosen ? 0 : gsn; }
    void Clear() override { chosen = 0; }
    uint32_t TakeSound() const override { return 50622; }
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    ui::Text noticeText{this, "noticeText"}, resultText{this, "resultText", "CommonUI_1794"};
    InvenObject targetSlot{this, "targetSlot"};
    FontColor targetNameText{this, "targetNameText"};
    ui::Text gradeText{this, "gradeText"};
    UIMaterialItemSlot materialSlot{this, "materialSlot"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button awakenBtn{this, "awakenBtn", "CrestMainCategory_005"};
    ui::Button unEquipWindow{this, "unEquipWindow", "CommonUI_0027"};  // the result was seen

private:
    UICrestPanel& window;
    // 0 when none is chosen. The gsn is kept and not a pointer, so each use looks the crest up
    // again and notices when it is gone.
    uint64_t chosen = 0;
};
