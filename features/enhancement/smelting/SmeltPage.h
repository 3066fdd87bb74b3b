#pragma once
#include "client/model/items/InvenSlotData.h"
#include "features/enhancement/EnhanceWindow.h"
#include "platform/math/Exact.h"
#include "rules/items/Price.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "views/enhance/UIMaterialItemSlot.h"
#include "views/enhance/UIOptionGaugeSlot.h"
#include "views/items/UICommonCombatPower.h"

// What one smelt takes, side by side.
class SmeltMaterials : public ui::View {
public:
    using View::View;
    void Show(const Price& materials, const Cost& lock);
    UIMaterialItemSlot first{this, "firstSlot"}, second{this, "secondSlot"}, forLocks{this, "forLocksSlot"};
};

// Above the options that are there, or that were drawn.
class SmeltHeading : public ui::View {
public:
    SmeltHeading(ui::Node* parent, const char* name, const char* titleKey)
        : View(parent, name), title(this, "title", titleKey) {}
    ui::Text title;
    UICommonCombatPower power{this, "power"};
};

// Draws new sub-options for a thing, of which two may be locked. What was drawn waits beside the old ones, also while
// the player is away, until he keeps it or drops it. Derived pages know the thing.
class SmeltPage : public ui::Section, public TryingPage {
public:
    using SubOptions = RecordList<NetData::SubOptionData>;
    struct Thing {
        InvenSlotData item;
        SubOptions options, drawn;
        platform::Exact powerNow, powerThen;
        Price materials, cost;  // of one smelt
        Cost lock;              // more for each locked option
        bool IsWaiting() const;
    };
    // What a thing says and plays.
    struct Words {
        const char *nothingChosen, *nothingDrawn, *askLock, *keepWeaker, *dropBetter, *question;
        uint32_t drawnSound, keptSound;
        const char *noMaterial = nullptr, *noMoney = nullptr;  // besides the way to more of it
        bool forgetsLocks = false;                             // once a result was kept
        bool tellsMostLocks = false;                           // when a third is wanted; else it can't be pressed
    };
    SmeltPage(EnhanceWindow* window, const char* name, const char* titleKey, const Words& words);

    static void MakeDense(ui::List<UIOptionGaugeSlot>& list);  // three old options and three new ones show at once
    void Choose(uint64_t gsn);
    uint64_t Chosen() const { return chosen; }
    void Show() override;
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    InvenObject targetSlot{this, "targetSlot"};
    FontColor targetNameText{this, "targetNameText"};
    SmeltHeading beforeHeading{this, "beforeHeading", "CrestSmelting_001"};
    ui::List<UIOptionGaugeSlot> beforeList{this, "beforeList"};
    SmeltHeading afterHeading{this, "afterHeading", "CrestSmelting_002"};
    ui::Text nothingText{this, "nothingText"};
    ui::List<UIOptionGaugeSlot> afterList{this, "afterList"};
    SmeltMaterials materials{this, "materials"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button dropBtn{this, "dropBtn", "CommonUI_0026"}, keepBtn{this, "keepBtn", "CommonUI_0027"},
        smeltBtn{this, "smeltBtn", "CrestSmelting_005"};

protected:
    virtual std::optional<Thing> Read(uint64_t gsn) const = 0;
    // Name, value and share of an option; the name is empty for one that doesn't count.
    struct Shown {
        std::string name, value;
        float share = 0;     // below 0: it has none
        std::string asleep;  // what it waits for
    };
    virtual Shown ShowOption(const Thing& thing, const NetData::SubOptionData& option, size_t place) const = 0;
    static Shown ShowInRange(const NetData::SubOptionData& option, uint32_t optionGroup);

    virtual platform::Task<bool> Smelt(uint64_t gsn, std::vector<uint32_t> lockedIndexes) = 0;
    virtual platform::Task<bool> Keep(uint64_t gsn) = 0;
    virtual platform::Task<bool> Drop(uint64_t gsn) = 0;
    virtual std::string QuestionKey() const;  // under which it is kept that the question isn't wanted
    virtual void WireTarget(const InvenSlotData&) { targetSlot.OnClickViewTooltipSetting(); }
    virtual std::vector<uint32_t> StoredLocks(const Thing&) const { return {}; }  // of who remembers them

private:
    enum class Step : uint8_t { Smelt, Keep, Drop };
    void Do(Step step);
    void AskThen(const char* question, bool isNeeded, Step step);
    void Lock(uint32_t index);
    void ToggleLock(uint32_t index);
    Price WholePrice(const Thing& thing) const;
    void ShowOptions(const Thing& thing);

    EnhanceWindow& window;
    const Words& words;
    uint64_t chosen = 0;
    std::vector<uint32_t> locks;  // indexes of options
    Step step = Step::Smelt;
    bool hasChanged = false;  // the old options were just replaced
};
