/*
 * Declares a slot that draws one achievement quest and the scrolling page that fills such slots;
 * Refresh has to run for the page to show anything, and again when quest records change.
 */
#pragma once
#include "platform/ui/List.h"
#include "platform/ui/Slider.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"

struct Quest_InfoTable;

struct UIQuestAchievementSlot : ui::View {
    ui::List<InvenObject> rewards{this, "rewards"};
    ui::Text TitleText{this, "TitleText"}, ContentsText{this, "ContentsText"}, ValueText{this, "ValueText"};
    ui::Gauge GaugeBarImage{this, "GaugeBarImage"};
    ui::Text PlayingText{this, "PlayingText", "CommonUI_0195"};
    ui::Button ButtonRewardGet{this, "ButtonRewardGet", "CommonUI_0276"};

    void Show(const Quest_InfoTable& quest);
};

// What counts for a whole life: each line shows the step at which it is.
struct UIQuestAchievements : ui::View {
    using View::View;
    RondoVerticalRect<UIQuestAchievementSlot> achievementScroll{this, "achievementScroll"};

    void Refresh();

private:
    // -1 equals no real count, so the first Refresh sees a change even with an empty list.
    int listed = -1;
};
