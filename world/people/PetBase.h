#pragma once
#include <cstdint>

#include "platform/math/Color.h"

class UnitBase;

// The pet that follows a player.
class PetBase {
public:
    void ShowPet(UnitBase& owner, uint32_t petTid, uint32_t starGrade);
    void Clear();
    void EnablePet(bool on);
    void MoveUpdate(bool ownerMoved);
    void SetUnitDissolve(platform::Color color, float begin, float end, float seconds, float delay);
};
