#pragma once
#include "world/camera/CameraView.h"

// From a fixed place above the target, towards it.
class QVCameraBirdView : public QVCameraView {
public:
    QVCameraBirdView() {
        sensitiveLoc = 4.2f;
        isLerpsLoc = true;
    }
    platform::Vector3 offsetLoc{2, 8, 6};

private:
    void OnUpdate() override;
};

// Behind the target, or at a fixed side of it.
class QVCameraFollowView : public QVCameraView {
public:
    platform::Vector3 offsetLoc, offsetRot;  // degrees
    bool lockRotation = false;               // the target's turns don't count
    bool initPerfect = false;                // begins where it belongs, without a way there

protected:
    void OnEnter() override { wasPerfacted = !initPerfect; }
    void OnUpdate() override;
    // Where the camera belongs, from the target; also keeps the distance within its limits.
    platform::Placement Wanted(const platform::Object& target);
    bool wasPerfacted = true;  // it has been where it belongs
};

// Flown with the keys and the mouse.
class QVCameraFreeView : public QVCameraView {
public:
    QVCameraFreeView() { sensitiveLoc = sensitiveRot = 1.4f; }
    float minHorzDegree = -180, maxHorzDegree = 180, minVertDegree = -90, maxVertDegree = 90;

private:
    void OnEnter() override;
    void OnUpdate() override;
    float curHorzDegree = 0, curVertDegree = 0;
};

// Turned around the target with a finger, two come nearer.
class QVCameraOrbitView : public QVCameraView {
public:
    QVCameraOrbitView() {
        sensitiveLoc = sensitiveRot = 2;
        isLerpsLoc = isLerpsRot = true;
    }
    float minHorzDegree = -180, maxHorzDegree = 180, minVertDegree = 5, maxVertDegree = 55;
    float offsetHeight = 0, curHorzDegree = 0, curVertDegree = 0;
    bool invertAxisX = false, invertAxisY = false;

private:
    void TakeFingers();
    void OnUpdate() override;
};
