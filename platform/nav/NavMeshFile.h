#pragma once
#include <cstdint>
#include <string_view>

namespace platform {

// What stands before the mesh's own data in its file.
struct NavMeshFileHead {
    static constexpr char kMark[8] = {'V', 'N', 'A', 'V', 'M', 'S', 'H', '1'};
    char mark[8];
    uint64_t sum;  // of the data

    static constexpr uint64_t Sum(std::string_view data) {
        uint64_t sum = 14695981039346656037u;
        for (char one : data) sum = (sum ^ uint8_t(one)) * 1099511628211u;
        return sum;
    }
};

}  // namespace platform
