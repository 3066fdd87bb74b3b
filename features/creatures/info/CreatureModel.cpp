/*
 * Loads the model of a star grade row into a panel and dresses it. Show records what is wanted and
 * starts Bring only when the row changes; Bring waits until a model can be shown, then sets size
 * and aura when it arrives. Dress puts the weapon in place, called from Show for a body already
 * there and from Bring for a new one.
 */
#include "features/creatures/info/CreatureModel.h"

#include "features/creatures/info/UIItemKindTab.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "rules/units/CharacterHelper.h"
#include "rules/units/Weapons.h"
#include "world/effects/CreatureAuras.h"

template <class Kind>
constexpr bool kHoldsWeapons = std::is_same_v<Kind, creatures::Polymorphs>;

template <class Kind>
void CreatureModel<Kind>::Show(const StarGrade* row, uint32_t kind) {
    itemKind = kind;
    if (std::exchange(shown, row) == row) return Dress();
    // Forgetting the body makes Dress do nothing until the new one is there, and the zeroed weapon
    // makes that one get its own.
    body = nullptr;
    weapon = 0;
    panel.StopRoutine("BringModel");
    if (row)
        panel.Run(Bring(), "BringModel");
    else
        WorldModelingHelper::UnloadCurModel();
}

template <class Kind>
Routine CreatureModel<Kind>::Bring() {
    using View = creatures::ViewOf<Kind>;
    while (!WorldModelingHelper::IsModelReadyToShow()) co_await platform::NextFrame();
    WorldModelingHelper::AsyncSetModel(
        View::model, shown->*View::resource,
        {&panel, [this, row = shown](platform::Object& model) {
             // The load ends later; if another row was asked for meanwhile, this model is no
             // longer wanted.
             if (row != shown) return;
             // UIScale is in percent: 200 doubles the size, while 0 or less leaves it at scale.
             const float size = scale * (row->UIScale > 0 ? row->UIScale / 100 : 1);
             model.SetScale({size, size, size});
             body = &model;
             if constexpr (kHoldsWeapons<Kind>) {
                 CreatureAuras::CreatePolymorphStarGradeAura(row, model);
             } else {
                 const auto& turn = row->UIRotation;
                 if (turn.size() == 3)
                     WorldModelingHelper::SetModelRotation({float(turn[0]), float(turn[1]), float(turn[2])});
                 CreatureAuras::CreatePetStarGradeAuraEffect(row, model);
             }
             Dress();
         }});
}

template <class Kind>
void CreatureModel<Kind>::Dress() {
    if constexpr (kHoldsWeapons<Kind>) {
        const uint32_t wanted = shown ? WeaponOf(*shown, itemKind) : 0;
        // The body is tested first, so weapon is not noted as held before there is anything to
        // hold it.
        if (!body || std::exchange(weapon, wanted) == wanted) return;
        Weapons::Hold(*body, wanted, WeaponScaleOf(*shown, itemKind));
        if (auto* view = body->GetBelow<platform::ModelView>()) view->Play(CharacterHelper::StanceWith(wanted));
    }
}

template class CreatureModel<creatures::Pets>;
template class CreatureModel<creatures::Polymorphs>;
