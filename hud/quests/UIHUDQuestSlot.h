#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/Icon.h"
#include "ui/kit/SlidingText.h"

struct Quest_InfoTable;

// A line of a quest in the tracker: a step with how much of it is done, or what the quest waits for.
struct UIHUDQuestSlotItem : ui::View {
    using View::View;
    void Show(std::string_view text, std::string_view value = {});

    SlidingText ContentsText{this, "ContentsText"}, ContentsNotViewValueText{this, "ContentsNotViewValueText"};
    ui::Text ContentsValueText{this, "ContentsValueText"};
};

// A quest in the tracker. Pressing it goes on with it; what one follows has a golden frame.
class UIHUDQuestSlot : public ui::View {
public:
    UIHUDQuestSlot();
    void Show(const Quest_InfoTable* to);

    ui::Button ButtonScreen{this, "ButtonScreen"};
    ui::Effect tutorialPlace{this, "tutorialPlace"};  // on the row that a lesson points at
    ui::Effect selectFrame{this, "selectFrame"}, completeFrame{this, "completeFrame"};
    ui::Icon questTypeDecoIcon{this, "questTypeDecoIcon"};
    ui::Text QuestTitleText{this, "QuestTitleText"};
    ui::Many<UIHUDQuestSlotItem, 3> lines{this, "lines"};
    ui::Icon QuestArrowObj{this, "QuestArrowObj"}, QuestRewerdGetObj{this, "QuestRewerdGetObj"},
        LockLevelGroup{this, "LockLevelGroup"};
    ui::Button ButtonTeleport{this, "ButtonTeleport"};
    ui::Group TutorialTeleportPosObj{ButtonTeleport, "TutorialTeleportPosObj"};

private:
    void GoOn();
    void GoThere();
    const Quest_InfoTable* quest = nullptr;
};
