#pragma once
#include "platform/scene/Component.h"

class UnitBase;

// A sphere about its object that notices the main player, and nobody else. All are asked once a frame.
class Zone : public platform::Component {
public:
    Zone(const Zone&) = delete;
    bool HasPlayer() const { return hasPlayer; }
    float Radius() const { return radius; }

protected:
    explicit Zone(float radius) : radius(radius) {}
    virtual void OnPlayerEnter() {}
    virtual void OnPlayerLeave() {}  // also when the zone is switched off around the player
    void SetRadius(float to) { radius = to; }

    void OnFrame() override;
    void OnDisable() override;

private:
    void Set(bool to);
    float radius;
    bool hasPlayer = false;
    platform::Ref<UnitBase> player;  // another one comes anew, as after a lost connection
};
