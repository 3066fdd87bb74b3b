/*
 * Shows one line, and when it is wider than its place, writes it twice and moves it left in an
 * endless loop. Set only stores the words and asks for a layout; OnLaidOut chooses between resting
 * and sliding, as it knows the room.
 */
#include "ui/kit/SlidingText.h"

#include "ui/kit/Kinds.h"
#include "ui/theme/Looks.h"

SlidingText::SlidingText(ui::Node* parent, const char* name) : Node(parent, name, ui::kEffect) {
    text.SetLook(ui::look::kHudLine);
    text.SetWrap(false);
    SetClips(true);
    HearLayout();
}

void SlidingText::Set(std::string_view to) {
    if (words == to) return;
    words = to;
    AskLayout();
}

ui::Vector2 SlidingText::Measure(float) const { return text.Preferred(); }

void SlidingText::OnLaidOut() {
    constexpr float kGap = 7, kPerSecond = 30;
    const ui::Vector2 room = LaidSize();
    // The text may still hold the doubled words of an earlier slide, which would measure too wide.
    text.Set(words);
    slide.Stop();
    const float width = text.PreferredWidth();
    text.Place({0, 0, std::max(width, room.x), room.y});
    if (width <= room.x || room.x <= 0) return;
    // The second one comes in behind the first, and is in its place when it jumps back.
    text.Set(words + "    " + words);
    // kGap stands for half the four spaces. With words 200 wide and spaces 14, both is 414 and way
    // 214, just where the second copy starts; at 30 a second that takes about 7.1 seconds.
    const float both = text.PreferredWidth(), way = both / 2 + kGap;
    const auto move = [this, both, height = room.y](float by) { text.Place({-by, 0, both, height}); };
    move(0);
    slide = ui::Tween::Number(Life(), 0, way, way / kPerSecond, move).With(platform::Ease::Linear).Loop();
}
