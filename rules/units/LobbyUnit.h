#pragma once
#include "platform/scene/Object.h"

// Holds a character outside of the world: in the lobby, in a portrait. Tells effects where its body is.
class LobbyUnit : public platform::Component {
public:
    platform::Object* GetUnitTransform() const;  // the body; null when nobody stands there
    platform::Vector3 GetUnitPosition() const;
    platform::Quaternion GetUnitRotation() const;
    platform::Object* GetSocketByName(std::string_view name) const;
};
