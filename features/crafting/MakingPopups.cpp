// What a failure leaves, and other materials in place of one.
#include <algorithm>

#include "features/crafting/MakingDoors.h"
#include "features/crafting/MakingSlots.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "platform/text/Format.h"
#include "ui/kit/RondoRect.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

// Shows a list that is filled once, in LateInit, from what LeftByFailure gives for the recipe.
class UIMakingFailItemPopup : public UIBasePanel {
public:
    UIMakingFailItemPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
        CloseOnDimClick();
    }
    void LateInit(uint32_t recipeTid) {
        const MakeItem_InfoTable* recipe = GetMakeItemInfoByTid(recipeTid);
        // An unknown recipe is refused and the dialog closes with its list unfilled.
        if (!recipe) {
            UIMgr::Refuse("CommonUI_1157");
            return Close();
        }
        const auto left = Crafting::LeftByFailure(*recipe);
        // The list is copied into the function, which may then fill slots after LateInit has
        // returned.
        itemScroll.SetScrollItems(int(left.size()), [left](int at, Slot& slot) {
            const InvenSlotData& item = left[size_t(at)];
            slot.itemIcon.Explain(item);
            slot.slotItemNameText.Set(Crafting::NameOf(item.tid, item.enchant));
            slot.slotItemNameText.OnColorChangerByGrade(int(item.GetItemGrade()));
        });
    }

private:
    struct Slot : ui::View {
        InvenObject itemIcon{this, "itemIcon"};
        FontColor slotItemNameText{this, "slotItemNameText"};
    };
    ui::Text titleText{this, "title", "CommonUI_1729"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<Slot> itemScroll{this, "itemScroll"};
};
static PanelFactory<UIMakingFailItemPopup> failFactory;

// LateInit collects and sorts the substitutes, a press on a row moves the choice, and the ok
// button hands the choice to the caller's action and closes. Until then the caller learns nothing.
class UIMakingReplacePopUp : public UIBasePanel {
public:
    UIMakingReplacePopUp() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        replaceButton.OnClick(ui::Sound::Press, [this] {
            if (chosen) replaced(*chosen);
            Close();
        });
    }
    void LateInit(uint32_t materialTid, platform::Bound<void(const MakeItem_MaterialTable&)> action) {
        replaced = std::move(action);
        // No choice from an earlier opening may remain, since it need not be among the new rows.
        chosen = nullptr;
        const MakeItem_MaterialTable* material = GetMakeItemMaterialByTid(materialTid);
        // An unknown material gives an empty list, so nothing can be chosen.
        others = material ? Crafting::SubstitutesOf(*material) : Crafting::Materials();
        const SpareItems spare;
        // False sorts before true, so rows that suffice for one make come first, each part by TID:
        // with 11 short and 12 and 13 enough, the order is 12, 13, 11.
        std::ranges::sort(others, {}, [&](const MakeItem_MaterialTable* other) {
            return std::pair(!Crafting::Suffices(*other, spare), uint32_t(other->TID));
        });
    }
    void Refresh() override {
        replaceButton.SetInteractable(chosen);
        // Amounts are read anew here, while the order stays as LateInit left it, so rows do not
        // jump when one is pressed.
        const SpareItems spare;
        popUpScrollRect.SetScrollItems(
            int(others.size()),
            [this, spare](int at, Slot& slot) {
                const MakeItem_MaterialTable& other = *others[size_t(at)];
                slot.SetResourceData(other, spare.Count(other.MaterialItemID, other.ConditionEnchant), 1);
                // The slot's own replace button stays hidden, as the whole row is the button here.
                slot.SetActiveReplaceBtn(false, false);
                // Comparing addresses is enough, because chosen is taken from the same table rows
                // that others points to.
                slot.selectedFrame.SetActive(&other == chosen);
                // Captures the table row itself, not the place in others.
                slot.slotItemButton.OnClick(ui::Sound::Tab, [this, &other] {
                    chosen = &other;
                    // Moves the frame to the new row and enables the ok button.
                    Refresh();
                });
            },
            false);
    }

private:
    struct Slot : UIMakingResourceSlot {
        Slot() { slotItemButton.SetRole(ui::Role::WholeRow); }
        ui::Button slotItemButton{this, "slotItemButton"};
        ui::Group selectedFrame{this, "selectedFrame"};
    };
    ui::Text titleText{this, "title", "CommonUI_1724"};
    ui::Button exitButton{this, "closeBtn"};
    RondoRect<Slot> popUpScrollRect{this, "popUpScrollRect"};
    ui::Button replaceButton{this, "okBtn", "Polymorph_0008"};
    Crafting::Materials others;
    const MakeItem_MaterialTable* chosen = nullptr;
    platform::Bound<void(const MakeItem_MaterialTable&)> replaced;
};
static PanelFactory<UIMakingReplacePopUp> replaceFactory;
