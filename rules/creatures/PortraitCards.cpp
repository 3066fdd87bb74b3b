#include "rules/creatures/PortraitCards.h"

#include "gamedata/lookups/Locale.h"

bool PortraitCardData::isEquip() const { return false; }
int PortraitCardData::mainSoulSlotId() const { return -1; }
int PortraitCardData::subSoulSlotId() const { return -1; }

std::vector<PortraitCardData> PortraitCards::GetSortedCardDataList(std::vector<PortraitCardData> cards) {
    return cards;
}

std::string PortraitCards::GetSummonBookGrade(uint32_t starGrade, std::string_view name) {
    static constexpr const char* kTitles[] = {"CommonSMG_0021", "CommonSMG_0022", "CommonSMG_0023"};
    std::string stars;
    for (int i = 0; i < StarCount(starGrade); ++i) stars += "★";
    return GameCoreGroupLowData::GetLocaleFormatByTid(kTitles[StarTier(starGrade)], stars, name);
}
