#pragma once
#include "platform/scene/Component.h"

// Takes its effect out of the scene a fixed time after it was shown, unless whoever started the effect does that.
class QVObjectDestroyer : public platform::Component {
public:
    explicit QVObjectDestroyer(float removeDelay, bool bLoop = false) : removeDelay(removeDelay), bLoop(bLoop) {}

    float removeDelay;  // seconds
    bool bLoop;         // it stays until somebody ends it
    void NotWithDrawObject() { isNotWithDraw = true; }

private:
    void OnEnable() override;
    void OnDisable() override { StopRoutine("delay"); }
    bool isNotWithDraw = false;
};
