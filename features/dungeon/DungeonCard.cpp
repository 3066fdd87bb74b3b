/*
 * Fills and runs one dungeon card in the list, and leads from it to the window for entering.
 * SetData stores the row, sets everything that depends on the dungeon and ends with ShowTime,
 * which can also be called alone to renew the remaining time. The buttons read the stored row when
 * clicked, so SetData has to come before any click. OpenDungeonEntry and AskToEnterForNothing
 * stand apart from the card and serve other dungeon windows too.
 */
#include "features/dungeon/DungeonCard.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "features/dungeon/Doors.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/text/Format.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/texts/TimeTexts.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

class UIRuneAllInfoPopup;

namespace {

// btnRuneInfo and btnCharge lie on the same spot. SetData shows the first for rune dungeons and
// the second for those with a time limit, so the layout relies on no dungeon being both.
const ui::LayoutFile layout{"UIDungeonListSlot", R"(
    size         276x452  plate
    top          0,10     imgDungeon~picture 256x150
    top          0,172    txtTitle~text.card 248x34
    top          0,208    txtRefreshTime~text.muted.centre 248x40
    topleft      16,254   row 8  txtLeftTimeTitle~text.caption 96x26  txtLeftTime~text.value 140x26
    topleft      16,282   row 8  txtChargeTimeTitle~text.caption 96x26  txtChargeTime~text.value 140x26
    top          0,256    txtLock~text.lock 248x30
    topright     16,16    btnInfo~button.sign:help @36
    bottom       0,68     btnRuneInfo~button.blue 244x42
    bottom       0,68     btnCharge~button.blue 244x42
    bottom       0,16     btnEnter~button.gold 244x44
)"};

// One bit for each day, with Sunday as bit 0: a value of 4 is Tuesday. If several bits are set the
// earliest day wins, and with none of the seven the result is empty.
const char* NameOfDay(uint32_t dayWeek) {
    static constexpr const char* kDays[] = {"Day_Sunday",   "Day_Monday", "Day_Tuesday", "Day_Wednesday",
                                            "Day_Thursday", "Day_Friday", "Day_Saturday"};
    for (int day = 0; day < 7; ++day)
        if (dayWeek >> day & 1) return kDays[day];
    return "";
}

// "Starts anew every day at 5 a.m."
std::string ResetText(const Stage_DungeonTable& row) {
    // The order matters, as the values are compared with ResetCycle from the table: 0, 1 and 2.
    // Never has no case and gives an empty text through default.
    enum Cycle { Never, Daily, Weekly };
    const int hour = row.ResetTime.Get(0);
    // Morning and afternoon have texts of their own and the hour is given on a twelve-hour clock:
    // 17 becomes 5 with the afternoon text.
    const bool isMorning = hour < 12;
    switch (row.ResetCycle) {
        case Daily:
            return GetLocaleFormatByTid(isMorning ? "CommonUI_1657" : "CommonUI_1658", hour % 12);
        case Weekly:
            return GetLocaleFormatByTid(isMorning ? "CommonUI_1659" : "CommonUI_1660",
                                        GetLocaleByTid(NameOfDay(row.ResetDay)), hour % 12);
        default:
            return {};
    }
}

}  // namespace

UIDungeonListSlot::UIDungeonListSlot() {
    ui::MarkForTutorial(txtLeftTime, {.tag = "dungeonpanel_lefttime"});
    txtRefreshTime.SetWrap(true);
    btnInfo.OnClick(ui::Sound::Press, [this] { OnClickBtn_Info(); });
    btnRuneInfo.OnClick(ui::Sound::Select, [] { UIMgr::OpenPanel<UIRuneAllInfoPopup>(); });
    // Reads the row at the click, not now: dungeon is still null while the constructor runs.
    btnEnter.OnClick(ui::Sound::Press, [this] { OpenDungeonEntry(*dungeon); });
    btnCharge.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIDungeonChargePopUp>(dungeon->TID); });
}

// Tutorials know each card by what it leads to.
void UIDungeonListSlot::MarkCard() {
    // A card can be filled again with another dungeon, so its old marks go first; otherwise a
    // tutorial could still find it under the former name. The casts give both entries one type,
    // which the braced list needs.
    for (ui::Node* part : {static_cast<ui::Node*>(this), static_cast<ui::Node*>(&btnEnter)})
        ui::ForgetTutorialMarks(*part);
    const auto mark = [this](const char* card, const char* enter) {
        ui::MarkForTutorial(*this, {.tag = card});
        ui::MarkForTutorial(btnEnter, {.tag = enter});
    };
    switch (eContentsType(dungeon->ContentsType)) {
        case eContentsType::AccessoryDungeon:
            return mark("dungeonpanel_card_acc", "dungeonpanel_enter_acc");
        case eContentsType::RuneDungeon:
            return mark("dungeonpanel_card_rune", "dungeonpanel_enter_rune");
        case eContentsType::CrestDungeon:
            return mark("dungeonpanel_card_crest", "dungeonpanel_enter_crest");
        default:
            return mark("dungeonpanel_card_time", "dungeonpanel_enter_time");
    }
}

void UIDungeonListSlot::SetData(const Stage_DungeonTable& row) {
    // Only the address is kept, so the row must outlive the card. It is set before MarkCard, which
    // reads it.
    dungeon = &row;
    MarkCard();
    const bool isRune = row.ContentsType == uint32_t(eContentsType::RuneDungeon), hasLimit = UILogic::HasTimeLimit(row);
    txtTitle.Set(GetLocaleByTid(isRune ? "ContentsMenu_51" : row.DungeonName));
    imgDungeon.SetSprite(row.DungeonImage);
    txtRefreshTime.Set(hasLimit ? ResetText(row) : "");
    btnRuneInfo.SetActive(isRune);
    for (ui::Node* part : {static_cast<ui::Node*>(&txtLeftTimeTitle), static_cast<ui::Node*>(&txtLeftTime),
                           static_cast<ui::Node*>(&txtChargeTimeTitle), static_cast<ui::Node*>(&txtChargeTime),
                           static_cast<ui::Node*>(&btnCharge)})
        part->SetActive(hasLimit);

    // Only a character level locks the card. With no opening row, or with another type of
    // condition, it stays unlocked.
    const auto* opening = GetContentsMenuOpenInfoByTid(row.SubGroupOpenSchedule.Get(0));
    isLocked = opening && opening->OpenCoditionType == eOpenConditionType::CharacterLv &&
               NetData::GetCharInfoCurrentLevel() < opening->OpenCoditionValue;
    txtLock.SetActive(isLocked);
    if (isLocked) txtLock.Set(GetLocaleFormatByTid("CommonUI_1636", opening->OpenCoditionValue));

    using Dot = eReddotContentsType;
    // The first three kinds have a badge for the whole kind; the others share one badge type and
    // are told apart by their DungeonGroup.
    switch (eContentsType(row.ContentsType)) {
        case eContentsType::AccessoryDungeon:
            UIMgr::CreateReddotObject(&btnEnter, {Dot::AccessoryDungeon});
            break;
        case eContentsType::RuneDungeon:
            UIMgr::CreateReddotObject(&btnEnter, {Dot::RuneDungeon});
            break;
        case eContentsType::CrestDungeon:
            UIMgr::CreateReddotObject(&btnEnter, {Dot::CrestDungeon});
            break;
        default:
            UIMgr::CreateReddotObject(&btnEnter, {Dot::TimeDungeon}, {row.DungeonGroup});
    }
    // Needed for dungeons without a time limit, where ShowTime returns at once. For the others
    // ShowTime sets the button again, with the remaining time taken into account.
    btnEnter.SetInteractable(!isLocked);
    ShowTime();
}

void UIDungeonListSlot::ShowTime() {
    // Allows a call before SetData, when there is no row yet.
    if (!dungeon || !UILogic::HasTimeLimit(*dungeon)) return;
    const UILogic::DungeonTimeLeft left = UILogic::TimeLeftIn(dungeon->DungeonGroup);
    const auto text = [](int64_t seconds) {
        return seconds > 0 ? UILogic::SetLeftTimerTextLocale(platform::TimeSpan::FromSeconds(double(seconds)))
                           : std::string(GetLocaleByTid("CommonUI_0685"));
    };
    txtLeftTime.Set(text(left.free));
    txtChargeTime.Set(text(left.charged));
    // Either sort of time is enough to enter: with no free time and 600 seconds charged the button
    // works.
    btnEnter.SetInteractable(!isLocked && left.Total() > 0);
    // An entry of 0 in the list of charge items stands for no item and is passed over before the
    // count is asked for.
    const auto isOwned = [](uint32_t item) { return item && NetData::GetStackableItemCount(item) > 0; };
    btnCharge.SetInteractable(!isLocked && std::ranges::any_of(dungeon->TimeChargeItemID, isOwned));
}

void UIDungeonListSlot::OnClickBtn_Info() const {
    const auto help = [](const char* title, const char* text) {
        // OpenPanel may give no panel, hence the check before the texts are set.
        if (UIHelpPanel* panel = UIMgr::OpenPanel<UIHelpPanel>())
            panel->SetContentsText(GetLocaleByTid(title), GetLocaleByTid(text));
    };
    switch (eContentsType(dungeon->ContentsType)) {
        case eContentsType::AccessoryDungeon:
            return help("Dungeon_Help_001", "Dungeon_Help_002");
        case eContentsType::RuneDungeon:
            return help("Dungeon_Help_003", "Dungeon_Help_004");
        case eContentsType::CrestDungeon:
            return help("Dungeon_Help_005", "Dungeon_Help_006");
        default:
            // A dungeon of another kind without a time limit has no help, and the click does
            // nothing.
            if (UILogic::HasTimeLimit(*dungeon)) UIMgr::OpenPanel<UIDungeonInfoPopUp>(dungeon->TID, 0u);
    }
}

// Accessory, rune and crest dungeons open at the given step; the entry window for dungeons with a
// time limit takes none, so step is ignored there. Other dungeons open nothing.
void OpenDungeonEntry(const Stage_DungeonTable& dungeon, uint32_t step) {
    const char* button = "";
    switch (eContentsType(dungeon.ContentsType)) {
        case eContentsType::AccessoryDungeon:
            UIMgr::OpenPanel<UIDungeonAccessoryDungeonPopup>(dungeon.TID, step);
            button = "DungeonPanel_Btn_EnterBtnAcc";
            break;
        case eContentsType::RuneDungeon:
            UIMgr::OpenPanel<UIDungeonRuneDungeonPopup>(dungeon.TID, step);
            button = "DungeonPanel_Btn_EnterBtnRune";
            break;
        case eContentsType::CrestDungeon:
            // Crest dungeons use the window of the rune dungeons, which tells the two apart by
            // ContentsType.
            UIMgr::OpenPanel<UIDungeonRuneDungeonPopup>(dungeon.TID, step);
            button = "DungeonPanel_Btn_EnterBtnCrest";
            break;
        default:
            if (UILogic::HasTimeLimit(dungeon)) UIMgr::OpenPanel<UIDungeonEntryPopUp>(dungeon.TID);
            // Returns rather than breaks, so the tutorial gets no report with an empty button
            // name.
            return;
    }
    ports::CallTutorialInputData(ports::kTutorialButton, button);
}

// The count is fixed text, so callers must have found out beforehand that no reward is left. What
// to do on consent goes along with the popup.
void AskToEnterForNothing(platform::Bound<void()> enter) {
    UIPopUp::SetPopup(platform::Format("{0}: <color=red>0/0</color>\n{1}", GetLocaleByTid("CommonUI_0652"),
                                       GetLocaleByTid("CommonUI_0663")),
                      PopUpBtnStyle::YESNO, std::move(enter));
}
