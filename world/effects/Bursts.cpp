// The effects of this world: sparks of light that gather, fly and fade.
#include <algorithm>
#include <cmath>

#include "client/settings/InGameEnvironmentMgr.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/render/Views.h"
#include "platform/time/Clock.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

// The rows of kKinds fill these fields by position, so a new field belongs at the end with a
// default, or every row must change.
struct Kind {
    const char* name;
    Color color;
    // At full quality; the environment's share of sparks may lower it.
    int sparks;
    float size, seconds;  // of one round
    float spread, rise;   // metres that they go outwards and up
    float height = 0;     // where they begin
    bool loops = false;
    float tail = 0;  // metres behind what flies
};

// The name is both what the maker is registered under and what Build looks up, so it must be
// unique: a second row of the same name would never be found. A new row needs no other code.
constexpr Kind kKinds[] = {
    {"Fx_Buff", Color::Hex(0xFFC850), 10, 0.2f, 2.4f, 0.7f, 1.7f, 0.1f, true},
    {"Fx_Stun", Color::Hex(0xFFD030), 8, 0.26f, 1, 0.4f, 0.08f, 0.35f, true},
    {"Fx_Slowed", Color::Hex(0x60B8FF), 12, 0.24f, 1.8f, 0.7f, 0.4f, 0.05f, true},
    {"Fx_Return", Color::Hex(0x9FD8FF), 18, 0.22f, 1, 0.9f, 2.4f},
    {"Fx_Return_Start", Color::Hex(0x9FD8FF), 18, 0.22f, 1, 0.7f, 1.6f},
    {"Fx_Scan", Color::Hex(0x8CF0C8), 24, 0.16f, 0.8f, 3.2f, 0.1f, 0.15f},
    {"Fx_LevelUp", Color::Hex(0xFFD870), 24, 0.2f, 1.6f, 0.8f, 2.6f},
    {"Fx_Com_Transform", Color::Hex(0xD0A0FF), 22, 0.2f, 1.4f, 0.9f, 2.2f},
    {"Fx_Character_Creating", Color::Hex(0xFFE6A0), 22, 0.18f, 1.4f, 0.8f, 2.2f},
    {"Fx_Slash", Color::Hex(0xFFF0C0), 9, 0.26f, 0.3f, 0.8f, 0.2f},
    {"Fx_HeavySlash", Color::Hex(0xFFB060), 14, 0.36f, 0.4f, 1.3f, 0.4f},
    {"Fx_Arrow", Color::Hex(0xE8DCB8), 9, 0.12f, 0.25f, 0.02f, 0, 0, true, 1.2f},
    {"Fx_Spell", Color::Hex(0x7038F0), 12, 0.4f, 0.4f, 0.1f, 0, 0, true, 1.6f},
    {"Fx_Heal", Color::Hex(0x90F0A0), 14, 0.2f, 1.2f, 0.5f, 1.6f},
    {"Fx_Common_HPHeal", Color::Hex(0xFF8078), 12, 0.18f, 1.2f, 0.5f, 1.8f},
    {"Fx_Common_MPHeal", Color::Hex(0x78A8FF), 12, 0.18f, 1.2f, 0.5f, 1.8f},
    {"Fx_Character_DeathAura", Color::Hex(0xC8C8E8), 16, 0.26f, 2.4f, 0.6f, 1.9f, 0, true},
    {"Fx_Polymorph_Aura", Color::Hex(0x7FE0E8), 20, 0.16f, 2.2f, 0.8f, 1.3f, 0, true},
    {"Fx_Pet_Aura", Color::Hex(0xFFD890), 12, 0.1f, 2, 0.4f, 0.6f, 0, true},
    {"Effect_Monster_ReCall", Color::Hex(0x80FFC0), 14, 0.2f, 1, 0.8f, 1.4f},
    {"Fx_Gather", Color::Hex(0xB090FF), 8, 0.14f, 0.5f, 0.3f, 0.2f, 0.4f, true},
    {"Fx_CastRing", Color::Hex(0x9080E0), 12, 0.14f, 1, 0.9f, 0.15f, 0.05f, true},
    {"Fx_Impact", Color::Hex(0xFFD8A0), 22, 0.16f, 0.35f, 1.3f, 0.12f, 0.1f},
    {"Fx_WayPoint", Color::Hex(0xFFE3A0), 8, 0.16f, 0.8f, 0.6f, 0.1f, 0.1f},
    {"Fx_Com_SummonPet", Color::Hex(0xFFC8F0), 12, 0.16f, 1, 0.6f, 0.8f},
    {"Fx_Gacha_Stone_Create_Low", Color::Hex(0x9FD8FF), 12, 0.16f, 0.7f, 0.7f, 1, 0.1f},
    {"Fx_Gacha_Stone_Create_High", Color::Hex(0xFFD870), 18, 0.2f, 0.9f, 0.9f, 1.8f, 0.1f},
    {"Fx_Gacha_Start_Open_High", Color::Hex(0xFFE6A0), 20, 0.14f, 1.8f, 1.5f, 1.5f, 0, true},
    {"Fx_Gacha_Result_White", Color::Hex(0xE8ECF4), 14, 0.16f, 1.2f, 0.8f, 1.8f},
    {"Fx_Gacha_Result_Blue", Color::Hex(0x50A8FF), 14, 0.16f, 2.4f, 0.7f, 1.6f, 0, true},
    {"Fx_Gacha_Result_Red", Color::Hex(0xFF4838), 18, 0.18f, 2.2f, 0.8f, 1.8f, 0, true},
    {"Fx_Gacha_Result_Violet", Color::Hex(0xC870FF), 20, 0.2f, 2, 0.9f, 2, 0, true},
    {"Fx_Gacha_Result_Yellow", Color::Hex(0xFFE44D), 24, 0.22f, 1.8f, 1, 2.2f, 0, true},
    {"Fx_Gacha_One_Open_High", Color::Hex(0xFFD870), 22, 0.2f, 1.2f, 1.2f, 2},
    {"Fx_Gacha_Open_Drag_High", Color::Hex(0xFFF0C0), 16, 0.16f, 0.8f, 0.6f, 1.8f, 0, true},
    {"Fx_Gacha_Open_Drag_High_Card01", Color::Hex(0xFFE6A0), 24, 0.2f, 1.6f, 1.4f, 1.6f, 0, true},
    {"Fx_QuestMark_Main", Color::Hex(0xFFD870), 5, 0.2f, 1.6f, 0.1f, 0.35f, 0, true},
    {"Fx_QuestMark_Sub", Color::Hex(0x9FD8FF), 5, 0.2f, 1.6f, 0.1f, 0.35f, 0, true},
};

class Burst final : public Component {
public:
    explicit Burst(const Kind& kind) : kind(kind) {}
    // The sparks aren't copied, since those Refs point to the original's children; the copy makes
    // its own when it is enabled.
    Burst(const Burst& other) : Component(other), kind(other.kind) {}

private:
    void OnEnable() override {
        // Each enabling starts the burst from its beginning, while sparks made earlier are used
        // again.
        began = Clock::Time();
        // Fractions are dropped: 9 sparks at a share of 0.5 make 4. The share is read only when
        // sparks are made, so a later change leaves this burst as it is.
        if (sparks.empty())
            for (int i = 0; i < int(float(kind.sparks) * InGameEnvironmentMgr::ShareOfSparks()); ++i)
                sparks.push_back(Object::Create("spark", Owner())->Add<GlowView>(kind.color, kind.size));
        // Puts the sparks in place at once, so that none shows at the centre before the first
        // frame.
        OnFrame();
    }
    void OnFrame() override {
        // Counts in rounds: 1.5 is the middle of the second.
        const float round = float(Clock::Time() - began) / kind.seconds;
        for (size_t i = 0; i < sparks.size(); ++i) {
            if (!sparks[i]) continue;
            // Later sparks start later, by less than 0.3 of the round: the last of 10 waits for
            // 0.27.
            const float late = 0.3f * float(i) / float(sparks.size());
            // In a loop the sparks are spread over the round by steps of 0.37, so spark 3 is 1.11
            // ahead, which wraps to 0.11. In a single round each catches up and all end together:
            // with 0.27 late, a round of 0.635 gives 0.365 / 0.73 = 0.5.
            const float way =
                kind.loops ? std::fmod(round + float(i) * 0.37f, 1.f) : Clamp01((round - late) / (1 - late));
            // Neighbours stand 2.4 radians apart, which scatters them around the circle, and each
            // turns 2 radians further on its way.
            const float turn = float(i) * 2.4f + way * 2;
            // Begins at 35% of the spread and slows down outwards: a quarter of the way already
            // gives 67.5%.
            const float out = kind.spread * (0.35f + 0.65f * std::sqrt(way));
            // Local to the owner, so the sparks go along when it moves or turns.
            sparks[i]->Owner()->SetLocalPosition(
                {std::cos(turn) * out, kind.height + kind.rise * way, std::sin(turn) * out - kind.tail * way});
            // At 0 a spark is still waiting for its start and must stay unseen; afterwards it
            // fades from 0.9 to nothing.
            sparks[i]->color = kind.color.Faded(way > 0 ? (1 - way) * 0.9f : 0);
        }
    }

    // A reference into the constant table, which outlives every burst; a temporary Kind must not
    // be passed.
    const Kind& kind;
    std::vector<Ref<GlowView>> sparks;
    double began = 0;
};

void Build(Object* root) {
    const auto kind =
        std::ranges::find(kKinds, root->Name(), [](const Kind& each) { return std::string_view(each.name); });
    // Used without a check, so the root has to bear a name from the table; the makers below are
    // registered with just those.
    root->Add<Burst>(*kind);
    root->Add<QVObjectDestroyer>(kind->seconds, kind->loops);
}

template <size_t... i>
auto MakersOf(std::index_sequence<i...>) {
    // Makes one maker for each row. The array is static because its address leaves the function.
    static ObjectTemplate::Maker makers[] = {{kKinds[i].name, Build}...};
    return makers;
}
// Calls MakersOf while the program's globals are set up; the table is constant and therefore ready
// by then.
const auto* makers = MakersOf(std::make_index_sequence<std::size(kKinds)>());

}  // namespace
