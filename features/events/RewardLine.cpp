/*
 * Fills one line for a quest: its title, its rewards, and on the right either a state text or the
 * button to take them. The caller decides whether the quest is waiting and sets what the button
 * does.
 */
#include "features/events/RewardLine.h"

#include "gamedata/lookups/Quest.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"RewardLine", R"(
    size      0x84    plate
    left      20,0    titleText~text.name 230x50
    left      266,0   rewards 360x74
    right     20,0    stateText~text.muted
    right     16,0    takeBtn~button.small 130x42
)"};

void RewardLine::Show(uint32_t questTid, std::string_view title, bool isWaiting, eReddotContentsType badge) {
    const bool isTaken = UIQuestHelper::isComplete(questTid);
    // The row is used unchecked, so the caller has to leave out quests that have none.
    const auto gives = UIQuestHelper::GetQuestItems(*GameCoreGroupLowData::GetQuestInfo(questTid));
    titleText.Set(title);
    rewards.SetCell({64, 64});
    rewards.SetPadding({5, 5, 5, 5});
    rewards.Fill(int(gives.size()), [=](int at, RewardCell& cell) {
        // The key holds the quest above the lowest 8 bits and the place within them: quest 5,
        // second reward, gives 5 * 256 + 1 = 1281. It stays unique for up to 256 rewards a quest.
        cell.Show(uint64_t(questTid) << 8 | uint64_t(at), gives[size_t(at)],
                  isTaken     ? RewardCell::State::Taken
                  : isWaiting ? RewardCell::State::Waiting
                              : RewardCell::State::Later);
    });
    stateText.SetActive(!isWaiting);
    stateText.SetKey(isTaken ? "CommonUI_0194" : "CommonUI_0195");
    takeBtn.SetActive(isWaiting);
    UIMgr::CreateReddotObject(&takeBtn, {badge}, {questTid});
}
