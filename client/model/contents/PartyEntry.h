#pragma once
#include "client/model/Model.h"
#include "platform/base/OrderedMap.h"
#include "platform/time/DateTime.h"
#include "protocol/enum.h"

// A party that is being asked whether to enter a content together.
namespace NetData {

inline ModelValue<platform::OrderedMap<uint64_t, bool>> dicNotiPartyEnterModeAgreeAck;  // who has answered what
inline ModelValue<platform::DateTime> dungeonAgreeOpenTime;                             // of the question; none: closed

}  // namespace NetData

// What the last question was about, for the answer to it.
struct PartyEnterModeData {
    projectvosk_enum::eContentsType mode_type{};
    uint32_t tid = 0, sub_tid = 0;
};
namespace NetClientData {
inline PartyEnterModeData partyEnterModeData;
}
