/*
 * A fixture that runs the real unit code against a test world, small tables and a test server. Its
 * constructor sets up the tables and the main player, then starts CharacterMgr and lets two frames
 * pass. The helpers build notices and send them through the server, so a test drives units the way
 * the network does and then reads the result from CharacterMgr.
 */
#pragma once
#include <gmock/gmock.h>

#include "client/model/Model.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/VectorChange.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/GameCoreManager.h"
#include "world/units/TestActors.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// A world without art or ground, so everybody is ready at once.
struct TestUnits : testing::Test {
    using ActorBaseInfo = projectvosk_messages::ActorBaseInfo;
    using NotiActorMove = projectvosk_messages::NotiActorMove;
    using eActorState = projectvosk_enum::eActorState;
    using Clock = platform::Clock;
    using Vector3 = platform::Vector3;
    // The main player's id and that of the monster which Wolf adds.
    static constexpr uint64_t kMe = 70, kWolf = 901;

    TestUnits() {
        // The ids must match those used below: 101 is the main player's row and 5 the wolf's.
        tables.Set("Monster", R"([{"TID": 5, "MoveSpeed": 400, "MonsterStat": "65", "MonsterStatValue": "80"}])")
            .Set("Character", R"([{"TID": 101, "BaseMoveSpeed": 500, "ClassType": 1}])")
            .Set("Skill_Ability", R"([{"TID": 9, "AbilityType": 361}])");
        // Has to come before Init, which starts the world with this player.
        NetData::SetActorBaseInfo(Info(kMe, 2, 101, {}));
        CharacterMgr::Init({GameCoreManager::instance(), [this] { ++loaded; }});
        world.Frame();
        world.Frame();
    }
    ~TestUnits() override {
        // The shared state outlives the fixture, so it is cleared here, teleport flag included, or
        // the next test would inherit it.
        CharacterMgr::ClearEmptyScene();
        CharacterMgr::Drop();
        NetClientData::SetIsTeleport(false);
        NetData::DestroyGameObject();
    }

    static constexpr auto Info = test::Actor;
    // Divides by ten to get microseconds and adds five seconds: 20'000'000 ticks give 2'000'000 +
    // 5'000'000 = 7'000'000.
    uint64_t Tick() const { return uint64_t(Clock::RealTicks() / 10) + 5'000'000; }
    void Add(std::vector<protocol::Shared<ActorBaseInfo>> infos) {
        projectvosk_messages::NotiAddActor notice;
        notice.ActorInfos = std::move(infos);
        notice.ServerTickMicroSec = Tick();
        server.Send(notice);
    }
    void Remove(uint64_t suid) {
        projectvosk_messages::NotiRemoveActor notice;
        notice.ActorOIDs = {suid};
        server.Send(notice);
    }
    // The position is always sent, so without a third argument the unit is told to be at the
    // origin, and a state that corrects its place may move it there.
    void Tell(uint64_t suid, eActorState state, Vector3 at = {}) {
        projectvosk_messages::NotiChangeState notice;
        notice.ActorOID = suid;
        notice.StateID = state;
        notice.Position = RecvHandler::VectorChange(at);
        notice.Direction = RecvHandler::VectorChange(Vector3::Forward());
        server.Send(notice);
    }
    // Returned unsent, so that a test can change it or choose when to send it.
    NotiActorMove Move(uint64_t suid, Vector3 from, Vector3 to, float speed) {
        NotiActorMove notice;
        notice.ActorOID = suid;
        notice.CurrentPosition = RecvHandler::VectorChange(from);
        notice.TargetPosition = RecvHandler::VectorChange(to);
        notice.DirectionVector = RecvHandler::VectorChange(Vector3{});
        notice.MoveSpeed = speed;
        notice.move_tick_microsec = Tick();
        return notice;
    }
    UnitBase& Wolf() {
        Add({Info(kWolf, 8, 5, {})});
        // Gives the unit time to be created before it is looked up; the result is used without a
        // check for null.
        world.Play(0.1);
        return *CharacterMgr::GetUnit(kWolf);
    }
    static std::vector<uint64_t> All() {
        std::vector<uint64_t> suids;
        for (UnitBase* unit : CharacterMgr::GetUnitList()) suids.push_back(unit->GetSuid());
        return suids;
    }

    // Declared first and so destroyed last, after the server and the tables.
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    // Counts how often the callback given to Init has run.
    int loaded = 0;
};
