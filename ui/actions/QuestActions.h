#pragma once
#include <span>
#include <string>

#include "gamedata/lookups/Lookup.h"
#include "protocol/enum.h"
#include "ui/popup/UIRewardPopup.h"

// What players do with quests, from whichever window.
namespace UIQuestHelper {

// Takes a quest's reward and shows it; the callback learns whether there was one. Texts may say what it is for.
void OnShowQuestRewardPanel(uint32_t questTid, platform::Bound<void(bool isTaken)> taken = {},
                            RewardType type = RewardType::Quest, std::string title = {}, std::string text = {});
// Shows what several quests gave together.
void OnShowRewardsPanel(std::string title, std::string text, std::span<const uint32_t> questTids);

// The player did something that only the client sees, such as opening a window: whichever quest asks for it learns it.
// Answers whether one did.
bool ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType type);

// Offers the next quest of a new level, where and when it doesn't disturb.
void OnOpenQuestAcceptInfo();

// Talks to somebody about the quest that they have something to say about.
void TalkToQuestNpc(uint32_t npcTid);
void TalkOnArrival(uint32_t npcTid);  // after a walk to them, unless the player is busy by now; 0 for nobody

// Goes on with a quest, whatever comes next: walks there, opens the window that it asks for, offers it or its reward.
// A player who steers by the keys isn't led away, but gets to the window.
// What happens on arrival is left to whoever sees it. `left` is told once the player is on the way.
void FollowQuest(uint32_t questTid, platform::Bound<void()> left = {});
// To its place for its price.
void TravelToQuest(uint32_t questTid, platform::Bound<void()> left = {});
uint32_t GetQuestTeleportTid(uint32_t questTid);  // 0 when there is nowhere to go

// The wheel that a hunt's last quest turns once for free.
void FreeUsePossibleRoulettePanelOpen(gamedata::Number questType);

}  // namespace UIQuestHelper
