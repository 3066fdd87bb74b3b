#pragma once
#include <map>
#include <vector>

#include "practice/accounts/Kept.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

namespace practice {

// On how many days an account came, how far its passes are, and which of their rewards it has.
struct Attendances {
    static constexpr std::string_view kName = "attendance";
    std::vector<protocol::Shared<razevazurov_urediv::AccountAttendanceInfo>> days;
    std::vector<protocol::Shared<razevazurov_urediv::ServerPassInfo>> passes;
    std::vector<uint32_t> rewards;
    std::map<uint32_t, int64_t> events;  // when each began to which what is kept belongs
    void Keep(Keeper& keep) {
        keep("days", days), keep("passes", passes), keep("rewards", rewards), keep("events", events);
    }
};

}  // namespace practice
