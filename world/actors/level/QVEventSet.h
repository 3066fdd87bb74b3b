#pragma once
#include <any>
#include <string_view>

#include "platform/base/Bound.h"

// Events of one scene, by names that need no declaration.
class QVIEventSet {
public:
    using Handler = platform::Bound<void(const std::any& eventParameter)>;

    virtual ~QVIEventSet() = default;
    virtual void AddEventAction(std::string_view eventKey, Handler eventHandler) {}
    virtual void ClearEventActions() {}
    virtual void OnNotifyEventAction(std::string_view eventKey, const std::any& eventParameter = {}) {}
};
