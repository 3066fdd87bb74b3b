/*
 * Declares the testers' panel, with one kind of row for found items and one for past searches. Its
 * two groups, create and functions, hold the search page and the page of buttons that
 * WireFunctions hooks up. Search results come as ItemSearch::Items, which are pointers to rows of
 * the item table. The state of the panel matters outside it too: GMTool_ItemCreatePopup reads
 * PanelState() to choose between the character's bag and the guild storage.
 */
#pragma once
#include "tools/gm/ItemSearch.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// An item to make. The other button of the mouse copies its number.
class GMTool_CreateItemSlot : public ui::View {
public:
    GMTool_CreateItemSlot();
    void ScrollCellContent(int index, const Item_InfoTable* item);

    ui::Item invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "itemNameText"};
    ui::Text itemDescText{this, "itemDescText"}, equipLvText{this, "levelText"};
    ui::Button selectBtn{this, "selectBtn"};

private:
    // A table row that the slot does not own; null until it has been given one.
    const Item_InfoTable* data = nullptr;
};

struct GMTool_SearchHistorySlot : ui::View {
    ui::Button btn{this, "btn"}, deleteBtn{this, "deleteBtn"};
};

// Finds any item and has the server make it, for the character or for its guild's storage; and a page of test
// functions.
class GMTool : public UIBasePanel {
public:
    // GMTool_ItemCreatePopup sends requests in the first two states and does nothing in FuncBtn.
    enum class GMPanelState : uint8_t { CreateItem, CreateGuildStorageItem, FuncBtn };

    GMTool();
    void AwakeInit() override;
    void Refresh() override;
    GMPanelState PanelState() const { return panelState; }

private:
    void SelectPage(GMPanelState to);
    void Search(const std::string& text);
    void ShowItems(ItemSearch::Items items);
    void ShowHistory(bool on);
    void WireFunctions();
    // Static, since it works on the bag alone and its click handler captures no panel.
    static void RemoveDeletePossibleItems();
    void MultySummonTestModel();

    ui::Text title{this, "title", "=Item tool"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab mainDynamicTab{this, "mainDynamicTab"};

    // Members are initialised in the order they stand here, so a group must come before the
    // children that take it as their parent.
    ui::Group create{this, "create"};
    ui::InputField searchInput{create, "searchText", "=grade:2, sword"};
    ui::Button searchBtn{create, "lookupBtn", "=Search"}, clearBtn{create, "wipeBtn", "=Clear"},
        searchInfoBtn{create, "explainBtn", "=Help"};
    RondoRect<GMTool_SearchHistorySlot> searchHistoryScroll{create, "searchHistoryScroll"};
    UIDynamicTab createItemDynamicTab{create, "createItemDynamicTab"};
    RondoRect<GMTool_CreateItemSlot> createItemRondo{create, "createItemRondo"};

    ui::Group functions{this, "functions"};
    ui::Button levelBtn{functions, "levelBtn", "=Choose a level"},
        forgetOptionsBtn{functions, "forgetOptionsBtn", "=Forget the options"},
        cleanUpBtn{functions, "cleanUpBtn", "=Empty the bag"}, polymorphsBtn{functions, "polymorphsBtn", "=All forms"},
        petsBtn{functions, "petsBtn", "=All pets"}, potionsBtn{functions, "potionsBtn", "=Buff potions"},
        renewBtn{functions, "renewBtn", "=Renew the screen"}, summonBtn{functions, "summonBtn", "=Summon models"},
        removeModelsBtn{functions, "removeModelsBtn", "=Remove models"},
        animationBtn{functions, "animationBtn", "=Models move or not"},
        moveModelsBtn{functions, "moveModelsBtn", "=Move models"};

    GMPanelState panelState = GMPanelState::CreateItem;
};
