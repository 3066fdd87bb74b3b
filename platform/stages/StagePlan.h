#pragma once
#include <string_view>
#include <vector>

#include "platform/models/Scenery.h"
#include "platform/render/Views.h"

namespace platform {

// A stage as its text describes it, a thing a line. Lengths are metres, x runs east, z north, turns are degrees:
//
//     size   400                        a square about 0 0
//     grass  5F7E3E 82964C              the ground's colour varies between two
//     hills  1.6 140                    gentle waves: height and length
//     hill   60 -105 40 9               at x z, so far around, so high; below 0 it is a pit
//     level  0 0 26 0                   flat ground to build on, at a height
//     rim    165 22                     beyond so many metres from the middle the land rises by so many
//     road   4 A89468  0 0  -60 2       width, colour and the places that it passes
//     brook  7 1.1 5C86A0  30 -200  ..  width, depth, colour, places; a road crosses it at a ford
//     paint  A89468 0 0 9               a round spot of another ground
//     House  13 4.8 200 1 2             a thing at x z: its turn, size and seed
//     far Tower -115 -115 0 2           one that is seen from everywhere
//     row    Wall 10 4  40 4  40 20     the same thing again and again along a line
//     strew  60 -95 65 55 Pine Oak Pine so many things of these kinds about x z, as far as the radius
//     clear  7 21 6                     where nothing is strewn; nor is it on roads or in water
//     sun    0.45 -0.6 0.66 D6C6AC      the direction of its light, and its colour
//     shade  707C94 464642              what light reaches the shade, from above and from below
//     shadow 24                         how far shadows reach; without it the camera decides
//     fog    BCD0DE 45 190              colour, begin, end; a line for each distance of the camera, the nearest first
//     sky    4A7EC4 CEDEE6              above and at the horizon; without it there is none
//     lamp   4 4 2.1 8 FF9646           at x z, so high, its reach and colour
//     area   10101 0 0 45               a row of Stage_Area at x z, with its radius
//     sound  1 0 0 200                  a group of Stage_Direction
//     path   501 1 12 -30 6             step 1 of the way through a dungeon's step 501
//     spawn  1001 6 70 30 25            six units of a group of Spawn
//     gate   10212 0 20 2               to a row of Teleport_Point, for whoever comes so near to x z
//
// A line that begins with # is a remark.
struct StagePlan {
    struct Spot {
        float x = 0, z = 0, radius = 0;

        bool Holds(float atX, float atZ) const { return std::hypot(atX - x, atZ - z) <= radius; }
    };
    struct Raised : Spot {
        float height = 0;
    };
    struct Painted : Spot {
        Color color;
    };
    struct Way {
        float width = 4, depth = 0;  // depth: of water
        Color color;
        std::vector<Vector2> points;
    };
    struct Thing {
        Prop prop = Prop::Oak;
        float x = 0, z = 0, turn = 0, scale = 1;
        uint32_t seed = 1;
        bool isFar = false;
    };
    struct Strewn : Spot {
        int count = 0;
        std::vector<Prop> props;
    };
    struct Lamp {
        Vector3 place;
        float reach = 6;
        Color color;
    };
    struct Marked : Spot {  // a place that a table or the server knows by a number
        uint32_t id = 0;
        int32_t number = 0;  // of a path's step, or how many units
    };

    float size = 200, waveHeight = 0, waveLength = 100, rimFrom = 1e6f, rimHeight = 0;
    Color grass[2] = {Color::Hex(0x5F7E3E), Color::Hex(0x82964C)};
    std::vector<Raised> hills, levels;
    std::vector<Painted> paints;
    std::vector<Way> roads, brooks;
    std::vector<Thing> things;
    std::vector<Strewn> strewn;
    std::vector<Spot> clearings;
    std::vector<Lamp> lamps;
    std::vector<Marked> areas, sounds, path, spawns, gates;
    Surroundings around;

    // Throws std::runtime_error, which names the line that makes no sense.
    static StagePlan Read(std::string_view text);
};

}  // namespace platform
