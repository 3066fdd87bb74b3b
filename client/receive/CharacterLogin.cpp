/*
 * Takes over the state of a character that has just logged in. The handler clears what is kept for
 * play, then has SetCharacterLoginData store the answer, with the LoginHook steps run before and
 * after it. SetCharacterLoginData does the storing alone, so a caller from elsewhere gets neither
 * the clearing nor the hooks nor the server's time.
 */
#include "client/receive/CharacterLogin.h"

#include "client/model/Login.h"
#include "client/model/collections/Relics.h"
#include "client/model/contents/Bosses.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/guild/Union.h"
#include "client/model/market/Market.h"
#include "client/model/session/NetClientData.h"
#include "client/model/social/Chat.h"
#include "client/receive/RecvHandler.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"

using projectvosk_messages::ResCharacterLogin;

static RecvHandler::On<ResCharacterLogin> characterLogin{[](ResCharacterLogin& answer) {
    GameCoreManager::instance()->ClearIngameData();
    NetData::ClearBossDeathDT();
    LoginHook::RunAll(LoginHook::Before, answer);
    // Set before the data is stored, so what reads the clock meanwhile has the server's time. An
    // answer without one sets nothing.
    if (answer.ServerTime.Specified()) ServerTime::InitServerTime(answer.ServerTime);
    RecvHandler::SetCharacterLoginData(answer);
    // Comes after the data, while OnInitConfig comes before it, at the start of
    // SetCharacterLoginData.
    TimeEventAlarm::instance()->OnInitStart();
    Tell(ports::CacheRepeatQuestNpcs);
    NetClientData::NotShowCombatPowerNoti = false;
    NetClientData::ClearPrestCooltime();
    NetClientData::ClearHudPresetTypeInfo();
    LoginHook::RunAll(LoginHook::After, answer);
}};

void RecvHandler::SetCharacterLoginData(const ResCharacterLogin& answer) {
    TimeEventAlarm::instance()->OnInitConfig();
    NetData::SetCharacterInitDataSet(answer);
    NetData::SetCharacterMaintainDataSet(answer);
    NetData::SetExchangeMarketData(answer);
    NetData::SetChatData(answer);
    NetData::SetGuildData(answer);
    NetData::SetUnionInfo(answer.UnionInfo);
    NetData::SetPrayRelicData(answer);
}
