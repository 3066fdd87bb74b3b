#pragma once
#include "platform/ui/Picture.h"
#include "platform/ui/Text.h"

// For whom the game is meant; the Korean edition begins with it.
class RatingNotice : public ui::View {
public:
    explicit RatingNotice(ui::Node* parent);

private:
    ui::Picture curtain{this, "curtain"};
    ui::Text notice{this, "notice", "Startup_RatingNotice"};
};
