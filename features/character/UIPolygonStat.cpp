/*
 * Scales four stats to a common edge and paints them as a filled four-cornered shape.
 */
#include "features/character/UIPolygonStat.h"

#include <algorithm>

#include "platform/draw/Canvas.h"
#include "ui/theme/Colours.h"

void UIPolygonStat::Init(float maxValue, float half) {
    maxStatValue = maxValue;
    halfValue = half;
    Repaint();
}

void UIPolygonStat::SetData(const std::vector<int32_t>& stats) {
    // Any other count keeps the last shape.
    if (stats.size() != values.size()) return;
    const float top = float(std::max(0, *std::ranges::max_element(stats)));
    // Starts at the half or the full value, then grows by halves: with 100 and 50, a top of 130
    // goes from 100 to 150.
    float scale = top <= halfValue ? halfValue : maxStatValue;
    while (scale < top && halfValue > 0) scale += halfValue;
    for (size_t i = 0; i < values.size(); ++i) values[i] = scale > 0 ? float(stats[i]) / scale : 0;
    Repaint();
}

std::array<ui::Vector2, 4> UIPolygonStat::Corners() const {
    return {{{0, -values[0]}, {-values[1], 0}, {0, values[2]}, {values[3], 0}}};
}

void UIPolygonStat::Paint(platform::Canvas& canvas) const {
    const ui::Vector2 middle = LaidSize() * 0.5f;
    const float radius = std::min(middle.x, middle.y);
    std::vector<ui::Vector2> points{middle};
    for (const ui::Vector2 corner : Corners()) points.push_back(middle + corner * radius);
    // The first corner again, which closes the fan's last side.
    points.push_back(points[1]);
    canvas.Fan(points, ui::colour::kProgress);
}
