/*
 * Declares game panels that fill themselves with fixed sample content when they are constructed.
 * Widgets attach to the parent that they are given, the panel itself or a group, tab or section in
 * it, so a parent must be declared before its children. The constructors name and select tabs,
 * then fill each list through a function that gets the row's index and its view. What a row shows
 * is mostly worked out from that index, so that the rows differ in a known way.
 */
#pragma once
#include "ui/layout/SampleThings.h"

namespace samples {

struct GuildMemberSlot : View {
    Text positionText{this, "positionText"};
    Icon classIcon{this, "classIcon"};
    Text nicknameText{this, "nicknameText"}, serverNameText{this, "serverNameText"},
        combatPowerText{this, "combatPowerText"};
    Text guildPointText{this, "guildPointText"}, connectionText{this, "connectionText"};
    Group select{this, "select"};
    Button btn{this, "btn"};
};
struct GuildPanel : View {
    // It inherits View's constructors, so the panel can make it with a parent and a name like any
    // widget. The widgets inside hang on the tab and not on the panel.
    struct MemberTab : View {
        using View::View;
        // The six titles follow the order in which GuildMemberSlot declares its texts, so a new
        // column needs its place in both.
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
        // The names must come first, as index 5 below needs six of them. Index 1 is Members, the
        // page that guildMemberTab holds.
        mainCategoryDynamicTab.SetNames({"Guild", "Members", "Skills", "Storage", "Ranking", "Guild raid"});
        mainCategoryDynamicTab.SelectSilent(1);
        mainCategoryDynamicTab[5].SetInteractable(false);
        for (Button* tab : {&guildMemberTab.allBtn, &guildMemberTab.onlineBtn}) tab->SetRole(Role::Tab);
        guildMemberTab.allBtn.SetSelected(true);
        guildMemberTab.memberScrollRect.SetCell({0, 44});
        guildMemberTab.memberScrollRect.Fill(14, [](int at, GuildMemberSlot& slot) {
            slot.positionText.Set(at ? "Member" : "Master");
            slot.classIcon.SetSprite(SignOfClass(at));
            slot.nicknameText.Set(NameOfPlayer(at));
            slot.serverNameText.Set("Aurelith 02");
            // Both numbers fall with the index: the last row, at 13, has 98420 - 68081 = 30339
            // power and 4210 - 2769 = 1441 points. With more than 19 rows the power would turn
            // negative.
            slot.combatPowerText.Set(Thousands(98420 - at * 5237));
            slot.guildPointText.Set(Thousands(4210 - at * 213));
            // Rows 3, 7 and 11 are away. The colour below repeats the test, so the two must change
            // together.
            slot.connectionText.Set(at % 4 == 3 ? "3 h ago" : "Online");
            slot.connectionText.SetColor(at % 4 == 3 ? colour::kMute : colour::kGood);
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
    // In a full panel MoveLastButtonsDown moves no buttons while the footer is empty, so whether
    // refreshBtn gets there can hang on this text being in the footer first.
    Text notiText{this, "notiText", "What you buy comes by mail."};
    Button refreshBtn{this, "refreshBtn", "Refresh"};

    // The count chooses the state to show. With 500 offers the last price is 1250 + 499 * 17 =
    // 9733; with 0 the list gets no rows and emptyText speaks instead.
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
            slot.nameText.Set(kNames[at % 4]);
            slot.sellerText.Set(NameOfPlayer(at));
            slot.priceIcon.SetSprite("diamond");
            slot.priceText.Set(Thousands(1250 + at * 17));
        });
        if (offers == 0) emptyText.Set("Nothing is for sale.");
    }
};
struct EmptyMarketPanel : MarketPanel {
    EmptyMarketPanel() : MarketPanel(0) {}
};

struct DungeonSlot : View {
    Text txtTitle{this, "txtTitle"};
    Picture imgDungeon{this, "imgDungeon"};
    Group objLock{this, "objLock"};
    Text txtLock{this, "txtLock"};
    // Parent of the two texts below, and so declared before them, as members are built in the
    // order of declaration. The same holds for objCharge and its button.
    Group objTimeInfos{this, "objTimeInfos"};
    Text txtLeftTimeTitle{objTimeInfos, "txtLeftTimeTitle", "Free time"}, txtLeftTime{objTimeInfos, "txtLeftTime"};
    Button btnInfo{this, "btnInfo"}, btnEnter{this, "btnEnter", "Enter"};
    Group objCharge{this, "objCharge"};
    Button btnCharge{objCharge, "btnCharge", "Charge"};
};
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
        scrollDungeon.SetHorizontal(true);
        scrollDungeon.Fill(4, [](int at, DungeonSlot& slot) {
            // One name for each of the four rows and no wrapping, so a higher count in Fill needs
            // more names here, or it reads past the end.
            static const char* kNames[] = {"Sunken Treasury", "Rune Hollow", "Jeweller's Cave", "Temple of Crests"};
            slot.txtTitle.Set(kNames[at]);
            slot.imgDungeon.SetSprite(kNames[at]);
            // objLock and txtLock are siblings, so each needs its own switch. The time texts and
            // the charge button are children of the groups that are switched below.
            slot.objLock.SetActive(at == 3);
            slot.txtLock.SetActive(at == 3);
            slot.txtLock.Set("Opens at level 45");
            slot.objTimeInfos.SetActive(at == 0);
            slot.objCharge.SetActive(at == 0);
            slot.txtLeftTime.Set("42 min");
        });
    }
};

// Each with other parts, and none like the first.
struct BeastSlot : View {
    Icon beastIcon{this, "beastIcon"};
    Text nameText{this, "nameText"}, newText{this, "newText", "New"};
    Text skillText{this, "skillText"}, placeText{this, "placeText"};
    Gauge growthGauge{this, "growthGauge"};
    Button feedBtn{this, "feedBtn", "Feed"};
};
struct BeastPanel : View {
    Text title{this, "title", "Beasts"};
    Button closeBtn{this, "closeBtn"};
    Text aboutText{this, "aboutText"};
    List<BeastSlot> beastScroll{this, "beastScroll"};

    BeastPanel() {
        aboutText.Set("They grow while you hunt.");
        beastScroll.SetHorizontal(true);
        beastScroll.Fill(4, [](int at, BeastSlot& slot) {
            static const char* kNames[] = {"Owl", "Warden of the Sunken Halls", "Wolf", "Dragon"};
            // Rows 0 and 3 have no skill. Row 1 has the long one, together with the longest name
            // and place and the only newText that is on.
            static const char* kSkills[] = {"", "Finds what others overlook, and warns of whoever comes near", "Bites",
                                            ""};
            slot.beastIcon.SetSprite(kNames[at]);
            slot.nameText.Set(kNames[at]);
            slot.skillText.Set(kSkills[at]);
            slot.placeText.Set(at == 1 ? "Below the old harbour, where the lanterns burn" : "Crow Wood");
            slot.newText.SetActive(at == 1);
            // Gives 0, 0.25, 0.5 and 0.75. Without the cast, whole numbers would divide to 0 in
            // each row.
            slot.growthGauge.Set(float(at) / 4);
        });
    }
};

struct SettingPanel : View {
    struct EnvironmentTab : View {
        using View::View;
        // Parent of the titles and choices that follow, so it has to come before them. Each title
        // stands directly before the control it names.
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
        // Has to be a reference, since settings made on a copy would never reach the panel's own
        // tab.
        auto& tab = environmentTab;
        tabToggleGroup.SetNames({"Battle", "Controls", "Game", "Environment", "Notices", "Account"});
        tabToggleGroup.SelectSilent(3);
        for (Choice* choice : {&tab.graphicToggles, &tab.textureToggles, &tab.effectToggles}) {
            choice->SetNames({"Low", "Medium", "High", "Best"});
            choice->SelectSilent(2);
        }
        tab.totalSoundGauge.SetValueSilent(0.8f);
        tab.bgSoundGauge.SetValueSilent(0.55f);
        // Written by hand to match the 0.8 of the slider, as is the 55% below; a change of one
        // needs the other.
        tab.totalSoundText.Set("80%");
        tab.bgSoundText.Set("55%");
        tab.bgSoundToggle.SetOnSilent(true);
        tab.displayModeButtons.SetOnSilent(true);
    }
};

struct RecipeSlot : View {
    Item itemIcon{this, "itemIcon"};
    Text slotItemNameText{this, "slotItemNameText"}, amountText{this, "slotItemAvailableAmountText"};
    Group selectFrame{this, "selectFrame"};
    Button itemSlotButton{this, "itemSlotButton"};
};
struct MaterialSlot : View {
    Item resourceItemIcon{this, "resourceItemIcon"};
    Text resourceItemName{this, "resourceItemName"}, resourceNeedAmount{this, "resourceNeedAmount"};
};
struct CraftingPanel : View {
    Text makingTitleText{this, "makingTitleText", "Crafting"};
    Button backButton{this, "backButton"};
    Text goodsText{this, "goodsText"};
    // If both get the strip zone, Sort in Forms.cpp keeps the first as the strip and puts the
    // second into the body.
    Tabs mainCategoryButtons{this, "mainCategoryButtons"}, subCategoryButtons{this, "subCategoryButtons"};
    // Many more than three widgets follow this list. If selectFrame in its rows counts as the
    // selection zone, AfterMasterList takes it as a master list in a full panel, and the widgets
    // after it go beside it.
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
        itemSlotScrollRect.Fill(8, [](int at, RecipeSlot& slot) {
            static const char* kNames[] = {"Duskfang Greatsword", "Moonlit Longbow", "Oak Staff", "Warden's Blade"};
            slot.itemIcon.Set(Thing(at));
            slot.slotItemNameText.Set(kNames[at % 4]);
            // As at * 5 % 4 equals at % 4, the amounts run 0, 1, 2, 3 and start again, in step
            // with the four names. Rows 0 and 4 show 0.
            slot.amountText.Set(std::to_string(at * 5 % 4));
            // Row 0 is the chosen one, and the item and name set further down describe it by hand,
            // so choosing another row means changing them too.
            slot.selectFrame.SetActive(at == 0);
        });
        selectedItem.Set({.sprite = "sword", .grade = 5});
        itemNameText.Set("Duskfang Greatsword");
        itemNameText.SetColor(colour::OfGrade(5));
        resourceSlots.Fill(4, [](int at, MaterialSlot& slot) {
            static const char* kNames[] = {"Iron ore", "Ember shard", "Wolf fang", "Sapphire"};
            slot.resourceItemIcon.Set(Thing(at + 9));
            slot.resourceItemName.Set(kNames[at]);
            // Only row 1 falls short, with 9 of 12. The next line picks the colour by the same
            // test, so keep them in step.
            slot.resourceNeedAmount.Set(at == 1 ? "9 / 12" : "57 / 30");
            slot.resourceNeedAmount.SetColor(at == 1 ? colour::kBad : colour::kText);
        });
        makingAvailableAmountText.Set("1");
        makingCostIcon.SetSprite("coin");
        makingCostText.Set("12,000");
    }
};

}  // namespace samples
