#pragma once
#include <string>

#include "ui/kit/Icon.h"
#include "ui/kit/UISkillIcon.h"

// A skill, and an arrow if the next step makes more of it.
struct UIPairSkillSlot : ui::View {
    using View::View;
    struct PairSkillSlotData {
        int SlotIdx = 0;
        uint32_t curSkillTid = 0, nextSkillTid = 0;  // by their rows; 0 for none
        ui::Callback<void(uint32_t skillTid)> skillSlotClickCb = {};
    };
    void Init(PairSkillSlotData data) {
        stepText.Set(std::string(size_t(data.SlotIdx) + 1, 'I'));
        skillSlot.Init_View(data.curSkillTid);
        arrow.SetActive(data.nextSkillTid && data.nextSkillTid != data.curSkillTid);
        skillSlot.OnClick(ui::Sound::Select, [tid = data.curSkillTid, clicked = std::move(data.skillSlotClickCb)] {
            if (tid && clicked) clicked(tid);
        });
    }

    ui::Text stepText{this, "stepText"};
    UISkillIcon skillSlot{this, "skillSlot"};
    ui::Icon arrow{this, "arrow"};
};
