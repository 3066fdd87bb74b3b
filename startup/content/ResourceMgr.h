#pragma once
#include "platform/assets/Assets.h"
#include "platform/assets/ObjectTemplate.h"

// Copies of the object templates that come with the program.
namespace ResourceMgr {

// Null when there is none at that path.
inline platform::Object* Instantiate(std::string_view path) {
    const auto found = platform::ObjectTemplate::AsTemplate(platform::Assets::Load(path));
    return found ? found->Make() : nullptr;
}
// Null without a parent too.
inline platform::Object* Instantiate(std::string_view path, platform::Object* parentTr) {
    const auto found = platform::ObjectTemplate::AsTemplate(parentTr ? platform::Assets::Load(path) : nullptr);
    return found ? found->Make(parentTr) : nullptr;
}

}  // namespace ResourceMgr
