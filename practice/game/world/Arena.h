/*
 * Sets up one beginner on a stage of its own, so that tests can let it fight and measure the harm.
 * Become makes the account's character, its Player and its body, and may be called again for
 * another class; Learn and AddMonster then add skills and opponents. Pass moves the practice clock
 * and the stage on together, and LostBy reads what a monster has lost. What a test puts into the
 * shared map of added stats counts for the character until the test ends.
 */
#pragma once
#include <gtest/gtest.h>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "practice/TestPractice.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"

// A character on an empty stage, without a client: a thousand blows take a moment.
struct Arena : testing::Test {
    using Vector3 = platform::Vector3;
    static constexpr Vector3 kMeadow{80, 0, 20};

    Arena() { Become(201); }
    // The map is static and outlives the test, so what is left in it would strengthen the
    // character of the next one.
    ~Arena() override { more.clear(); }

    // Anew, as a beginner of that class.
    void Become(uint32_t classTid) {
        // The old body goes first: it points to the Player that is replaced below.
        if (me) stage.Remove(me->Id());
        auto& accounts = practice.server->accounts;
        Account& account = accounts.SignIn(5, "7");
        const CharacterTable& row = *GameCoreGroupLowData::GetCharacterByTid(classTid);
        auto made = std::make_unique<Character>();
        made->state.CharInfo.Ensure().NickName = "Otter";
        FillNewCharacter(*practice.server, *made, account, row);
        player = std::make_unique<Player>(*practice.server, "arena");
        player->account = &account;
        player->character = &accounts.AddCharacter(account, std::move(made));
        auto body = std::make_unique<practice::Actor>();
        body->player = player.get();
        // The body bears the character's id, because ItsCharacter looks it up in the account by
        // that id, and HealthOf depends on it.
        body->info.ActorOID = body->info.cuid = player->character->Cuid();
        body->info.ActorType = uint64_t(practice::eActorType::Player);
        body->info.TableID = classTid;
        body->info.CharacterLevel = 1;
        body->info.WeaponItemTid = row.Weapon;
        body->position = stage.OnGround(kMeadow);
        me = &stage.Add(std::move(body));
    }
    Character& Mine() { return *player->character; }
    void Learn(uint32_t skill, uint32_t level) {
        auto& known = protocol::Add(Mine().state.listSkillInfo);
        known.SkillTid = skill;
        known.SkillLevel = level;
    }

    // One that lives for long, so far away from the character.
    practice::Actor& AddMonster(uint32_t tid, float away = 1) {
        auto monster = practice::MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(tid),
                                             stage.OnGround(me->position + Vector3{away, 0, 0}), 0);
        // StepCombat leaves one that is still in eSpawn alone until its time has come; this one
        // can fight at once.
        monster->state = practice::eActorState::eIdle;
        practice::Actor& added = stage.Add(std::move(monster));
        practice::HealthOf(added).CurHp = practice::HealthOf(added).MaxHp = kLife;
        return added;
    }
    // Holds for monsters from AddMonster, which begin with exactly kLife.
    static uint32_t LostBy(practice::Actor& actor) { return kLife - practice::HealthOf(actor).CurHp; }
    void Pass(double seconds) {
        // Tenths of a second can't be added up exactly; the margin of 0.01 keeps Pass(1) at ten
        // steps instead of eleven.
        for (double left = seconds; left > 0.01; left -= 0.1) {
            practice.world.clock.Advance(0.1);
            stage.Step();
        }
    }

    static constexpr uint32_t kLife = 100'000'000;
    static inline practice::AddedStats more;  // of the character
    static inline practice::StatSource source{[](const Character&, practice::AddedStats& stats) {
        for (const auto& [stat, value] : more) stats[stat] += value;
    }};

    TestPractice practice;
    std::unique_ptr<Player> player;
    practice::Stage stage{101};  // ends before its player
    practice::Actor* me = nullptr;
};
