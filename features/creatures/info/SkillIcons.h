/*
 * Turns a species and a star grade into a row of icons: Show looks up the row of that grade, fills
 * the list with one icon for each of its quality skills and ties each press to the skill popup of
 * that kind of creature. Without a row the list is empty.
 */
#pragma once
#include "features/creatures/info/CreatureSkillPopup.h"
#include "platform/ui/List.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIMgr.h"

// The skills that a species lends as a soul, as they are at a star grade. A press explains one.
struct SkillIcons : ui::List<UISkillIcon> {
    SkillIcons(ui::Node* parent, const char* name, float cell = 60) : List(parent, name) {
        SetHorizontal(true);
        SetCell({cell, cell});
        SetSpacing(8);
    }
    SkillIcons(ui::Node& parent, const char* name, float cell = 60) : SkillIcons(&parent, name, cell) {}

    template <class Kind>
    void Show(uint32_t tid, uint32_t starGrade) {
        const auto* row = creatures::TablesOf<Kind>::Lookup::StarGradeOf(tid, starGrade);
        const auto skills = row ? GetQualitySkills(*row) : std::vector<uint32_t>();
        Fill(int(skills.size()), [=](int at, UISkillIcon& icon) {
            icon.Init_View(skills[size_t(at)]);
            // The press holds its own copies of skill, species and grade, so it outlives the local
            // vector.
            icon.OnClick(ui::Sound::Select, [=, skill = skills[size_t(at)]] {
                UIMgr::OpenPanel<typename creatures::ViewOf<Kind>::SkillPopup>(skill, tid, starGrade);
            });
        });
    }
};
