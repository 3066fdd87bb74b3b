// What lives as long as the stage's session: words over heads, shared targets, and the tallies of a contest.
#include <algorithm>
#include <cmath>
#include <vector>

#include "client/model/pvp/BattleState.h"
#include "client/model/social/Chat.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Config.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Object.h"
#include "platform/text/Letters.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"
#include "protocol/message_social.h"
#include "rules/texts/IconNames.h"
#include "world/HudPorts.h"
#include "world/stage/GameInfoBase.h"
#include "world/stage/StageSession.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

using Kills = platform::OrderedMap<uint64_t, std::vector<uint64_t>>;  // by killer

// Made on first use and kept on the session's owner. The clocks hold the moment at which each
// ends, by Clock::Time(), so nothing has to count down.
struct Tallies : platform::Component {
    Kills relay, battle;
    // Index 0 is team A and 1 is team B; a value of 0 is nobody.
    uint64_t inRing[2] = {};  // of both teams
    platform::OrderedMap<uint32_t, double> clocks;
};
// None outside of a stage.
Tallies* tallies() {
    StageSession* session = StageSession::Current();
    return session ? session->Owner()->GetOrAdd<Tallies>() : nullptr;
}

const auto& Teams() { return NetData::GetChangeBattleStateData().pvp_mode_load_ui_info; }
// Each fighter of both teams gets an empty list, and Add counts only for killers who have one.
// Without the teams' data the tally stays empty, and no kill counts until this runs again.
void Begin(Kills& kills) {
    kills.Clear();
    if (!Teams()) return;
    for (const auto* team : {&Teams()->ateam_cha_info, &Teams()->bteam_cha_info})
        for (const auto& fighter : *team) kills.Add(fighter->cuid);
}
// A killer counts each victim once: 7 killing 8, 9 and again 8 sends the counts 1 and 2, then
// nothing. A killer who isn't listed is passed over.
void Add(Kills& kills, uint64_t killer, uint64_t dead) {
    std::vector<uint64_t>* own = kills.Find(killer);
    if (!own || std::ranges::count(*own, dead)) return;
    own->push_back(dead);
    EventListner::TriggerEvent(events::BattleHudKillEvent, killer, uint32_t(own->size()));
}

// A value of 0 or less in the config gives 5 seconds.
float Seconds(uint32_t configTid) {
    const int32_t seconds = GameCoreGroupLowData::GetConfigValue1_Tid(configTid);
    return seconds > 0 ? float(seconds) : 5;
}

// Into the chat, and over the speaker's head.
RecvHandler::On<projectvosk_messages::NotiChatMsg> chat{[](projectvosk_messages::NotiChatMsg& notice) {
    const auto& info = notice.ChatInfo;
    // The name is looked up in capitals. A blocked sender's words go neither into the chat nor
    // over a head.
    if (!info || NetData::CheckBlockUserNickName(platform::UpperCase(std::string_view(info->NickName)))) return;
    NetData::AddChatInfo(info, true, true);
    GameInfoBase::AttachChatLabel(info->SenderActorOid, info->Msg);
}};

platform::Bind bindings[] = {
    {ports::ClearBattleTimer,
     [] {
         if (Tallies* all = tallies()) all->clocks.Clear();
     }},
    {ports::Clear3vs3RelayKillDic,
     [] {
         Tallies* all = tallies();
         if (!all) return;
         // The fighters go too, so no relay kill counts until Init3vs3RelayKillDic enters them
         // again.
         all->relay.Clear();
         all->inRing[0] = all->inRing[1] = 0;
     }},
    {ports::SetRelayPlayer,
     [](bool isTeamA, uint64_t cuid) {
         if (Tallies* all = tallies()) all->inRing[isTeamA ? 0 : 1] = cuid;
     }},
    {ports::Add3vs3RelayDeathInfo, GameInfoBase::Add3vs3RelayDeathInfo},
};

}  // namespace

// ---- over heads

void GameInfoBase::AttachChatLabel(uint64_t suid, std::string_view text) {
    UnitBase* speaker = CharacterMgr::GetUnit(suid);
    const int32_t most = GameCoreGroupLowData::GetConfigValue1_Tid(config::MostLettersOverHead);
    if (!speaker) return;
    // Cut by letters and not by bytes, so that no character of several bytes is split. A limit of
    // 0 or less is none.
    std::u32string letters = platform::LettersOf(text);
    if (most > 0 && letters.size() > size_t(most)) letters.resize(size_t(most));
    ports::Say(*speaker, platform::TextOf(letters), Seconds(config::SecondsOverHead));
}
void GameInfoBase::AttachChatEmoticonLabel(uint64_t cuid, uint32_t emoticonTid) {
    if (UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid))
        ports::ShowEmoticon(*unit, ResourcesLoader::GetEmoticonSprite(emoticonTid), Seconds(config::EmoticonSeconds));
}
void GameInfoBase::DetachChatEmoticonLabel(uint64_t cuid) {
    if (UnitBase* unit = CharacterMgr::GetUnitByCuid(cuid)) ports::FallSilent(*unit);
}

void GameInfoBase::ShowShareTarget(UnitBase& target, ShareType type) {
    // Party and Team share one mark, so hiding it for one hides it for both.
    ports::ShowShareMark(target, type == ShareType::Raid);
}
void GameInfoBase::DisableShareTarget(ShareType type) { ports::HideShareMark(type == ShareType::Raid); }

// ---- clocks

void GameInfoBase::BattleModeCountTimerStart(uint32_t type, int32_t seconds) {
    // GetCount is negative where there is no clock or one that has run out, so only then is a new
    // end set.
    if (Tallies* all = tallies(); all && GetCount(type) < 0) all->clocks.Set(type, platform::Clock::Time() + seconds);
}
int32_t GameInfoBase::GetCount(uint32_t type) {
    const Tallies* all = tallies();
    const double* end = all ? all->clocks.Find(type) : nullptr;
    // Rounded up: 2.3 seconds left give 3. For less than a second past the end it is still 0, then
    // -1, and the type can be started again.
    return end ? std::max(-1, int32_t(std::ceil(*end - platform::Clock::Time()))) : -1;
}

// ---- kills

void GameInfoBase::Init3vs3RelayKillDic() {
    if (Tallies* all = tallies()) Begin(all->relay);
}
void GameInfoBase::Add3vs3RelayDeathInfo(uint64_t cuid) {
    Tallies* all = tallies();
    if (!all || !Teams()) return;
    // The team of the dead tells who killed: for one of team A it is whoever is in the ring for B.
    // Those not found in A are taken as B's, and a ring with nobody in it, 0, counts for no one.
    const bool isInTeamA =
        std::ranges::any_of(Teams()->ateam_cha_info, [=](const auto& each) { return each->cuid == cuid; });
    if (const uint64_t killer = all->inRing[isInTeamA ? 1 : 0]) Add(all->relay, killer, cuid);
}
void GameInfoBase::InitBattleContentsKillDic() {
    if (Tallies* all = tallies()) Begin(all->battle);
}
void GameInfoBase::AddBattleContentsKillInfo(uint64_t killerCuid, uint64_t cuid) {
    if (Tallies* all = tallies()) Add(all->battle, killerCuid, cuid);
}
