#pragma once
#include "platform/render/Views.h"

// The lobby's eye. While nobody is there it looks at the land. Whoever comes to the front is met from near, then it
// steps back, and from there on the player moves it between near and far.
class LobbyCamera : public platform::Component {
public:
    void LookAtLand();
    void Meet();                                   // the one in front, from near
    void Follow();                                 // the one in front, from wherever it is
    bool IsMoving() const { return meeting > 0; }  // towards whom it meets: nothing else moves it then

    static constexpr float kMeets = 1;  // seconds
    // From near at 0 to far at 1.
    void Zoom(float by);
    float Distance() const { return distance; }

    void WakeUp() override;
    void OnLate() override;

private:
    struct Sight {
        platform::Vector3 eye, angles;
        float fieldOfView;
    };
    static Sight From(platform::Vector3 eye, platform::Vector3 target, float fieldOfView);
    static Sight At(float distance);
    static Sight OfLand();
    void Show();

    platform::Ref<platform::CameraView> view;
    Sight now{}, velocity{};
    float distance = 1;
    double meeting = 0;  // seconds that are left of it
    bool seesPerson = false;
};
