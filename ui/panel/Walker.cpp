#include "ui/panel/Walker.h"

#include <string_view>

#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "platform/ui/Hand.h"
#include "ui/theme/Looks.h"

// The last in drawing order that can really be pressed.
static ui::Button* FindObvious(ui::Node& node) {
    if (!node.IsSwitchedOn()) return nullptr;
    const auto children = node.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (ui::Button* found = FindObvious(**child)) return found;
    auto* button = dynamic_cast<ui::Button*>(&node);
    const bool isObvious = button && button->IsInteractable() && std::string_view(button->Look()) == ui::look::kGold;
    return isObvious && ui::test::CoverOf(*button).empty() ? button : nullptr;
}

void Walker::Step() {
    constexpr double kBetweenPresses = 1;
    ui::Screen* screen = ui::Screen::Main();
    if (!screen || platform::Clock::Time() < next) return;
    next = platform::Clock::Time() + kBetweenPresses;
    ui::Button* button = FindObvious(*screen);
    if (!button) button = dynamic_cast<ui::Button*>(screen->Find("playBtn"));  // whoever played last goes on
    if (!button) return;
    // Without a name there is no going on, and the first one may be taken: a throw of the dice gives another each time.
    ui::Node* dice = screen->Find("diceBtn");
    hasThrown = dice && !hasThrown && ui::test::CoverOf(*dice).empty();
    if (hasThrown) button = static_cast<ui::Button*>(dice);
    platform::Log::Info("Walker", "presses {}", ui::test::PathOf(button));
    ui::test::Press(*button);
}
