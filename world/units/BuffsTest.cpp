/*
 * Checks how a unit's buffs are kept, shown and obeyed, by sending add, update and remove notices
 * and then looking at the buff dictionary, the events, the alarms and the ports that bar skills
 * and items. The dictionary is keyed by ability, while notices name instances, so several
 * instances can stand behind one entry. The fixture's tables give each ability its type and kind,
 * on which the expected restrictions rest. Toasts and alarms are gathered in lists shared by the
 * whole file and emptied for each test.
 */
#include "client/model/Heard.h"
#include "client/model/character/Skills.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/TestBind.h"
#include "platform/text/Format.h"
#include "world/HudPorts.h"
#include "world/units/TestUnits.h"

using GameCoreGroupLowData::GetLocaleByTid;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Counts on from 20 to 31, one value for each Skill_Ability row below; a new ability needs its
// place in both.
enum Ability : uint32_t {
    kShield = 20,
    kTalent,
    kStun,
    kLongStun,
    kSleep,
    kTaunt,
    kSilence,
    kHold,
    kWeakness,
    kNumb,
    kLame,
    kPeace
};
// The values are the TIDs of the Skill_Info rows: kStrike respects restrictions, kLeap ignores
// those of type 602, and kCleanse ignores them without naming a type.
enum Skill : uint32_t { kStrike = 1, kLeap, kCleanse };

std::vector<std::string> toasts, alarms;

struct BuffsTest : TestUnits, platform::TestBinds {
    BuffsTest() {
        // kStun and kLongStun have the same type and kind, so that they can share an alarm. kNumb
        // and kLame have the same kind but differ in type, 605 and 603, and only the first of them
        // bars skills.
        tables
            .Set("Skill_Ability", R"([
                {"TID": 20, "AbilityType": 501, "AbilityKind": 32768, "BuffGroup": 1},
                {"TID": 21, "AbilityType": 501, "AbilityKind": 16384, "BuffGroup": 1},
                {"TID": 22, "AbilityType": 602, "AbilityKind": 131072, "BuffGroup": 1},
                {"TID": 23, "AbilityType": 602, "AbilityKind": 131072, "BuffGroup": 1},
                {"TID": 24, "AbilityType": 607, "AbilityKind": 2097152, "BuffGroup": 1},
                {"TID": 25, "AbilityType": 606, "AbilityKind": 524288, "BuffGroup": 1},
                {"TID": 26, "AbilityType": 608, "AbilityKind": 4194304, "BuffGroup": 1},
                {"TID": 27, "AbilityType": 604, "AbilityKind": 1048576, "BuffGroup": 1},
                {"TID": 28, "AbilityType": 601, "AbilityKind": 65536, "BuffGroup": 1},
                {"TID": 29, "AbilityType": 605, "AbilityKind": 262144, "BuffGroup": 1},
                {"TID": 30, "AbilityType": 603, "AbilityKind": 262144, "BuffGroup": 1},
                {"TID": 31, "AbilityType": 5000, "AbilityKind": 65536, "BuffGroup": 1}])")
            .Set("Skill_Info", R"([{"TID": 1, "NeedEquipItemKind": "0", "SkillID": 1},
                {"TID": 2, "NeedEquipItemKind": "0", "SkillID": 2, "IgnoreBehaviorRestrictions": true, "IgnoreBehaviorRestrictionsCond": "602"},
                {"TID": 3, "NeedEquipItemKind": "0", "SkillID": 3, "IgnoreBehaviorRestrictions": true}])")
            .Set("Item_Normal", R"([{"TID": 1}, {"TID": 2, "IgnoreBehaviorRestrictions": true}])");
        // These lists outlive the fixture, so what an earlier test left must go before the ports
        // begin to fill them.
        toasts.clear();
        alarms.clear();
        Answer(ports::ShowToastMessage, [](bool, std::string_view text) { toasts.emplace_back(text); });
        Answer(ports::AddSkillAlarm, [](uint64_t key, uint32_t, float seconds, bool isNew) {
            // Written as "key: seconds", rounded because some time may have passed, with " as
            // before" if the alarm isn't new. A removal is written as the key after a minus sign.
            alarms.push_back(platform::Format("{0}: {1}{2}", key, std::lround(seconds), isNew ? "" : " as before"));
        });
        Answer(ports::RemoveSkillAlarm, [](uint64_t key) { alarms.push_back(platform::Format("-{0}", key)); });
    }

    projectvosk_messages::NotiAddSkillAbility Notice(uint64_t target, uint64_t oid, uint32_t tid,
                                                     int32_t milliseconds) {
        projectvosk_messages::NotiAddSkillAbility notice;
        // The unit is its own provider, so no second unit has to exist.
        notice.TargetOID = notice.ProviderOID = target;
        notice.AbilityOID = oid;
        notice.SkillAbilityTid = tid;
        notice.DurationMilliSec = milliseconds;
        notice.IsNewBuff = true;
        return notice;
    }
    void Give(uint64_t oid, uint32_t tid, int32_t milliseconds, uint64_t target = kMe) {
        server.Send(Notice(target, oid, tid, milliseconds));
    }
    // A removal names the instance and not its ability, so the oid must be the one used in Give.
    void End(uint64_t oid, uint64_t target = kMe) {
        projectvosk_messages::NotiRemoveSkillAbility notice;
        notice.TargetOID = target;
        notice.AbilityOID = oid;
        server.Send(notice);
    }
    // Lists which abilities are at work, once each however many instances they have. The cast is
    // needed to reach the buff control of a const unit; nothing is changed through it.
    static std::vector<uint32_t> Now(const UnitBase& unit) {
        std::vector<uint32_t> tids;
        for (const auto& [tid, buff] : const_cast<UnitBase&>(unit).GetUnitBuffCtrl().GetBuffDataDic())
            tids.push_back(tid);
        return tids;
    }
    UnitBuffCtrl& Mine() { return CharacterMgr::m_MainPlayer->GetUnitBuffCtrl(); }
};

TEST_F(BuffsTest, AnAbilityWorksUntilItsLastInstanceEnds) {
    Give(1, kShield, 3000);
    Give(2, kShield, 8000);
    Give(3, kShield, 5000);
    // A reference to the dictionary's entry, which stays while any instance remains but then
    // describes another one. The instance with the most time left speaks for the ability: when 2
    // with its 8 seconds ends, 3 with 5 seconds takes over, then 1.
    const auto& shield = *ports::MainPlayerBuffs()->Find(kShield);
    Heard heard;
    heard.Event(events::BuffAddEventName);
    End(2);
    EXPECT_NEAR((*shield).GetRemainTime(), 5, 0.1);
    EXPECT_EQ(shield->abilityOID, 3u);
    End(2);  // told twice
    End(3);
    EXPECT_THAT(Now(*CharacterMgr::m_MainPlayer), ElementsAre(kShield));
    End(1);
    EXPECT_THAT(Now(*CharacterMgr::m_MainPlayer), IsEmpty());
    // Listening began after the three were given, so only the ends are heard. The last number is
    // the instance that takes over, 0 when none is left. The repeated end of 2 tells nothing.
    EXPECT_THAT(heard.Take(), ElementsAre("UnitBuffAdd 20 3", "UnitBuffAdd 20 1", "UnitBuffAdd 20 0"));
}

TEST_F(BuffsTest, HoldingsOfOneKindShareTheirAlarm) {
    Give(1, kStun, 3000);
    Give(2, kLongStun, 5000);
    Give(3, kShield, 9000);
    world.Play(1, 0.1);
    projectvosk_messages::NotiUpdateSkillAbility update;  // of the stack alone
    update.TargetOID = kMe;
    update.AbilityOID = 3;
    update.StackCount = 2;
    server.Send(update);
    End(2);
    End(1);
    End(3);
    // Both stuns use key 1. The longer one raises it from 3 to 5 seconds, and when that ends the
    // first is back with 3 - 1 = 2. The stack update gives no duration, so the shield goes on with
    // 9 - 1 = 8. An alarm is removed only with the last holding behind it.
    EXPECT_THAT(alarms, ElementsAre("1: 3", "1: 5", "3: 9", "3: 8", "1: 2", "-1", "-3"));
}

TEST_F(BuffsTest, HoldTheirUnitBack) {
    // Each case gives some abilities and lists what they should bar. Attack and skills are
    // separate: hold stops the attack but no skill, silence stops skills but not the attack. In
    // "stun before sleep" kLeap ignores the stun and is still stopped by the sleep, so its message
    // differs from that of kStrike.
    const struct {
        const char* what;
        std::vector<uint32_t> abilities;
        bool attack, taunted;
        std::string strike, leap, cleanse, item;  // why not; "" if one may
    } cases[] = {
        {"nothing", {kShield, kWeakness}, true, false, "", "", "", ""},
        {"stun before sleep",
         {kSleep, kStun},
         false,
         false,
         "SkillAbnormalStateMsg_002",
         "SkillIgnoreMsg_004",
         "SkillIgnoreMsg_006",
         "SkillAbnormalStateMsg_002"},
        {"silence",
         {kSilence},
         true,
         false,
         "SkillAbnormalStateMsg_007",
         "SkillIgnoreMsg_005",
         "SkillIgnoreMsg_006",
         ""},
        {"taunt",
         {kTaunt},
         false,
         true,
         "SkillAbnormalStateMsg_004",
         "SkillIgnoreMsg_003",
         "SkillIgnoreMsg_006",
         "SkillAbnormalStateMsg_004"},
        {"hold", {kHold}, false, false, "", "", "", ""},
        {"numbness of all",
         {kNumb},
         false,
         false,
         "SkillAbnormalStateMsg_003",
         "SkillIgnoreMsg_002",
         "SkillIgnoreMsg_006",
         "SkillAbnormalStateMsg_003"},
        {"numb legs", {kLame}, false, false, "", "", "", ""},
        {"stun that the skill breaks",
         {kStun},
         false,
         false,
         "SkillAbnormalStateMsg_002",
         "",
         "SkillIgnoreMsg_006",
         "SkillAbnormalStateMsg_002"},
    };
    // An empty key means that nothing is barred and isn't looked up.
    const auto text = [](const std::string& key) { return std::string(key.empty() ? "" : GetLocaleByTid(key)); };
    // Asks twice, first silently and then with the reason. Both answers must agree, the silent one
    // may show no toast, and the other shows exactly one if barred and none if not.
    const auto why = [](const platform::Port<bool(uint32_t, bool)>& port, uint32_t tid) {
        toasts.clear();
        const bool isBarred = port(tid, false);
        EXPECT_THAT(toasts, IsEmpty());
        EXPECT_EQ(port(tid, true), isBarred);
        EXPECT_EQ(toasts.size(), size_t(isBarred));
        return toasts.empty() ? std::string() : toasts[0];
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The tid serves as instance id too, so the loop at the end of the case can remove just
        // what was given here. No time is played in between, so the one second doesn't run out.
        for (uint32_t tid : c.abilities) Give(tid, tid, 1000);
        EXPECT_EQ(!Mine().HasAutoAttackRestrictions(), c.attack);
        EXPECT_EQ(ports::IsMainPlayerTaunted(), c.taunted);
        EXPECT_EQ(why(ports::IsSkillBarred, kStrike), text(c.strike));
        // The general question must agree with what happens to a plain skill such as kStrike.
        EXPECT_EQ(Mine().HasBehaviorRestrictions(), !text(c.strike).empty());
        EXPECT_EQ(why(ports::IsSkillBarred, kLeap), text(c.leap));
        EXPECT_EQ(why(ports::IsSkillBarred, kCleanse), text(c.cleanse));
        EXPECT_EQ(why(ports::IsItemUseBarred, 1), text(c.item));
        // Item 2 ignores restrictions and has to stay usable in every case, unlike kCleanse, which
        // is refused whenever kStrike is.
        EXPECT_EQ(why(ports::IsItemUseBarred, 2), "");
        for (uint32_t tid : c.abilities) End(tid);
        EXPECT_FALSE(ports::IsMainPlayerTaunted());
    }
    EXPECT_EQ(Mine().GetFirstDeBuffAbilityKind(), 0u);
    // The stun is given second, so neither the first nor the latest would do as an answer: the
    // kind is chosen by rank.
    for (const uint32_t tid : {kHold, kStun, kSilence}) Give(tid, tid, 1000);
    EXPECT_EQ(Mine().GetFirstDeBuffAbilityKind(), 131072u) << "a stun counts most";
    Give(1, kPeace, 1000);
    EXPECT_TRUE(Mine().HasPvpProtectedMode());
}

TEST_F(BuffsTest, OnlyPassiveOnesComeAlongToTheNextStage) {
    Give(1, kShield, 1000);
    Give(2, kTalent, 0);
    // Starting the next stage drops the shield. It had a whole second and only 0.1 is played, so
    // it can't simply have run out. The talent has duration 0 and another kind, and it stays, also
    // when the player is adopted again.
    CharacterMgr::Init({GameCoreManager::instance(), [] {}});
    world.Play(0.1);
    EXPECT_THAT(Now(*CharacterMgr::m_MainPlayer), ElementsAre(kTalent));
    CharacterMgr::AdoptMainPlayer();
    EXPECT_THAT(Now(*CharacterMgr::m_MainPlayer), ElementsAre(kTalent));
    // With the session's data destroyed, Init has nothing to bring back, and even the talent is
    // gone.
    NetData::DestroyGameObject();
    CharacterMgr::m_MainPlayer->GetUnitBuffCtrl().Init();
    EXPECT_THAT(Now(*CharacterMgr::m_MainPlayer), IsEmpty());
}

TEST_F(BuffsTest, OneWhoComesHasAllThatStillWorks) {
    auto wolf = Info(kWolf, 8, 5, {});
    // The snapshot that comes with the wolf holds weakness as instance 1 and a shield as instance
    // 2.
    for (uint64_t oid : {1, 2})
        wolf->AddAbilitys.emplace_back(new auto(Notice(kWolf, oid, oid == 1 ? kWeakness : kShield, 5000)));
    Add({wolf});
    Give(3, kTalent, 0, kWolf);
    Give(4, kPeace, 5000, kWolf);  // too late for its snapshot, too early for itself
    Give(5, kShield, 5000, kWolf);
    // Sent before the wolf is made, yet it must count: weakness is in the snapshot and would
    // otherwise appear with the wolf and stay.
    End(1, kWolf);
    End(3, kWolf);
    world.Play(0.1);
    // Of the snapshot only the shield is left. Peace was never ended, but it came while the wolf
    // was still waiting and isn't taken up.
    EXPECT_THAT(Now(*CharacterMgr::GetUnit(kWolf)), ElementsAre(kShield));
    // Ending both shields must leave nothing behind, whether or not instance 5 was ever taken up.
    End(2, kWolf);
    End(5, kWolf);
    EXPECT_THAT(Now(*CharacterMgr::GetUnit(kWolf)), IsEmpty());
}

}  // namespace
