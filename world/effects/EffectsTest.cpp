/*
 * Checks the looks that units and scenery take on for a while, the settings behind them and the
 * auras of creatures. The first tests share a world with one unit that carries a mesh, change
 * looks through the helpers and read them back from the models. The aura test needs loadable
 * effects, so it brings its own bundles and runs frames until the callback has come.
 */
#include <gtest/gtest.h>

#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/models/Figure.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "startup/content/TestBundles.h"
#include "world/effects/CreatureAuras.h"
#include "world/effects/GameSettings.h"
#include "world/effects/MaterialParameterModifier.h"
#include "world/effects/QVLookAtTarget.h"
#include "world/effects/TransparentShaderHelper.h"

using namespace platform;

namespace {

struct Effects : testing::Test {
    TestWorld world;
    Object* unit = Object::Create("unit");
    MeshView* wood = unit->Add<MeshView>();
};

TEST_F(Effects, AUnitMeltsAndGlowsWithAllItCarries) {
    Object* sword = Object::Create("sword", unit);
    // Held by reference, so the checks below read what the models have after each change.
    const Look& body = unit->Add<ModelView>(MakeFigure({}))->GetLook();
    const Look& blade = sword->Add<ModelView>(MakeFigure({}))->GetLook();
    MaterialParameterModifier::ActiveDissolve(unit, {255, 0, 0}, true);
    MaterialParameterModifier::ApplyDissolveStrength(unit, 0.4f);
    MaterialParameterModifier::ApplyRimIntensity(unit, {0, 0, 255}, 1);
    // The calls named just the unit, yet the sword below it must have changed too.
    for (const Look* look : {&body, &blade}) {
        EXPECT_EQ(look->dissolveEdge, Color(255, 0, 0));
        EXPECT_EQ(look->dissolved, 0.4f);
        EXPECT_EQ(look->rim, Color(0, 0, 255));
    }
    MaterialParameterModifier::ActiveRimLighting(unit, false);
    // Switching the rim off clears its alpha and must leave the melting as far as it was.
    EXPECT_EQ(blade.rim.a, 0);
    EXPECT_EQ(blade.dissolved, 0.4f);
    MaterialParameterModifier::ActiveDissolve(unit, {}, false);
    EXPECT_EQ(body.dissolved, 0);
}

TEST_F(Effects, WhatStandsInTheWayIsSeenThroughOnlySoLong) {
    // Not the full 255, so that the test can tell a return to the mesh's own value from a plain
    // reset to opaque.
    wood->look.tint.a = 200;
    Object* tree = Object::Create("tree");
    MeshView* leaves = tree->Add<MeshView>();
    TransparentShaderHelper helper;
    // One round: take back the last marks, mark what is in the way now, then settle. The helper is
    // used in this order throughout.
    auto look = [&](std::initializer_list<Object*> inTheWay) {
        helper.AllTransparentDisabled();
        for (Object* object : inTheWay) helper.MakeTransparent(object);
        helper.CheckTransparentEnabled();
    };
    look({unit, tree});
    uint8_t faint = leaves->look.tint.a;
    EXPECT_LT(faint, 128);
    // The unit is out of the way and gets its 200 back. The tree is named a second time and must
    // not grow fainter still.
    look({tree});
    EXPECT_EQ(wood->look.tint.a, 200);
    EXPECT_EQ(leaves->look.tint.a, faint);
    look({tree, unit});
    // Destroyed while the helper still knows it: the next round has to pass over it and restore
    // the leaves all the same.
    unit->DestroyNow();
    look({});
    EXPECT_EQ(leaves->look.tint.a, 255);
}

TEST_F(Effects, HaveTheirValuesInAFile) {
    auto settings = GameSettings::Load();
    ASSERT_TRUE(settings);
    // Ties the test to the value in the asset, so a change there has to be made here as well.
    EXPECT_EQ(settings->DeathDissolveColor, Color::Hex(0xFFA03C));
    EXPECT_GT(settings->DeathDissolveDuration, 0);
}

ObjectTemplate::Maker glow{"TestGlow", [](Object* root) { Object::Create("spark", root)->Add<QVLookAtTarget>(); }};

TEST(CreatureAuras, GlowWhereTheModelSaysAndInItsLayer) {
    TestBundles bundles;
    Pet_StarGradeTable grade{};
    // "0" stands for no effect in a row, so the first show() runs through its 100 frames without a
    // callback.
    grade.PetStarGradeEffect = "0";
    Object* pet = Object::Create("pet");
    // Two levels down, so the place has to be searched for by name below the pet.
    Object* heart = Object::Create("Hit", Object::Create("body", pet));
    // Set before the effect comes: the aura's child must take over layer 5, and not just its root.
    pet->SetLayer(5, true);
    int begun = 0;
    const auto show = [&] {
        CreatureAuras::CreatePetStarGradeAuraEffect(&grade, *pet, {pet, [&](Object& glow) {
                                                                       ++begun;
                                                                       EXPECT_EQ(glow.Parent(), heart);
                                                                       EXPECT_EQ(glow.FindBelow("spark")->Layer(), 5);
                                                                   }});
        for (int i = 0; i < 100 && !begun; ++i) bundles.world.Frame();
    };
    show();
    EXPECT_EQ(begun, 0);
    grade.PetStarGradeEffect = "TestGlow";
    show();
    EXPECT_EQ(begun, 1);

    // In a window it faces whoever looks at the model.
    Object* camera = Object::Create("Character_Camera");
    Polymorph_StarGradeTable form{};
    form.PolymorphStarGradeEffect = "TestGlow";
    CreatureAuras::CreatePolymorphStarGradeAura(&form, *pet,
                                                {pet, [&](Object& glow) {
                                                     ++begun;
                                                     EXPECT_EQ(glow.Parent(), pet);  // which says no place
                                                     EXPECT_EQ(glow.GetBelow<QVLookAtTarget>()->lookAtTarget, camera);
                                                 }});
    // `begun` is already 1 from the first aura, so this waits for the second.
    for (int i = 0; i < 100 && begun < 2; ++i) bundles.world.Frame();
    EXPECT_EQ(begun, 2);
}

}  // namespace
