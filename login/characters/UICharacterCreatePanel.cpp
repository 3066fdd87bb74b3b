/*
 * Lets the player pick a class and spread its stat points, then asks for a name and requests the
 * character. Choosing a class or a distribution sets the points anew, a click on a stat moves one
 * of them, and Refresh draws everything from chosenClass and points. The decision button opens the
 * name panel, whose okAction starts CreateCharacter. The new character's id arrives separately,
 * through the Bind at the end, which takes the player into the world.
 */
#include "login/characters/UICharacterCreatePanel.h"

#include <algorithm>

#include "client/model/character/Characters.h"
#include "client/receive/Ports.h"
#include "client/requests/Lobby.h"
#include "client/time/IdleKick.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "login/Doors.h"
#include "login/characters/Leaving.h"
#include "login/characters/UINickNameSetPanel.h"
#include "login/flow/Asked.h"
#include "login/scene/LobbyScene.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UICharacterCreatePanel> factory;

static ui::LayoutFile layout{"UICharacterCreatePanel", R"(
    size      0x0    sides
    centre    0,-20  characterDragBox~none 540x500
    topleft   32,24  backBtn
    left      32,0   classes~none
    right     32,0   classInfo~none
    bottom    0,40   decisionButton 320x58
)"};
static ui::LayoutFile classesLayout{"UICharacterCreatePanel.classes", R"(
    size      328x484
    topleft   0,0    classSelectLocaleText~heading 316x34
    topleft   0,46   classSelectSlotList~none 328x438
)"};
static ui::LayoutFile infoLayout{"UICharacterCreatePanel.classInfo", R"(
    size      320x484
    topleft   0,0     classHead
    topleft   0,76    classDetailText~text.paragraph 320x68
    topleft   0,150   laterClasses
    topleft   0,222   distribution~tabs.small 320x38
    topleft   0,272   row 8  remainPointLocaleText~text.caption remainStatPointText~text.amount
    topleft   0,308   column 4  statButtons
)"};
static ui::LayoutFile headLayout{"UICharacterCreatePanel.classHead", R"(
    size     320x64
    topleft  0,0    classEmblem@60
    topleft  76,2   classNameText~text.hero 160x34
    topright 0,4    changeClassInfoButton~button.small 76x34
    topleft  76,36  classTitleText~text.caption 244x22
)"};
static ui::LayoutFile laterClassesLayout{"UICharacterCreatePanel.laterClasses", R"(
    size     320x60
    topleft  0,2     classLocaleText~text.caption 112x24
    topleft  112,0   row 10  classAEmblem@26 classANameText~text.value 170x26
    topleft  112,32  row 10  classBEmblem@26 classBNameText~text.value 170x26
)"};

UICharacterCreatePanel::UICharacterCreatePanel() : UIBasePanel({.form = Form::Hud}) {
    backBtn.SetRole(Role::Secondary);
    decisionButton.SetRole(Role::Primary);
}

void UICharacterCreatePanel::AwakeInit() {
    using enum projectvosk_enum::eClassType;
    // This is the order of the list on screen, and chosenClass counts in it. A class without a row
    // or without CreateOpen is left out, so the later ones move up.
    for (auto type : {ClassType_ElvenLord, ClassType_HumanRogue, ClassType_HumanKnight, ClassType_ElvenWizard})
        if (const CharacterTable* row = GameCoreGroupLowData::GetCharacterByClassType(type); row && row->CreateOpen)
            openClasses.push_back(row);

    // With characters to go back to, Close opens their list instead of leaving for the title, so
    // the button gets another text.
    if (!NetData::GetCharacterInfos().empty()) backBtn.SetKey("PCCreationUI_0015");
    backBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    characterDragBox.deleAction = LobbyScene::TurnChosen;
    characterDragBox.zoomAction = LobbyScene::Zoom;
    decisionButton.OnClick(ui::Sound::Press, [this] { SendCreateInfo(); });
    // The row is looked up at the click, not here, because the chosen class changes while the
    // panel is open. Tab 0 belongs to the class itself, 1 and 2 to its two later classes.
    const auto openSkills = [this](int tab) {
        if (const CharacterTable* row = Chosen()) UIMgr::OpenPanel<UISkillInfoPanel>(tab, row->ClassType);
    };
    changeClassInfoButton.OnClick(ui::Sound::Press, [openSkills] { openSkills(0); });
    for (auto [emblem, tab] : {std::pair(&classAEmblem, 1), std::pair(&classBEmblem, 2)})
        emblem->Listen(ui::PointerAct::Click, [openSkills, tab = tab](const ui::PointerEvent&) {
            ui::PlaySound(ui::Sound::Press);
            openSkills(tab);
        });
    distribution.SetSound(ui::Sound::Press);
    // The first tab is the recommended distribution, the second the player's own.
    distribution.SetKeys({"PCCreationUI_0018", "PCCreationUI_0019"}, [this](int own) { SetDistribution(own == 1); });
    for (int stat = 0; stat < StatPoints::kStats; ++stat) {
        statButtons[stat].plusBtn.OnClick([this, stat] { Spend(stat, true); });
        statButtons[stat].minusBtn.OnClick([this, stat] { Spend(stat, false); });
    }
}

// The first of the two that a class calls with.
static uint32_t VoiceOf(uint32_t classType) {
    using enum projectvosk_enum::eClassType;
    switch (projectvosk_enum::eClassType(classType)) {
        case ClassType_ElvenLord:
            return 51001;
        case ClassType_HumanKnight:
            return 51011;
        case ClassType_HumanRogue:
            return 51021;
        case ClassType_ElvenWizard:
            return 51031;
        default:
            return 0;
    }
}

void UICharacterCreatePanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    ports::StartObserving();
    // Enabling the panel chooses the same class again, which puts its character back into the
    // scene and resets the points to the recommended ones.
    SetClassType(chosenClass);
}

// What was spent by hand on another class is forgotten.
void UICharacterCreatePanel::SetClassType(int index) {
    chosenClass = index;
    if (LobbyScene* scene = LobbyScene::Find(); scene && Chosen()) {
        const CharacterTable& row = *Chosen();
        // WeaponScale is in hundredths: 150 shows the weapon at 1.5 times its size.
        scene->Show({{std::string(row.CreateCharPrefabs), row.Weapon, float(row.WeaponScale) * 0.01f}});
        const uint32_t voice = VoiceOf(row.ClassType);
        // The second voice is the number after the first, such as 51011 and 51012. A class without
        // a voice passes 0 twice; adding one to it would ask for voice 1.
        scene->Introduce(voice, voice ? voice + 1 : 0);
    }
    // Only the tab is moved here; the points are set by the call that follows, which also has to
    // run when this tab was selected already.
    distribution.SelectSilent(0);
    SetDistribution(false);
}

void UICharacterCreatePanel::SetDistribution(bool isOwn) {
    isOwnSetting = isOwn;
    // Both start from the class's row, so switching to and fro drops what was spent by hand.
    // Without a chosen class the old points stay.
    if (const CharacterTable* row = Chosen()) points = isOwn ? StatPoints::Own(*row) : StatPoints::Recommended(*row);
    RefreshLater();
}

void UICharacterCreatePanel::Spend(int stat, bool isPlus) {
    // A point that StatPoints refuses, at a limit or with none left, makes no sound and no flash.
    if (isPlus ? !points.Plus(stat) : !points.Minus(stat)) return;
    ui::PlaySound(isPlus ? ui::Sound::Up : ui::Sound::Down);
    statButtons[stat].Flash();
    RefreshLater();
}

void UICharacterCreatePanel::Refresh() {
    classSelectSlotList.Fill(int(openClasses.size()), [this](int index, UIClassSelectSlot& slot) {
        slot.InitSlot(*openClasses[size_t(index)], index == chosenClass);
        // The index is captured for the click, as the slot itself doesn't know which class it
        // shows.
        slot.btn.OnClick(ui::Sound::Tab, [this, index] { SetClassType(index); });
    });
    if (const CharacterTable* row = Chosen()) SetClassInfo(*row);
    remainStatPointText.Set(platform::Format("{0}", points.left));
    // The other colour reminds the player of points to spend, which matters only in the own
    // distribution.
    remainStatPointText.OnColorChanger(isOwnSetting && points.left > 0 ? 2 : 0);
    for (int stat = 0; stat < StatPoints::kStats; ++stat) statButtons[stat].Show(points, stat, isOwnSetting);
    decisionButton.ExternalEvent_SetOnOff(points.left == 0);
}

void UICharacterCreatePanel::SetClassInfo(const CharacterTable& row) {
    classEmblem.SetSprite(row.ClassIcon1);
    classNameText.Set(GetLocaleByTid(row.ClassName));
    classTitleText.Set(GetLocaleByTid(row.ClassTitle));
    classDetailText.Set(GetLocaleByTid(row.ClassDes));

    // The group's classes of grade 2 are the ones this class can lead to. Sorting by TID fixes
    // which of them is A and which is B, whatever order the lookup returns.
    std::vector<const CharacterTable*> later;
    for (const CharacterTable* other : GameCoreGroupLowData::GetCharacterByClassGroup(row.ClassGroup))
        if (other->ClassGrade == 2) later.push_back(other);
    std::ranges::sort(later, {}, &CharacterTable::TID);
    // Brings the list to exactly two: further classes are cut off, and missing ones become null,
    // which show answers by hiding the icon and the name. Without this, later[1] could lie past
    // the end.
    later.resize(2);
    auto show = [](ui::Icon& icon, ui::Text& name, const CharacterTable* other) {
        icon.SetActive(other);
        name.SetActive(other);
        if (!other) return;
        icon.SetSprite(other->ClassIcon2);
        name.Set(GetLocaleByTid(other->ClassName));
    };
    show(classAEmblem, classANameText, later[0]);
    show(classBEmblem, classBNameText, later[1]);
}

void UICharacterCreatePanel::SendCreateInfo() {
    // The points are tested here as well as in Refresh, so a press with points left gets a message
    // instead of the name panel.
    if (points.left) return UIMgr::Refuse("CommonUI_1020");
    if (UINickNameSetPanel* panel = UIMgr::OpenPanel<UINickNameSetPanel>())
        panel->okAction = [panel = platform::Ref<UICharacterCreatePanel>(this)](const std::string& name) {
            if (panel) panel->Run(panel->CreateCharacter(name));
        };
}

// The name is taken by value because the coroutine can outlast the string that okAction was given.
Routine UICharacterCreatePanel::CreateCharacter(std::string name) {
    if (!Chosen()) co_return;
    // Only the points on top of the class's own are sent, not the totals. DEX goes before INT
    // here, unlike in the Stat enum, so the values can't be passed in a loop over it.
    co_await NetworkLogic::Asked(MClient::OnReqCreateCharacter(
        Chosen()->TID, name, uint32_t(points.Extra(StatPoints::STR)), uint32_t(points.Extra(StatPoints::DEX)),
        uint32_t(points.Extra(StatPoints::INT)), uint32_t(points.Extra(StatPoints::CON))));
}

void UICharacterCreatePanel::Close(float delayTime) {
    // Without characters there is no list to show. ReturnToTitle destroys all panels, this one
    // included, so the base Close isn't called.
    if (NetData::GetCharacterInfos().empty()) return ReturnToTitle();
    UIMgr::OpenPanel<UICharacterSelectPanel>();
    UIBasePanel::Close(delayTime);
}

// Only the name panel is closed here. The creation panel stays behind the darkening screen, and a
// failed login closes it.
static platform::Bind created{ports::StartWithNewCharacter, [](uint64_t cuid) {
                                  UIMgr::Close<UINickNameSetPanel>();
                                  EnterWorldWith(cuid);
                              }};
