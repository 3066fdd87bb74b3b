#pragma once
#include <string>

#include "platform/base/Ref.h"
#include "platform/math/Color.h"
#include "platform/math/Vector.h"

class UnitBase;
struct Pet_StarGradeTable;
namespace platform {
class ModelView;
class Object;
}  // namespace platform

// The pet that floats behind a player and steps aside when the player turns to it.
class PetBase : public platform::Entity {
public:
    ~PetBase() override { Clear(); }
    void ShowPet(UnitBase& owner, uint32_t petTid, uint32_t starGrade);
    void Clear();
    bool IsThere() const { return bool(model); }
    void EnablePet(bool on);
    void UpdateShadow();               // by the graphic settings
    void MoveUpdate(bool ownerMoved);  // each frame
    void SetUnitDissolve(platform::Color color, float begin, float end, float seconds, float delay);

private:
    void Arrive(platform::Object& body);
    float Radius() const;

    platform::Ref<UnitBase> owner;
    platform::Ref<platform::Object> model;
    std::string tag;  // of the load under way
    const Pet_StarGradeTable* row = nullptr;
    int32_t aura = -1;
    bool isFollowing = false, isShown = true;
    platform::Vector3 side, ownerWasAt;  // on which side of its owner it belongs
};
