#pragma once
#include <cstdint>

// What the character puts by itself into the enchanting of several items at once; remembered on this machine.
enum class ItemType : int32_t {
    NONE = 0,
    WEAPON = 100,
    ARMOR = 200,
    ACCESSORIES = 300,
    ARTEFACT = 400,
    RUNE = 500,
    ITEM = 1000,
};
namespace GradeFlag {
enum : int32_t { NORMAL = 1, MAGIC = 2, RARE = 4, EPIC = 8 };
}
namespace EnchantGradeFlag {
enum : int32_t { ZERO = 1, ONE = 2, TWO = 4, THREE = 8, FOUR = 16, FIVE = 32, SIX = 64, SEVEN = 128 };
}

struct MultiEnchantAutoSettingData {
    ItemType itemType = ItemType::NONE;
    int32_t itemGrade = 0;     // GradeFlag
    int32_t enchantGrade = 0;  // EnchantGradeFlag

    static constexpr const char* kStoredAs = "MultiEnchantAutoSettingData";
    void Stored(auto&& member) {
        member("itemType", itemType);
        member("itemGrade", itemGrade);
        member("enchantGrade", enchantGrade);
    }
};

namespace MultiEnchantDataSet {
MultiEnchantAutoSettingData GetSettingData();
void SaveData(const MultiEnchantAutoSettingData& setting);
}  // namespace MultiEnchantDataSet
