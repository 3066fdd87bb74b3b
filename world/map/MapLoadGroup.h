#pragma once
#include <memory>
#include <vector>

#include "platform/scene/Component.h"

// Something that follows the main player over a stage. Each stage has one of each kind.
class MapLoadGroup {
public:
    virtual ~MapLoadGroup() = default;
    void Init(platform::Component& host) {
        ParentScp = &host;
        Start();
    }
    virtual void End() {}
    static bool isUsePossibleCharacterInfo();  // a character is in play and stands there

protected:
    virtual void Start() {}
    platform::Ref<platform::Component> ParentScp;  // its routines run here
};

// The scenery near the player, the scene's own pieces, the area that the player is in.
std::vector<std::unique_ptr<MapLoadGroup>> MakeMapLoaders();
