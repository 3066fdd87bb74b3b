#pragma once
#include "platform/render/Views.h"

// Where summons come out of their stones: a hall below the world, with eleven places and an altar.
class SummonStage : public platform::Component {
public:
    static constexpr char kScene[] = "00_GachaScene_1";
    static constexpr int kPlaces = 11;
    static constexpr int kTouched = 20;  // the layer of what a hand can open

    void WakeUp() override;

    // 0 stands in front, the others in two rows of five.
    platform::Object* Place(int number) const { return places[number].Get(); }
    platform::Object* Altar() const { return altar.Get(); }
    const platform::CameraView& Eye() const { return *eye; }

    void Approach(double seconds);  // from afar to where all places are seen; 0 for at once
    void LookAtAltar();
    void LookAtAll() { Approach(0); }
    void Shake(float metres);  // around where it stands; 0 for not at all

private:
    void LookFrom(platform::Vector3 from, platform::Vector3 at);

    platform::Ref<platform::Object> places[kPlaces], altar;
    platform::Ref<platform::CameraView> eye;
    platform::Placement rest;  // of the eye
    std::shared_ptr<platform::Surroundings> surroundings;
};
