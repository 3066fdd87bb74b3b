/*
 * Throws seeded random changes at a small world from inside its own callbacks. Scenes are filled
 * with Meddlers, whose callbacks and routines may call Act, which makes, moves, clones, switches
 * or destroys what it picks and so sets off more callbacks. The budget in actsLeft and the limit
 * on depth keep this finite. After each seed the world is torn down, and no routine or object may
 * be left.
 */
#include <gtest/gtest.h>

#include <random>

#include "platform/base/Log.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

namespace {

std::minstd_rand dice;
int actsLeft, depth;
std::vector<Ref<Object>> objects;
std::vector<Ref<Component>> meddlers;

// Null for an empty list and also when the one picked has died, so callers check.
template <class T>
T* Any(const std::vector<Ref<T>>& list) {
    return list.empty() ? nullptr : list[dice() % list.size()].Get();
}

void Act();

// Whatever happens to it, it does something to the others, and to itself.
struct Meddler : Component {
    std::string mark = "still there, and too long to lie in the component itself";
    Meddler() { meddlers.push_back(this); }
    // Copies enter themselves too, so that clones can be picked like the rest.
    Meddler(const Meddler& other) : Component(other) { meddlers.push_back(this); }
    void Meddle() {
        if (dice() % 3 == 0) Act();
        mark.back() = 'f';  // its memory lives until its calls have returned
    }
    void WakeUp() override { Meddle(); }
    void OnEnable() override { Meddle(); }
    void OnStart() override { Meddle(); }
    void OnFrame() override { Meddle(); }
    void OnLate() override { Meddle(); }
    void OnDisable() override { Meddle(); }
    void OnDestroy() override { Meddle(); }
    void OnCloned(const CloneMap&) override { Meddle(); }
    Routine Wait() {
        for (int i = 0; i < 5; ++i) {
            Meddle();
            // Waits 0, 0.02 or 0.04 s, on either side of the test's frame of 0.03 s.
            co_await Seconds(0.02 * double(dice() % 3));
            co_await Until([this] {
                Meddle();
                return dice() % 2 == 0;
            });
        }
    }
};

void Make(Object* parent) {
    objects.push_back(Object::Create("meddler", parent));
    objects.back()->Add<Meddler>();
}

void Act() {
    // Without these limits, acts that set off callbacks that act again could nest until the stack
    // runs out.
    if (actsLeft <= 0 || depth > 10) return;
    --actsLeft;
    struct Deeper {
        // Counted by an object, so that depth falls again on each way out, the early return
        // included.
        Deeper() { ++depth; }
        ~Deeper() { --depth; }
    } deeper;
    Object *object = Any(objects), *other = Any(objects);
    auto* meddler = static_cast<Meddler*>(Any(meddlers));
    // From 0 to 23: the eight lowest make an object, odd ones under the one picked, even ones
    // without a parent.
    const uint32_t what = dice() % 24;
    if (what < 8) return Make(what % 2 ? object : nullptr);
    if (what == 8 && dice() % 8 == 0) Scenes::Load(dice() % 2 ? "WorldTestA" : "WorldTestB");
    // At most one branch fits the number, so a pointer isn't used again here after its object is
    // destroyed.
    if (object) {
        if (what == 9) object->Destroy();
        if (what == 10) object->DestroyNow();
        if (what == 11) object->Add<Meddler>();
        // On for 1 and 2, off for 0: twice as often on as off.
        if (what == 12 || what == 13) object->SetActive(dice() % 3);
        if (what == 14 || what == 15) object->SetParent(other);
        if (what == 16 && dice() % 3 == 0) objects.push_back(object->Clone(other));
        if (what == 17 && dice() % 3 == 0) object->SurviveSceneLoads();
    }
    if (meddler) {
        if (what == 18) meddler->DestroyNow();
        if (what == 19) meddler->SetEnabled(dice() % 3);
        if (what == 20 || what == 21) meddler->Run(meddler->Wait());
        if (what == 22) meddler->StopRoutines();
        if (what == 23) meddler->After(0.02, "later", [meddler] { meddler->Meddle(); });
    }
}

void Build() {
    Make(nullptr);
    Make(objects.back().Get());
    Act();
}
SceneContent a{"WorldTestA", Build}, b{"WorldTestB", Build};

}  // namespace

// The sanitizers see what is used after its end. The same seeds each time, so a failure comes again.
TEST(World, HoldsWhateverCallbacksDoToIt) {
    const LogLevel before = Log::Level();
    Log::SetLevel(LogLevel::Off);
    for (uint32_t seed = 1; seed <= 1500; ++seed) {
        dice.seed(seed);
        {
            TestWorld world;
            actsLeft = 100;
            Scenes::Load("WorldTestA");
            for (int frame = 0; frame < 20; ++frame) {
                // Done between frames, when no Act is running; otherwise more and more picks would
                // hit the dead.
                std::erase_if(objects, [](auto& object) { return !object; });
                std::erase_if(meddlers, [](auto& meddler) { return !meddler; });
                actsLeft = 60;
                world.Frame(0.03);
            }
        }
        // Checked after the block, when the TestWorld's destructor has reset everything.
        ASSERT_EQ(Routines::Count(), 0) << seed;
        for (auto& object : objects) ASSERT_FALSE(object) << seed;
    }
    Log::SetLevel(before);
}
