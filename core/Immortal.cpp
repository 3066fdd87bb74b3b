#include "core/Immortal.h"

#include "platform/base/TypeName.h"

platform::Object* detail::MakeHolder(const std::type_info& type, bool withNamespace) {
    std::string name = platform::TypeName(type);
    if (size_t colon = name.rfind(':'); !withNamespace && colon != std::string::npos) name.erase(0, colon + 1);
    return platform::Object::Create(name);
}

void Immortal<void>::SetImmortal() {
    platform::Object* object = Owner();
    std::string name = object->Name();
    object->SetName(name + "dummy");  // so that the search doesn't find this one
    if (platform::Object::Find(name)) {
        object->DestroyNow();
        return;
    }
    object->SetName(name);
    object->SurviveSceneLoads();
}
