#include "world/people/PetBase.h"

void PetBase::ShowPet(UnitBase&, uint32_t, uint32_t) {}
void PetBase::Clear() {}
void PetBase::EnablePet(bool) {}
void PetBase::MoveUpdate(bool) {}
void PetBase::SetUnitDissolve(platform::Color, float, float, float, float) {}
