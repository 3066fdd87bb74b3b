/*
 * Declares a page with two sides: as a SmeltPage it fills in the steps of an attempt, and as a
 * CrestPage it tells the crest window which crests to list, which one is chosen and what taking
 * one does.
 */
#pragma once
#include "features/enhancement/crest/CrestPage.h"
#include "features/enhancement/smelting/SmeltPage.h"

// New sub-options for a crest. Each wakes with one of its grades. Which ones are locked is remembered.
class CrestSmeltPage : public SmeltPage, public CrestPage {
public:
    CrestSmeltPage(UICrestPanel* window, const char* name, const char* titleKey);
    bool Lists(const NetData::CrestInfoData& crest) const override { return !crest.IsLock; }
    bool IsChosen(uint64_t gsn) const override { return gsn == Chosen(); }
    // Taking the chosen crest again puts it back: with 7 chosen, Take(7) chooses 0, which is none,
    // and Take(9) switches to 9.
    void Take(uint64_t gsn) override { Choose(gsn == Chosen() ? 0 : gsn); }
    void Clear() override { Choose(0); }
    uint32_t TakeSound() const override { return 50612; }
    platform::Task<bool> Attempt() override;

private:
    void WireTarget(const InvenSlotData& item) override;
    std::optional<Thing> Read(uint64_t gsn) const override;
    Shown ShowOption(const Thing& thing, const NetData::SubOptionData& option, size_t place) const override;
    platform::Task<bool> Smelt(uint64_t gsn, std::vector<uint32_t> lockedIndexes) override;
    platform::Task<bool> Keep(uint64_t gsn) override;
    platform::Task<bool> Drop(uint64_t gsn) override;
    std::vector<uint32_t> StoredLocks(const Thing& thing) const override;
    std::string QuestionKey() const override;  // each character's own

    // The window holds this page as a member, so the reference stays valid for the page's whole
    // life.
    UICrestPanel& window;
};
