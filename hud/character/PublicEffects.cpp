// What everybody around is told of the main player: a rise in a ranking, and glory that is seen.
#include <utility>

#include "client/model/Login.h"
#include "client/model/contents/ContentsMode.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/BroadCast_InfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "hud/states/UIHudConditions.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "world/effects/EffectManager.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using namespace GameCoreGroupLowData;

namespace {

// Neither over the fighters of a contest, which most rises come from, nor over a lesson.
std::vector<std::string> rises;
// Looks once a second whether the player is back in the field, then shows everything that has
// gathered meanwhile.
platform::Routine Announce() {
    while (NetData::isPVPMode() || !ports::IsInGameActive() || ports::IsTutorialActive())
        co_await platform::Seconds(1);
    // The list is emptied as it is taken, so no rise is shown twice and later ones gather in a
    // fresh list.
    for (const std::string& rise : std::exchange(rises, {}))
        UIMgr::ShowSystemMessage(GetLocaleByTid("Ranking_UI_0001"), rise);
}
platform::RoutineHandle announcing;
// Before a login the waiting routine and its texts are dropped, or the next character would be
// told of the last one's rises.
LoginHook forget{LoginHook::Before, [](auto&) {
                     announcing.Stop();
                     rises.clear();
                 }};

RecvHandler::On<NotiRankUpAlert> risen{[](NotiRankUpAlert& notice) {
    const auto rewards = GetRankingRewardListByRankingType(notice.ranking_type);
    // The name of the ranking comes from the first row, so without rows there is nothing to show.
    if (rewards.empty()) return;
    // A former rank of 0 means there was none, and the new rank itself is passed on: 9 to 4 gives
    // 5, 0 to 4 gives 4. The signed type lets a fall from 4 to 9 come out as -5 instead of
    // wrapping.
    const int64_t gained = notice.pre_rank ? int64_t(notice.pre_rank) - notice.cur_rank : int64_t(notice.cur_rank);
    rises.push_back(GetLocaleFormatByTid("Ranking_UI_0002", GetLocaleByTid((*rewards.begin())->SubCategoryName),
                                         uint32_t(notice.cur_rank), gained));
    // One routine serves all: a rise that comes while it waits only joins the list.
    if (!announcing.IsRunning()) announcing = platform::Routines::Start(Announce());
}};

RecvHandler::On<NotiBroadCastEffect> glory{[](NotiBroadCastEffect& notice) {
    constexpr uint32_t kNothing = 0, kNotEvenOnScreen = 2;
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const BroadCast_InfoTable* row = GetBroadCastInfo(notice.broadcast_tid);
    // Notices about other actors end here, as do those without a row in the table.
    if (!player || uint64_t(notice.actor_oid) != player->GetSuid() || !row) return;
    if (row->BroadCastEffect == kNotEvenOnScreen) return;
    // Besides the two special values, this is the key of an effect. With 0 nothing is spawned on
    // the player, but the screen may still show its part below.
    if (row->BroadCastEffect != kNothing)
        if (const Skill_EffectFXTable* effect = GetSkillEffectFXByTid(row->BroadCastEffect))
            player->SpawnEffect({.name = effect->EffectResource,
                                 .seconds = 20,
                                 .socket = EffectManager::SocketOf(*player, effect->BaseSocketType)});
    auto* screen = FindHudPart<UIHudConditions>();
    if (row->BroadCastHUDEffectType && screen) screen->ShowBroadCastHUDEffect(row->BroadCastTime);
}};

}  // namespace
