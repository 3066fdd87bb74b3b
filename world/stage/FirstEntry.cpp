// What the client asks for and shows as the player comes into a stage.
#include <nlohmann/json.hpp>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/guild/Guild.h"
#include "client/model/session/NetClientData.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Battles.h"
#include "client/requests/Contents.h"
#include "client/requests/Guild.h"
#include "client/requests/GuildStorage.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "platform/text/Format.h"
#include "platform/text/Json.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/guild/MyGuild.h"
#include "rules/shop/ShopSteps.h"
#include "ui/actions/PartyActions.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/map/InGameMapMgr.h"
#include "world/people/NpcMgr.h"
#include "world/play/AutoPlay.h"
#include "world/services/FogDatabase.h"
#include "world/stage/StageSession.h"

using namespace platform;
using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;

class UIDailyCheckPanel;

// A reconnection only starts the caching and the requests again. The requests run as a routine of
// their own, and nothing below waits for their answers.
void StageSession::SetFirstEnterData(bool isReconnection) {
    ReddotMgr::StartCachingData();
    Run(SetFirstPacketUpdate(), "SetFirstPacketUpdate");
    if (isReconnection) return;

    InGameMapMgr::OnCallStageAreaUpdateCheckEvent();
    NpcMgr::CachingNpcSpeakDirectTable();
    NpcMgr::Clear();
    UILogic::CheckTimeDungeon();
    UIPartyManager::CheckHasPartyNChangeBotInvite();
    Tell(events::GuildDungeonInfoUpdateByReddot);
    NetClientData::LastAreaId = 0;
    const Stage_InfoTable* stage = GetStageInfoByTid(NetData::m_CurrentStageTid);
    const Stage_InfoTable* before = GetStageInfoByTid(NetData::m_PrevStageTid);
    // The argument is true for a player who comes from no stage or from one with a HUDType. From
    // one field to the next, with HUDType 0 before and now, it is false.
    if (stage && !stage->HUDType) ports::EnteredField(!NetData::m_PrevStageTid || (before && before->HUDType));
    // GameInfoBase::SetFog looks for this component and does nothing while there is none.
    Owner()->GetOrAdd<FogDatabase>()->InitFog(CharacterMgr::GetCameraPresetName());

    // CharacterLoginTimeCheck must stay last: it marks the day as used when it returns true. Asked
    // earlier, it would use up the greeting of a player who enters a dungeon first.
    if (!NetData::isPVPMode() && !NetData::isDungeonMode() && ShopHelper::DailyCheckData() &&
        GetContentsIsOpenByContentsType(eContentsType::Attendance) && CharacterLoginTimeCheck())
        Run(FirstEnterPanelUpdate(), "FirstEnterPanelUpdate");
}

// ---- requests: one after the other, and an answer that never comes holds up nothing

template <class Answer>
static Task<void> Ask(Sent<Answer> sent) {
    // The request is made for the argument, before this begins. Callers aren't told whether the
    // answer came, so they refresh their dots in either case; a silent server costs about 5.1
    // seconds for each request.
    constexpr double kPatience = 5, kPause = 0.1;
    co_await sent.Within(kPatience);
    co_await Seconds(kPause);
}

static void Refresh(std::initializer_list<Dots> places, eEventType event = eEventType::CachingData) {
    for (Dots place : places) ReddotMgr::SendEvent(place, {event});
}

// With no row for the contents, or with them closed, no request goes out and the caller goes on to
// the next.
static Task<void> AskForBattle(eContentsType contents, Dots place) {
    const Battle_InfoTable* battle = GetBattleInfoContentsType(contents);
    if (!battle || !GetContentsIsOpenByContentsType(contents)) co_return;
    co_await Ask(MClient::OnReqBattleInfo(battle->TID));
    Refresh({place});
}

static Task<void> AskForGuild() {
    using enum GuildAuthorityType;
    using UIGuildManager::GetAuthority;
    const uint64_t guild = NetData::GetGuildDataGsn();
    if (!guild) co_return;
    if (GetAuthority(JoinAccept)) {
        co_await Ask(MClient::OnReqGuildRequireInfo());
        Refresh({Dots::GuildJoinRequire});
    }
    co_await Ask(MClient::OnReqGuildStorageTotalList(guild));
    co_await Ask(MClient::OnReqGuildStorageSellList(guild));
    co_await Ask(MClient::OnReqGuildStorageSellHistoryList(guild));
    co_await Ask(MClient::OnReqGuildStorageAcquireHistoryList());
    if (GetAuthority(GuildSkillActive) && GetAuthority(GuildSkillEnchant))
        co_await Ask(MClient::OnReqGetGuildSkillData());
    // The dots of the skills are refreshed even when a right is lacking and no skill data was
    // asked for.
    Refresh({Dots::GuildStorageItem, Dots::GuildStorageSellInfo, Dots::GuildStorageCalcInfo,
             Dots::GuildStorageAcquireInfo, Dots::GuildStorageAcquireHistoryInfo, Dots::GuildStorageCalcHistoryInfo,
             Dots::GuildSkillActivate, Dots::GuildSkillEnchant});
}

// Without a row for the stage its kind is None, and nothing is asked. Each step waits for the one
// before, so the guild's dots come after the waits of all the others.
Routine StageSession::SetFirstPacketUpdate() {
    const Stage_InfoTable* stage = GetStageInfoByTid(NetData::m_CurrentStageTid);
    const eStageType kind = stage ? stage->StageType : eStageType::None;
    if (kind != eStageType::Field && kind != eStageType::Town && kind != eStageType::Open301) co_return;
    if (GetContentsIsOpenByContentsType(eContentsType::PvPRecord)) {
        co_await Ask(MClient::OnReqGetPvpRanking());
        Refresh({Dots::PvpHistory, Dots::PvpHistory_Rank});
    }
    co_await AskForBattle(eContentsType::DuelPit, Dots::PvpContents1vs1AI);
    co_await AskForBattle(eContentsType::BattleArena, Dots::PvpContents3vs3Relay);
    co_await AskForBattle(eContentsType::BattlefieldOfHero, Dots::PvpContents3vs3);
    co_await AskForBattle(eContentsType::ClassDuelPit, Dots::PvpContents1vs1AIClass);
    co_await AskForBattle(eContentsType::BattlefieldOfHonor, Dots::PvpContents5vs5);
    // With no floor cleared yet, the list isn't asked for.
    if (GetContentsIsOpenByContentsType(eContentsType::AbyssExploration) &&
        NetData::GetTowerInfinityInfos().LastClearFloor) {
        co_await Ask(MClient::ReqAbyssExploreList());
        Refresh({Dots::Abyss});
    }
    if (GetContentsIsOpenByContentsType(eContentsType::Boss)) {
        // One request for each boss: twenty of them take at least 2 seconds in pauses alone. The
        // dot is refreshed once, after the last.
        for (const Boss_InfoTable* boss : GetBossAllDataDic())
            if (boss->CategoryTaxis <= 100) co_await Ask(MClient::ReqGetBossDeathDT(boss->TID));
        Refresh({Dots::Boss}, eEventType::BossUpdate);
    }
    co_await AskForGuild();
}

// ---- what greets the player on the first entry of a day

Routine StageSession::FirstEnterPanelUpdate() {
    // Holds the panel back until the session has set initDone.
    co_await Until([this] { return initDone; });
    UIMgr::OpenPanel<UIDailyCheckPanel>();
}

// True at most once between two daily resets for a character. It is more than a question: the
// moment is stored before true is returned, so the next call gives false. Either the last
// connection in the character's data or the moment stored here can rule the greeting out.
bool StageSession::CharacterLoginTimeCheck() const {
    // The id is in the key and again inside the JSON: for character 42, the setting
    // "42characterLoginTimeKey" holds an object with a member "42".
    const std::string id = std::to_string(NetData::GetCharInfoCuid()), key = id + "characterLoginTimeKey";
    const auto* character = NetData::GetCharSelectionInfo(NetData::GetCharInfoCuid());
    if (!character || ServerTime::IsTodayByResetTime((*character)->LastConnDT)) return false;
    auto granted = ReadJson(StoredSettings::GetText(key, "{}"));
    // An array or a number in the setting would make granted[id] below throw, so an empty object
    // takes its place.
    if (!granted.is_object()) granted = nlohmann::json::object();
    const auto last = granted.find(id);
    if (last != granted.end() && last->is_string()) {
        const auto moment = DateTime::Parse(last->get<std::string>());
        // A moment that can't be read counts as none, and the player is greeted.
        if (moment && ServerTime::IsTodayByResetTime(*moment)) return false;
    }
    granted[id] = Format("{0:yyyy-MM-ddTHH:mm:ss}", ServerTime::Now());
    StoredSettings::SetText(key, granted.dump());
    StoredSettings::Save();
    return true;
}
