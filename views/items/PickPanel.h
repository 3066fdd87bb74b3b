#pragma once
#include "rules/items/BagItems.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/Section.h"
#include "views/items/BagSlots.h"
#include "views/items/BatchPanel.h"

// Chooses among what the player owns, or has a say in, to do something with all of it. The first press on a thing
// explains it, the second takes it, or asks how many of a stack. Derived panels say what is offered and what happens
// then:
//
//     Routine DoAll(std::vector<InvenSlotData> items) override {
//         for (const InvenSlotData& item : items) co_await MClient::ReqDeleteStackableItem(item.tid, item.cnt);
//     }
//
// While that runs nothing can be chosen and the panel stays open, unless the connection is lost: so it must not touch
// the panel.
class PickPanel : public BatchPanel {
public:
    void AwakeInit() override;
    void Refresh() override { UpdateData(); }

    const std::vector<InvenSlotData>& Chosen() const { return chosen; }

protected:
    PickPanel(const char* titleKey, const char* chosenKey, const char* countKey);

    void UpdateData();  // begins anew with what is there now
    void ShowAll();     // after a change of what is chosen
    void Take(const InvenSlotData& item, uint64_t count);
    template <class Condition>
    void TakeAll(Condition isWanted) {  // as far as there is room
        for (const InvenSlotData& item : candidates)
            if (isWanted(item)) Choose(item, item.cnt);
        Chose();
    }
    bool IsFull() const { return chosen.size() >= kMost; }
    bool IsChosen(const InvenSlotData& item) const;
    // Begins, after a question if something valuable is among them.
    void Confirm();
    void BatchEnded() override { UpdateData(); }

    // ---- where the things are from: the player's bag, unless these say otherwise
    virtual std::vector<InvenSlotData> Things() const;
    virtual BagSlots Slots() const;
    virtual void BuySlots();
    virtual void FollowThings();  // hears what else becomes of them
    virtual ItemView ViewOf(const InvenSlotData& item) const;
    // Something was added, taken or used up elsewhere: no more can go than are left.
    void TakeStock();

    virtual bool Offers(const InvenSlotData& item) const { return true; }
    virtual bool IsPrecious(const InvenSlotData& item) const;  // asks before it goes
    virtual void ChosenChanged() {}
    virtual Routine DoAll(std::vector<InvenSlotData> items) = 0;
    static uint64_t CountNow(const InvenSlotData& item);  // of a stack, or whether the thing is still there

    BagFilter filter{.withWorn = false, .withPieces = true};
    std::vector<InvenSlotData> candidates, chosen;
    eInvenViewType look = eInvenViewType::MyItem;
    const char* preciousKey = "CommonUI_1395";

    ui::Text title;
    ui::Button closeBtn{this, "closeBtn"};
    ui::Section chosenSide;
    RondoRect<InvenObject> selectList{chosenSide, "SelectList"};
    ui::Section bagSide{this, "bagSide", "CommonUI_1567"};
    RondoRect<InvenObject> invenScrollRect{bagSide, "InvenScrollRect"};
    ui::Button sortBtn{this, "sortBtn"};
    ui::Button clearBtn{this, "ClearButton", "CommonUI_0083"};

private:
    static constexpr size_t kMost = 20;
    void Choose(const InvenSlotData& item, uint64_t count);
    void Chose();
    void ShowCandidate(int index, InvenObject& cell);
    void ShowChosen(int index, InvenObject& cell);
    void OnCandidate(const InvenSlotData& item);
    void OnChosen(const InvenSlotData& item);
    void Explain(const InvenSlotData& item);

    const char* countKey;
    std::optional<InvenSlotData> explained;
};
