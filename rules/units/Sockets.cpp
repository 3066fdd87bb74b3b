/*
 * Finds the object for a named place on a body: the model's owner for places on the ground, else
 * the model's own socket, else the socket that kPlaces gives for a figure or a beast.
 */
#include "rules/units/Sockets.h"

#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "platform/text/Text.h"

using platform::Object;

// What our own people and beasts call these places.
static constexpr struct {
    std::string_view name, figure, beast;
} kPlaces[] = {
    {"Weapon_R", "HandRight", ""}, {"Weapon_L", "HandLeft", ""}, {"Prop_R", "HandRight", "Jaw"},
    {"Prop_L", "HandLeft", "Jaw"}, {"Prop1", "Hips", "Body"},    {"Prop2", "Hips", "Body"},
    {"Hit", "Spine", "Body"},      {"Spine1", "Spine", "Body"},  {"Root", "Hips", "Body"},
    {"Head", "Head", "Head"},
};

Object* Sockets::Find(const Object& body, std::string_view name) {
    auto* view = body.GetBelow<platform::ModelView>();
    if (!view) return nullptr;
    // On the ground, below its feet.
    if (name == "Footsteps" || platform::LowerCase(name).find("bottom") != std::string::npos) return view->Owner();
    if (Object* own = view->Socket(name)) return own;
    for (const auto& place : kPlaces)
        if (place.name == name) {
            // The figure's name goes first: "Prop_R" gives "HandRight", and "Jaw" only on a body
            // without that socket.
            Object* found = view->Socket(place.figure);
            return found ? found : view->Socket(place.beast);
        }
    return nullptr;
}
