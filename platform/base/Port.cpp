/*
 * Links the ports into a list as they are constructed, newest first, and logs the first unanswered
 * call of a port.
 */
#include "platform/base/Port.h"

#include "platform/base/Log.h"

namespace platform {

// Null before any constructor runs, so global ports of different files can join in whatever order
// they are initialised.
static PortBase* all = nullptr;

PortBase::PortBase(const char* name) : name(name), next(all) { all = this; }

void PortBase::LogUnbound() const {
    if (logged) return;
    logged = true;
    Log::Debug("Port", "nothing answers {} yet", name);
}

std::vector<const PortBase*> PortBase::All() {
    std::vector<const PortBase*> ports;
    for (const PortBase* port = all; port; port = port->next) ports.push_back(port);
    return ports;
}

}  // namespace platform
