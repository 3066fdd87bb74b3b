#pragma once
#include "features/events/EventContent.h"

// A picture with the news of an event, and perhaps the way to something that can be made meanwhile.
class UINoticeAndMakingEventContent : public UIEventContentBase {
public:
    UINoticeAndMakingEventContent(ui::Node* parent, const char* name);
    void Show(const Event_InfoTable& event) override;
    void Hide(const Event_InfoTable& event) override;
    void OnLeave(platform::Callback<void()> action) { leave = std::move(action); }

    ui::Picture poster{this, "poster"};
    ui::Text titleText{this, "titleText"}, periodText{this, "periodText"}, storyText{this, "storyText"};
    ui::Button makingBtn{this, "makingBtn", "ContentsMenu_142"};

private:
    uint32_t makeItemId = 0;
    platform::Callback<void()> leave;
};
