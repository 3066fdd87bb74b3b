/*
 * Sample panels and their rows: each declares its widgets as members, giving every one a parent
 * and a name, and the panels' constructors then put in the content. Members are built in the order
 * they are declared, so a group or section has to stand above the widgets that take it as parent.
 * Lists are filled by functions that depend on the row index alone. A role set in a constructor
 * overrides what ZoneInPanel would read from name and kind.
 */
#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/DropDown.h"
#include "ui/kit/RankMark.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/layout/LayoutFile.h"
#include "ui/layout/SampleThings.h"

namespace samples {

struct RankSlot : View {
    RankMark rankText{this, "rankText"};
    Icon classIcon{this, "classIcon"};
    Text nameText{this, "nameText"}, serverText{this, "serverText"}, powerText{this, "powerText"};
    Button infoBtn{this, "infoBtn", "Info"};
};
struct RankingPanel : View {
    Text titleText{this, "titleText", "Ranking"};
    Button closeBtn{this, "closeBtn"};
    Tabs rankTab{this, "rankTab"};
    Text serverText{this, "serverText", "Server"};
    DropDown serverList{this, "serverList"};
    List<RankSlot> rankScroll{this, "rankScroll"};

    RankingPanel() {
        rankTab.SetNames({"Power", "Arena", "Tower"});
        rankTab.SelectSilent(0);
        // Row 0 is rank 1 with 98,420 and row 9999 is rank 10000 with 28,427, so power falls with
        // the rank and stays above zero. A step of 10 instead of 7 would take the last rows below
        // it.
        rankScroll.Fill(10000, [](int at, RankSlot& slot) {
            slot.rankText.Set(uint32_t(at + 1));
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nameText.Set(NameOfPlayer(at));
            slot.serverText.Set("Aurelith 02");
            slot.powerText.Set(Thousands(98420 - at * 7));
        });
        serverList.SetNames({"Aurelith 01", "Aurelith 02", "Brightmere"});
        // Index 1 is Aurelith 02, the server that every row names.
        serverList.SelectSilent(1);
    }
};

struct InventoryPanel : View {
    Text title{this, "title", "Inventory"};
    Tabs mainTab{this, "mainTab"};
    Button closeBtn{this, "closeBtn"};
    Tabs normalSubMenu{this, "normalSubMenu"};
    List<Item> scroll{this, "scroll"};
    Button infoBtn{this, "infoBtn", "Weight"}, decompositionBtn{this, "decompositionBtn", "Dismantle"};
    Button deleteBtn{this, "deleteBtn", "Delete"}, detailBtn{this, "detailBtn", "Details"},
        rangeBtn{this, "rangeBtn", "Sort"};

    InventoryPanel() {
        mainTab.SetNames({"Items 31/60", "Runes 12/50", "Pieces"});
        mainTab.SelectSilent(0);
        // Index 2 is Pieces; it needs the three names set above.
        mainTab[2].SetInteractable(false);
        normalSubMenu.SetNames({"All", "Gear", "Crests", "Goods", "Other"});
        normalSubMenu.SelectSilent(0);
        scroll.Fill(66, [](int at, Item& item) {
            // Three stretches, in step with the tab's 31/60: slots 0 to 30 hold things, 31 to 59
            // are empty but not closed, 60 to 65 are closed. Among the things every third has a
            // text, +7 at an odd index and 248 at an even one: 3 gives +7, 6 gives 248, 4 gives
            // none.
            ItemFace face = at < 31 ? Thing(at, at % 3 ? "" : at % 2 ? "+7" : "248") : ItemFace{.closed = at >= 60};
            // The three marks fall on slots that hold a thing; slot 0 is equipped and chosen at
            // once.
            face.equipped = at < 3;
            face.chosen = at == 0;
            face.isNew = at == 16;
            item.Set(face);
        });
    }
};

struct OptionSlot : View {
    Text optionText{this, "optionText"}, compareText{this, "compareText"};
};
struct ItemInfoPanel : View {
    // Caption and value have the fact as their parent, not the panel. Their names are the same in
    // every fact, so only the fact's own name tells one from another.
    struct Fact : View {
        Text caption, value;
        Fact(ItemInfoPanel* panel, const char* name, const char* textKey)
            : View(panel, name), caption(this, "titleText", textKey), value(this, "text") {}
    };
    Item itemIcon{this, "itemIcon"};
    Text itemGradeMainText{this, "itemGradeMainText"}, itemNameMainText{this, "itemNameMainText"};
    Button lockBtn{this, "lockBtn"};
    Fact combatPower{this, "combatPower", "Combat power"}, itemGrade{this, "ItemGrade", "Grade"};
    Fact itemType{this, "ItemType", "Type"}, itemClass{this, "ItemClass", "Class"},
        itemLevel{this, "ItemLevelObj", "Level"};
    Group mainOption{this, "mainOption"};
    Text mainOptionTitleText{mainOption, "mainOptionTitleText", "Main options"};
    List<OptionSlot> mainOptionGroupList{mainOption, "mainOptionGroupList"};
    Group subOption{this, "subOption"};
    Text subOptionTitleText{subOption, "subOptionTitleText", "Additional options"};
    List<OptionSlot> subOptionGroupList{subOption, "subOptionGroupList"};
    Fact explanation{this, "explanation", "Description"}, limit{this, "limit", "Restrictions"};
    Button closeBtn{this, "closeBtn"}, exchangeBtn{this, "exchangeBtn", "Market"};
    Button collectionBtn{this, "collectionBtn", "Collection"}, comparisonBtn{this, "comparisonBtn", "Compare"};
    Button enhanceBtn{this, "enhanceBtn", "Enhance"}, magicGiveBtn{this, "magicGiveBtn", "Enchant"};
    Button dismantleBtn{this, "dismantleBtn", "Dismantle"}, deleteBtn{this, "deleteBtn", "Delete"};
    Button sourceInfoButton{this, "SourceInfoButton", "Sources"}, equipBtn{this, "equipBtn", "Unequip"};

    ItemInfoPanel() {
        // Primary settles the zone whatever the button is called: ZoneOfRole gives the footer.
        equipBtn.SetRole(Role::Primary);
        itemIcon.Set({.sprite = "sword", .grade = 5});
        itemGradeMainText.Set("+7");
        itemNameMainText.Set("Duskfang Greatsword");
        // The same 5 as the icon's grade, so that name and icon agree.
        itemNameMainText.SetColor(colour::OfGrade(5));
        combatPower.value.Set("12,480");
        itemGrade.value.Set("Legendary");
        itemType.value.Set("Two-handed sword");
        itemClass.value.Set("Human Knight");
        itemLevel.value.Set("45 or higher");
        // Row 0 shows the attack with a gain, row 1 accuracy with a loss, row 2 accuracy with a
        // gain; only the list of three rows gets to the last. Arrow and colour each test the
        // parity for themselves, so change them together.
        auto fill = [](List<OptionSlot>& list, int count) {
            list.Fill(count, [](int at, OptionSlot& slot) {
                slot.optionText.Set(at ? "Accuracy +41" : "Melee attack 184 ~ 236");
                slot.compareText.Set(at % 2 ? "▼ 6" : "▲ 32");
                slot.compareText.SetColor(at % 2 ? colour::kBad : colour::kGood);
            });
        };
        fill(mainOptionGroupList, 2);
        fill(subOptionGroupList, 3);
        explanation.value.Set("Forged under the third eclipse. It hums when a liar stands near.");
        limit.value.Set("Cannot be traded");
        exchangeBtn.SetInteractable(false);
    }
};

// Three buttons don't fit beside one another.
struct GoodsInfoPanel : View {
    Item itemIcon{this, "itemIcon"};
    Text itemNameMainText{this, "itemNameMainText"};
    Button dismantleBtn{this, "dismantleBtn", "Dismantle"}, deleteBtn{this, "deleteBtn", "Delete"};
    Button equipBtn{this, "equipBtn", "Use"}, closeBtn{this, "closeBtn"};

    GoodsInfoPanel() {
        // Index 6 gives the potion with grade 1, as 6 * 5 % 6 is 0.
        itemIcon.Set(Thing(6, "5"));
        itemNameMainText.Set("Traveller's Box");
        equipBtn.SetRole(Role::Primary);
    }
};

// With the kit's own groups.
struct ShopPanel : View {
    Text titleText{this, "titleText", "Shop"};
    Button closeBtn{this, "closeBtn"};
    UITopGoods goods{this, "topGoods"};
    UIDynamicTab mainTab{this, "mainTab"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    UIGoodsGroup sumGroup{this, "sumGroup"};
    Button resetBtn{this, "resetBtn", "Reset"};
    ButtonComponent buyBtn{this, "buyBtn", "Buy"};

    ShopPanel() {
        mainTab.OnInit({{.TabName = "Daily", .Index = 0},
                        {.TabName = "Weekly", .Index = 1},
                        {.TabName = "Raids", .Index = 2, .openConditionLv = 999}},
                       {});
        // Index 1 is Weekly, so this has to come after OnInit has been given the tabs.
        UIMgr::CreateReddotObject(&mainTab[1], {})->SetActive(true);
        // The cost is above what is at hand, 1250 against 100. The sum and the buy button get the
        // same 1250 separately, so the three have to change together.
        costGroup.Init({.costItemTid = 7, .cost = 1250, .haveCnt = 100, .needHaveCnt = true});
        sumGroup.InitGoodsGroup("You pay", 1250, 4, 30, 0, false, true);
        buyBtn.SetCountText(1250);
        buyBtn.SetImage("diamond");
    }
};

struct MailSlot : View {
    Item contents{this, "contents"};
    Text senderText{this, "senderText"}, titleText{this, "titleText"}, infoText{this, "infoText"},
        timeText{this, "timeText"};
    Button receiptBtn{this, "receiptBtn", "Claim"};
};
struct MailPanel : View {
    Text titleText{this, "titleText", "Mail"};
    Tabs mailTab{this, "mailTab"};
    List<MailSlot> mailScrollRect{this, "mailScrollRect"};
    Text emptyText{this, "emptyText"};
    Text noticeText{this, "noticeText", "Mail is deleted when its time runs out."};
    Button allReceiptBtn{this, "allReceiptBtn", "Claim all"}, allDeleteBtn{this, "allDeleteBtn", "Delete all"};
    Button closeBtn{this, "closeBtn"};

    MailPanel() {
        mailTab.SetNames({"Character", "Server", "Notes", "Guild notes"});
        mailTab.SelectSilent(0);
        // Seven mails keep the time positive: row 0 has 29 days left, row 6 has 5, and a row 8
        // would read -3. Even rows carry x10, and the titles repeat after three, so row 3 has the
        // title of row 0.
        mailScrollRect.Fill(7, [](int at, MailSlot& slot) {
            static const char* kTitles[] = {"Attendance reward, day 12", "Arena season prize",
                                            "Market sale: Frost shard"};
            slot.contents.Set(Thing(at + 3, at % 2 ? "" : "x10"));
            slot.senderText.Set("Keeper of Letters");
            slot.titleText.Set(kTitles[at % 3]);
            slot.infoText.Set("Thank you for your patience. Please accept this small token.");
            slot.timeText.Set(std::to_string(29 - at * 4) + " days left");
        });
    }
};

struct SellPanel : View {
    Text txtTopBack{this, "txtTopBack", "Sell items"};
    Button btnClose{this, "Btn_Close"};
    Section sellSide{this, "sellSide", "To sell"};
    List<Item> scrollRect{sellSide, "ScrollRect"};
    Button add10{sellSide, "AddCntButtons0", "+10"}, add100{sellSide, "AddCntButtons1", "+100"};
    Button addAll{sellSide, "AddCntButtons2", "All"}, clear{sellSide, "AddCntButtons3", "Clear"};
    Text weightLocaleText{sellSide, "weightLocaleText", "Weight after sale"}, weightNum{sellSide, "Text_WeightNum"};
    Gauge invenWeightGauge{sellSide, "invenWeightGauge"};
    Section bagSide{this, "bagSide", "Inventory"};
    Tabs mainMenuTabButtons{bagSide, "MainMenuTabButtons"};
    List<Item> invenScrollRect{bagSide, "InvenScrollRect"};
    Button btnSetting{this, "Btn_Setting", "Settings"}, btnSell{this, "Btn_Sell", "Sell"};

    SellPanel() {
        // With these roles the title goes to the header and both buttons to the footer, whatever
        // their names say.
        txtTopBack.SetRole(Role::Title);
        btnSetting.SetRole(Role::Secondary);
        btnSell.SetRole(Role::Primary);
        // Things come first and empty places after them: 8 of 30 here, 27 of 40 in the bag, whose
        // tab says 27/60. The bag steps by 7 through 15 sprites and so meets each once before any
        // returns: its first 15 slots all differ.
        scrollRect.Fill(30, [](int at, Item& item) { item.Set(at < 8 ? Thing(at, "24") : ItemFace{}); });
        invenScrollRect.Fill(40, [](int at, Item& item) { item.Set(at < 27 ? Thing(at * 7, "24") : ItemFace{}); });
        // Text and gauge are set apart from each other and must state the same share.
        weightNum.Set("41%");
        invenWeightGauge.Set(0.41f);
        mainMenuTabButtons.SetNames({"Items 27/60", "Runes 12/50"});
        mainMenuTabButtons.SelectSilent(0);
    }
};

struct CharacterPanel : View {
    Text titleText{this, "titleText", "Character"}, NickText{this, "NickText"};
    Button closeButton{this, "closeButton"}, Btn_Change{this, "Btn_Change"};
    Tabs tap{this, "tap"};
    Group equipment{this, "equipment"};
    Picture characterImg{equipment, "characterImg"};
    // The constructor's loop counts on eight of each, and so do the ranges 0-3 and 4-7 in
    // equipmentLayout.
    Many<Item, 8> equipSlots{&equipment, "equipSlots"}, accessorySlots{&equipment, "accessorySlots"};
    Button gearTabBtn{this, "gearTabBtn", "Gear"}, polymorphTabBtn{this, "polymorphTabBtn", "Polymorph"};
    Button classInfoBtn{this, "classInfoBtn", "Class"};
    Tabs commonPreset{this, "commonPreset"};

    CharacterPanel() {
        NickText.Set("Isolde");
        tap.SetNames({"Equipment", "Runes", "Stats"});
        tap.SelectSilent(0);
        commonPreset.SetNames({"1", "2", "3"});
        commonPreset.SelectSilent(0);
        // These are single buttons and not a Tabs widget, so role and selection are set on each by
        // hand.
        for (Button* tab : {&gearTabBtn, &polymorphTabBtn}) tab->SetRole(Role::Tab);
        gearTabBtn.SetSelected(true);
        for (int at = 0; at < 8; ++at) {
            // Slot 6 is left empty. Accessories 0 to 5 show things 5 to 10, and the last two are
            // closed.
            equipSlots[at].Set(at == 6 ? ItemFace() : Thing(at, "+7"));
            accessorySlots[at].Set(at > 5 ? ItemFace{.closed = true} : Thing(at + 5));
        }
    }
};
// Tied to the panel by names alone: the first string is the class and the group, and the text uses
// the names that the group's widgets are declared with, so a rename has to be made in both places.
// The equipSlots are split, 0-3 to the left and 4-7 to the right, which puts the empty slot 6 on
// the right.
inline const LayoutFile equipmentLayout{"samples::CharacterPanel.equipment", R"(
    size          0x346
    left          0,-30   column 8  equipSlots:0-3 @62
    right         0,-30   column 8  equipSlots:4-7 @62
    centre        0,-30   characterImg 230x270
    bottom        0,0     row 5     accessorySlots@43
)"};

}  // namespace samples
