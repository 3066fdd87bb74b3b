/*
 * Runs the lobby's character selection: the account's characters become an array of slots, and one
 * index into it decides what the details, the buttons and the scene show. RefreshCharacterSlot
 * rebuilds the array and resets the index, on opening and on the refresh event, and Refresh then
 * draws the panel from those two. A click on a row moves the index, is refused or leads to
 * character creation. The buttons enter the world, or ask first and then send a deletion or its
 * cancellation. A repeating timer redraws the rows and notices a deletion whose time has run out.
 */
#include "login/characters/UICharacterSelectPanel.h"

#include "client/model/session/NetClientData.h"
#include "client/receive/LoginEvents.h"
#include "client/requests/Lobby.h"
#include "client/time/IdleKick.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "login/Doors.h"
#include "login/characters/Leaving.h"
#include "login/flow/Asked.h"
#include "login/scene/LobbyScene.h"
#include "rules/texts/TimeTexts.h"
#include "rules/time/Expiry.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"
#include "ui/popup/UIPopUp.h"

using GameCoreGroupLowData::ConfigNumber;
using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UICharacterSelectPanel> factory;

// createButton, loginButton and characterSlotPlus share one place at the bottom. That works
// because Refresh ties them to different states of the chosen slot, so they don't show together.
static ui::LayoutFile layout{"UICharacterSelectPanel", R"(
    size      0x0    sides
    centre    0,-20  characterDragBox~none 540x500
    topleft   32,24  exitIcon
    left      32,0   charSlots~none
    right     32,0   characterInfo~none
    bottom    0,40   createButton loginButton 320x58
    bottom    0,40   characterSlotPlus
)"};
static ui::LayoutFile lockedLayout{"UICharacterSelectPanel.characterSlotPlus", R"(
    size    420x68  plate
    top     0,10    characterSlotPlusTitleText~banner.text 400x24
    bottom  0,10    characterSlotPlusDetailText~text.muted.centre 400x20
)"};

static ui::LayoutFile slotsLayout{"UICharacterSelectPanel.charSlots", R"(
    size      328x400
    topleft   0,0    settingCharText~heading 240x34
    topright  14,5   settingCharNumText~text.value
    topleft   0,46   slotGrid~none 328x354
)"};

// Each line of details is laid out twice at the same height: an unnamed formrow 320 wide, then the
// caption and the value, which start 8 further in. The lines are 36 apart, 34 for the row and 2
// between, so a new one would follow at 298 and run into deleteLocaleText at 306.
static ui::LayoutFile infoLayout{"UICharacterSelectPanel.characterInfo", R"(
    size         320x400
    topleft      0,0     infoClassIcon@60
    topleft      76,2    nickName~text.hero 244x34
    topleft      76,38   levelNumText~badge
    topleft      0,82    row 0  -~formrow 320x34
    topleft      0,82    row 8  classText~text.caption 112x34  classNameText~text.value 200x34
    topleft      0,118   row 0  -~formrow 320x34
    topleft      0,118   row 8  guildText~text.caption 112x34  guildNameText~text.value 200x34
    topleft      0,154   row 0  -~formrow 320x34
    topleft      0,154   row 8  tendencyText~text.caption 112x34  tendencyNameText~text.value 200x34
    topleft      0,190   row 0  -~formrow 320x34
    topleft      0,190   row 8  recentlyPlaceText~text.caption 112x34  recentlyPlaceDetailText~text.value 200x34
    topleft      0,226   row 0  -~formrow 320x34
    topleft      0,226   row 8  createDayText~text.caption 112x34  createDayDetailText~text.value 200x34
    topleft      0,262   row 0  -~formrow 320x34
    topleft      0,262   row 8  recentlyLoginText~text.caption 112x34  recentlyLoginDetailText~text.value 200x34
    topleft      0,306   deleteLocaleText~text.lock 320x24
    bottomright  0,0     deleteBtn~button.small 120x36
)"};

// Stage 0 has a text of its own and isn't looked up. An id that the table lacks gives a text with
// its number, so the gap can be seen and the null row isn't read.
static std::string PlaceText(uint32_t stageTid) {
    if (stageTid == 0) return std::string(GetLocaleByTid("DifficultyLevel_100"));
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    return stage ? std::string(GetLocaleByTid(stage->Name))
                 : platform::Format("StageTable Error : StageTid : {0}", stageTid);
}

uint32_t UICharacterSelectPanel::PCDeleteConditionLevel() { return ConfigNumber(config::CharacterDeleteLevel); }

UICharacterSelectPanel::UICharacterSelectPanel() : UIBasePanel({.form = Form::Hud}) {
    exitIcon.SetRole(Role::Secondary);
    loginButton.SetRole(Role::Primary);
    createButton.SetRole(Role::Primary);
    deleteBtn.SetRole(Role::Secondary);
}

void UICharacterSelectPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    exitIcon.OnClick(ui::Sound::Close, ReturnToTitle);
    createButton.OnClick(ui::Sound::Press, [this] { CreateButton(); });
    loginButton.OnClick(ui::Sound::Press, [this] { AccessOrRestore(); });
    deleteBtn.OnClick(ui::Sound::Close, [this] { DeleteBtn(); });
    characterDragBox.deleAction = LobbyScene::TurnChosen;
    characterDragBox.zoomAction = LobbyScene::Zoom;
    // The event can carry a character's id, as in CountDown, but this handler takes none: it
    // builds the whole list again.
    Listen(events::CharacterSelectPanelRefresh, [this] { RefreshCharacterSlot(); });
    // Serves both the remaining times in the rows and the check for a deletion that has run out.
    Every(1, "CountDown", [this] { CountDown(); });
}

void UICharacterSelectPanel::LateInit() {
    ports::StartObserving();
    if (FadeInOut* curtain = UIMgr::OpenPanel<FadeInOut>()) curtain->StartFadeOut(0.33f, platform::Ease::InOutQuint);
    RefreshCharacterSlot();
}

void UICharacterSelectPanel::RefreshCharacterSlot() {
    std::vector<CharSelectionInfo> characters;
    for (const CharSelectionInfo* character : NetData::GetCharacterInfos()) characters.push_back(*character);
    slots = ArrangeSlots(std::move(characters), int(NetData::GetUserSlotInfo().CharSlotCount),
                         ConfigNumber(config::CharacterSlotMax), NetData::GetLimitCharCreate());
    // After the rebuild the old index could mean another slot or lie past the end. ShowModels
    // reads the slots, so it has to come after they are arranged.
    currentSelectSlotIndex = 0;
    ShowModels();
    RefreshLater();
}

// A character whose class isn't in the table gives an empty LobbyPerson instead of being left out,
// so the people still match the filled slots in number and order. WeaponScale is in hundredths:
// 150 becomes 1.5.
static LobbyPerson LookOf(const razevazurov_urediv::CharSelectionInfo& character) {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.CharacterTid);
    if (!row) return {};
    return {std::string(row->Prefabs), character.WeaponTid, float(row->WeaponScale) * 0.01f, character.PolymorphTid,
            character.PolymorphStarGrade};
}

// Passes the characters in slot order and skips the slots without one. CurrentSelectSlotView later
// hands the scene an index of a slot, which fits this list only while the filled slots stand
// before the others.
void UICharacterSelectPanel::ShowModels() {
    LobbyScene* scene = LobbyScene::Find();
    if (!scene) return;
    std::vector<LobbyPerson> people;
    for (const CharacterSlot& slot : slots)
        if (HasCharacter(slot.state)) people.push_back(LookOf(*slot.character.info));
    scene->Show(std::move(people));
}

// The cast turns a negative index into a huge one, so a single comparison catches both ends. The
// empty static slot lets callers take a reference even when there are no slots yet. Otherwise the
// reference points into the array and ends with the next rebuild.
const CharacterSlot& UICharacterSelectPanel::Selected() const {
    static const CharacterSlot kNone;
    return size_t(currentSelectSlotIndex) < slots.size() ? slots[size_t(currentSelectSlotIndex)] : kNone;
}

void UICharacterSelectPanel::Refresh() {
    const CharacterSlot& selected = Selected();
    const bool isCharacter = HasCharacter(selected.state);
    characterInfo.SetActive(isCharacter);
    loginButton.SetActive(isCharacter);
    // One button serves two purposes. AccessOrRestore decides by the same state, so the text and
    // the action have to change together.
    loginButton.SetKey(selected.state == CharSlotState::DELETING ? "PCCreationUI_0012" : "PCCreationUI_0011");
    deleteBtn.SetActive(selected.state == CharSlotState::SETTING);
    // A click on an OPEN row goes straight to creation without moving the index, so this button
    // appears only when index 0, set by a rebuild, falls on an OPEN slot.
    createButton.SetActive(selected.state == CharSlotState::OPEN);
    characterSlotPlus.SetActive(selected.state == CharSlotState::LOCK);
    if (isCharacter) SetCharacterDetailInfo(selected);

    // Counts the characters against all slots in the array, whatever their state: two characters
    // among five slots give 2/5.
    const auto filled = std::ranges::count_if(slots, HasCharacter, &CharacterSlot::state);
    settingCharNumText.Set(platform::Format("{0}/{1}", filled, slots.size()));
    // The rows are given an index and not a slot, so filling a row reads the array as it is at
    // that moment.
    slotGrid.Fill(int(slots.size()), [this](int index, UICharacterListSlot& row) {
        row.SetSlot(slots[size_t(index)], index == currentSelectSlotIndex);
        row.btn.OnClick(ui::Sound::Select, [this, index] { CurrentSelectSlotView(index); });
    });
}

// The slot has to hold a character; Refresh checks that before the call. A class that the table
// lacks leaves the icon and the class name empty, while the rest is still filled in.
void UICharacterSelectPanel::SetCharacterDetailInfo(const CharacterSlot& slot) {
    const auto& character = slot.character;
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character->CharacterTid);
    infoClassIcon.SetSprite(row ? row->ClassIcon1 : std::string_view());
    nickName.SetPlain(character->NickName);
    levelNumText.Set(platform::Format("Lv. {0}", GameCoreGroupLowData::GetLevelByTotalExp(character->Exp)));
    classNameText.Set(row ? GetLocaleByTid(row->ClassName) : std::string_view());
    if (std::string_view(character->GuildName).empty())
        guildNameText.SetKey("CommonUI_0584");
    else
        guildNameText.SetPlain(character->GuildName);
    createDayDetailText.Set(TimeHelper::GetStringTimeDate(ServerTime::ToDatatime(character->CreateDT)));
    // Both times are in milliseconds and the text wants seconds. The division drops the rest:
    // 90,500 ms become 90 seconds.
    const int64_t away = (ServerTime::NowMilliseconds() - character->LastConnDT) / 1000;
    recentlyLoginDetailText.Set(
        GetLocaleFormatByTid("PCCreationUI_0033", StringHelper::GetLastTimeStringBySecondes(away)));
    const TendencyTable* tendency = GameCoreGroupLowData::GetTendencyByCurTendencyPoint(character->Tendency);
    tendencyNameText.Set(tendency ? GetLocaleByTid(tendency->TendencyName) : std::string_view());
    recentlyPlaceDetailText.Set(PlaceText(character->LastStageId));
    deleteLocaleText.SetActive(slot.state == CharSlotState::DELETING);
}

// CREATLOCK and OPEN are dealt with before the index changes, so the earlier choice stays.
// Characters and locked slots can be chosen, and a second click on the same one does nothing.
void UICharacterSelectPanel::CurrentSelectSlotView(int index) {
    const CharSlotState state = slots[size_t(index)].state;
    if (state == CharSlotState::CREATLOCK) return UIMgr::Refuse("PCCreationUI_0030");
    if (state == CharSlotState::OPEN) return CreateButton();
    if (index == currentSelectSlotIndex) return;
    currentSelectSlotIndex = index;
    // A slot without a character has no model in the scene, so -1 goes there instead of its index.
    if (LobbyScene* scene = LobbyScene::Find()) scene->Choose(HasCharacter(state) ? index : -1);
    RefreshLater();
}

// Characters that are gone leave the list, and the player signs in again for a fresh one.
void UICharacterSelectPanel::CountDown() {
    for (const CharacterSlot& slot : slots)
        if (slot.state == CharSlotState::DELETING && ServerTime::IsExpired(slot.character->DeleteDT)) {
            // The listener of this event rebuilds the very array that the loop walks through, so
            // the loop must not go on afterwards and the slot must not be used again; hence the
            // return below.
            EventListner::TriggerEvent(events::CharacterSelectPanelRefresh, slot.character->Cuid);
            UIPopUp::SetPopup(GetLocaleByTid("PCCreationUI_0031"), PopUpBtnStyle::OK, {this, ReturnToTitle});
            return;
        }
    // Reached only when no deletion has run out. Filling the rows again brings their remaining
    // times up to date.
    slotGrid.Refresh();
}

void UICharacterSelectPanel::CreateButton() {
    UIMgr::OpenPanel<UICharacterCreatePanel>();
    Close();
}

// The answer's handler refreshes the list.
template <class Answer>
static Routine Await(Sent<Answer> sent) {
    // The request is taken by value and so lives in the coroutine itself. A reference would point
    // to an object that is gone once the click's callback has returned.
    co_await NetworkLogic::Asked(std::move(sent));
}

void UICharacterSelectPanel::DeleteBtn() {
    // A copy, so what follows doesn't depend on the slot staying where it is.
    const CharSelectionInfo character = Selected().character;
    // The required level itself is enough: if it is 30, level 29 gets the message and level 30 the
    // question.
    if (GameCoreGroupLowData::GetLevelByTotalExp(character->Exp) < PCDeleteConditionLevel()) {
        UIPopUp::SetPopup(GetLocaleFormatByTid("CommonUI_1021", PCDeleteConditionLevel()), PopUpBtnStyle::OK);
        return;
    }
    // The id is captured when the question is asked. If the list is rebuilt while the popup is
    // open, the answer still concerns the character that was asked about.
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1022"), PopUpBtnStyle::YESNO,
                      {this, [this, cuid = character->Cuid] { Run(Await(MClient::ReqDelCharacter(cuid))); }});
}

// Needs a slot with a character, since the id is read before the state is looked at; Refresh shows
// the button only for such a slot.
void UICharacterSelectPanel::AccessOrRestore() {
    const CharacterSlot& selected = Selected();
    const uint64_t cuid = selected.character->Cuid;
    if (selected.state == CharSlotState::SETTING) {
        // Kept outside the panel, and written before the way into the world begins.
        NetClientData::selectSlotIndex = currentSelectSlotIndex;
        return EnterWorldWith(cuid);
    }
    UIPopUp::SetPopup(GetLocaleByTid("PCCreationUI_0014"), PopUpBtnStyle::YESNO,
                      {this, [this, cuid] { Run(Await(MClient::ReqDelCharacterCancel(cuid))); }});
}
