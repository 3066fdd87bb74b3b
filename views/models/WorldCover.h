#pragma once

namespace platform {
class Entity;
}

// Something else is seen in the world's place: the world's light rests, names, HUD and the windows beneath hide, and what
// shows is drawn well. Of several owners the last one to go brings the world back.
namespace WorldCover {

void Lay(platform::Entity* owner);
void Lift(const platform::Entity* owner);

}  // namespace WorldCover
