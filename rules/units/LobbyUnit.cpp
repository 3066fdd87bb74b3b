/*
 * Takes the owner's first child as the unit's body and reads position, rotation and sockets from
 * it. The child is looked up at each call, so a replaced body is noticed; without one the answers
 * are default values or null.
 */
#include "rules/units/LobbyUnit.h"

#include "rules/units/Sockets.h"

using platform::Object;

Object* LobbyUnit::GetUnitTransform() const {
    const auto children = Owner()->Children();
    return children.empty() ? nullptr : children.front();
}
platform::Vector3 LobbyUnit::GetUnitPosition() const {
    const Object* body = GetUnitTransform();
    return body ? body->Position() : platform::Vector3{};
}
platform::Quaternion LobbyUnit::GetUnitRotation() const {
    const Object* body = GetUnitTransform();
    return body ? body->Rotation() : platform::Quaternion{};
}
Object* LobbyUnit::GetSocketByName(std::string_view name) const {
    const Object* body = GetUnitTransform();
    return body ? Sockets::Find(*body, name) : nullptr;
}
