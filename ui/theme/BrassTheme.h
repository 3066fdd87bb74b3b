#pragma once

namespace ui {

class Theme;

// Dark ink, brass lines, golden titles: how everything in this program looks. The table in LookTable.cpp has a row for
// each look.
Theme& BrassTheme();

}  // namespace ui
