#pragma once
#include <string>
#include <typeinfo>

namespace platform {

// "UIMailPanel", with its namespaces when it has any.
std::string TypeName(const std::type_info& type);

template <class T>
std::string TypeName() {
    return TypeName(typeid(T));
}

}  // namespace platform
