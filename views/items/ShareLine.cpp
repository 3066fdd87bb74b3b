/*
 * Writes a count, its total and the share in percent into one line, so 3 of 12 reads "3 / 12" and
 * "(25%)".
 */
#include "views/items/ShareLine.h"

#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"

using platform::Format;

static const ui::LayoutFile layout{"ShareLine", R"(
    size      330x24
    left      0,0    titleText~text.caption 160x24
    right     70,0   valueText~text.value 90x24
    right     0,0    percentText~text.muted 60x20
)"};

void ShareLine::Show(size_t has, size_t all) {
    valueText.SetAlign(ui::Along::Right);
    percentText.SetAlign(ui::Along::Right);
    valueText.Set(Format("{0:N0} / {1:N0}", has, all));
    // A total of zero gives 0% instead of a division by zero. Doubles keep the fraction until the
    // format rounds it.
    percentText.Set(Format("({0:N0}%)", all ? double(has) * 100 / double(all) : 0.));
}
