/*
 * Runs the window of bosses: main tabs for the kinds of boss lists and for contents with steps of
 * their own, sub tabs for the lists or steps of the chosen one. Choosing a main tab fills the sub
 * tabs, and choosing a sub tab either hands a step to the shared content view or fills the scroll
 * list with slots and asks the server for death times. A timer redraws what is shown, reading
 * those times from NetData. Leaving a list reports it to BossWatch, which renews the badges.
 */
#include "features/dungeon/boss/UIBossPanel.h"

#include <algorithm>
#include <unordered_map>

#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/boss/BossWatch.h"
#include "features/dungeon/boss/FirstClears.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "rules/dungeons/BossTimes.h"
#include "rules/quest/QuestEvents.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Colours.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIBossPanel> factory;

// The row of timeTitle and timeText lies at the height of hereText, and teleportBtn lies under
// dungeonBtn; RefreshUI and SetData show at most one of each pair.
static const ui::LayoutFile layout{"UIBossSlot", R"(
    size         276x430  plate
    fill         4,4      ground~none
    top          0,10     bossImage~picture 256x170
    topright     16,16    infoBtn~button.sign:help @36
    top          0,188    titleText~text.muted.centre 248x24
    top          0,212    nameText~text.card 248x34
    topleft      16,252   levelText~text.body 84x26
    topleft      104,252  placeText~text.muted 160x26
    topleft      16,284   row 8  timeTitle~text.caption 96x28  timeText~text.value 140x28
    top          0,284    hereText~text.value 244x28
    bottom       0,68     walkBtn~button.blue 244x42
    bottom       0,16     teleportBtn~button.gold 244x44
    bottom       0,16     dungeonBtn~button.gold 244x44
)"};

// Each position that the tables know wholly.
static std::vector<uint64_t> BossesOf(const Boss_InfoTable& row) {
    std::vector<uint64_t> spawns;
    // Positions pair up by index, so lists of unequal length give no badge values at all: three
    // spawns with two monsters yield an empty list.
    if (row.BossSpawn.size() == row.BossList.size())
        for (size_t i = 0; i < row.BossSpawn.size(); ++i)
            if (GetSpawnByTid(row.BossSpawn[i]) && GetMonsterByTid(row.BossList[i])) spawns.push_back(row.BossSpawn[i]);
    return spawns;
}

// ---- a boss

UIBossSlot::UIBossSlot() {
    TextBossAppear.SetAlign(ui::Along::Centre);
    for (ui::Node* other : std::initializer_list<ui::Node*>{&TextTimeTitle, &TextTime, &slotMoveOnceBtn})
        other->SetActive(false);  // until it is awaited, or the way leads through a dungeon
    // The monster is read at the press, so the handler set once here follows later SetData calls.
    slotDetailBtn.OnClick(ui::Sound::Press, [this] {
        UIMgr::OpenPanel<UIDungeonCommonBossInfoPopup>(BossView{.monster = monster->TID});
    });
    slotAutoMoveBtn.OnClick(ui::Sound::Press, [this] { Go(true); });
    slotMoveBtn.OnClick(ui::Sound::Press, [this] { Go(false); });
    slotMoveOnceBtn.OnClick(ui::Sound::Press, [] {
        UIMgr::Close<UIBossPanel>();
        UIMgr::OpenPanel<UIDungeonPanel>();
    });
}

// The position must lie within BossSpawn and BossList and name a known monster, as it is used
// unchecked; RefreshBossList picks such positions.
void UIBossSlot::SetData(const Boss_InfoTable& of, size_t at) {
    // The table counts from 1: Both is 1, Walk 2, Teleport 3 and Dungeon 4. Another number leaves
    // the slot without a way to go.
    enum Ways { Both = 1, Walk, Teleport, Dungeon };
    const uint32_t ways = of.MovingSupportType;
    constexpr uint32_t kOfDungeon = 2;
    constexpr float kShare = 0.13f;
    const platform::Color tint = of.BossType.Get(at) == kOfDungeon ? ui::colour::kMana : ui::colour::kGood;
    ground.SetColor(tint.Faded(kShare));
    monster = GetMonsterByTid(of.BossList[at]);
    spawn = of.BossSpawn[at];
    slotAutoMoveBtn.SetActive(ways == Both || ways == Walk);
    slotMoveBtn.SetActive(ways == Both || ways == Teleport);
    slotMoveOnceBtn.SetActive(ways == Dungeon);
    BossImage.SetSprite(monster->BossPortrait);
    TextTitleName.Set(GetLocaleByTid(monster->Title));
    TextBossName.Set(GetLocaleByTid(monster->Name));
    TextLevel.Set(Format("Lv.{0}", monster->Level));
    const SpawnTable* place = GetSpawnByTid(spawn);
    const Stage_AreaTable* area = place ? GetStageAreaInfo(place->StageAreaID) : nullptr;
    TextPlace.Set(area ? GetLocaleByTid(area->AreaName) : std::string_view());
    // The spawn is the value that the rule in BossWatch puts out, so the dot sits on the slots of
    // the bosses that are new.
    UIMgr::CreateReddotObject(&slotDetailBtn, {eReddotContentsType::Boss}, {spawn});
    RefreshUI();
}

void UIBossSlot::RefreshUI() {
    const auto boss = UIBossHelper::GetNetBossManifest(NetData::GetBossDeathDT(spawn), spawn);
    const double left = (boss.since - ServerTime::Now()).TotalSeconds();
    // Three cases: there, awaited with a countdown, or away with no time left, where both texts
    // are hidden and the picture stays dark.
    const bool isAwaited = !boss.isThere && left > 0;
    TextTimeTitle.SetActive(isAwaited);
    TextTime.SetActive(isAwaited);
    TextBossAppear.SetActive(boss.isThere);
    constexpr float kDark = 0.35f;
    BossImage.SetTone(boss.isThere ? 1 : kDark, 1);
    if (!isAwaited) return;
    const int seconds = int(left);
    // 3725.8 seconds become 3725 and read 1:02:05; the hours are not padded.
    TextTime.Set(Format("{0}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60, seconds % 60));
}

void UIBossSlot::Go(bool walks) {
    if (!monster->TeleportID) return;
    UITeleportHelper::OnUseTeleport(monster->TeleportID, false, !walks,
                                    walks ? eUITeleportMoveType::AutoMove : eUITeleportMoveType::Teleport,
                                    {Life(), [](bool isOnItsWay) {
                                         // The window stays open when the journey does not start,
                                         // so the player can choose again.
                                         if (isOnItsWay) UIMgr::Close<UIBossPanel>();
                                     }});
}

// ---- the window

void UIBossPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    ui::MarkForTutorial(ScrollItem, {.tag = "bosspanel_contentspostion"});
    ui::MarkForTutorial(TabMain, {.tag = "bosspanel_maintabpostion"});
    ui::MarkForTutorial(TabSub, {.tag = "bosspanel_btn_subtab"});
    ui::MarkForTutorial(TabSub, {.tag = "bosspanel_subtabpostion"});
    // Missions are drawn by the content view alone, so the event is passed on just while that is
    // up.
    Listen(events::OnQuestBossFirstRefresh, [this] {
        if (shown != eContentsType::None) content.RefreshUI();
    });
}

// The contents with a tab of their own, and the badges of each.
static std::vector<const Stage_DungeonTable*> BossDungeons() {
    constexpr uint32_t kBossPanel = 2;
    std::vector<const Stage_DungeonTable*> rows;
    // A content without steps would have no sub tab to open and is left out.
    for (const auto* row : GetStageDungeonInfoListByViewType(kBossPanel))
        if (row->DungeonListNum && row->DungeonLock == eDungeonLock::BossOn &&
            !FirstClears::StepsOf(eContentsType(row->ContentsType)).empty())
            rows.push_back(row);
    std::ranges::stable_sort(rows, {}, [](const auto* row) { return row->DungeonUITap; });
    return rows;
}
static eReddotContentsType BadgeOf(eContentsType contents) {
    return contents == eContentsType::GoblinScout    ? eReddotContentsType::GoblinScout
           : contents == eContentsType::Verazidedoru ? eReddotContentsType::Verazidedoru
                                                     : eReddotContentsType::WorldBoss;
}
static bool IsOwnContent(int tab) {
    // Boss kinds and contents share one number space in TabMain, so a TabListTaxis must not fall
    // between GoblinScout and WorldBoss, or its tab would be taken for a content.
    return tab >= int(eContentsType::GoblinScout) && tab <= int(eContentsType::WorldBoss);
}

void UIBossPanel::LateInit(uint32_t contentType, uint32_t subTab) {
    // CallBackMainTab reads this while TabMain.OnInit runs; it is set back to 0 afterwards, so
    // that later presses on main tabs do not ask for that sub tab again.
    wanted = subTab;
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenBoss);
    std::vector<Record_DyanmicTabInfo> tabs;
    std::vector<std::vector<eReddotContentsType>> badges;
    std::vector<std::vector<uint64_t>> values;
    for (const auto& kind : GetBossCachedAllTabDic()) {
        if (kind.empty()) continue;
        tabs.push_back({std::string(GetLocaleByTid(kind[0]->TabName)), kind[0]->TabListTaxis});
        badges.push_back({eReddotContentsType::Boss});
        values.emplace_back();
        for (const Boss_InfoTable* row : kind) std::ranges::copy(BossesOf(*row), std::back_inserter(values.back()));
    }
    for (const Stage_DungeonTable* row : BossDungeons()) {
        const auto contents = eContentsType(row->ContentsType);
        tabs.push_back({std::string(GetLocaleByTid(row->DungeonUITapName)), int(contents), contents});
        badges.push_back({BadgeOf(contents)});
        // An empty entry keeps the three vectors in step, since they go by the same index, tab by
        // tab.
        values.emplace_back();
    }
    TabMain.OnInit(
        std::move(tabs), [this](int kind) { CallBackMainTab(kind); }, contentType ? int(contentType) : -1);
    wanted = 0;
    TabMain.InitRedDotObjects(badges, values);
    if (ui::Button* demons = TabMain.GetDynamicItemByIndex(int(eContentsType::Verazidedoru)))
        ui::MarkForTutorial(*demons, {.tag = "bosspanel_btn_verazidedoru"});
}

void UIBossPanel::CallBackMainTab(int kind) {
    // Set before TabSub.OnInit, whose callback chooses by it between content view and list.
    shown = IsOwnContent(kind) ? eContentsType(kind) : eContentsType::None;
    const bool isOwn = IsOwnContent(kind);
    ScrollItem.SetActive(!isOwn);
    content.SetActive(isOwn);
    std::vector<Record_DyanmicTabInfo> tabs;
    std::vector<std::vector<eReddotContentsType>> badges;
    std::vector<std::vector<uint64_t>> values;
    for (const Boss_InfoTable* row : GetBossInfoDicByMainTab(kind)) {
        tabs.push_back({std::string(GetLocaleByTid(row->CategoryName)), row->CategoryTaxis});
        badges.push_back({eReddotContentsType::Boss});
        values.push_back(BossesOf(*row));
    }
    for (const auto* step : isOwn ? FirstClears::StepsOf(shown) : std::vector<const Stage_DungeonSubTable*>()) {
        const Stage_InfoTable* stage = GetStageInfoByTid(step->DungeonStage);
        if (!stage) continue;
        // The step's TID serves as the tab number and comes back through CallBackSubTab as the
        // step for Show; the badge value below is the TID too, as that is what Rewarded puts out.
        tabs.push_back({GetLocaleFormatByTid("CommonUI_0029", stage->StageFloorStep), int(step->TID)});
        badges.push_back({BadgeOf(shown)});
        values.push_back({step->TID});
    }
    TabSub.OnInit(
        std::move(tabs), [this](int land) { CallBackSubTab(land); }, wanted ? int(wanted) : -1, true);
    TabSub.InitRedDotObjects(badges, values);
    if (shown == eContentsType::Verazidedoru)
        ports::CallTutorialInputData(ports::kTutorialButton, "BossPanel_Btn_Verazidedoru");
}

// Asks at most every few seconds when its bosses died.
void UIBossPanel::CallBackSubTab(int land) {
    // Static, so the pause holds even when the window is closed and opened again.
    static std::unordered_map<uint32_t, double> asked;
    constexpr double kPause = 3;
    UIMgr::Close<UIItemInfoPanel>();
    if (shown != eContentsType::None) return content.Show(shown, uint32_t(land));
    chosen = GetBossInfoBySubTab(TabMain.PrevIndex(), land);
    if (!chosen) return;
    RefreshBossList();  // its cells follow the answer
    const auto last = asked.find(chosen->TID);
    // An answer at second 100 blocks questions until 103. A failed request notes no time, so the
    // list can be asked for again at once.
    if (last != asked.end() && platform::Clock::RealSeconds() < last->second + kPause) return;
    MClient::ReqGetBossDeathDT(chosen->TID, {this, [tid = chosen->TID](const auto& reply) {
                                                 if (reply) asked[tid] = platform::Clock::RealSeconds();
                                             }});
}

void UIBossPanel::RefreshBossList() {
    Leave();
    listed = chosen;
    std::vector<size_t> known;
    // Cells are numbered without gaps, so this leads back to table positions: if the second of
    // three monsters is missing it holds 0 and 2, and cell 1 shows entry 2.
    for (size_t i = 0; i < std::min(listed->BossList.size(), listed->BossSpawn.size()); ++i)
        if (GetMonsterByTid(listed->BossList[i])) known.push_back(i);
    ScrollItem.SetScrollItems(
        int(known.size()), [row = listed, known](int at, UIBossSlot& slot) { slot.SetData(*row, known[size_t(at)]); });
}

void UIBossPanel::Leave() {
    // The exchange empties listed, so a second call reports nothing. Reporting on leaving keeps
    // the dots while the list is open, and a boss that came meanwhile and is still there counts as
    // seen.
    if (const Boss_InfoTable* row = std::exchange(listed, nullptr)) BossWatch::Look(row->BossSpawn);
}

void UIBossPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // Twice a second, so that a countdown in whole seconds moves evenly; own contents renew their
    // hours, lists the slots in sight.
    Every(0.5, "Time", [this] {
        if (shown != eContentsType::None) return content.ShowTime();
        ScrollItem.ForEachShown([](UIBossSlot& slot) { slot.RefreshUI(); });
    });
}
void UIBossPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    // Closing the window counts as leaving the list, too.
    Leave();
}
