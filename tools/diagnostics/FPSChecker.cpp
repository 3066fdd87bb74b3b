/*
 * Averages real frame times and writes them to a label that it makes on the first frame that has a
 * main screen.
 */
#include "tools/diagnostics/FPSChecker.h"

#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"

void FPSChecker::OnStart() {
    if (fontSize == 0) fontSize = 50;
    last = platform::Clock::RealSeconds();
}

void FPSChecker::MakeLabel(ui::Screen& screen) {
    label = std::make_unique<ui::Text>(screen, "fpsText");
    const auto part = [](float value) { return uint8_t(value * 255); };
    label->SetColor({part(red), part(green), part(blue)});
    label->SetFontSize(screen.Size().y * 2 / float(fontSize));
    label->SetAlign(ui::Along::Left, ui::Down::Top);
}

void FPSChecker::OnFrame() {
    const double now = platform::Clock::RealSeconds();
    // Each frame moves the average a tenth of the way to the newest time. It starts at 0, so
    // steady frames of 20 ms give 2 ms, then 3.8 ms, and climb from there.
    deltaTime += (now - last - deltaTime) * 0.1;
    last = now;
    if (ui::Screen* screen = ui::Screen::Main(); screen && !label) MakeLabel(*screen);
    if (!label || deltaTime <= 0) return;
    label->SetLastSibling();
    label->Set(platform::Format("{0:0.0}ms ({1:0.} FPS)", deltaTime * 1000, 1 / deltaTime));
}
