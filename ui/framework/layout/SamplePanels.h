/*
 * Builds made-up panels, from small dialogs to a HUD, and lists them in kAll for the layout to be
 * tried on. A panel's members are given their parent as they are constructed, and the panel's
 * constructor then sets texts, pictures and states by hand, with no game data behind them. Lists
 * are filled by a callback that gets the row's index; the helpers at the top turn that index into
 * names, signs and items, so the contents are the same in each run. The HUD is placed by the two
 * LayoutFile tables near the end.
 */
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/List.h"
#include "platform/ui/Slider.h"
#include "ui/framework/kit/Icon.h"
#include "ui/framework/kit/Item.h"
#include "ui/framework/kit/Section.h"
#include "ui/framework/kit/Tabs.h"
#include "ui/framework/layout/Generator.h"
#include "ui/framework/layout/LayoutFile.h"
#include "ui/framework/theme/Colours.h"

// Panels as features declare them, filled with something to see: what the layout's rules are tried on.
namespace samples {

using namespace ui;

// One case for the test. The name serves as the test's name, the panel's name and the picture's
// name, so it has to be unique. make is a plain function pointer, which lets the table build a
// panel only when its turn comes.
struct Sample {
    const char* name;
    Frame frame;
    std::unique_ptr<View> (*make)();
};

// Puts a comma before each group of three digits, working from the right so that an insertion
// doesn't shift the places still to come. 1284930 becomes 1284,930 and then 1,284,930; 930 starts
// at 0 and stays as it is. Pass zero or more, since a minus sign would be counted as a digit.
inline std::string Thousands(int value) {
    std::string text = std::to_string(value);
    for (int at = int(text.size()) - 3; at > 0; at -= 3) text.insert(size_t(at), ",");
    return text;
}
// Starts over after the last name, so index 14 is Isolde again. The divisor is the length of the
// table and has to change with it; the index must not be negative.
inline const char* NameOfPlayer(int index) {
    static const char* kNames[] = {"Isolde", "Brannoch", "Marwen",  "Tavish", "Elowen",  "Corvin", "Sable",
                                   "Odrik",  "Linnea",   "Fenwick", "Yrsa",   "Caspian", "Rook",   "Maeve"};
    return kNames[index % 14];
}
// Goes round the five signs: index 7 gives the bow. The divisor has to match the table here too.
inline const char* SignOfClass(int index) {
    static const char* kSigns[] = {"sword", "shield", "bow", "staff", "dagger"};
    return kSigns[index % 5];
}
// Makes an item from an index alone. The sprite repeats after 15 and the grade after 6: indexes 0
// to 5 get the grades 1, 6, 5, 4, 3, 2, so neighbours in a list differ and all six grades turn up
// early. Index 16 is a helm of grade 3.
inline ItemFace Thing(int index, const char* text = "") {
    static const char* kSprites[] = {"sword", "helm", "armour", "glove", "boots",   "ring",   "potion", "scroll",
                                     "meat",  "ore",  "gem",    "key",   "feather", "shield", "book"};
    return {.sprite = kSprites[index % 15], .grade = 1 + index * 5 % 6, .text = text};
}

// ---- dialogs

struct ServerSlot : View {
    Mark serverlimitColor{this, "serverlimitColor"};
    Text nameText{this, "nameText"};
    Group lockObj{this, "lockObj"};
    Text lockText{this, "lockText"};
    Group newObj{this, "newObj"};
    Text newText{this, "newText", "NEW"};
    Text characterCountText{this, "characterCountText"};
    Group slotSelect{this, "slotSelect"};
    Button slotSelectBtn{this, "slotSelectBtn"};
};
// A row that holds a list of its own, which tries a list inside a list.
struct ServerGroupSlot : View {
    Text serverNameText{this, "serverNameText"};
    List<ServerSlot> slotParentTr{this, "slotParentTr"};
};
// Offers the servers in two ways, by region or as one list. Each way has a group of its own, and
// the constructor leaves only the one by region active.
struct ServerSelect : View {
    Text title{this, "title", "Choose a Server"};
    Text serverText{this, "serverText", "Last server"};
    Text serverNameText{this, "serverNameText"};
    Button serverGroupBtn{this, "serverGroupBtn", "By region"};
    Button serverListBtn{this, "serverListBtn", "All servers"};
    Group serverGroupObj{this, "serverGroupObj"};
    // A member that serves as a parent has to be declared above its children. Members are
    // constructed in the order of their declaration and destroyed in reverse, so the group is
    // there before its list and outlives it.
    List<ServerGroupSlot> serverGroupScrollRect{serverGroupObj, "serverGroupScrollRect"};
    Group serverListObj{this, "serverListObj"};
    List<ServerSlot> serverListScrollRect{serverListObj, "serverListScrollRect"};
    Button closeBtn{this, "closeBtn"};
    Button connetServerBtn{this, "connetServerBtn", "Connect"};

    ServerSelect() {
        serverNameText.Set("Aurelith 02");
        // The list in this group gets no rows, as the group is switched off.
        serverListObj.SetActive(false);
        // The outer index is the region, 0 or 1. The inner callback captures it by value to choose
        // names and states for its own rows.
        serverGroupScrollRect.Fill(2, [](int region, ServerGroupSlot& group) {
            group.serverNameText.Set(region ? "Region 2 · Morvane" : "Region 1 · Aurelith");
            group.slotParentTr.SetColumns(2);
            // Six servers for the first region and five for the second, so that one grid of two
            // columns ends in a full row and the other in a half-empty one.
            group.slotParentTr.Fill(region ? 5 : 6, [region](int at, ServerSlot& slot) {
                // The zero is part of the text, so this gives two digits up to the ninth server:
                // at 5 becomes Aurelith 06.
                slot.nameText.Set((region ? "Morvane 0" : "Aurelith 0") + std::to_string(at + 1));
                // Rows 0 and 3 are busy, the others good.
                slot.serverlimitColor.Set(at % 3 ? Mark::Tone::Good : Mark::Tone::Busy);
                // True for Aurelith 05 alone. Lock and lock text follow the same flag, so they
                // appear and vanish together.
                bool closed = at == 4 && !region;
                slot.lockObj.SetActive(closed);
                slot.lockText.SetActive(closed);
                slot.lockText.Set("Character creation closed");
                // Only Morvane 01 is marked as new.
                slot.newText.SetActive(region && at == 0);
                slot.characterCountText.Set(std::to_string(region ? 0 : at));
                // Marks Aurelith 02, the same server that the panel names as the last one used.
                slot.slotSelect.SetActive(!region && at == 1);
            });
        });
    }
};

// A question with two sets of buttons, one for a plain confirmation and one for yes or no. Both
// are built; the constructor switches off the single button, so the layout has to give room to the
// pair.
struct ConfirmPopup : View {
    Group onBtnForm{this, "onBtnForm"};
    Button onBtnComp{onBtnForm, "onBtnComp", "Confirm"};
    Group twoBtnForm{this, "twoBtnForm"};
    Button twoBtnYesComp{twoBtnForm, "twoBtnYesComp", "Confirm"};
    Button twoBtnNoComp{twoBtnForm, "twoBtnNoComp", "Cancel"};
    Effect twoBtnYesGrayScale{twoBtnForm, "twoBtnYesGrayScale"};
    Text titleText{this, "titleText"};
    Group imageTextForm{this, "imageTextForm"};
    Icon image{imageTextForm, "image"};
    Text countText{imageTextForm, "countText"};

    ConfirmPopup() {
        titleText.SetRole(Role::Message);
        onBtnForm.SetActive(false);
        // The colour tags and the line break are there on purpose: the text has to be measured and
        // wrapped as rich text of more than one line.
        titleText.Set(
            "Travel to <color=#ffda5b>Elder Rowan</color> at the Moonlit Shrine?\nThe teleport stone is used up.");
        image.SetSprite("scroll");
        countText.Set("12 / 1");
    }
};

// Asks for a number, with buttons to change it and the cost below. The buttons aren't wired to
// anything, so count and cost are fixed texts.
struct CountPopup : View {
    Text mainText{this, "mainText"}, curCntText{this, "curCntText"};
    Button btnPlus{this, "btnPlus"};
    Effect objPlusDim{this, "objPlusDim"};
    Button btnMinus{this, "btnMinus"};
    Button clearBtn{this, "clearBtn", "Min"}, maxBtn{this, "maxBtn", "Max"}, keyPadBtn{this, "keyPadBtn"};
    Button cancelBtn{this, "cancelBtn", "Cancel"}, okBtn{this, "okBtn", "Confirm"};
    Group costGroup{this, "costGroup"};
    Icon costItemIcon{costGroup, "costItemIcon"};
    Text totalCostText{costGroup, "totalCostText"};

    CountPopup() {
        mainText.SetRole(Role::Message);
        mainText.Set("How many <color=#19aa5a>Greater Healing Potions</color> do you want to buy?");
        curCntText.Set("25");
        costItemIcon.SetSprite("coin");
        // Set by hand to fit the count above: 25 at 1,250 each make 31,250.
        totalCostText.Set("31,250");
    }
};

// A purchase with a caption beside each price. Each price is a group of an icon and a text, so
// that the two are placed as one.
struct BuyPopup : View {
    Button closeBtn{this, "closeBtn"};
    Text titleText{this, "titleText", "Buy from the market"},
        notiText{this, "notiText", "Purchases can't be returned."};
    Item invenObj{this, "invenObj"};
    Group itemInfoTextParent{this, "itemInfoTextParent"};
    Text itemGradeText{itemInfoTextParent, "itemGradeText"}, itemNameText{itemInfoTextParent, "itemNameText"};
    Text sellCostLocaleText{this, "sellCostLocaleText", "Total price"};
    Group itemPriceCostGroup{this, "itemPriceCostGroup"};
    Icon itemPriceIcon{itemPriceCostGroup, "itemPriceIcon"};
    Text itemPriceText{itemPriceCostGroup, "itemPriceText"};
    Text eachSellCostLocaleText{this, "eachSellCostLocaleText", "Unit price"};
    Group itemEachPriceCostGroup{this, "itemEachPriceCostGroup"};
    Icon itemEachPriceIcon{itemEachPriceCostGroup, "itemEachPriceIcon"};
    Text itemEachPriceText{itemEachPriceCostGroup, "itemEachPriceText"};
    Button buyBtn{this, "buyBtn", "Buy"}, cancelBtn{this, "cancelBtn", "Cancel"};

    BuyPopup() {
        invenObj.Set({.sprite = "ring", .grade = 5});
        // This text holds the +3. The grade itself shows in the item's cell and in the colour of
        // the name.
        itemGradeText.Set("+3");
        itemNameText.Set("Ring of Tides");
        // Takes the grade given to the cell above; change both together, or name and cell
        // disagree.
        itemNameText.SetColor(colour::OfGrade(5));
        // Total and unit price get the same icon and, below, the same amount, as for a purchase of
        // a single piece.
        for (Icon* icon : {&itemPriceIcon, &itemEachPriceIcon}) icon->SetSprite("diamond");
        for (Text* text : {&itemPriceText, &itemEachPriceText}) text->Set("1,250");
    }
};

struct LossSlot : View {
    Text nameText{this, "nameText"}, pointText{this, "pointText"};
};
// What a player sees after dying: who did it, the points lost and the items lost. Its two lists
// have different kinds of rows, one of texts and one of item cells.
struct DeathPanel : View {
    Text serverNameText{this, "serverNameText"}, murdererInfoText{this, "murdererInfoText"};
    Text lossTitleText{this, "lossTitleText", "What you lost"};
    List<LossSlot> lostInfoSlot{this, "lostInfoSlot"};
    List<Item> lostItemList{this, "lostItemList"};
    Text notiText{this, "notiText", "Lost experience can be restored at a temple."};
    Button closeBtn{this, "closeBtn", "Revive in town (12)"};

    DeathPanel() {
        serverNameText.Set("Morvane 02");
        murdererInfoText.Set("You were slain by <color=#da2323>Corvin the Pale</color> of Ashen Oath");
        // The names are read without wrapping round, so the number of rows must not exceed the
        // three names.
        lostInfoSlot.Fill(3, [](int at, LossSlot& slot) {
            static const char* kNames[] = {"Experience", "City points", "Hunter points"};
            slot.nameText.Set(kNames[at]);
            // The divisor is 1, 41 and 161 for the three rows, which gives -24,150, -589 and -150:
            // widths that differ, to try the alignment. The minus is added after the grouping, so
            // Thousands sees only digits.
            slot.pointText.Set("-" + Thousands(24150 / (at * at * 40 + 1)));
            slot.pointText.SetColor(colour::kBad);
        });
        // Indexes 0 and 3 give a sword of grade 1 and a glove of grade 4.
        lostItemList.Fill(2, [](int at, Item& item) { item.Set(Thing(at * 3, "+4")); });
    }
};

struct MemberSlot : View {
    Icon classIcon{this, "classIcon"};
    Text nameText{this, "nameText"}, combatPowerText{this, "combatPowerText"}, serverNameText{this, "serverNameText"};
    Button delegateBtn{this, "delegateBtn", "Make leader"}, kickBtn{this, "kickBtn", "Remove"};
};
// A party with its goal, its rule for sharing and its members. It mixes pairs of caption and
// value, two toggles, a list and a row of buttons in one dialog.
struct PartyPopup : View {
    Text titleText{this, "titleText", "Party"};
    Text partyLocaleText{this, "partyLocaleText", "Goal"}, partyNameText{this, "partyNameText"};
    Text difficultyLocaleText{this, "difficultyLocaleText", "Difficulty"}, difficultyText{this, "difficultyText"};
    Button partyTypeChangeBtn{this, "partyTypeChangeBtn", "Change"};
    Toggle sequentialToggle{this, "sequentialToggle", "Take turns"}, freeToggle{this, "freeToggle", "Free for all"};
    List<MemberSlot> partyInfoSlotList{this, "partyInfoSlotList"};
    Button closeBtn{this, "closeBtn"}, inviteBtn{this, "inviteBtn", "Invite"};
    Button recruitBtn{this, "recruitBtn", "Recruit"}, enterBtn{this, "enterBtn", "Enter"};

    PartyPopup() {
        partyNameText.Set("Sunken Treasury");
        difficultyText.Set("Hard");
        // Only this one of the two toggles is turned on, since they stand for rules that exclude
        // each other.
        sequentialToggle.SetOnSilent(true);
        partyInfoSlotList.Fill(4, [](int at, MemberSlot& slot) {
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nameText.Set(NameOfPlayer(at));
            // Falls by 9,000 a row: 98,420, 89,420, 80,420 and 71,420.
            slot.combatPowerText.Set(Thousands(98420 - at * 9000));
            slot.serverNameText.Set("Aurelith 02");
            // Row 0 stands for the leader, who can be neither promoted nor removed. The first row
            // therefore has no buttons while the others have two, and the texts should still line
            // up.
            slot.delegateBtn.SetActive(at > 0);
            slot.kickBtn.SetActive(at > 0);
        });
    }
};

// Gathers the kinds of input in one dialog: tabs, a slider, a choice, an input field, toggles and
// buttons. Captions are separate texts declared just before the control they belong to.
struct OptionPopup : View {
    Text titleText{this, "titleText", "Hunting"};
    Tabs mainTab{this, "mainTab"}, rangeTab{this, "rangeTab"};
    Text healTitle{this, "healTitle", "Heal at"};
    Slider healGauge{this, "healGauge"};
    Text healText{this, "healText"};
    Text targetTitle{this, "targetTitle", "Attack"};
    Choice targetToggles{this, "targetToggles"};
    Text presetTitle{this, "presetTitle", "Preset"};
    InputField presetInput{this, "presetInput"};
    Button presetBtn{this, "presetBtn", "Rename"};
    // The string is the node's name and may differ from the member's, as it does here. Search for
    // both before renaming one.
    Toggle pickUp{this, "pickUpToggle", "Pick up"}, fightBack{this, "fightBackToggle", "Fight back"};
    Button skillBtn{this, "skillBtn", "Skills"}, potionBtn{this, "potionBtn", "Potions"};
    Button petBtn{this, "petBtn", "Pets"}, runeBtn{this, "runeBtn", "Runes"};
    Button cancelBtn{this, "cancelBtn", "Cancel"}, okBtn{this, "okBtn", "Start"}, closeBtn{this, "closeBtn"};

    OptionPopup() {
        mainTab.SetNames({"Fight", "Rest", "Return"});
        mainTab.SelectSilent(0);
        rangeTab.SetNames({"Near", "Far", "Anywhere"});
        rangeTab.SelectSilent(1);
        targetToggles.SetNames({"Weakest", "Nearest", "Strongest"});
        targetToggles.SelectSilent(1);
        // Nothing here ties the slider to its text, so 0.6 and the 60% below have to be kept equal
        // by hand.
        healGauge.SetValueSilent(0.6f);
        healText.Set("60%");
        presetInput.SetPlaceholder("Name");
        pickUp.SetOnSilent(true);
        // Left disabled so that the picture shows that look beside its enabled neighbours.
        runeBtn.SetInteractable(false);
    }
};

// ---- windows

struct RankSlot : View {
    Text rankText{this, "rankText"};
    Icon classIcon{this, "classIcon"};
    Text nameText{this, "nameText"}, serverText{this, "serverText"}, powerText{this, "powerText"};
    Button infoBtn{this, "infoBtn", "Info"};
};
// A long table in a window, with so many rows that only a small part can be seen at a time.
struct RankingPanel : View {
    Text titleText{this, "titleText", "Ranking"};
    Button closeBtn{this, "closeBtn"};
    Tabs rankTab{this, "rankTab"};
    List<RankSlot> rankScroll{this, "rankScroll"};

    RankingPanel() {
        rankTab.SetNames({"Power", "Arena", "Tower"});
        rankTab.SelectSilent(0);
        // Every value is worked out from the index, so 10,000 rows need no stored data. Row 5000
        // reads rank 5,001, sword, Marwen and 63,420.
        rankScroll.Fill(10000, [](int at, RankSlot& slot) {
            slot.rankText.Set(Thousands(at + 1));
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nameText.Set(NameOfPlayer(at));
            slot.serverText.Set("Aurelith 02");
            // Stays positive to the end: the last row, 9999, gets 98,420 - 69,993 = 28,427.
            slot.powerText.Set(Thousands(98420 - at * 7));
        });
        // Comes after Fill, which gives the list its rows, and shows the table from its middle
        // rather than from its first row.
        rankScroll.ScrollTo(5000);
    }
};

// A bag in a window: two levels of tabs above a grid of cells and a row of buttons below.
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
        // Has to follow SetNames, which provides the three tabs; index 2 is the last of them.
        mainTab[2].SetInteractable(false);
        normalSubMenu.SetNames({"All", "Gear", "Crests", "Goods", "Other"});
        normalSubMenu.SelectSilent(0);
        // The 66 cells fall into three parts: 0 to 30 hold items, 31 to 59 are empty and 60 to 65
        // are closed. That agrees with the 31/60 on the first tab.
        scroll.Fill(66, [](int at, Item& item) {
            // Every third item has a text, by turns a count and an enhancement: cell 0 shows 248,
            // cell 3 shows +7, cell 6 shows 248 again. The cells between show none.
            ItemFace face = at < 31 ? Thing(at, at % 3 ? "" : at % 2 ? "+7" : "248") : ItemFace{.closed = at >= 60};
            // The marks are spread so that they can be judged apart and together: cell 0 is
            // equipped and chosen at once, cells 1 and 2 are only equipped, and cell 16 is only
            // new.
            face.equipped = at < 3;
            face.chosen = at == 0;
            face.isNew = at == 16;
            item.Set(face);
        });
    }
};

// A line of an item's options: what it gives, and how that compares.
struct OptionSlot : View {
    Text optionText{this, "optionText"}, compareText{this, "compareText"};
};
// The details of one item in a narrow window: a head, a run of facts, two titled lists of options
// and many buttons. It tries how the layout copes with much content in little width.
struct ItemInfoPanel : View {
    // A caption with its value. Both texts have the same node names in every Fact, so only the
    // Fact's own name tells one from another.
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
    // These are Facts as well, though the value of the first is a whole sentence; the layout has
    // to cope with both lengths.
    Fact explanation{this, "explanation", "Description"}, limit{this, "limit", "Restrictions"};
    Button closeBtn{this, "closeBtn"}, exchangeBtn{this, "exchangeBtn", "Market"};
    Button collectionBtn{this, "collectionBtn", "Collection"}, comparisonBtn{this, "comparisonBtn", "Compare"};
    Button enhanceBtn{this, "enhanceBtn", "Enhance"}, magicGiveBtn{this, "magicGiveBtn", "Enchant"};
    Button dismantleBtn{this, "dismantleBtn", "Dismantle"}, deleteBtn{this, "deleteBtn", "Delete"};
    Button sourceInfoButton{this, "SourceInfoButton", "Sources"}, equipBtn{this, "equipBtn", "Unequip"};

    ItemInfoPanel() {
        // Sets the role by hand, so that this one stands out among the buttons of the panel.
        equipBtn.SetRole(Role::Primary);
        itemIcon.Set({.sprite = "sword", .grade = 5});
        itemGradeMainText.Set("+7");
        itemNameMainText.Set("Duskfang Greatsword");
        itemNameMainText.SetColor(colour::OfGrade(5));
        combatPower.value.Set("12,480");
        itemGrade.value.Set("Legendary");
        itemType.value.Set("Two-handed sword");
        itemClass.value.Set("Human Knight");
        itemLevel.value.Set("45 or higher");
        // Both lists show the same kind of row, so one lambda fills either and only the count
        // differs.
        auto fill = [](List<OptionSlot>& list, int count) {
            list.Fill(count, [](int at, OptionSlot& slot) {
                slot.optionText.Set(at ? "Accuracy +41" : "Melee attack 184 ~ 236");
                // Arrow and colour ask the same question, so they can't disagree: rows 0 and 2 are
                // better by 32, row 1 is worse by 6.
                slot.compareText.Set(at % 2 ? "▼ 6" : "▲ 32");
                slot.compareText.SetColor(at % 2 ? colour::kBad : colour::kGood);
            });
        };
        fill(mainOptionGroupList, 2);
        fill(subOptionGroupList, 3);
        explanation.value.Set("Forged under the third eclipse. It hums when a liar stands near.");
        limit.value.Set("Cannot be traded");
        // Gives the row of buttons a disabled one; it fits the text above, by which the item can't
        // be traded.
        exchangeBtn.SetInteractable(false);
    }
};

// A row with a cell, four texts and a button, the most varied mixture among the lists of the
// windows.
struct MailSlot : View {
    Item contents{this, "contents"};
    Text senderText{this, "senderText"}, titleText{this, "titleText"}, infoText{this, "infoText"},
        timeText{this, "timeText"};
    Button receiptBtn{this, "receiptBtn", "Claim"};
};
// A list of mail with a notice and two buttons that act on all of it.
struct MailPanel : View {
    Text titleText{this, "titleText", "Mail"};
    Tabs mailTab{this, "mailTab"};
    List<MailSlot> mailScrollRect{this, "mailScrollRect"};
    // Stays without text here because there is mail to show.
    Text emptyText{this, "emptyText"};
    Text noticeText{this, "noticeText", "Mail is deleted when its time runs out."};
    Button allReceiptBtn{this, "allReceiptBtn", "Claim all"}, allDeleteBtn{this, "allDeleteBtn", "Delete all"};
    Button closeBtn{this, "closeBtn"};

    MailPanel() {
        mailTab.SetNames({"Character", "Server", "Notes", "Guild notes"});
        mailTab.SelectSilent(0);
        mailScrollRect.Fill(7, [](int at, MailSlot& slot) {
            static const char* kTitles[] = {"Attendance reward, day 12", "Arena season prize",
                                            "Market sale: Frost shard"};
            // Starts at index 3, so the first mail holds a glove. Mails 0, 2, 4 and 6 show x10 and
            // the others show no text.
            slot.contents.Set(Thing(at + 3, at % 2 ? "" : "x10"));
            slot.senderText.Set("Keeper of Letters");
            // Three titles for seven mails, so this index has to wrap round; mail 3 starts again
            // with the first title.
            slot.titleText.Set(kTitles[at % 3]);
            slot.infoText.Set("Thank you for your patience. Please accept this small token.");
            // Runs from 29 days down to 5 for mail 6. With more than eight mails the number would
            // fall below zero.
            slot.timeText.Set(std::to_string(29 - at * 4) + " days left");
        });
    }
};

// Two sides next to each other, what is to be sold and the bag, with buttons for the whole below.
// The members belong to the section they are given as their parent, not to the panel.
struct SellPanel : View {
    Text txtTopBack{this, "txtTopBack", "Sell items"};
    Button btnClose{this, "Btn_Close"};
    Section sellSide{this, "sellSide", "To sell"};
    List<Item> scrollRect{sellSide, "ScrollRect"};
    // The node names are numbered while the members are named after what their labels say, so the
    // two have to be matched by the number at the end.
    Button add10{sellSide, "AddCntButtons0", "+10"}, add100{sellSide, "AddCntButtons1", "+100"};
    Button addAll{sellSide, "AddCntButtons2", "All"}, clear{sellSide, "AddCntButtons3", "Clear"};
    Text weightLocaleText{sellSide, "weightLocaleText", "Weight after sale"}, weightNum{sellSide, "Text_WeightNum"};
    Gauge invenWeightGauge{sellSide, "invenWeightGauge"};
    Section bagSide{this, "bagSide", "Inventory"};
    Tabs mainMenuTabButtons{bagSide, "MainMenuTabButtons"};
    List<Item> invenScrollRect{bagSide, "InvenScrollRect"};
    Button btnSetting{this, "Btn_Setting", "Settings"}, btnSell{this, "Btn_Sell", "Sell"};

    SellPanel() {
        txtTopBack.SetRole(Role::Title);
        btnSetting.SetRole(Role::Secondary);
        btnSell.SetRole(Role::Primary);
        // Eight items and 22 empty cells, so that the grid keeps its shape when little is in it.
        scrollRect.Fill(30, [](int at, Item& item) { item.Set(at < 8 ? Thing(at, "24") : ItemFace{}); });
        // 27 items, as the first tab says. Steps of 7 go through all 15 sprites before one comes
        // again, and in another order than on the other side: sword, scroll, book, potion.
        invenScrollRect.Fill(40, [](int at, Item& item) { item.Set(at < 27 ? Thing(at * 7, "24") : ItemFace{}); });
        weightNum.Set("41%");
        // The same share as in the text above, 41%; the two are set apart from each other.
        invenWeightGauge.Set(0.41f);
        mainMenuTabButtons.SetNames({"Items 27/60", "Runes 12/50"});
        mainMenuTabButtons.SelectSilent(0);
    }
};

// ---- full panels

struct GuildMemberSlot : View {
    Text positionText{this, "positionText"};
    Icon classIcon{this, "classIcon"};
    Text nicknameText{this, "nicknameText"}, serverNameText{this, "serverNameText"},
        combatPowerText{this, "combatPowerText"};
    Text guildPointText{this, "guildPointText"}, connectionText{this, "connectionText"};
    Group select{this, "select"};
    Button btn{this, "btn"};
};
// A panel for the full screen with tabs, of which only the page for the members is built. The page
// is a view of its own, so its contents are laid out as a group inside the panel.
struct GuildPanel : View {
    struct MemberTab : View {
        using View::View;
        // Headings for the columns of the list below. They are plain texts outside the list, so
        // nothing but the layout brings them in line with the cells of the rows.
        Text positionTitle{this, "positionTitle", "Position"}, characterTitle{this, "characterTitle", "Character"};
        Text serverTitle{this, "serverTitle", "Server"}, combatPowerTitle{this, "combatPowerTitle", "Power"};
        Text guildPointTitle{this, "guildPointTitle", "Contribution"},
            connectionTitle{this, "connectionTitle", "Status"};
        Button allBtn{this, "allBtn", "All"}, onlineBtn{this, "onlineBtn", "Online"};
        List<GuildMemberSlot> memberScrollRect{this, "memberScrollRect"};
        Button masterChangeBtn{this, "masterChangeBtn", "Take over leadership"};
        Button joinManagementBtn{this, "joinManagementBtn", "Manage requests"};
    };
    Text titleText{this, "titleText", "Guild"};
    Button closeBtn{this, "closeBtn"};
    Tabs mainCategoryDynamicTab{this, "mainCategoryDynamicTab"};
    MemberTab guildMemberTab{this, "guildMemberTab"};

    GuildPanel() {
        mainCategoryDynamicTab.SetNames({"Guild", "Members", "Skills", "Storage", "Ranking", "Guild raid"});
        // Index 1 is Members, the page that this sample builds; another index would mark a tab
        // that doesn't fit what is shown.
        mainCategoryDynamicTab.SelectSilent(1);
        mainCategoryDynamicTab[5].SetInteractable(false);
        // These two are single buttons and no Tabs, so they are given the look of tabs by their
        // role, and the chosen one is marked by hand.
        for (Button* tab : {&guildMemberTab.allBtn, &guildMemberTab.onlineBtn}) tab->SetRole(Role::Tab);
        guildMemberTab.allBtn.SetSelected(true);
        guildMemberTab.memberScrollRect.SetCell({0, 44});
        // 14 rows use each of the player names once.
        guildMemberTab.memberScrollRect.Fill(14, [](int at, GuildMemberSlot& slot) {
            slot.positionText.Set(at ? "Member" : "Master");
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nicknameText.Set(NameOfPlayer(at));
            slot.serverNameText.Set("Aurelith 02");
            // Goes from 98,420 down to 30,339 in row 13, and the points below from 4,210 to 1,441,
            // so both stay positive.
            slot.combatPowerText.Set(Thousands(98420 - at * 5237));
            slot.guildPointText.Set(Thousands(4210 - at * 213));
            // Rows 3, 7 and 11 are away. The colour on the next line repeats the test and has to
            // change with it.
            slot.connectionText.Set(at % 4 == 3 ? "3 h ago" : "Online");
            slot.connectionText.SetColor(at % 4 == 3 ? colour::kMute : colour::kGood);
            // Marks one row, Elowen's, as selected, so that the frame can be seen among rows
            // without it.
            slot.select.SetActive(at == 4);
        });
    }
};

struct OfferSlot : View {
    Item itemIcon{this, "itemIcon"};
    Text nameText{this, "nameText"}, sellerText{this, "sellerText"};
    Icon priceIcon{this, "priceIcon"};
    Text priceText{this, "priceText"};
    Button buyBtn{this, "buyBtn", "Buy"};
};
// A market with a search, a choice of grades and a long list of offers. The number of offers is a
// parameter, so the same panel also serves to show the empty state.
struct MarketPanel : View {
    Text title{this, "title", "Market"}, diaText{this, "diaText"};
    Button closeBtn{this, "closeBtn"};
    Tabs mainTab{this, "mainTab"};
    Text searchTitle{this, "searchTitle", "Search"};
    InputField searchInput{this, "searchInput"};
    Button searchBtn{this, "searchBtn"};
    Text gradeTitle{this, "gradeTitle", "Grade"};
    Choice gradeChoice{this, "gradeChoice"};
    List<OfferSlot> offerScroll{this, "offerScroll"};
    Text emptyText{this, "emptyText"};
    Text notiText{this, "notiText", "What you buy comes by mail."};
    Button refreshBtn{this, "refreshBtn", "Refresh"};

    // The default lets Make build the panel without arguments. Explicit keeps a bare number from
    // turning into a panel.
    explicit MarketPanel(int offers = 500) {
        diaText.Set("2,410");
        mainTab.SetNames({"Buy", "Sell", "Settle"});
        mainTab.SelectSilent(0);
        searchInput.SetPlaceholder("Name of an item");
        gradeChoice.SetNames({"All", "Rare", "Epic", "Legendary"});
        gradeChoice.SelectSilent(0);
        offerScroll.Fill(offers, [](int at, OfferSlot& slot) {
            static const char* kNames[] = {"Duskfang Greatsword", "Ring of Tides", "Oak Staff", "Frost shard"};
            slot.itemIcon.Set(Thing(at));
            // Name and picture are chosen independently: offer 1 is called Ring of Tides but shows
            // a helm.
            slot.nameText.Set(kNames[at % 4]);
            slot.sellerText.Set(NameOfPlayer(at));
            slot.priceIcon.SetSprite("diamond");
            // Rises by 17 an offer, from 1,250 to 9,733 for offer 499.
            slot.priceText.Set(Thousands(1250 + at * 17));
        });
        // With no offers the list has no rows, and this text takes their place.
        if (offers == 0) emptyText.Set("Nothing is for sale.");
    }
};
// Make only calls constructors without arguments, so the market without offers needs a type of its
// own to get into kAll.
struct EmptyMarketPanel : MarketPanel {
    EmptyMarketPanel() : MarketPanel(0) {}
};

// A card rather than a row: title, picture, lock, time left and buttons. The time and the charge
// button sit in groups, so each can be switched off as a whole.
struct DungeonSlot : View {
    Text txtTitle{this, "txtTitle"};
    Picture imgDungeon{this, "imgDungeon"};
    Group objLock{this, "objLock"};
    Text txtLock{this, "txtLock"};
    Group objTimeInfos{this, "objTimeInfos"};
    Text txtLeftTimeTitle{objTimeInfos, "txtLeftTimeTitle", "Free time"}, txtLeftTime{objTimeInfos, "txtLeftTime"};
    Button btnInfo{this, "btnInfo"}, btnEnter{this, "btnEnter", "Enter"};
    Group objCharge{this, "objCharge"};
    Button btnCharge{objCharge, "btnCharge", "Charge"};
};
// A row of cards that runs sideways, inside a group below the tabs.
struct DungeonPanel : View {
    Text txtTitle{this, "txtTitle", "Dungeons"};
    Button btnClose{this, "btnClose"};
    Text goldText{this, "goldText"};
    Tabs contentMenuTab{this, "contentMenuTab"};
    Group objContents{this, "objContents"};
    List<DungeonSlot> scrollDungeon{objContents, "scrollDungeon"};
    Text txtInfo{this, "txtInfo", "Play time returns every day at 05:00. Dungeons stay open while you have time left."};

    DungeonPanel() {
        goldText.Set("1,284,930");
        contentMenuTab.SetNames({"Special dungeons", "Endless Tower", "Proving Tower"});
        contentMenuTab.SelectSilent(0);
        // Lets the cards follow each other from side to side instead of downwards.
        scrollDungeon.SetHorizontal(true);
        // The names aren't wrapped round, so there can be no more cards than the four names.
        scrollDungeon.Fill(4, [](int at, DungeonSlot& slot) {
            static const char* kNames[] = {"Sunken Treasury", "Rune Hollow", "Jeweller's Cave", "Temple of Crests"};
            slot.txtTitle.Set(kNames[at]);
            // The title doubles as the name of the sprite.
            slot.imgDungeon.SetSprite(kNames[at]);
            // The last card is the locked one, and below only the first has time left and a charge
            // button. So three kinds of card stand side by side: with time, plain and locked. The
            // texts are set in all of them, whether shown or not.
            slot.objLock.SetActive(at == 3);
            slot.txtLock.SetActive(at == 3);
            slot.txtLock.Set("Opens at level 45");
            slot.objTimeInfos.SetActive(at == 0);
            slot.objCharge.SetActive(at == 0);
            slot.txtLeftTime.Set("42 min");
        });
    }
};

// Settings with six tabs, of which only the page for the environment is built. The page is divided
// into sections, each with captions followed by their controls.
struct SettingPanel : View {
    // The sections are children of the page and the controls children of a section, so the layout
    // has to work three levels deep here.
    struct EnvironmentTab : View {
        using View::View;
        Section quality{this, "quality", "Graphics"};
        Text graphicTitle{quality, "graphicTitle", "Detail"};
        Choice graphicToggles{quality, "graphicToggles"};
        Text textureTitle{quality, "textureTitle", "Textures"};
        Choice textureToggles{quality, "textureToggles"};
        Text effectTitle{quality, "effectTitle", "Effects"};
        Choice effectToggles{quality, "effectToggles"};
        Section sound{this, "sound", "Sound"};
        Text totalSoundTitle{sound, "totalSoundTitle", "Master volume"};
        Slider totalSoundGauge{sound, "totalSoundGauge"};
        Text totalSoundText{sound, "totalSoundText"};
        // Caption, slider, text and toggle belong to one line of settings; the same four come
        // again for the music.
        Toggle totalSoundToggle{sound, "totalSoundToggle", "Mute"};
        Text bgSoundTitle{sound, "bgSoundTitle", "Music"};
        Slider bgSoundGauge{sound, "bgSoundGauge"};
        Text bgSoundText{sound, "bgSoundText"};
        Toggle bgSoundToggle{sound, "bgSoundToggle", "Mute"};
        Section window{this, "window", "Window"};
        Toggle displayModeButtons{window, "displayModeButtons", "Full screen"};
    };
    Text titleText{this, "titleText", "Settings"};
    EnvironmentTab environmentTab{this, "environmentTab"};
    Tabs tabToggleGroup{this, "tabToggleGroup"};
    Button exitButton{this, "exitButton"};

    SettingPanel() {
        auto& tab = environmentTab;
        tabToggleGroup.SetNames({"Battle", "Controls", "Game", "Environment", "Notices", "Account"});
        // Index 3 is Environment and matches the page above.
        tabToggleGroup.SelectSilent(3);
        // The three choices have the same four options, and index 2 sets each of them to High.
        for (Choice* choice : {&tab.graphicToggles, &tab.textureToggles, &tab.effectToggles}) {
            choice->SetNames({"Low", "Medium", "High", "Best"});
            choice->SelectSilent(2);
        }
        // Sliders and texts aren't tied together, so 0.8 goes with 80% and 0.55 with 55% by hand.
        tab.totalSoundGauge.SetValueSilent(0.8f);
        tab.bgSoundGauge.SetValueSilent(0.55f);
        tab.totalSoundText.Set("80%");
        tab.bgSoundText.Set("55%");
        // The music is muted while its slider stays at 55%, so a toggle that is on can be compared
        // with the one above that is off.
        tab.bgSoundToggle.SetOnSilent(true);
        tab.displayModeButtons.SetOnSilent(true);
    }
};

// A recipe in the list at the side. The node name of the amount is longer than the member's.
struct RecipeSlot : View {
    Item itemIcon{this, "itemIcon"};
    Text slotItemNameText{this, "slotItemNameText"}, amountText{this, "slotItemAvailableAmountText"};
    Group selectFrame{this, "selectFrame"};
    Button itemSlotButton{this, "itemSlotButton"};
};
// One material of the chosen recipe, with what is there against what is needed.
struct MaterialSlot : View {
    Item resourceItemIcon{this, "resourceItemIcon"};
    Text resourceItemName{this, "resourceItemName"}, resourceNeedAmount{this, "resourceNeedAmount"};
};
// The fullest of the samples: two levels of tabs, a list of recipes, the chosen item, its
// materials, the buttons for the amount and the cost.
struct CraftingPanel : View {
    Text makingTitleText{this, "makingTitleText", "Crafting"};
    Button backButton{this, "backButton"};
    Text goodsText{this, "goodsText"};
    Tabs mainCategoryButtons{this, "mainCategoryButtons"}, subCategoryButtons{this, "subCategoryButtons"};
    List<RecipeSlot> itemSlotScrollRect{this, "itemSlotScrollRect"};
    Item selectedItem{this, "selectedItem"};
    Text itemGradeText{this, "itemGradeText"}, itemNameText{this, "itemNameText"};
    Button detailInfoButton{this, "detailInfoButton"};
    Text resourceTitleText{this, "resourceTitleText", "Materials"};
    List<MaterialSlot> resourceSlots{this, "resourceSlots"};
    Button clearButton{this, "clearButton", "Min"}, plusTenButton{this, "plusTenButton", "+10"};
    Button maxAmountButton{this, "maxAmountButton", "Max"};
    Button amountPlusButton{this, "amountPlusButton"}, amountMinusButton{this, "amountMinusButton"};
    Text makingAvailableAmountText{this, "makingAvailableAmountText"};
    Icon makingCostIcon{this, "makingCostIcon"};
    Text makingCostText{this, "makingCostText"};
    Button makingButton{this, "makingButton", "Craft"};

    CraftingPanel() {
        goodsText.Set("1,284,930");
        mainCategoryButtons.SetNames({"Weapons", "Armour", "Jewellery", "Potions", "Other"});
        mainCategoryButtons.SelectSilent(0);
        subCategoryButtons.SetNames({"All", "Swords", "Bows", "Staves"});
        subCategoryButtons.SelectSilent(0);
        // Eight recipes share four names, so each name comes twice.
        itemSlotScrollRect.Fill(8, [](int at, RecipeSlot& slot) {
            static const char* kNames[] = {"Duskfang Greatsword", "Moonlit Longbow", "Oak Staff", "Warden's Blade"};
            slot.itemIcon.Set(Thing(at));
            slot.slotItemNameText.Set(kNames[at % 4]);
            // Comes to the same as at % 4: 0, 1, 2, 3 and again, so there are recipes that can't
            // be made at all.
            slot.amountText.Set(std::to_string(at * 5 % 4));
            // Marks the first recipe, whose name the details repeat below.
            slot.selectFrame.SetActive(at == 0);
        });
        selectedItem.Set({.sprite = "sword", .grade = 5});
        itemNameText.Set("Duskfang Greatsword");
        itemNameText.SetColor(colour::OfGrade(5));
        resourceSlots.Fill(4, [](int at, MaterialSlot& slot) {
            static const char* kNames[] = {"Iron ore", "Ember shard", "Wolf fang", "Sapphire"};
            // Indexes 9 to 12 give ore, gem, key and feather, so the first two pictures suit their
            // names.
            slot.resourceItemIcon.Set(Thing(at + 9));
            slot.resourceItemName.Set(kNames[at]);
            // Material 1 is the one that falls short, 9 of 12, and the next line gives it the bad
            // colour by the same test.
            slot.resourceNeedAmount.Set(at == 1 ? "9 / 12" : "57 / 30");
            slot.resourceNeedAmount.SetColor(at == 1 ? colour::kBad : colour::kText);
        });
        makingAvailableAmountText.Set("1");
        makingCostIcon.SetSprite("coin");
        makingCostText.Set("12,000");
    }
};

// ---- over the world

struct QuestLine : View {
    Text titleText{this, "titleText"}, infoText{this, "infoText"};
};
// One text for each line of chat; the sender is coloured by a tag inside it.
struct ChatLine : View {
    Text message{this, "message"};
};
// The plate of the player's character. It is a class of its own so that a LayoutFile can name it
// and place its parts inside the HUD.
struct HudCharacter : View {
    using View::View;
    Icon classIcon{this, "classIcon"};
    Gauge hpBar{this, "hpBar"}, mpBar{this, "mpBar"};
    Text hpText{this, "hpText"}, levelText{this, "levelText"};
    Icon atkIcon{this, "atkIcon"}, defIcon{this, "defIcon"};
    Text atkText{this, "atkText"}, defText{this, "defText"}, battlePointNumText{this, "battlePointNumText"};
};
// What lies over the world during play. No rule can guess where these things belong, so hudLayout
// places them by the names given here; a name changed here has to be changed there too.
struct Hud : View {
    HudCharacter charInfo{this, "charInfo"};
    Button buffIconBtn{this, "buffIconBtn"}, tendencyInfoBtn{this, "tendencyInfoBtn"};
    Gauge expGage{this, "expGage"};
    Group HudQuestGroup{this, "HudQuestGroup"};
    List<QuestLine> questList{HudQuestGroup, "questList"};
    Text moneyText{this, "moneyText"}, diaText{this, "diaText"};
    Button invenIcon{this, "invenIcon"}, menuListBtn{this, "menuListBtn"}, shopIcon{this, "shopIcon"};
    Button limitedGoodsIconBtn{this, "limitedGoodsIconBtn"};
    Group objHUDChat{this, "objHUDChat"};
    List<ChatLine> scrollHudChat{objHUDChat, "scrollHudChat"};
    Button attackBtn{this, "attackBtn"}, scanBtn{this, "scanBtn"}, autoModeBtn{this, "autoModeBtn"};
    // Five cells under one name, so the layout file places them as a single row.
    Many<Item, 5> middleQuickSlots{this, "middleQuickSlots"};
    Picture minimap{this, "minimap"};
    Group menuIList{this, "menuIList"};
    Button skillBtn{menuIList, "skillBtn", "Skills"}, petBtn{menuIList, "petBtn", "Pets"};
    Button questBtn{menuIList, "questBtn", "Quests"}, guildBtn{menuIList, "guildBtn", "Guild"};
    Button mailBtn{menuIList, "mailBtn", "Mail"}, settingBtn{menuIList, "settingBtn", "Settings"};

    Hud() {
        charInfo.classIcon.SetSprite("sword");
        // Fits the text below: 8,640 of 12,000 is 0.72.
        charInfo.hpBar.Set(0.72f);
        charInfo.mpBar.Set(0.9f);
        charInfo.hpText.Set("8,640/12,000");
        charInfo.levelText.Set("47");
        charInfo.atkText.Set("236");
        charInfo.defText.Set("148");
        charInfo.battlePointNumText.Set("12,480");
        expGage.Set(0.436f);
        diaText.Set("2,410");
        moneyText.Set("1,284,930");
        invenIcon.Set("64%");
        autoModeBtn.SetSelected(true);
        questList.Fill(3, [](int at, QuestLine& line) {
            static const char* kTitles[] = {"The Lantern Road", "Wolves at the Gate", "Daily: Iron for Brannoch"};
            line.titleText.Set(kTitles[at]);
            line.infoText.Set("Speak with Elder Rowan");
        });
        scrollHudChat.Fill(3, [](int, ChatLine& line) {
            line.message.Set("<color=#6fb4e8>[Guild] Isolde:</color> Raid starts at nine");
        });
        // Fills four of the five and leaves the last as an empty slot. The cells get sword,
        // armour, boots and potion, and the latter two show 96.
        for (int at = 0; at < 4; ++at) middleQuickSlots[at].Set(Thing(at * 2, at > 1 ? "96" : ""));
    }
};
// The distances fit together on a screen 1280 wide. The character's plate starts 10 down and is 86
// high, so it ends at 96 and the row below starts at 102. The minimap takes 12 + 176 = 188 from
// the right, so the buttons beside it start at 200; it ends 10 + 132 = 142 down, and the menu
// starts at 152. Changing one size means moving its neighbours. The experience bar has the full
// width.
inline const LayoutFile hudLayout{"samples::Hud", R"(
    top-left      10,10   charInfo
    top-left      14,102  row 6   buffIconBtn tendencyInfoBtn @32
    top-right     12,10   minimap 176x132
    top-right     200,10  row 8   shopIcon limitedGoodsIconBtn=sale invenIcon menuListBtn @42
    top-right     200,72  row 8   diaText moneyText
    left          12,-30  HudQuestGroup 240x0
    bottom-left   190,24  objHUDChat 300x0
    bottom        160,24  row 12  middleQuickSlots @50
    bottom-right  20,24   ring 8  attackBtn@100 autoModeBtn@54 scanBtn@54
    bottom        0,0     expGage 1280x8
    top-right     12,152  menuIList 320x0
)"};
// The sign is 68 wide and starts at 8, so it ends at 76 and the bars start at 86. They take 18 + 5
// + 13 = 36 downwards from 8 and end at 44, which leaves the lower part of the 86 for attack,
// defence and power. The size stated first is what hudLayout counts on.
inline const LayoutFile hudCharacterLayout{"samples::HudCharacter", R"(
    size          350x86  hud.plate
    left          8,0     classIcon@68
    bottom-left   58,6    levelText
    top-left      86,8    column 5  hpBar 246x18 mpBar 246x13
    top-left      160,3   hpText
    bottom-left   86,8    row 4   atkIcon@16 atkText defIcon@16 defText
    bottom-right  14,8    battlePointNumText
)"};

// Each instance is a plain function that fits Sample::make. The panel is handed over as a View and
// deleted through it, so View needs a virtual destructor.
template <class T>
std::unique_ptr<View> Make() {
    return std::make_unique<T>();
}

// One line here adds a test and a picture. Fields left out keep the defaults of Frame: a height is
// given only for server and party, and a dock only for the two narrow windows. The fields have to
// be named in the order in which Frame declares them.
inline const Sample kAll[] = {
    {"server", {.form = Form::Dialog, .width = 820, .height = 640}, Make<ServerSelect>},
    {"popup", {.form = Form::Message, .width = 460}, Make<ConfirmPopup>},
    {"count", {.form = Form::Message, .width = 500}, Make<CountPopup>},
    {"buy", {.form = Form::Dialog}, Make<BuyPopup>},
    {"death", {.form = Form::Dialog, .width = 520}, Make<DeathPanel>},
    {"party", {.form = Form::Dialog, .width = 760, .height = 600}, Make<PartyPopup>},
    {"options", {.form = Form::Dialog, .width = 560}, Make<OptionPopup>},
    {"ranking", {.form = Form::Window, .width = 760}, Make<RankingPanel>},
    {"inventory", {.form = Form::Window, .width = 476, .dock = Dock::Right}, Make<InventoryPanel>},
    {"iteminfo", {.form = Form::Window, .width = 440, .dock = Dock::Right}, Make<ItemInfoPanel>},
    {"mail", {.form = Form::Window, .width = 760}, Make<MailPanel>},
    {"sell", {.form = Form::Window, .width = 960}, Make<SellPanel>},
    {"guild", {.form = Form::Full}, Make<GuildPanel>},
    {"market", {.form = Form::Full}, Make<MarketPanel>},
    {"market_empty", {.form = Form::Full}, Make<EmptyMarketPanel>},
    {"dungeon", {.form = Form::Full}, Make<DungeonPanel>},
    {"settings", {.form = Form::Full}, Make<SettingPanel>},
    {"crafting", {.form = Form::Full}, Make<CraftingPanel>},
    {"hud", {.form = Form::Hud}, Make<Hud>},
};

}  // namespace samples
