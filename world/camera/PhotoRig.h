#pragma once
#include "platform/math/Vector.h"

// Where the camera stands for pictures: around the player, at one of five heights.
class PhotoRig {
public:
    static constexpr int kAngles = 5;
    enum class Side : uint8_t { Right, Center, Left };

    void Turn(float degrees) { yaw += degrees; }
    void Zoom(float metres, int cameraPreset);  // above 0 nearer
    // Both wait for a change of the angle to end.
    void LookPast(Side to);
    void NextAngle();

    void Advance(double seconds);
    platform::Placement Place(platform::Vector3 player) const;

    int Angle() const { return angle; }
    float Distance() const { return -distance; }

private:
    platform::Placement Place(platform::Vector3 player, int from) const;

    float yaw = 30, distance = -15;  // behind the player below 0
    Side side = Side::Center;
    int angle = 0;
    float change = 1;  // the share of the way from the angle before
};
