#pragma once
#include <memory>
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Items.h"

// What a slot with a picture holds and can start: an owned thing or a skill.
class IActivatableFrame {
public:
    virtual ~IActivatableFrame() = default;
    virtual bool SlotTryActivate() const { return true; }
    virtual bool TryRequest() const { return true; }
    // Pets and polymorphs are asked for by serial and preset.
    virtual void SlotRequest(uint64_t gsn = 0, uint32_t presetIndex = 0) {}
    virtual float GetRemainTime() const { return 0; }  // seconds until it can be used again, of so many
    virtual float GetDurationTime() const { return 0; }
};

// An owned thing as slots hold it. It names the thing and asks the player's state for the rest, so it is never out of
// date; a copy of it is another name for the same thing.
class InventoryItem : public IActivatableFrame {
public:
    uint64_t GetGsn() const { return data.gsn; }
    uint32_t GetTid() const { return data.tid; }
    virtual double GetWeight() const { return data.weight; }
    const Item_InfoTable* GetItemTableData() const { return data.GetItemTableData(); }
    bool HasItemTableData() const { return GetItemTableData(); }
    virtual uint32_t GetEnchantGrade() const { return 0; }
    virtual uint64_t GetItemCount() const { return 1; }
    virtual bool HasVisibleToItemPositionType(NetData::eItemPosition position) const {
        return position == NetData::eItemPosition::ItemPosition_Inventory;
    }

protected:
    explicit InventoryItem(InvenSlotData data) : data(data) {}
    InvenSlotData data;
};

// Equipment.
class AttachmentItem final : public InventoryItem {
public:
    explicit AttachmentItem(const NetData::EquipmentData& item);
    projectvosk_enum::eEquipSlotType slotType() const;
    bool hasPreset() const { return !data.isUsable(); }  // worn in any preset
    MagicOptions optionList() const { return data.optionList(); }
    uint32_t GetEnchantGrade() const override;
    bool HasVisibleToItemPositionType(NetData::eItemPosition position) const override;
    bool TryRequest() const override;
    void SlotRequest(uint64_t gsn, uint32_t presetIndex) override;  // puts it on, or takes it off
};

class AccessoryItem final : public InventoryItem {
public:
    explicit AccessoryItem(const NetData::AccessoryInfoData& item);
    projectvosk_enum::eEquipSlotType slotType() const;
    bool isEquip() const;  // in the current preset
    bool HasVisibleToItemPositionType(NetData::eItemPosition position) const override;
    bool TryRequest() const override;
    void SlotRequest(uint64_t gsn, uint32_t presetIndex) override;
};

class ConsumeItem final : public InventoryItem {
public:
    explicit ConsumeItem(const NetData::StackableItemData& item);
    uint64_t GetItemCount() const override;
    double GetWeight() const override { return 0; }
    bool SlotTryActivate() const override { return GetRemainTime() <= 0; }
    float GetRemainTime() const override;
    float GetDurationTime() const override;
};

class PolymorphItem final : public InventoryItem {
public:
    explicit PolymorphItem(const NetData::PolymorphData& polymorph);
    uint32_t starGrade() const { return data.starGrade(); }
    void SlotRequest(uint64_t gsn, uint32_t presetIndex) override;
};

// A pet.
class SummonItem final : public InventoryItem {
public:
    explicit SummonItem(const NetData::PetData& pet);
    uint32_t starGrade() const { return data.starGrade(); }
    void SlotRequest(uint64_t gsn, uint32_t presetIndex) override;
};

class UniqueItem final : public InventoryItem {
public:
    explicit UniqueItem(const NetData::UniqueItemData& item);
    uint64_t GetItemCount() const override { return 0; }  // so that its slot shows no number
    bool SlotTryActivate() const override { return false; }
    void SlotRequest(uint64_t gsn, uint32_t presetIndex) override;
};

// Everything that the character owns, class after class; in each money, then by sort order, item id and serial, which
// are compared as texts: 100 comes before 20.
class Inventory {
public:
    using Items = std::vector<std::shared_ptr<InventoryItem>>;

    template <class T = InventoryItem>
    std::vector<std::shared_ptr<T>> GetItemsByType() const {
        std::vector<std::shared_ptr<T>> list;
        for (const auto& item : All())
            if (auto wanted = std::dynamic_pointer_cast<T>(item)) list.push_back(std::move(wanted));
        return list;
    }
    template <class T = InventoryItem>
    std::shared_ptr<T> GetItemByGSN(uint64_t gsn) const {
        if (gsn)
            for (auto& item : GetItemsByType<T>())
                if (item->GetGsn() == gsn) return item;
        return nullptr;
    }
    template <class T = InventoryItem>
    std::vector<std::shared_ptr<T>> GetItemByTid(uint32_t tid) const {
        auto list = GetItemsByType<T>();
        std::erase_if(list, [=](const auto& item) { return item->GetTid() != tid; });
        return list;
    }

private:
    static Items All();
};

namespace NetData {
inline constexpr Inventory inventory;
}
