#pragma once
#include <string>

#include "platform/stages/StagePlan.h"

namespace platform {

// The ground that a stage's text asks for: heights and colours on a grid, with triangles between them.
class StageGround {
public:
    explicit StageGround(const StagePlan& plan, float step = 2);

    float Height(float x, float z) const;
    Color ColorAt(float x, float z) const;
    // Whether a road or water is here.
    bool IsWay(float x, float z) const;
    Mesh ToMesh() const;

private:
    struct Point {
        float height = 0, way = 0;  // way: how much of a road, a brook or a painted spot is here
        Color color;
    };
    struct Cell {
        const Point *corner, *right, *above, *across;
        float u, v;
    };
    Cell CellAt(float x, float z) const;
    template <class F>
    void Along(const StagePlan::Way& way, F change);
    float RawHeight(const StagePlan& plan, float x, float z) const;
    void Paint(const StagePlan& plan);

    const float size, step;
    const int side;  // points of a row
    std::vector<Point> points;
};

// Everything that stands on the stage, what is strewn included; the same each time.
std::vector<StagePlan::Thing> ThingsOn(const StagePlan& plan, const StageGround& ground);
Placement PlaceOf(const StagePlan::Thing& thing, const StageGround& ground);
// Where one walks between them, as a file of a NavMesh. Empty when nobody could stand anywhere.
std::string WaysBetween(const std::vector<StagePlan::Thing>& things, const StageGround& ground);

// A whole stage at once from its text, with the ways on it, in the scene that is being built: for scenes that nobody
// downloads.
void BuildStage(std::string_view text);

}  // namespace platform
