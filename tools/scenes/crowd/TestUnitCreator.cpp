/*
 * Fills a scene with units in batches. The public call settles on a model name and a bundle for
 * each unit, then the private overload takes the object from the pool and hands it to a new
 * TestUnitBase. The list that grows here is what the shadow switch goes through later.
 */
#include "tools/scenes/crowd/TestUnitCreator.h"

#include "client/settings/TestUnitSetting.h"
#include "core/StopWatchMgr.h"
#include "gamedata/lookups/MapData.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/math/Random.h"
#include "platform/scene/Object.h"
#include "platform/text/Text.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/models/UnitModelCtrl.h"

using namespace platform;
using namespace GameCoreGroupLowData;

static std::string_view AnyForm() {
    const auto forms = GetPolymorphStarGradeList();
    return forms.empty() ? std::string_view()
                         : forms[size_t(Random::Range(0, int(forms.size())))]->PolymorphLodResource;
}

void TestUnitCreator::CreateTestUnit(eUnitType kind, bool random, std::string_view name, int count) {
    if (count < 1) return;
    StopWatchMgr::OnStart();
    for (int i = 0; i < count; ++i) {
        const bool isPlayer = kind == eUnitType::Player;
        // A random monster gets an empty name, at which the private overload turns back before it
        // asks the pool.
        std::string model(!random ? Trimmed(name) : isPlayer ? AnyForm() : "");
        if (isPlayer) model = CharacterMgr::TestGetLowQualModelName(model);
        CreateTestUnit(kind, model, isPlayer ? GetModelAssetbundleName(model) : "monster");
    }
    StopWatchMgr::OnStop();
    TestUnitSetting::CurrentCreateUnitCnt += count;
}

void TestUnitCreator::CreateTestUnit(eUnitType kind, std::string_view model, std::string_view bundle) {
    if (model.empty() || bundle.empty()) return;
    Object* made =
        GameCoreManager::instance()->GetGameCoreGroupAssetBundle()->GetGameObjectByPool(model, nullptr, bundle);
    // Without an object from the pool nothing joins the list, so each unit there has been given a
    // model.
    if (!made) return;
    TestUnits.push_back(Object::Create("Unit")->Add<TestUnitBase>());
    TestUnits.back()->InitUnit(kind, *made);
}

void TestUnitCreator::OnAllEnableShadow(bool on) {
    // Entries are not taken out of the list, hence the test before each use.
    for (const Ref<TestUnitBase>& unit : TestUnits)
        if (unit) unit->OnShadowEnable(on);
}
