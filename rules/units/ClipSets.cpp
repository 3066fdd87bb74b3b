/*
 * Lends a model the clips of an animation set and plays them. Change loads the clips from the
 * bundle that fits the body and can show the first one, after which PlayOnce returns to idle.
 * Greet plays a pose from clips already lent and then goes over to the weapon's stance. OfWeapon
 * tells which set a weapon needs.
 */
#include "rules/units/ClipSets.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Sound.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/models/ModelView.h"
#include "platform/text/Text.h"
#include "protocol/enum.h"
#include "rules/units/CharacterHelper.h"
#include "startup/content/Ports.h"
#include "startup/core/GameCoreManager.h"

using namespace platform;

// Whoever calls the port gets the movement played as well, as plays is fixed to true.
static Bind change{ports::ChangeAni,
                   [](Object* body, UnitAnimationClipType set) { ClipSets::Change(*body, set, true); }};

static Routine PlayOnce(ModelView* view) {
    // Leaves a tenth of the clip for the fade: one of 2 seconds gives way after 1.8. Something has
    // to be playing, so this is run after a Play that succeeded.
    co_await Seconds(0.9 * view->Playing()->seconds);
    view->Play("None_Idle", {.fade = 0.3f});
}

void ClipSets::Change(Object& body, UnitAnimationClipType set, bool plays) {
    auto* view = body.GetBelow<ModelView>();
    GameCoreGroupAssetBundle* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    if (!view || !view->Model()) return;
    const std::string model = LowerCase(view->Model()->name);
    // The model's name alone decides which bundle the clips come from; what is neither knight nor
    // lord takes the woman's.
    const bool isMan = model.find("knight") != model.npos || model.find("lord") != model.npos;

    std::vector<std::string_view> names;
    GameCoreGroupLowData::GetModelAnimationNames(names, uint32_t(set));
    // Taken before the second lookup touches the list, so that it is the first name of the set and
    // not one of None.
    const std::string_view first = names.empty() ? std::string_view() : names.front();
    GameCoreGroupLowData::GetModelAnimationNames(names, uint32_t(UnitAnimationClipType::None));
    std::vector<AssetRef<ModelAsset>> clips;
    for (std::string_view name : names)
        if (assets)
            clips.push_back(assets->AssetBundleLoadByBundleNameCheck<ModelAsset>(
                name, isMan ? "animations/man" : "animations/woman"));
    view->Lend(std::move(clips));
    if (!plays) return;
    // An earlier wait would otherwise run out in the middle of the new movement and fade it to
    // idle.
    view->StopRoutine("PlayOnce");
    if (!first.empty() && view->Play(first, {.loops = false}))
        view->Run(PlayOnce(view), "PlayOnce");
    else
        view->Play("None_Idle");
}

Routine ClipSets::Greet(Ref<ModelView> body, uint32_t weapon) {
    const std::string pose = CharacterHelper::PoseWith(weapon, UnitAnimationClipType::ClassChange);
    constexpr float kFade = 0.25f;
    if (!pose.empty() && body->Play(pose, {.loops = false}))
        co_await Seconds(std::max(0.f, body->Playing()->seconds - kFade));
    // The body may have gone during the wait, so it is tested again.
    if (body) body->Play(CharacterHelper::StanceWith(weapon), {.fade = kFade});
}

UnitAnimationClipType ClipSets::OfWeapon(uint32_t weaponItemTid) {
    using enum UnitAnimationClipType;
    const Item_InfoTable* item = GameCoreGroupLowData::GetItemInfoByTid(weaponItemTid);
    constexpr UnitAnimationClipType kSets[] = {Sword_1hand, Hammer_1hand, Sword_2hand, Hammer_2hand,
                                               Bow,         knife,        Staff,       Orb};
    // Unsigned, so a kind below the one-hand sword wraps to a huge number and fails the same
    // comparison as one that is too high. The order of kSets has to follow eItemKind.
    const uint32_t kind =
        item ? uint32_t(item->ItemKind) - uint32_t(projectvosk_enum::eItemKind::ItemKind_OneHandSword) : ~0u;
    return kind < std::size(kSets) ? kSets[kind] : Hand;
}
