#pragma once
#include <functional>
#include <vector>

#include "client/reddot/ReddotTypes.h"

class ReddotMgr;

// The two tables behind the red dots.
namespace reddot {

struct Row {
    eReddotContentsType contents;
    std::vector<eEventType> events;
};
// Every place with what it follows, in the order in which they are looked at.
const std::vector<Row>& Rows();

// Takes what the bus tells to the manager; listening again never doubles it.
void Listen(ReddotMgr* mgr);

}  // namespace reddot
