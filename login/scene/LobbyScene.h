#pragma once
#include <string>
#include <vector>

#include "platform/render/Views.h"
#include "platform/scene/Object.h"

// What lies behind the lobby's panels. The account's characters stand at the camp's fire, the chosen one in front.
class LobbyScene : public platform::Component {
public:
    static LobbyScene* Find();  // none outside the lobby

    struct Look {
        std::string model;  // its name, from the tables
        uint32_t weaponTid = 0;
    };
    // Nobody: the camera looks at the land.
    void Show(std::vector<Look> looks, int chosen = 0);
    void Choose(int index);  // walks to the front
    static void TurnChosen(float degrees);
    void Play(std::string_view clip);  // once, then he stands as before

    void WakeUp() override;
    void OnFrame() override;

private:
    struct Person {
        Look look;
        platform::Ref<platform::Object> object;
        size_t place = 0;
        float turn = 180;  // degrees, once he stands there
        bool walks = false;
    };
    void Walk(Person& person);
    void Aim(platform::Vector3& eye, platform::Vector3& target) const;

    std::vector<Person> people;
    int chosen = 0;
    double idleFrom = 0;
    platform::Ref<platform::CameraView> camera;
    platform::Vector3 eye, target;  // of the camera, on its way to where it shall be
};
