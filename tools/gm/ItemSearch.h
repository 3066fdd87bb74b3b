#pragma once
#include <string>
#include <string_view>
#include <vector>

struct Item_InfoTable;

// Finds items by what a tester writes: "grade:2, -old, sword" is every sword of grade 2 that isn't old, "tid:12" every
// item with 12 in its number. Several names find the items of each.
namespace ItemSearch {

using Items = std::vector<const Item_InfoTable*>;

constexpr int kArtefacts = 8;  // the last tab; the others are numbers of item categories, 0 for all

bool IsArtifact(const Item_InfoTable& item);
// By their numbers.
Items Everything(int tab);  // but what nobody makes
Items Find(std::string_view text, int tab);

// What was searched for, the last first, until the program ends.
const std::vector<std::string>& History();
void Remember(std::string_view text);
void Forget(const std::string& text);

}  // namespace ItemSearch
