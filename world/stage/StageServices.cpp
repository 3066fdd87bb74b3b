#include "world/stage/GameInfoBase.h"

void GameInfoBase::AttachChatLabel(uint64_t, std::string_view) {}
void GameInfoBase::AttachChatEmoticonLabel(uint64_t, uint32_t) {}
void GameInfoBase::DetachChatEmoticonLabel(uint64_t) {}
void GameInfoBase::ShowShareTarget(UnitBase&, ShareType) {}
void GameInfoBase::DisableShareTarget(ShareType) {}

void GameInfoBase::Add3vs3RelayDeathInfo(uint64_t) {}
void GameInfoBase::AddBattleContentsKillInfo(uint64_t, uint64_t) {}
