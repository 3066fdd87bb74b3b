// What the main player says and hears when players fight one another.
#include "client/model/character/CharInfo.h"
#include "client/model/pvp/PvpRecords.h"
#include "client/requests/Social.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Letters.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/sound/SoundMgr.h"
#include "ui/message/Messages.h"
#include "world/HudPorts.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using GameCoreGroupLowData::GetLocaleByTid;

// Whom it attacked has died: it lowers its weapon.
void CharacterMgr::OnMainPlayerTargetClearSetting(uint64_t suid) {
    // This also vouches for m_MainPlayer below, since the answer is false without one. The death
    // of anybody else changes nothing.
    if (!isMainPlayerAttackTarget(suid)) return;
    if (UnitModelCtrl* model = m_MainPlayer->GetUnitModelCtrl()) model->StopTimeline();
    m_MainPlayer->PlayAnimation(eUnitAni::Idle, 0.2f);
    // The attack target is cleared last; from then on a second call for the same suid returns at
    // the check above.
    m_MainPlayer->SetAttackTarget(0, false);
}

static bool IsOpenWorld() {
    const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
    // A stage without a row, one of a dungeon group or one of a tower isn't open, whatever its
    // type says.
    if (!stage || stage->UseDungeonGroup || stage->TowerInfoTID) return false;
    switch (stage->StageType) {
        case eStageType::Field:
        case eStageType::Dungeon:
        case eStageType::Town:
        case eStageType::Open202:
        case eStageType::Open301:
            return true;
        default:
            return false;
    }
}

static bool IsBlank(std::string_view text) {
    // Whole letters are looked at, not bytes, so wide blanks of other scripts can count too. An
    // empty text is blank, as the loop finds nothing against it.
    for (const char32_t letter : platform::LettersOf(text))
        if (!platform::IsBlank(letter)) return false;
    return true;
}

void CharacterMgr::MainPlayerShowWINMessage(bool hasWon) {
    // Both must agree: the stage, and the player's own switch for a win or for a loss.
    if (!IsOpenWorld() || !(hasWon ? PvPDataSet::isPvPMessageWin() : PvPDataSet::isPvPMessageLose())) return;
    const auto& info = NetData::GetPvpData().info;
    const std::string& own = hasWon ? *info.WinText : *info.LoseText;
    // A text of nothing but blanks counts as unset, and the default of the language is sent in its
    // place.
    if (!IsBlank(own)) return MClient::OnReqSendNormalChat(own);
    if (hasWon) GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent("pvp_kill");
    MClient::OnReqSendNormalChat(GetLocaleByTid(hasWon ? "ChatDefaultMsg_PvpWin_01" : "ChatDefaultMsg_PvpLose_01"));
}

void CharacterMgr::ShowMainPlayerDamageMsg() {
    constexpr double kShown = 2;
    constexpr uint32_t kAlarm = 999990001;
    static double next = -1;
    const double now = platform::Clock::RealSeconds();
    // Hits within the 2 seconds are dropped and don't prolong them: after one at 10.0, those at
    // 10.5 and 11.9 stay silent and one at 12.0 shows again. The -1 at the start lets the first
    // pass.
    if (now < next) return;
    next = now + kShown;
    const std::string_view text = GetLocaleByTid("CommonSMG_0086");
    UIMgr::ShowToastMessage(eToastType::Type_Normal, text, eMsgPriority::FirstIndex, float(kShown));
    SoundMgr::instance()->PlayAudio(kAlarm, false);
    EventListner::TriggerEvent(events::OnEventGachaToastMessage, text, float(kShown), false);
}
