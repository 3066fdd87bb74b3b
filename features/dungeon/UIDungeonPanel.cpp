/*
 * Shows the dungeons behind tabs: a list of cards, and up to two towers with views of their own.
 * LateInit gathers the dungeons and builds the tabs, a chosen tab goes through ShowContent, and
 * Refresh shows the one content and hides the rest. The member shown holds the current tab and
 * steers the refresh, the timer and the leaving of the proving tower. When a quest or an item
 * leads to one kind of dungeon, its entry opens on top and the notice of suggestions is held back.
 */
#include "features/dungeon/UIDungeonPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/reddot/BadgeEvents.h"
#include "features/dungeon/Doors.h"
#include "features/dungeon/UICommonUseNoticePanel.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestEvents.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "world/services/DungeonInfoUpdate.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIDungeonPanel> factory;

// Those of the runes are one card: its window leads to today's.
static std::vector<const Stage_DungeonTable*> ListedDungeons() {
    constexpr uint32_t kDungeonPanel = 1;
    std::vector<const Stage_DungeonTable*> listed;
    // A row is listed if it has a place in the list, is switched on and its content is not hidden.
    // Content that is still locked but visible therefore stays in.
    for (const auto* row : GetStageDungeonInfoListByViewType(kDungeonPanel))
        if (row->DungeonListNum && row->DungeonLock == eDungeonLock::DungeonOn &&
            GetContentsStateByContentsType(row->ContentsType) != eContentsOpenState::Hide)
            listed.push_back(row);
    // Rows with equal numbers keep the order of the table.
    std::ranges::stable_sort(listed, {}, [](const auto* row) { return row->DungeonListNum; });
    bool hasRunes = false;
    // Exchange returns the old value and sets the flag, so the first rune row sees false and
    // stays, and later ones see true and go. Three rune rows numbered 2, 5 and 7 leave the one at
    // 2. It has to follow the sort, or the card kept might not be the first in the list. Other
    // rows never touch the flag.
    std::erase_if(listed, [&](const auto* row) {
        return eContentsType(row->ContentsType) == eContentsType::RuneDungeon && std::exchange(hasRunes, true);
    });
    return listed;
}

void UIDungeonPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    btnClose.OnClick(ui::Sound::Close, [this] { Close(); });
    RefreshOn(events::ItemUpdate, events::TimeDungeonUpdateByRedDot, events::DungeonInfosUpdate, events::LevelUp,
              events::EndlessTowerContentUpdate);
}

void UIDungeonPanel::LateInit(eDungeonTab tab, uint32_t kind) {
    UIQuestHelper::ActivateCurrentQuestPossible(
        projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenDungeon);
    // Both this and the flag have to be set before the tabs exist, because ShowContent, which they
    // call, draws the dungeons and reads the flag.
    dungeons = ListedDungeons();
    isLedOn = kind;
    // Each tab is known by its content, whichever of them are hidden.
    std::vector<Record_DyanmicTabInfo> tabs{{std::string(GetLocaleByTid("DungeonTab_0001")), int(eDungeonTab::Time)}};
    // A tower gets a tab if it is not hidden and has floors at all. The list of dungeons is there
    // in any case.
    const auto add = [&](eDungeonTab tab, eContentsType tower, const char* name) {
        if (GetContentsStateByContentsType(tower) != eContentsOpenState::Hide &&
            !GetStageTowerInfoListByContentsType(tower).empty())
            tabs.push_back({std::string(GetLocaleByTid(name)), int(tab), tower});
    };
    add(eDungeonTab::InfiniteTower, eContentsType::InfiniteTower, "DungeonTab_0002");
    add(eDungeonTab::TowerOfProof, eContentsType::TowerOfProof, "DungeonTab_0003");
    contentMenuTab.OnInit(
        std::move(tabs), [this](int index) { ShowContent(eDungeonTab(index)); }, int(tab));
    using Dot = eReddotContentsType;
    // The lookup goes by the tab's id, not its position, and gives null for a tab that was left
    // out; its badge is then skipped.
    const auto mark = [this](eDungeonTab tab, std::vector<Dot> dots) {
        if (ui::Button* button = contentMenuTab.GetDynamicItemByIndex(int(tab)))
            UIMgr::CreateReddotObject(button, std::move(dots));
    };
    mark(eDungeonTab::Time, {Dot::AccessoryDungeon, Dot::RuneDungeon, Dot::CrestDungeon, Dot::TimeDungeon});
    mark(eDungeonTab::InfiniteTower,
         {Dot::Abyss, Dot::InfinityReward, Dot::InfinityImmediatelyReward, Dot::InfinityTower});
    mark(eDungeonTab::TowerOfProof, {Dot::ProveTower});
    const auto teach = [this](eDungeonTab tab, const char* pressed, const char* tag) {
        if (ui::Button* button = contentMenuTab.GetDynamicItemByIndex(int(tab)))
            ui::MarkForTutorial(*button, {.button = pressed, .tag = tag});
    };
    teach(eDungeonTab::InfiniteTower, "DungeonPanel_Btn_InfinityMenu", "dungeonpanel_btn_infinitymenu");
    teach(eDungeonTab::TowerOfProof, "DungeonPanel_Btn_Prove", "dungeonpanel_toptap");
    // From a quest or an item that leads to one kind.
    const auto wanted = std::ranges::find(dungeons, kind, [](const auto* dungeon) { return dungeon->ContentsType; });
    // A kind of 0 asks for none, and a kind that is not listed leaves the player at the panel.
    if (kind && wanted != dungeons.end()) OpenDungeonEntry(**wanted);
    // Ends with the opening: when the player later picks the tab of dungeons himself, the notice
    // may appear again.
    isLedOn = false;
}

void UIDungeonPanel::ShowContent(eDungeonTab content) {
    // Has to run before shown is overwritten, since it needs the tab being left. Choosing the same
    // tab again does not count as leaving.
    if (shown == eDungeonTab::TowerOfProof && content != shown) proving.Leave();
    UIMgr::Close<UIItemInfoPanel>();
    shown = content;
    if (content == eDungeonTab::Time && !isLedOn) UICommonUseNoticePanel::TryOpenPanel();
    if (content == eDungeonTab::InfiniteTower) Endless::LookAtNextFloor();
    if (content == eDungeonTab::TowerOfProof) proving.ChooseOpenFloor();
    // Comes last, so that it draws the new tab with the floor chosen just above.
    Refresh();
}

void UIDungeonPanel::Refresh() {
    goldText.Set(platform::Format("{0:N0}", GoodsInfo::CP()));
    scrollDungeon.SetActive(shown == eDungeonTab::Time);
    txtInfo.SetActive(shown == eDungeonTab::Time);
    endless.SetActive(shown == eDungeonTab::InfiniteTower);
    proving.SetActive(shown == eDungeonTab::TowerOfProof);
    // The towers draw themselves and return early, so the cards are filled just while their tab is
    // shown.
    if (shown == eDungeonTab::InfiniteTower) return endless.UpdateData();
    if (shown == eDungeonTab::TowerOfProof) return proving.RefreshUI();
    scrollDungeon.SetScrollItems(
        int(dungeons.size()), [this](int at, UIDungeonListSlot& slot) { slot.SetData(*dungeons[size_t(at)]); }, false);
}

void UIDungeonPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // Once a second the remaining times are redrawn on the cards in view, without a full refresh;
    // in the endless tower the store is updated instead.
    Every(1, "Time", [this] {
        if (shown == eDungeonTab::InfiniteTower) return endless.ShowStore();
        scrollDungeon.ForEachShown([](UIDungeonListSlot& slot) { slot.ShowTime(); });
    });
}
void UIDungeonPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // Covers closing the window with the tower still shown, where no change of tab would call
    // Leave().
    if (shown == eDungeonTab::TowerOfProof) proving.Leave();
}
