#include "platform/base/Port.h"

#include "platform/base/Log.h"

namespace platform {

static PortBase* all = nullptr;

PortBase::PortBase(const char* name) : name(name), next(all) { all = this; }

void PortBase::LogUnbound() const {
    if (logged) return;
    logged = true;
    Log::Warning("Port", "nothing answers {} yet", name);
}

std::vector<const char*> PortBase::Unbound() {
    std::vector<const char*> names;
    for (PortBase* port = all; port; port = port->next)
        if (!port->bound) names.push_back(port->name);
    return names;
}

}  // namespace platform
