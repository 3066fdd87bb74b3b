/*
 * Surrounds the main player with units whose data is made here, or with bare clones of the
 * player's model. Summon fills in the actor information itself and hands it to CharacterMgr,
 * keeping only the id and the time of asking in models; CopyPlayer keeps its clones in copies.
 * Both lists are shared by the functions here, and RemoveAll empties both.
 */
#include "tools/gm/TestModels.h"

#include <cmath>
#include <vector>

#include "client/model/character/CharInfo.h"
#include "client/receive/VectorChange.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/models/ModelView.h"
#include "platform/time/Clock.h"
#include "protocol/enum.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace GameCoreGroupLowData;
using platform::Random;

namespace {

constexpr uint64_t kFirstActor = 1ull << 62;  // far from the server's own

struct Model {
    uint64_t actor;
    double askedAt;
};
std::vector<Model> models;
uint64_t lastActor = kFirstActor;
std::vector<platform::Ref<platform::Object>> copies;

// They come a few at a time, and go with their stage.
void ForgetGone() {
    constexpr double kToCome = 30;
    std::erase_if(models, [](const Model& model) {
        // A unit CharacterMgr doesn't know may still be on its way, so an entry goes only when it
        // is unknown and was asked for more than kToCome ago.
        return !CharacterMgr::GetUnit(model.actor) && platform::Clock::Time() > model.askedAt + kToCome;
    });
}

}  // namespace

int TestModels::Count() {
    ForgetGone();
    return int(models.size());
}

void TestModels::Summon(int count, float distance) {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!player) return;
    const auto forms = GetPolymorphInfoByOpenFlag(true);
    for (; count > 0; --count) {
        // The square root spreads the units evenly over the disc: a random value of 0.25 gives
        // half the distance, and a quarter of the area lies within that.
        const float angle = Random::Range(0.f, 2 * float(M_PI)), away = distance * std::sqrt(Random::Value());
        auto info = protocol::New<projectvosk_messages::ActorBaseInfo>();
        // Counted up before use, so the first id is 2^62 + 1. RemoveAll doesn't set it back, so
        // later units don't get an id used before.
        info->ActorOID = ++lastActor;
        info->ActorType = uint64_t(projectvosk_enum::eActorType::Player);
        info->TableID = NetData::GetCharInfoCharacterTid();
        if (!forms.empty()) {
            const uint32_t tid = forms[size_t(Random::Range(0, int(forms.size())))]->TID;
            info->PolymorphTid = tid;
            info->PolymorphStarGrade = GetPolymorphBirthStarGrade(tid);
        }
        auto& life = info->HpInfo.Ensure();
        life.CurHp = life.MaxHp = life.CurMp = life.MaxMp = 1;
        info->Position = RecvHandler::VectorChange(
            player->Position() + platform::Vector3{std::cos(angle) * away, 0, std::sin(angle) * away});
        info->Direction = RecvHandler::VectorChange(platform::Vector3{0, Random::Range(0.f, 360.f), 0});
        CharacterMgr::AddCreateUnitReadyData(info, {});
        models.push_back({lastActor, platform::Clock::Time()});
    }
}

bool TestModels::RemoveAll() {
    ForgetGone();
    for (const Model& model : models) CharacterMgr::DeleteUnit(model.actor);
    // A clone that went with its stage leaves an empty reference. These go first, so that Destroy
    // isn't called through one and the result tells only of clones still there.
    std::erase_if(copies, [](const auto& copy) { return !copy; });
    for (const auto& copy : copies) copy->Destroy();
    // The exchange empties the list and hands back the old one to be tested. It stands in a line
    // of its own because || would skip it whenever models had entries.
    const bool hadCopies = !std::exchange(copies, {}).empty();
    return !std::exchange(models, {}).empty() || hadCopies;
}

void TestModels::CopyPlayer(int count) {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const platform::Object* model = player ? player->GetUnitModel() : nullptr;
    if (!model) return;
    std::erase_if(copies, [](const auto& copy) { return !copy; });  // gone with their stage
    for (; count > 0; --count) {
        copies.emplace_back(model->Clone());
        const platform::Vector3 away{float(Random::Range(-10, 10)), 0, float(Random::Range(-10, 10))};
        copies.back()->SetPosition(player->Position() + away);
    }
    // This goes over the whole list, so clones made earlier start moving again too.
    MoveCopies(true);
}

void TestModels::MoveCopies(bool on) {
    for (const auto& copy : copies) {
        auto* body = copy ? copy->GetBelow<platform::ModelView>() : nullptr;
        if (!body) continue;
        if (on) body->Play("None_Idle");
        body->SetSpeed(on ? 1 : 0);
    }
}
