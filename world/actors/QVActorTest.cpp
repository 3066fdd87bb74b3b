/*
 * Checks the keys of clip events and how an actor follows its clips. Swordsman plays a clip and
 * reports its begin, as a real mover would, and records what it was told, which timelines it was
 * asked for and which notifications came. The second test goes from one clip with a timeline to
 * clips that displace each other or can't be played.
 */
#include "world/actors/QVActor.h"

#include <gtest/gtest.h>

#include "platform/models/Figure.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;
using namespace QVDirectorClipEvent;
using enum ClipNotifyType;

namespace {

struct Swordsman final : QVActor {
    void Move(const std::string& clip, const ModelView::How& how) {
        View()->Play(clip, how);
        OnDirectorClipNotifyBegin(MakeDirectorClipEventKey(clip, Begin));
    }
    void OnAnimationNotify(std::string_view eventKey) override { told += std::string(eventKey) + " "; }
    AssetRef<Timeline> OnLoadDirectorAsset(const std::string& clip) override {
        asked += clip + " ";
        // The first notification belongs to no group, the second to Fire.
        return clip == "Bow_Attack_01" ? Timeline::Read("0 9 notify event\ngroup Fire\n0 9 notify projectile")
                                       : nullptr;
    }
    // Writes 0 for EventNotify and 1 for NormalAttackProjectile.
    void OnDirectorNotify(DirectorNotifyReservedType type) override { notified += std::to_string(int(type)); }
    std::string told, asked, notified;
};

}  // namespace

TEST(ClipEvent, IsReadAsItIsWritten) {
    EXPECT_EQ(MakeDirectorClipEventKey("Attack_01", Begin), "DirectorClipEvent_Begin_Attack_01");
    const struct {
        const char *key, *clip;
        ClipNotifyType type;
    } cases[] = {{"DirectorClipEvent_Begin_Attack_01", "Attack_01", Begin},
                 {"DirectorClipEvent_End_Die", "Die", End},
                 {"DirectorClipEvent_Stop_Attack", "Attack", End},
                 {"DirectorClipEvent_Begin", "", Begin},
                 {"Directorclipevent_Begin_A", "", None},
                 {"Attack_01", "", None},
                 {"", "", None}};
    // A key is valid exactly when its type isn't None, even if the clip's name is empty.
    for (const auto& [key, clip, type] : cases) {
        EXPECT_EQ(ParseClipNotifyTypeFromKey(key), type) << key;
        EXPECT_EQ(ParseAnimationClipNameFromKey(key), clip) << key;
        EXPECT_EQ(ValidDirectorClipNotifyKey(key), type != None) << key;
    }
}

TEST(Actor, KnowsWhenAMovementIsOverOrAnotherTookItsPlace) {
    TestWorld world;
    Object* body = Object::Create("body");
    body->Add<ModelView>(MakeFigure({}));
    auto& actor = *body->Add<Swordsman>();

    actor.Move("Bow_Attack_01", {.loops = false});
    EXPECT_TRUE(actor.HasMatchedAnimation("^bow"));
    // Has to come after Move, since the director doesn't exist until a timeline has played.
    actor.ActiveDirectorTracks({"Ice"});
    world.Play(0.2);
    EXPECT_EQ(actor.notified, "0");  // the other group is muted
    actor.Move("Bow_Attack_01", {.loops = false});
    world.Play(0.2);
    // The second run adds 0 and 1 to the first 0: playing again has lifted the muting.
    EXPECT_EQ(actor.notified, "001");
    // Asked for once, though the clip began twice.
    EXPECT_EQ(actor.asked, "Bow_Attack_01 ");
    actor.told.clear();
    world.Play(1);
    // The clip stands in the list twice, so its end is told twice, when the second run is over.
    EXPECT_EQ(actor.told, "DirectorClipEvent_End_Bow_Attack_01 DirectorClipEvent_End_Bow_Attack_01 ");
    EXPECT_FALSE(actor.HasMatchedAnimation("attack"));

    std::string heard;
    actor.AttachController({body, [&](std::string_view eventKey) { heard += std::string(eventKey) + " "; }});
    actor.told.clear();
    actor.Move("Run", {});
    world.Play(0.1);
    actor.Move("Die", {.loops = false});
    world.Play(0.1);
    actor.Move("Swim", {});  // it can't
    world.Play(0.1);
    // Run ends after Die has begun, because the actor notices it in a later frame. Swim never
    // plays and so ends at once, while Die runs on and has no end here.
    EXPECT_EQ(heard,
              "DirectorClipEvent_Begin_Run DirectorClipEvent_Begin_Die DirectorClipEvent_End_Run "
              "DirectorClipEvent_Begin_Swim DirectorClipEvent_End_Swim ");
    // With a controller attached the body itself hears nothing.
    EXPECT_EQ(actor.told, "");
}
