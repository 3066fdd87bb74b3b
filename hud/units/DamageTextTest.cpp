/*
 * Plays a damage text through its whole life with the default speeds and checks it halfway and
 * after its end.
 */
#include "hud/units/DamageText.h"

#include "hud/panel/TestHud.h"
#include "platform/scene/Object.h"
#include "platform/ui/Text.h"
#include "world/camera/InGameCameraMgr.h"

TEST_F(TestHud, ATextInTheWorldRisesFadesAndEnds) {
    Open();
    InGameCameraMgr::InitCamera();
    InGameCameraMgr::SetCamera();
    platform::Ref<platform::Object> object = platform::Object::Create("loss");
    object->Add<DamageText>()->damagestr = "-12";
    const auto find = [] { return dynamic_cast<ui::Text*>(UIMgr::GetUIUnitNameListParent()->Find("DamageText")); };
    world.Play(0.5);
    ASSERT_TRUE(find());
    EXPECT_EQ(find()->Value(), "-12");
    EXPECT_LT(find()->Alpha(), 0.7f);
    // Half a second at 0.25 metres a second.
    EXPECT_NEAR(object->Position().y, 0.125f, 0.02f);
    world.Play(0.6);
    // 1.1 seconds have passed by now, more than destroyTime's 1.
    EXPECT_FALSE(object);
    EXPECT_FALSE(find());
    InGameCameraMgr::Drop();
}
