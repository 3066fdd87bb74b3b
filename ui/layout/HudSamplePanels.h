/*
 * A sample heads-up display with made-up contents, and the two layout files that place it. The
 * strings given to the members are the names that the layout lines use, so renaming one means
 * changing both. The layouts are objects that enter themselves in the list of files when they are
 * constructed; PlaceByFile then finds them by the class names samples::Hud and
 * samples::HudCharacter.
 */
#pragma once
#include "ui/layout/LayoutFile.h"
#include "ui/layout/SampleThings.h"

namespace samples {

// One row of the quest list. The list makes its rows itself, so the type needs no constructor with
// a parent, unlike HudCharacter.
struct QuestLine : View {
    Text titleText{this, "titleText"}, infoText{this, "infoText"};
};
struct ChatLine : View {
    Text message{this, "message"};
};
struct HudCharacter : View {
    using View::View;
    Icon classIcon{this, "classIcon"};
    Gauge hpBar{this, "hpBar"}, mpBar{this, "mpBar"};
    Text hpText{this, "hpText"}, levelText{this, "levelText"};
    Icon atkIcon{this, "atkIcon"}, defIcon{this, "defIcon"};
    Text atkText{this, "atkText"}, defText{this, "defText"}, battlePointNumText{this, "battlePointNumText"};
};
struct Hud : View {
    HudCharacter charInfo{this, "charInfo"};
    Button buffIconBtn{this, "buffIconBtn"}, tendencyInfoBtn{this, "tendencyInfoBtn"};
    Gauge expGage{this, "expGage"};
    // Must be declared before questList, which takes it as its parent on construction. The same
    // holds for objHUDChat and menuIList.
    Group HudQuestGroup{this, "HudQuestGroup"};
    List<QuestLine> questList{HudQuestGroup, "questList"};
    Text moneyText{this, "moneyText"}, diaText{this, "diaText"};
    Button invenIcon{this, "invenIcon"}, menuListBtn{this, "menuListBtn"}, shopIcon{this, "shopIcon"};
    Button limitedGoodsIconBtn{this, "limitedGoodsIconBtn"};
    Group objHUDChat{this, "objHUDChat"};
    List<ChatLine> scrollHudChat{objHUDChat, "scrollHudChat"};
    Button attackBtn{this, "attackBtn"}, scanBtn{this, "scanBtn"}, autoModeBtn{this, "autoModeBtn"};
    Many<Item, 5> middleQuickSlots{this, "middleQuickSlots"};
    Picture minimap{this, "minimap"};
    Group menuIList{this, "menuIList"};
    Button skillBtn{menuIList, "skillBtn", "Skills"}, petBtn{menuIList, "petBtn", "Pets"};
    Button questBtn{menuIList, "questBtn", "Quests"}, guildBtn{menuIList, "guildBtn", "Guild"};
    Button mailBtn{menuIList, "mailBtn", "Mail"}, settingBtn{menuIList, "settingBtn", "Settings"};

    Hud() {
        charInfo.classIcon.SetSprite("sword");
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
        // The count must not exceed the number of titles, as `at` is used as an index without a
        // check.
        questList.Fill(3, [](int at, QuestLine& line) {
            static const char* kTitles[] = {"The Lantern Road", "Wolves at the Gate", "Daily: Iron for Brannoch"};
            line.titleText.Set(kTitles[at]);
            line.infoText.Set("Speak with Elder Rowan");
        });
        scrollHudChat.Fill(3, [](int, ChatLine& line) {
            line.message.Set("<color=#6fb4e8>[Guild] Isolde:</color> Raid starts at nine");
        });
        // Fills four of the five slots and leaves the last as it was made. The third and fourth
        // also show a count.
        for (int at = 0; at < 4; ++at) middleQuickSlots[at].Set(Thing(at * 2, at > 1 ? "96" : ""));
    }
};
// A line gives the anchor, the inset from it, and the members with their sizes. `@32` after a row
// sizes its members, `@100` on a name just that one, and a 0 as in 240x0 leaves the height open.
// The numbers depend on each other: the minimap starts at 10 and is 132 high, so it ends at 142,
// and menuIList starts at 152. It also reaches 12 + 176 = 188 from the right, so the rows beside
// it start at 200.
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
// Places the inside of charInfo, whose own place comes from the layout above. In the column hpBar
// starts at 8 and is 18 high, so with the gap of 5 mpBar starts at 31. hpText lies on hpBar on
// purpose: the bar runs from 86 to 332, and the text starts at 160.
inline const LayoutFile hudCharacterLayout{"samples::HudCharacter", R"(
    size          350x86  hud.plate
    left          8,0     classIcon@68
    bottom-left   58,6    levelText
    top-left      86,8    column 5  hpBar 246x18 mpBar 246x13
    top-left      160,3   hpText
    bottom-left   86,8    row 4   atkIcon@16 atkText defIcon@16 defText
    bottom-right  14,8    battlePointNumText
)"};

}  // namespace samples
