#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum class PortraitCardType : int32_t { Polymorph, Pet };

// A creature as a card of a list: an owned one by its serial, or one of a book by id and star grade.
struct PortraitCardData {
    PortraitCardType cardType = PortraitCardType::Polymorph;
    uint64_t gsn = 0;
    uint32_t tid = 0;
    uint32_t starGrade = 1;

    // How a list shows it.
    uint8_t grade = 1, kind = 0;  // where no table id tells
    bool isSelected = false, isDim = false;
    bool needLockImg = true;
    std::string noticeText = {};

    bool isEquip() const;  // in the current preset
    bool isLock() const;
    // Its place among the main or sub slots of souls; -1 when it is in none.
    int mainSoulSlotId() const;
    int subSoulSlotId() const;
    bool isMainSoulEquip() const { return mainSoulSlotId() >= 0; }
    bool isSubSoulEquip() const { return subSoulSlotId() >= 0; }

    bool operator==(const PortraitCardData&) const = default;
};

namespace PortraitCards {

// What is in use comes first, then the best.
std::vector<PortraitCardData> GetSortedCardDataList(std::vector<PortraitCardData> cards);

// Five star grades are one tier: 7 is two stars of the second.
constexpr int StarCount(uint32_t starGrade) { return starGrade % 5 ? int(starGrade % 5) : 5; }
constexpr int StarTier(uint32_t starGrade) { return starGrade <= 5 ? 0 : starGrade <= 10 ? 1 : 2; }

std::string GetSummonBookGrade(uint32_t starGrade, std::string_view name);  // the title of a new entry in a book

}  // namespace PortraitCards
