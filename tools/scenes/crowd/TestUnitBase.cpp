/*
 * Runs one unit of the test crowd. InitUnit takes over the model, looks up the names and lengths
 * of its movements, places it near the origin and starts the state machine. The states then ask
 * PlayAnimation for their movements, while OnFrame chooses the frames in which the body moves and
 * calls for Attack from time to time. View, actor and both tables have to be ready before the
 * machine starts, since the states use them.
 */
#include "tools/scenes/crowd/TestUnitBase.h"

#include <cmath>
#include <limits>

#include "client/settings/TestUnitSetting.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/models/Animator.h"
#include "platform/time/Clock.h"
#include "rules/units/ClipSets.h"
#include "world/actors/StageCharacter.h"
#include "world/map/MapLoadScene.h"
#include "world/models/UnitModelCtrl.h"
#include "world/stage/InGameHelper.h"

using namespace platform;

namespace {

using State = BaseState<TestUnitBase>;

// Plays one movement as long as it lasts.
struct TestMovementState final : State {
    TestMovementState(eUnitAni movement, float fade) : movement(movement), fade(fade) {}
    void OnEnter(Done callback) override {
        State::OnEnter(std::move(callback));
        parent->PlayAnimation(movement, fade);
    }
    const eUnitAni movement;
    const float fade;
};

// One swing after the other.
struct TestAttackState final : State {
    void OnEnter(Done callback) override {
        State::OnEnter(std::move(callback));
        PlayNextCombo();
    }
    void OnFrame() override {
        CurrentPlayTime -= float(Clock::Delta());
        // A swing counts as over slightly before its end. One of unknown length has time 0, so the
        // next follows in the very next frame.
        if (CurrentPlayTime <= 0.01f) PlayNextCombo();
    }
    void PlayNextCombo() {
        constexpr int kSwings = 3;
        // Needs three attack values in a row in eUnitAni, starting at Attack_01. The combo runs 0,
        // 1, 2, 0, and as OnEnter doesn't set it back, a later attack goes on where the last one
        // stopped.
        const auto swing = eUnitAni(int(eUnitAni::Attack_01) + m_CurrentCombo);
        parent->PlayAnimation(swing, 0.1f);
        CurrentPlayTime = parent->GetAniTime(swing);
        m_CurrentCombo = (m_CurrentCombo + 1) % kSwings;
    }
    int m_CurrentCombo = 0;
    float CurrentPlayTime = 0;
};

}  // namespace

void TestUnitBase::InitUnit(eUnitType kind, Object& model) {
    isPlayer = kind == eUnitType::Player;
    model.SetParent(Owner());
    model.SetLocal({});
    view = model.GetBelow<ModelView>();
    actor = model.GetOrAdd<StageCharacter>();
    if (isPlayer) ClipSets::Change(model, ClipSets::OfWeapon(0), false);
    AniNameDic = UIMgr::GetAniName(0);
    // Without a view or its model the table stays empty, and GetAniTime then gives 0 for each
    // movement.
    if (view && view->Model()) AniTimeDic = UIMgr::GetLegacyAniTime(*view->Model(), AniNameDic);
    TestUnitSetting::CreateAninationCount += bool(view);
    TestUnitSetting::CreateAnimatorCount += model.GetBelow<Animator>() != nullptr;
    OnShadowEnable(TestUnitSetting::isAllUnitShadows);

    constexpr float kAround = 4;
    // The root spreads the units evenly over the disc: a random value of 0.25 puts one at distance
    // 2 of 4.
    const float away = kAround * std::sqrt(Random::Value()), angle = Random::Range(0.f, 2 * float(M_PI));
    const Vector3 place{std::cos(angle) * away, 0, std::sin(angle) * away};
    // Where the map gives no walkable point nearby, the unit stands at the place drawn.
    Owner()->SetPosition(InGameHelper::GetNearNavMesh(place).value_or(place));
    Owner()->SetRotation(Quaternion::Euler({0, Random::Range(0.f, 360.f), 0}));
    Init_UnitState();
}

void TestUnitBase::Init_UnitState() {
    using enum eTestUnitState;
    machine.AddState(Idle, Owner()->Add<TestMovementState>(eUnitAni::Idle, 0.1f));
    machine.AddState(Move, isPlayer ? Owner()->Add<TestMovementState>(eUnitAni::Run, 0.05f)
                                    : Owner()->Add<TestMovementState>(eUnitAni::Walk, 0.1f));
    machine.AddState(MoveAttack, Owner()->Add<TestMovementState>(eUnitAni::Run, 0.1f));
    machine.AddState(Attack, Owner()->Add<TestAttackState>());
    // Events join only Idle and Move. Attack is entered by ChangeState in OnFrame.
    machine.RegistEvent(Idle, Move, Move);
    machine.RegistEvent(Move, Idle, Idle);
    machine.Enable(true);
}

void TestUnitBase::OnShadowEnable(bool on) { SetCastShadow(*Owner(), on); }

void TestUnitBase::OnFrame() {
    constexpr float kNever = std::numeric_limits<float>::infinity(), kStands = 3;
    // With a frame count of 3 the body moves in frames 0, 3, 6 and so on, and gets an endless
    // interval in between. While animations are off, && skips the increment, so the count stands
    // still too.
    const bool moves =
        TestUnitSetting::isPlayAnimation && frameCount++ % uint32_t(TestUnitSetting::LegacyAnimFrameCount) == 0;
    if (view) view->SetInterval(moves ? 0 : kNever);
    ChangeTime += float(Clock::Delta());
    if (ChangeTime <= kStands) return;
    // Starts the wait anew, so Attack is asked for again each time more than kStands has gathered,
    // not in every frame after the first.
    ChangeTime = 0;
    ChangeState(eTestUnitState::Attack);
}

void TestUnitBase::SetAnimatorSpeed(float speed) {
    if (view) view->SetSpeed(speed);
}

std::string TestUnitBase::AniFxAction(uint32_t skillTid) {
    using namespace GameCoreGroupLowData;
    const Item_InfoTable* weapon = GetItemInfoByTid(WeaponTid);
    // The weapon is checked first because its kind is needed for both lookups; a skill found here
    // therefore means there is a weapon. If weapon, skill or row is missing, the result is empty
    // and useFxName keeps its old value.
    const Skill_InfoTable* skill = !weapon    ? nullptr
                                   : skillTid ? GetSkillInfoByTid(skillTid)
                                              : GetSkillInfoByItemKind(weapon->ItemKind);
    const Skill_AniFXTable* row =
        skill ? GetSkillAniFXList(skill->SkillAniFX, weapon->ItemKind, m_GenderType) : nullptr;
    if (!row) return {};
    useFxName = row->EffectGroupKey;
    return std::string(row->Action);
}

float TestUnitBase::GetAniTime(eUnitAni movement) const {
    const auto known = AniTimeDic.find(movement);
    return known == AniTimeDic.end() ? 0 : known->second;
}

void TestUnitBase::PlayAnimation(eUnitAni movement, float fade) {
    using namespace QVDirectorClipEvent;
    // A movement already playing isn't started over, so asking for it again is harmless and its
    // new fade is ignored.
    if (!view || movement == current) return;
    const bool isSwing = UnitModelCtrl::isAttackMotion(movement);
    // A monster in a hit movement doesn't begin a swing; a player does. As current stays
    // unchanged, a later swing can be tried again.
    if (!isPlayer && isSwing && UnitModelCtrl::isHitMotion(current)) return;
    // Set before Play, so a movement the view refuses isn't tried again until another has come
    // between.
    current = movement;
    const std::string& name = AniNameDic[movement];
    if (TimelinePlayer* director = actor->Director()) director->Stop();
    // Swings run once and other movements loop. The actor is told of the beginning only if the
    // view took the movement.
    if (view->Play(name, {.loops = !isSwing, .fade = fade}))
        actor->OnDirectorClipNotifyBegin(MakeDirectorClipEventKey(name, ClipNotifyType::Begin));
}
