#pragma once
#include <string_view>
#include <vector>

#include "tools/scenes/crowd/TestUnitBase.h"

// Makes the crowd, and speaks to all of it. Who was made stays as long as the scene.
class TestUnitCreator {
public:
    using eUnitType = TestUnitBase::eUnitType;
    // So many with the model of that name. `random` gives players any form that there is; monsters have none.
    void CreateTestUnit(eUnitType kind, bool random, std::string_view name, int count);
    void OnAllEnableShadow(bool on);

private:
    void CreateTestUnit(eUnitType kind, std::string_view model, std::string_view bundle);
    std::vector<platform::Ref<TestUnitBase>> TestUnits;
};
