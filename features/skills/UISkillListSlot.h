#pragma once
#include "features/skills/SkillList.h"
#include "platform/ui/Picture.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UISkillIcon.h"

// A skill in the list. A press on its icon uses it, one on the rest of the row chooses it.
struct UISkillListSlot : ui::View {
    UISkillListSlot();
    void SetData(const SkillList::SkillSlotData& skill, bool isSelected);

    UISkillIcon skillIcon{this, "skillIcon"};
    FontColor skillNameText{this, "nameText"};
    ui::Text enchantCountText{this, "levelText"}, skillType{this, "typeText"}, lockText{this, "noticeText"};
    ui::Button skillTimeBtn{this, "skillTimeBtn"};
    ui::Button slotSelectBtn{this, "slotSelectBtn"};
    ui::Picture selectFrame{this, "selectFrame"};

private:
    void Use() const;
    uint32_t skillTid = 0;
};
