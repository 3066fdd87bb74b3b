#pragma once
#include <string>
#include <vector>

#include "login/scene/LobbyCamera.h"
#include "platform/scene/Object.h"
#include "rules/units/VoicedClip.h"

// Somebody at the camp.
struct LobbyPerson {
    std::string model;    // its name, from the tables
    uint32_t weapon = 0;  // the item in their hands
    float weaponScale = 1;
    uint32_t polymorph = 0, starGrade = 0;  // whose shape they have taken, if any
};

// What lies behind the lobby's panels. The account's characters stand at the camp's fire, the chosen one in front, whom
// the camera meets.
class LobbyScene : public platform::Component {
public:
    static LobbyScene* Find();  // none outside the lobby

    // Nobody: the camera looks at the land.
    void Show(std::vector<LobbyPerson> persons, int chosen = 0);
    void Choose(int index);  // changes places with the one in front; -1: nobody is in front
    // The one in front shows off with the weapon, in one of two ways with a voice for each, again and again.
    void Introduce(uint32_t firstVoice, uint32_t secondVoice);

    // For the area over the one in front; while the camera meets somebody neither does anything.
    static void TurnChosen(float degrees);
    static void Zoom(float by);

    void WakeUp() override;
    void OnLate() override;

private:
    struct Person : LobbyPerson {
        platform::Ref<platform::Object> object;
        size_t place = 0;
    };
    void Embody(Person& person);
    void Place();
    Person* Front();
    platform::Routine IntroduceAgainAndAgain(uint32_t firstVoice, uint32_t secondVoice);

    std::vector<Person> people;
    size_t freePlace = 0;  // where nobody stands: in front, or behind all others
    int chosen = -1;
    float turn = 180;  // of the one in front, in degrees
    VoicedClip intro;
    platform::Ref<LobbyCamera> camera;
};
