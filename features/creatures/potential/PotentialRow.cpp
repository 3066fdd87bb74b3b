#include "features/creatures/potential/PotentialRow.h"

#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"PotentialRow", R"(
    size      600x30
    left      0,0    nameText~text.caption 130x24
    left      140,0  bar~gauge 270x14
    right     80,0   valueText~text.value 100x24
    right     0,0    changeText~text.value 70x24
)"};

void PotentialRow::Show(std::string_view name, int64_t previous, int64_t now, int64_t most, bool isNews) {
    constexpr int kGood = 2, kBad = 1;
    nameText.Set(name);
    rising.Stop();
    if (isNews && previous < now) {
        bar.Set(double(previous), double(most));
        rising = ui::Tween::Number(Life(), float(previous), float(now), 0.33,
                                   [this, most](float value) { bar.Set(value, double(most)); });
    } else
        bar.Set(double(now), double(most));
    valueText.Set(platform::Format("{0:N0} / {1:N0}", now, most));
    const int64_t change = now - previous;
    changeText.SetText(!change ? "" : platform::Format(change > 0 ? "(+{0:N0})" : "({0:N0})", change));
    changeText.OnColorChanger(change > 0 ? kGood : kBad);
}
