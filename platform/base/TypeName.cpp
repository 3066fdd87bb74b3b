/*
 * Demangles a type's name through the C++ ABI, or answers the mangled name when that fails.
 */
#include "platform/base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace platform {

std::string TypeName(const std::type_info& type) {
    int failed = 0;
    // The ABI allocates the result with malloc, hence std::free.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &failed), std::free);
    return failed ? type.name() : name.get();
}

}  // namespace platform
