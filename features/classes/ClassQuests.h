#pragma once
#include <cstdint>
#include <vector>

struct CharacterTable;
struct Quest_RewardTable;

// The quests around the change of class.
namespace ClassQuests {

enum class Reward : uint8_t { None, Waiting, Received };  // of the first second class

bool MayChoose();        // the line that leads to a second class is done
uint32_t RewardQuest();  // 0: there is none
Reward StateOfReward();
std::vector<const Quest_RewardTable*> RewardsFor(uint32_t classType);

const CharacterTable* MyClass();
bool IsRewardOpen();  // still to be earned or taken
bool IsBeginner();    // still of a first class

struct Price {
    uint32_t itemTid = 0;
    uint64_t count = 0;
};
Price PriceOfChange();     // from one second class to another
bool CanPay();             // more than that is needed
uint32_t LevelOfQuests();  // from which on the class's own are told

// What the badge of class changes tells of.
inline constexpr uint64_t kRewardWaits = 100, kRewardWaitsToo = 200, kMayChoose = 300;

}  // namespace ClassQuests
