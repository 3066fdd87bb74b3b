#pragma once

// Players without anybody behind them, around the main player: to see what a crowd costs.
namespace TestModels {

constexpr int kMost = 300;

int Count();
void Summon(int count, float distance);  // within so many metres
bool RemoveAll();                        // false when there were none

// Only the player's body, so many times; to see what movements cost.
void CopyPlayer(int count);
void MoveCopies(bool on);

}  // namespace TestModels
