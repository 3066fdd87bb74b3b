/*
 * Declares the accessory version of the smelting page, which overrides only how an accessory is
 * read, how an option is shown and which requests are sent; the course of smelting itself comes
 * from SmeltPage.
 */
#pragma once
#include "features/enhancement/accessory/AccessorySlots.h"
#include "features/enhancement/smelting/SmeltPage.h"

// New sub-options for the accessory that is worn in a slot.
class AccessorySmeltPage : public SmeltPage {
public:
    AccessorySmeltPage(EnhanceWindow* window, const char* name, const char* titleKey);

private:
    std::optional<Thing> Read(uint64_t gsn) const override;
    Shown ShowOption(const Thing& thing, const NetData::SubOptionData& option, size_t place) const override;
    platform::Task<bool> Smelt(uint64_t gsn, std::vector<uint32_t> lockedIndexes) override;
    platform::Task<bool> Keep(uint64_t gsn) override;
    platform::Task<bool> Drop(uint64_t gsn) override;
};
