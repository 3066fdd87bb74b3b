#include "core/Immortal.h"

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
