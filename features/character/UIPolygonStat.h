#pragma once
#include <array>
#include <vector>

#include "platform/ui/Node.h"

// Four stats as a shape: the further out a corner, the higher its stat. They stand above, at the left, below and at the
// right.
//
//     statPolygon.SetData({strength, dexterity, intelligence, constitution});
class UIPolygonStat : public ui::Node {
public:
    UIPolygonStat(Node* parent, const char* name) : Node(parent, name, ui::Kind::Custom) {}
    UIPolygonStat(Node& parent, const char* name) : UIPolygonStat(&parent, name) {}

    void Init(float maxValue, float halfValue);  // what the edge means at most, and while all are low
    void SetData(const std::vector<int32_t>& stats);
    std::array<ui::Vector2, 4> Corners() const;  // from its middle, of a radius of 1

private:
    void Paint(platform::Canvas& canvas) const override;
    std::array<float, 4> values{1, 1, 1, 1};
    float maxStatValue = 100, halfValue = 50;
};
