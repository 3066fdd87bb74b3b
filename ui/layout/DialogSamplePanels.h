/*
 * Gives the layout dialogs to work on, filled with invented players, items and prices. Each panel
 * declares its widgets as members that attach themselves to the panel or to one of its groups, and
 * its constructor sets what they show. Slots are the rows of lists: Fill gets a count and a
 * function that sets up one slot by its index. Members are constructed in the order of their
 * declaration, so a group has to stand before the widgets that name it as their parent, and moving
 * a member changes which widgets the layout rules see as neighbours.
 */
#pragma once
#include "ui/layout/SampleThings.h"

namespace samples {

// One server in a list. lockText hangs from the slot and not from lockObj, so hiding lockObj
// doesn't hide the words; ServerSelect switches both.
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
// A row that holds a list itself, so the layout meets a list within a list. Its title stands right
// before the list, where Heading looks for one.
struct ServerGroupSlot : View {
    Text serverNameText{this, "serverNameText"};
    List<ServerSlot> slotParentTr{this, "slotParentTr"};
};
// Shows servers by region or all in one list. Each view has a group of its own, so switching a
// single group hides or shows the whole view.
struct ServerSelect : View {
    Text title{this, "title", "Choose a Server"};
    Text serverText{this, "serverText", "Last server"};
    Text serverNameText{this, "serverNameText"};
    Button serverGroupBtn{this, "serverGroupBtn", "By region"};
    Button serverListBtn{this, "serverListBtn", "All servers"};
    Group serverGroupObj{this, "serverGroupObj"};
    List<ServerGroupSlot> serverGroupScrollRect{serverGroupObj, "serverGroupScrollRect"};
    Group serverListObj{this, "serverListObj"};
    List<ServerSlot> serverListScrollRect{serverListObj, "serverListScrollRect"};
    Button closeBtn{this, "closeBtn"};
    Button connetServerBtn{this, "connetServerBtn", "Connect"};

    ServerSelect() {
        serverNameText.Set("Aurelith 02");
        // Leaves only the view by region showing, as the two are alternatives.
        serverListObj.SetActive(false);
        // The region, 0 or 1, also serves as a condition: 0 picks the Aurelith texts, 1 the
        // Morvane ones.
        serverGroupScrollRect.Fill(2, [](int region, ServerGroupSlot& group) {
            group.serverNameText.Set(region ? "Region 2 · Morvane" : "Region 1 · Aurelith");
            group.slotParentTr.SetColumns(2);
            // Six and five slots in two columns: both regions take three rows, and the second ends
            // in a half-filled one. The region is captured by value for the inner function.
            group.slotParentTr.Fill(region ? 5 : 6, [region](int at, ServerSlot& slot) {
                slot.nameText.Set((region ? "Morvane 0" : "Aurelith 0") + std::to_string(at + 1));
                // Indexes 0 and 3 are busy, the others good, so both tones show in each region.
                slot.serverlimitColor.Set(at % 3 ? Mark::Tone::Good : Mark::Tone::Busy);
                // True only for Aurelith 05, so one slot shows the lock and its long text while
                // its neighbours don't.
                bool closed = at == 4 && !region;
                slot.lockObj.SetActive(closed);
                slot.lockText.SetActive(closed);
                slot.lockText.Set("Character creation closed");
                slot.newText.SetActive(region && at == 0);
                // Aurelith counts up from 0 to 5 with the index, and Morvane stays at 0.
                slot.characterCountText.Set(std::to_string(region ? 0 : at));
                // Marks Aurelith 02, the same server that serverNameText gives as the last one.
                // Change both together.
                slot.slotSelect.SetActive(!region && at == 1);
            });
        });
    }
};

// A question with two sets of buttons, one with Confirm alone and one with Confirm and Cancel.
// Both have a Confirm, so just one set may show at a time; the constructor hides the single one.
struct ConfirmPopup : View {
    Group onBtnForm{this, "onBtnForm"};
    Button onBtnComp{onBtnForm, "onBtnComp", "Confirm"};
    Group twoBtnForm{this, "twoBtnForm"};
    Button twoBtnYesComp{twoBtnForm, "twoBtnYesComp", "Confirm"};
    Button twoBtnNoComp{twoBtnForm, "twoBtnNoComp", "Cancel"};
    Effect twoBtnYesGrayScale{twoBtnForm, "twoBtnYesGrayScale"};
    Text titleText{this, "titleText"};
    // An icon followed by a text is the form in which the layout looks for a sign with its amount.
    Group imageTextForm{this, "imageTextForm"};
    Icon image{imageTextForm, "image"};
    Text countText{imageTextForm, "countText"};

    ConfirmPopup() {
        // The role makes Paragraph show this text as a message, and keeps Pair from taking it as
        // the value of a caption.
        titleText.SetRole(Role::Message);
        onBtnForm.SetActive(false);
        // Has a colour tag and a line break in it, so the message covers both marked words and a
        // second line.
        titleText.Set(
            "Travel to <color=#ffda5b>Elder Rowan</color> at the Moonlit Shrine?\nThe teleport stone is used up.");
        image.SetSprite("scroll");
        countText.Set("12 / 1");
    }
};

// A short title over a very long text, for the case that the content is higher than the dialog.
struct LongPopup : View {
    Text titleText{this, "titleText", "Auto hunting"}, contentsText{this, "contentsText"};
    Button closeBtn{this, "closeBtn"};

    LongPopup() {
        std::string text;
        // 60 sentences of 53 characters with their spaces make 3,180 characters without a line
        // break.
        for (int line = 0; line < 60; ++line) text += "Your character looks for the next monster by itself. ";
        contentsText.Set(text);
    }
};

// Asks for a number, with buttons to step, jump to either end or type it, and shows the cost
// below. The step and keypad buttons have no caption, so they need a look that works without
// words.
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
        // Fits the cost below: 25 pieces at 1,250 each make 31,250.
        curCntText.Set("25");
        costItemIcon.SetSprite("coin");
        totalCostText.Set("31,250");
    }
};

// An item with its name and two prices. Each price is a caption followed by a group that begins
// with an icon, which is what Bill joins into one line.
struct BuyPopup : View {
    Button closeBtn{this, "closeBtn"};
    Text titleText{this, "titleText", "Buy from the market"},
        notiText{this, "notiText", "Purchases can't be returned."};
    Item invenObj{this, "invenObj"};
    // Holds nothing but texts and comes right after the item, the order in which Thing gathers
    // names and details.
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
        itemGradeText.Set("+3");
        itemNameText.Set("Ring of Tides");
        // The name has the colour of grade 5, the grade given to the item above; the two have to
        // be changed together.
        itemNameText.SetColor(colour::OfGrade(5));
        for (Icon* icon : {&itemPriceIcon, &itemEachPriceIcon}) icon->SetSprite("diamond");
        // Total and unit price are the same, as for a single piece.
        for (Text* text : {&itemPriceText, &itemEachPriceText}) text->Set("1,250");
    }
};

struct LossSlot : View {
    Text nameText{this, "nameText"}, pointText{this, "pointText"};
};
// Has two lists of different sorts in a row, first lines of text and then items, with one title
// above both.
struct DeathPanel : View {
    Text serverNameText{this, "serverNameText"}, murdererInfoText{this, "murdererInfoText"};
    Text lossTitleText{this, "lossTitleText", "What you lost"};
    List<LossSlot> lostInfoSlot{this, "lostInfoSlot"};
    List<Item> lostItemList{this, "lostItemList"};
    Text notiText{this, "notiText", "Lost experience can be restored at a temple."};
    // Closing has words here, while closeBtn in the other panels is declared without a caption.
    Button closeBtn{this, "closeBtn", "Revive in town (12)"};

    DeathPanel() {
        serverNameText.Set("Morvane 02");
        murdererInfoText.Set("You were slain by <color=#da2323>Corvin the Pale</color> of Ashen Oath");
        lostInfoSlot.Fill(3, [](int at, LossSlot& slot) {
            // One name for each of the three slots; a higher count in Fill would read past the
            // end.
            static const char* kNames[] = {"Experience", "City points", "Hunter points"};
            slot.nameText.Set(kNames[at]);
            // Whole-number division by 1, 41 and 161 gives 24150, 589 and 150, so the numbers
            // differ in length. The + 1 keeps the first divisor from being zero.
            slot.pointText.Set("-" + Thousands(24150 / (at * at * 40 + 1)));
            slot.pointText.SetColor(colour::kBad);
        });
        lostItemList.Fill(2, [](int at, Item& item) { item.Set(Thing(at * 3, "+4")); });
    }
};

// A player with three texts and two buttons in one row, the widest slot here.
struct MemberSlot : View {
    Icon classIcon{this, "classIcon"};
    Text nameText{this, "nameText"}, combatPowerText{this, "combatPowerText"}, serverNameText{this, "serverNameText"};
    Button delegateBtn{this, "delegateBtn", "Make leader"}, kickBtn{this, "kickBtn", "Remove"};
};
// Mixes captions that have values, two toggles that exclude each other, a list and a row of
// buttons. Goal and Difficulty each stand right before their value, where Pair looks for it.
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
        // Only this one is switched on, since the two toggles are alternatives.
        sequentialToggle.SetOnSilent(true);
        partyInfoSlotList.Fill(4, [](int at, MemberSlot& slot) {
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nameText.Set(NameOfPlayer(at));
            // Goes down by 9,000 for each row: 98420, 89420, 80420, 71420.
            slot.combatPowerText.Set(Thousands(98420 - at * 9000));
            slot.serverNameText.Set("Aurelith 02");
            // The first row stands for the leader and has neither button, so rows with and without
            // buttons stand in one list.
            slot.delegateBtn.SetActive(at > 0);
            slot.kickBtn.SetActive(at > 0);
        });
    }
};

// Brings tabs, a slider, a choice, an input field and toggles into one dialog. Widgets of one
// control stand together and begin alike, as healTitle, healGauge and healText do: Control takes
// the caption from the place right before the control, and the rest by the stem of the name.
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
    // The names given to the nodes end in Toggle although those of the members don't. Code that
    // asks a node for its name gets the string.
    Toggle pickUp{this, "pickUpToggle", "Pick up"}, fightBack{this, "fightBackToggle", "Fight back"};
    Button skillBtn{this, "skillBtn", "Skills"}, potionBtn{this, "potionBtn", "Potions"};
    Button petBtn{this, "petBtn", "Pets"}, runeBtn{this, "runeBtn", "Runes"};
    Button cancelBtn{this, "cancelBtn", "Cancel"}, okBtn{this, "okBtn", "Start"}, closeBtn{this, "closeBtn"};

    OptionPopup() {
        // The names are set before a tab is selected, so that the index has an entry to stand for.
        // Indexes start at 0, so 1 in the next tabs means Far.
        mainTab.SetNames({"Fight", "Rest", "Return"});
        mainTab.SelectSilent(0);
        rangeTab.SetNames({"Near", "Far", "Anywhere"});
        rangeTab.SelectSilent(1);
        targetToggles.SetNames({"Weakest", "Nearest", "Strongest"});
        targetToggles.SelectSilent(1);
        healGauge.SetValueSilent(0.6f);
        // Nothing here ties this text to the slider, so it has to be kept in step with the 0.6
        // above by hand.
        healText.Set("60%");
        presetInput.SetPlaceholder("Name");
        pickUp.SetOnSilent(true);
        // One button that can't be pressed, next to others that can.
        runeBtn.SetInteractable(false);
    }
};

struct ObjectiveSlot : View {
    Text objectiveText{this, "objectiveText"}, countText{this, "countText"};
};
// Declares its buttons before its title, unlike the other dialogs, so a layout that went by order
// alone would put them on top.
struct QuestPopup : View {
    Button AcceptButton{this, "AcceptButton", "Accept"}, CancelButton{this, "CancelButton", "Later"};
    Text TitleText{this, "TitleText"}, SubTitleText{this, "SubTitleText"};
    List<ObjectiveSlot> ObjectiveTrans{this, "ObjectiveTrans"};
    Text CompleteRewartText{this, "CompleteRewartText", "Rewards"};
    List<Item> RewardTrans{this, "RewardTrans"};

    QuestPopup() {
        TitleText.Set("Wolves at the Gate");
        SubTitleText.Set("The vale has not slept for three nights. Thin the pack before the moon is full.");
        ObjectiveTrans.Fill(2, [](int at, ObjectiveSlot& slot) {
            slot.objectiveText.Set(at ? "Return to Elder Rowan" : "Defeat vale wolves");
            // The second count is empty on purpose of the sample data: the layout leaves out texts
            // without words, and the row has to do without a value.
            slot.countText.Set(at ? "" : "0 / 12");
        });
        // Takes the sample things 5 to 8; only the first has a number on it.
        RewardTrans.Fill(4, [](int at, Item& item) { item.Set(Thing(at + 5, at ? "" : "x20")); });
    }
};

struct StatSlot : View {
    Text nameText{this, "nameText"}, valueText{this, "valueText"};
};
// One grade to pick. The button has no caption, and select shows only on the chosen grade.
struct GradeSlot : View {
    Text gradeText{this, "gradeText"};
    Group select{this, "select"};
    Button btn{this, "btn"};
};
// Holds four lists in one dialog. The skills and grades have no caption before them, while the
// stats and materials do, so lists with and without headings follow each other.
struct EvolutionPopup : View {
    Text titleText{this, "titleText", "Evolution"};
    Button closeBtn{this, "closeBtn"};
    Item petCard{this, "petCard"};
    Text petNameText{this, "petNameText"};
    List<Item> petSkillList{this, "petSkillList"};
    List<GradeSlot> starGradeScroll{this, "starGradeScroll"};
    Text statInfoText{this, "statInfoText", "Stats"};
    List<StatSlot> statInfoScroll{this, "statInfoScroll"};
    Text materialText{this, "materialText", "Materials"};
    List<Item> evolutionMaterialCardList{this, "evolutionMaterialCardList"};

    EvolutionPopup() {
        petCard.Set({.sprite = "owl", .grade = 4});
        petNameText.Set("Moon Owl");
        petSkillList.Fill(3, [](int at, Item& item) { item.Set(Thing(at)); });
        // As many columns as slots, so the grades stand in a single row.
        starGradeScroll.SetColumns(4);
        starGradeScroll.Fill(4, [](int at, GradeSlot& slot) {
            slot.gradeText.Set("Grade " + std::to_string(at + 1));
            // The index starts at 0, so the chosen one is Grade 3.
            slot.select.SetActive(at == 2);
        });
        statInfoScroll.Fill(4, [](int at, StatSlot& slot) {
            static const char* kNames[] = {"Evasion", "Move speed", "Weight limit", "Experience"};
            slot.nameText.Set(kNames[at]);
            // Counts down from the index: +12%, +11%, +10% and +9%, so the last is a digit
            // shorter.
            slot.valueText.Set("+" + std::to_string(12 - at) + "%");
        });
        evolutionMaterialCardList.Fill(3, [](int at, Item& item) { item.Set(Thing(at + 9, "44/20")); });
    }
};

}  // namespace samples
