#pragma once
#include "ui/kit/Countdown.h"
#include "ui/kit/Item.h"
#include "ui/kit/UIPortrait.h"

struct Skill_InfoTable;

// The cell of a skill: its sign, level and grade. The player's own also tells its cool-down, and whether it can be used
// with this class and weapon.
//
//     skillIcon.Init(row.TID);
class UISkillIcon : public ui::Item {
public:
    UISkillIcon() : UISkillIcon(nullptr, "skillIcon") {}
    UISkillIcon(Node* parent, const char* name);
    UISkillIcon(Node& parent, const char* name) : UISkillIcon(&parent, name) {}

    // skillAllOpen: shown as usable though it isn't owned, as in a preview.
    void Init(uint32_t skillTid, bool skillAllOpen = false);
    void Init_View(uint32_t skillTid);  // as the tables tell it
    void Clear();
    uint32_t SkillTid() const { return skillTid; }

    static bool UseableCheck(const Skill_InfoTable& skill);

private:
    void Show();
    void CoolTimeCheck();
    uint32_t skillTid = 0;
    bool isMine = false, skillAllOpen = false, follows = false;
    ui::Countdown coolTime{*this, [this](float rest, const std::string& text) { SetWaiting(rest, text); }};
};

// A small portrait of a skill, which may hold one that counts down.
//
//     icon.InitSlot(row.TID, {.withGrade = true, .withLevel = true});
class UISlotSkillIcon : public UIPortraitFrame {
public:
    using UIPortraitFrame::UIPortraitFrame;

    struct Look {
        bool withGrade = false, withLevel = false;
        bool hasTimer = false;
    };
    void InitSlot(uint32_t skillTid, Look look, ui::Callback<void()> slotClickCb = {});
    void SlotCallBackEvent() override;  // asks for what it holds, then tells

private:
    ui::Callback<void()> clicked;
};
