/*
 * Lets the player try out trait points in the trees of a preset and sends them off when asked to.
 * Trial points are kept in changes as differences to the saved ones; BuildTree and Change add the
 * two up into levels, from which the slots and texts are drawn. Save, Reset and SwitchPreset run
 * under the one name "Ask", so a second request can't start while one is on its way. Switching the
 * preset, changing the tab and closing in the game go through AddPointCheck, which has unsaved
 * points dropped before it lets the step happen.
 */
#include "features/traits/CharacteristicPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Growth.h"
#include "client/requests/Ports.h"
#include "features/traits/TraitStamp.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "platform/text/Format.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::ePresetType;
using namespace projectvosk_messages;

namespace {

PanelFactory<CharacteristicPanel> factory;
const ui::LayoutFile counters{"CharacteristicPanel.points", R"(
    size          0x28
    left          0,0     row 8   useTitle~text.caption useText~text.value
    centre        0,0     row 8   leftTitle~text.caption leftText~text.value
    right         0,0     row 8   extraTitle~text.caption extraText~text.value
)"};

// Null when the character has no row. LateInit and Refresh turn back in that case, because the
// helpers below use the row without a test.
const CharacterTable* OwnClass() { return GetCharacterByTid(NetData::GetCharInfoCharacterTid()); }
Rows<CharacterTable> Classes() { return GetCharacterByClassGroup(OwnClass()->ClassGroup); }
// Every class of a lower grade is open, but of the own grade only the own class. For a character
// of grade 2 the rows of grade 1 are open, while its sibling of grade 2 and a row of grade 3 are
// not.
bool IsOpen(const CharacterTable& row) {
    const CharacterTable& own = *OwnClass();
    return row.ClassGrade < own.ClassGrade || (row.ClassGrade == own.ClassGrade && row.TID == own.TID);
}

// What a class sees of its tree with the weapon that it wears.
std::vector<std::vector<const Skill_TraitTable*>> TreeOf(uint32_t classType) {
    // The class type serves as a bit here: TraitBranch can name several classes, and a trait
    // belongs to the tree if the own bit is among them.
    const uint32_t own = NetData::GetMyClassType();
    const bool isArmed = NetData::IsClassMatchWeaponKind();
    const auto weapon =
        NetData::GetPresetItem(NetData::GetPresetIndex(), NetData::eEquipSlotType::EquipSlotType_Weapon);
    // With an empty weapon slot the kind is ~0u rather than 0, because 0 in a trait's list means
    // that every weapon will do.
    const uint32_t kind = weapon ? weapon->GetItemKind() : ~0u;

    std::vector<std::vector<const Skill_TraitTable*>> tree;
    std::vector<uint32_t> placed;  // of the traits that differ by class and weapon
    // A trait without a branch is shown to everyone, and one of another class to nobody. If the
    // weapon doesn't suit the class, the first trait of each share group stands for its group: of
    // two with key 5 the second is left out. Otherwise the trait's list has to name the weapon's
    // kind or hold a 0.
    const auto isShown = [&](const Skill_TraitTable& trait) {
        if (!trait.TraitBranch) return true;
        if (!(trait.TraitBranch & own)) return false;
        if (!isArmed) return std::ranges::find(placed, trait.TraitShareGroupKey) == placed.end();
        return std::ranges::any_of(trait.TraitdBranchWeaponUI, [&](uint32_t one) { return !one || one == kind; });
    };
    for (const auto& line : GetSkillTraitLowDataDic(OwnClass()->ClassGroup, classType)) {
        std::vector<const Skill_TraitTable*> traits;
        for (const Skill_TraitTable* trait : line) {
            if (!isShown(*trait)) continue;
            traits.push_back(trait);
            // Key 0 means no group and isn't noted, or else the first such trait would hide the
            // later ones. The list runs on across the lines, so a group is placed once in the
            // whole tree.
            if (trait->TraitShareGroupKey) placed.push_back(trait->TraitShareGroupKey);
        }
        // Lines left without traits are dropped. BuildTree relies on this when it takes tree[0][0]
        // after testing only that the tree itself isn't empty.
        if (!traits.empty()) tree.push_back(std::move(traits));
    }
    return tree;
}

// Picks the points of one class out of the saved ones, which cover the whole preset. It walks the
// full table and not TreeOf, so points in traits that the present weapon hides are counted too.
uint32_t SpentIn(uint32_t classType, const Traits::Points& saved) {
    Traits::Points own;
    for (const auto& line : GetSkillTraitLowDataDic(OwnClass()->ClassGroup, classType))
        for (const Skill_TraitTable* trait : line)
            if (const uint32_t level = saved.Get(trait->TID)) own.Set(trait->TID, level);
    return Traits::Spent(own);
}

// Points gained, whether spent or not. FreePoints takes off what is spent.
uint32_t OwnedPoints() {
    return NetData::GetTotalExtraSkillTraitPoint() + Traits::PointsOfLevels(NetData::GetPlayerLevel());
}

}  // namespace

void CharacteristicPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    // Kept as a member because each slot is given its address. Another choice leaves the tree as
    // it is, so redrawing the cells is enough.
    select = [this](uint32_t trait) {
        Choose(trait);
        ShowSelected();
        lines.RefreshCells();
    };
    InfoButton.OnClick(ui::Sound::Select, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("TraitSkill_Help_001"), GetLocaleByTid("TraitSkill_Help_002"));
    });
    btn_plus.OnClick(ui::Sound::Up, [this] { Change(1); });
    btn_minus.OnClick(ui::Sound::Down, [this] { Change(-1); });
    ui::MarkForTutorial(btn_plus, {.button = "Characteristicpanel_Btn_Plus", .tag = "characteristicpanel_btn_plus"});
    for (ui::Text* header : {&conditionHeader, &effectHeader, &nextHeader}) header->SetRole(Role::Heading);
    Btn_Save.SetRole(Role::Primary);
    Btn_Save.OnClick([this] {
        // ShowPoints greys the button when there is nothing to save, and a click that still
        // arrives is answered with a message.
        if (!IsChanged()) {
            ui::PlaySound(ui::Sound::Lock);
            return UIMgr::Refuse("CommonUI_1277");
        }
        ui::PlaySound(ui::Sound::Press);
        if (!IsRunning("Ask")) Run(Save(), "Ask");
    });
    ui::MarkForTutorial(Btn_Save, {.button = "Characteristicpanel_Btn_Save", .tag = "characteristicpanel_btn_save"});
    ui::MarkForTutorial(pointSide, {.tag = "characteristicpanel_info"});
    Btn_AllReset.SetRole(Role::Secondary);
    Btn_AllReset.OnClick([this] {
        // Looks at the saved points alone. Points that are merely being tried out give nothing to
        // reset.
        if (!NetData::GetTotalSkillTraitPoint(preset) || !OwnedPoints()) {
            ui::PlaySound(ui::Sound::Lock);
            return UIMgr::Refuse("CommonUI_1275");
        }
        ui::PlaySound(ui::Sound::Press);
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1276"), PopUpBtnStyle::YESNO, {this, [this] {
                                                                                      // Asked only now and not before the popup, since
                                                                                      // another request may have started while it was
                                                                                      // open.
                                                                                      if (!IsRunning("Ask"))
                                                                                          Run(Reset(), "Ask");
                                                                                  }});
    });
    classTab.OnSelect([this](int tab) { SelectTab(tab); });
    // Another weapon may show other traits.
    RefreshOn(events::ChangePreset, events::LevelUp, events::CharacteristicPointUpdateByReddot);
}

void CharacteristicPanel::LateInit() {
    if (!OwnClass() || Classes().empty()) return Close();
    preset = NetData::GetSkillTraitPresetIdx();
    // The first class of the group is shown first. The test above makes sure that there is one.
    treeClass = (*Classes().begin())->ClassType;
    commonPreset.Init(ePresetType::PresetType_Trait, [this](uint32_t index) {
        AddPointCheck([this, index] {
            if (!IsRunning("Ask")) Run(SwitchPreset(index), "Ask");
        });
    });
}

void CharacteristicPanel::Refresh() {
    if (!OwnClass()) return;
    BuildTree();
}

// Runs twice when the player leaves during the game. The first call only asks about unsaved
// points; once that is settled, isLeaving is set and the second call really closes. Without the
// flag it would go round in circles. Outside the game nothing is asked.
void CharacteristicPanel::Close(float delayTime) {
    if (isLeaving || !ports::IsInGameActive()) {
        StampFreePoints(preset);
        return UIBasePanel::Close(delayTime);
    }
    AddPointCheck([this] {
        isLeaving = true;
        Close();
    });
}

void CharacteristicPanel::OnPanelDisable() {
    UIMgr::Close<SourceInfoPanel>();
    UIBasePanel::OnPanelDisable();
}

// ---- points

bool CharacteristicPanel::IsChanged() const {
    // The values have to be looked at, because a point added and taken back leaves an entry of 0
    // behind.
    return std::ranges::any_of(changes, [](const auto& change) { return change.second != 0; });
}

int CharacteristicPanel::FreePoints() const {
    // With 30 points owned, 20 saved, and changes of +3 and -1, the sum goes from 10 to 7 and then
    // to 8. It is signed, so that spending more than is owned gives a negative number and doesn't
    // wrap around.
    int sum = int(OwnedPoints()) - int(NetData::GetTotalSkillTraitPoint(preset));
    for (const auto& [trait, change] : changes) sum -= change;
    return sum;
}

// Carries out leave at once if nothing is unsaved, and otherwise only after a yes. After a no
// everything stays as it was, so callers must put whatever depends on the answer into leave.
void CharacteristicPanel::AddPointCheck(Leave leave) {
    if (!IsChanged()) return leave();
    UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1285"), PopUpBtnStyle::YESNO,
                      {this, [this, leave = std::move(leave)]() mutable {
                           // The changes go before leave runs. They are differences to the old
                           // preset, and a switch would otherwise add them to the points of the
                           // new one.
                           changes.Clear();
                           Refresh();
                           leave();
                       }});
}

void CharacteristicPanel::Change(int by) {
    const Skill_TraitTable* trait = GetSkillTraitByTid(selected);
    // Nothing may change while a request is out: Settle clears the changes after a success and
    // would take along points that were never sent.
    if (!trait || IsRunning("Ask")) return;
    const uint32_t now = levels.Get(selected);
    // Going up needs a level below the maximum and a free point. Going down needs a level above 0
    // and the consent of MayLower, which is given the levels of the other traits as well.
    if (by > 0 ? now >= trait->TraitMaxLevel || FreePoints() <= 0 : !now || !Traits::MayLower(*trait, levels)) return;
    changes[selected] += by;
    levels = Traits::ToSave(NetData::GetSkillTraitDataDic(preset), changes);
    lines.RefreshCells();
    ShowPoints();
    ShowSelected();
}

// The answers don't tell the points, and may come when the window is closed.
template <class Answer>
static OnReply<Answer> Store(uint32_t preset, const Traits::Points& points) {
    // The preset and points are copied as they were sent, so a later choice in the panel can't
    // alter what gets stored. A failed reply stores nothing.
    return {GameCoreManager::instance(), [=](const auto& reply) {
                if (!reply) return;
                NetData::SetSkillTraitDataDic(preset, points);
                ::Tell(events::CharacteristicPointUpdateByReddot);
            }};
}

// A refused change may be tried again. After a lost answer the points are those that a new connection brought.
void CharacteristicPanel::Settle(const auto& reply, const char* toast) {
    if (reply) UIMgr::Say(toast);
    // A success and a lost answer clear the changes, while an error keeps them. This has to come
    // before Refresh, which adds them to the saved points: if 2 and a change of +1 were stored as
    // 3, a change left behind would show 4.
    if (!reply.error) changes.Clear();
    Refresh();
}

Routine CharacteristicPanel::Save() {
    const Traits::Points wanted = Traits::ToSave(NetData::GetSkillTraitDataDic(preset), changes);
    // If every trait is back at 0 there are no points to send, so the request for a reset is used,
    // with the same message to the player.
    if (wanted.IsEmpty())
        Settle(co_await MClient::ReqSkillTraitInitial(preset, Store<ResSkillTraitInitial>(preset, {})).Soon(),
               "CommonUI_1278");
    else
        Settle(co_await MClient::ReqSkillTraitSave(preset, wanted, Store<ResSkillTraitSave>(preset, wanted)).Soon(),
               "CommonUI_1278");
}

Routine CharacteristicPanel::Reset() {
    const auto reply = co_await MClient::ReqSkillTraitInitial(preset, Store<ResSkillTraitInitial>(preset, {})).Soon();
    // With nothing selected, the Refresh in Settle picks the first trait. A failed reset leaves
    // the choice alone.
    if (reply) selected = 0;
    Settle(reply, said::AllReset);
}

Routine CharacteristicPanel::SwitchPreset(uint32_t index) {
    // The panel moves to the other preset only after the answer agrees. On failure it goes on
    // showing the old one.
    if (!co_await MClient::ReqSkillTraitPresetIndexChnage(index)) co_return;
    preset = index;
    selected = 0;
    Refresh();
}

// ---- the trees

void CharacteristicPanel::BuildTree() {
    // The bearer, levels and tree must be renewed before the slots are set up, since each slot is
    // filled from them.
    bearer = Traits::Bearer::Player();
    levels = Traits::ToSave(NetData::GetSkillTraitDataDic(preset), changes);
    tree = TreeOf(treeClass);
    const auto stands = [this](const auto& line) {
        return std::ranges::find(line, selected, &Skill_TraitTable::TID) != line.end();
    };
    // The choice survives a rebuild as long as its trait is still shown. Another class or weapon
    // may have removed it, and then the first trait takes over, or 0 if the tree is empty.
    if (std::ranges::none_of(tree, stands)) Choose(tree.empty() ? 0 : uint32_t(tree[0][0]->TID));
    lines.SetScrollItems(
        int(tree.size()),
        [this](int index, CharacteristicSlot& slot) {
            slot.Init(tree[size_t(index)], {levels, bearer, selected}, &select);
        },
        false);
    ShowTabs();
    ShowPoints();
    ShowSelected();
}

void CharacteristicPanel::Choose(uint32_t trait) {
    UIMgr::Close<SourceInfoPanel>();  // it told of the one before
    selected = trait;
}

void CharacteristicPanel::ShowTabs() {
    std::vector<std::string> names;
    int current = 0;
    for (const CharacterTable* row : Classes()) {
        if (row->ClassType == treeClass) current = int(names.size());
        // The number beside an open class counts its saved points, not those being tried out. A
        // closed class has a text there, which depends on the grade of the character.
        const std::string beside =
            IsOpen(*row) ? std::to_string(SpentIn(row->ClassType, NetData::GetSkillTraitDataDic(preset)))
                         : std::string(GetLocaleByTid(OwnClass()->ClassGrade == 1 ? "CommonUI_1280" : "CommonUI_1281"));
        names.push_back(Format("{0} ({1})", GetLocaleByTid(row->ClassName), beside));
    }
    classTab.SetNames(names, [this](int tab) { SelectTab(tab); });
    int at = 0;
    for (const CharacterTable* row : Classes()) classTab[at++].SetGrey(!IsOpen(*row));  // with a lock, but to be seen
    // Marks the tab of the tree on show without calling SelectTab.
    classTab.SelectSilent(current);
}

void CharacteristicPanel::SelectTab(int tab) {
    // Tabs are named in the order of Classes, so the number of a tab is also the position of its
    // row.
    const CharacterTable* row = *(Classes().begin() + tab);
    if (row->ClassType == treeClass) return;
    ShowTabs();  // until it is sure
    AddPointCheck([this, row] {
        // A closed class only brings a message. Its tree is opened all the same, to be looked at.
        if (!IsOpen(*row))
            UIMgr::ShowToastMessage(
                eToastType::Type_Normal,
                GetLocaleFormatByTid(OwnClass()->ClassGrade == 1 ? "CommonUI_1283" : "CommonUI_1284",
                                     GetLocaleByTid(row->ClassName)),
                eMsgPriority::LastIndex, 2);
        treeClass = row->ClassType;
        selected = 0;
        Refresh();
        lines.ScrollToStart();
    });
}

void CharacteristicPanel::ShowPoints() {
    const int left = FreePoints();
    // Counts the points being tried out as used: with 30 owned and 8 left it shows 22.
    useText.Set(std::to_string(int(OwnedPoints()) - left));
    leftText.Set(std::to_string(left));
    extraText.Set(
        Format("{0}/{1}", NetData::GetTotalExtraSkillTraitPoint(), ConfigNumber(config::MostExtraTraitPoints)));
    // The two buttons go by different things: resetting needs saved points, saving needs changed
    // ones.
    Btn_AllReset.SetGrey(!NetData::GetTotalSkillTraitPoint(preset));
    Btn_Save.SetGrey(!IsChanged());
}
