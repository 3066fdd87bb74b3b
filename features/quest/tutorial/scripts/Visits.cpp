// To people and places: by the quest that leads there, or by the map.
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "features/quest/tutorial/Steps.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "startup/scenes/Ports.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Quest.h"
#include "ui/doors/Shop.h"
#include "ui/doors/WorldMap.h"
#include "ui/kit/TutorialMark.h"
#include "ui/popup/UIPopUpPanel.h"

using enum eTutorialReadyEventType;
using namespace tutorial;

namespace {

// Leads the player to shopkeepers, a coach, the givers of the two wheel quests, or a land on the
// map. Before a journey to a person, LeadsToSomebody settles who it is; Arrive then waits until
// that person can be found in the scene, and Meet starts the talk and waits for the window it
// opens. The journeys take an unknown time, so the routines wait in loops, frame by frame, and set
// run.isLost where something expected did not appear. The wheel tours also depend on the last
// quest reported through a port, kept in linked.
constexpr double kSettles = 0.5;  // seconds for what moves, or for a journey to begin
// kPay is the event name and kPayTag the tag of one and the same button; they differ in case and
// cannot stand in for each other.
constexpr std::string_view kToQuest = "hudquestlot_btn_teleport", kPay = "Popupmoney_Btn_Ok",
                           kPayTag = "popupmoney_btn_ok";

// Has the run work out the person and fails if that leaves 0. Arrive and Meet rely on
// NpcSelectTid, so scripts that use them need this as their check.
bool LeadsToSomebody(TutorialRun& run) {
    run.SetSelectPossibleNPCTid();
    return run.NpcSelectTid;
}

// In the tracker, which points at the place of the quest that this tutorial belongs to.
Routine ShowQuest(TutorialRun& run) {
    EventListner::TriggerEvent(events::QuestHudRefreshAllEvent);
    co_await platform::Seconds(kSettles);
    // Looked for only after the refresh has had 0.5 seconds; sooner, the button might be missing
    // merely because the tracker was being rebuilt.
    run.isLost = !ui::FindForTutorial(kToQuest);
}

// Whoever had no money for the journey may still see them from where he is.
Routine Arrive(TutorialRun& run) {
    // The pause lets the journey begin. Without it the loop below could end at once, in the scene
    // the player is about to leave.
    co_await platform::Seconds(kSettles);
    // Built once and kept across the frames of the loop, which ends only when the game is active
    // and the person is found in the same frame; there is no time limit.
    const std::string person = ui::TagOfPerson(run.NpcSelectTid);
    while (!ports::IsInGameActive() || !ui::FindForTutorial(person)) co_await platform::NextFrame();
    co_await platform::Seconds(1);
}

// Panel is the window that the talk is expected to open: a shop, a payment popup or a quest offer.
// After it is open, one more frame passes before anything is pointed at.
template <class Panel>
Routine Meet(TutorialRun& run) {
    EventListner::TriggerEvent(events::OnTutorialNPCTalkEvent, run.NpcSelectTid);
    while (!UIMgr::isOpenPanel<Panel>()) co_await platform::NextFrame();
    co_await platform::NextFrame();
}
Routine LookAtGoods(TutorialRun& run) {
    co_await Meet<NpcShopPanelNew>(run);
    // The goods can be put in order only once the shop is open, so this follows Meet. Steps 3 and
    // 4 then find the wanted item in first place.
    EventListner::TriggerEvent(events::ShowFirstForTutorial, uint64_t(run.NpcShopItemTid));
    co_await platform::EndOfFrame();
}

// ---- shops

constexpr TutorialStep kTravel{0, ButtonClk, "Quest_Slot_Teleport", kToQuest, TextSide::Right};
constexpr TutorialStep kFare{1, ButtonClk, kPay, kPayTag};
constexpr TutorialStep kPerson{2, EmptyClk, "", kPersonTag};
// Ten entries, of which seven are numbered, 0 to 6. New entries before the two last ones would
// shift the cut that books makes.
constexpr TutorialStep kShop[] = {
    Do(ShowQuest),
    kTravel,
    kFare,
    Do(Arrive),
    kPerson,
    Do(LookAtGoods),
    {3, ButtonClk, "NpcShopPanel_ItemClk", "npcshoppanel_firstitem"},
    {4, ButtonClk, "NpcShopPanel_ItemClk", "npcshoppanel_firstitem"},
    {5, ButtonClk, "NpcShopPanel_BuyBtnClk", "npcshoppanel_btn_buy", TextSide::Above},
    {6, ButtonClk, kPay, kPayTag},
};
const TutorialScript potions{10200, 7, kShop, LeadsToSomebody};
const TutorialScript armour{10300, 7, kShop, LeadsToSomebody};
const TutorialScript scrolls{11500, 7, kShop, LeadsToSomebody};
const TutorialScript weapons{11600, 7, kShop, LeadsToSomebody};
// The first 8 entries end with step 4, which leaves out the buy button and the payment. Steps 0 to
// 4 remain, hence the 5.
const TutorialScript books{10800, 5, std::span(kShop).first(8), LeadsToSomebody};  // to look, not to buy

// Here the talk leads straight to a payment popup, so Meet waits for that and step 3 confirms it;
// it is a second payment, after the fare of step 1.
constexpr TutorialStep kCoach[] = {
    Do(ShowQuest), kTravel, kFare, Do(Arrive), kPerson, Do(Meet<UIPopUpMoneyPanel>), {3, ButtonClk, kPay, kPayTag},
};
const TutorialScript coach{11700, 4, kCoach, LeadsToSomebody};

// ---- who offers the quests of a wheel

struct Linked {
    // 0 in both means that no quest has been reported yet; no wheel has the group 0, so
    // TravelToWheel then gives up.
    uint32_t group = 0, quest = 0;
} linked;
// Each call overwrites the pair, so only the latest quest is remembered.
const platform::Bind remember{ports::SetTutorialQuest, [](uint32_t group, uint32_t quest) { linked = {group, quest}; }};

constexpr uint32_t kShapes = 205000, kPets = 206000;

// Nobody is led to a wheel that he turns already.
Routine TravelToWheel(TutorialRun& run) {
    co_await platform::Seconds(kSettles);
    // Tells two cases apart only: kPets means the pet wheel, and every other group is taken for
    // shapes. A third wheel would need its own case here.
    const auto wheel = run.script.group == kPets ? eQuestType::PetSummonQuest : eQuestType::PolymorphSummonQuest;
    // Lost if the remembered quest belongs to another script, say 206000 while 205000 runs, or if
    // the player already has a record for this wheel.
    run.isLost = linked.group != run.script.group || !UIQuestHelper::GetMyNetRecordDataInfos(wheel).empty();
    if (run.isLost) co_return;
    UIQuestHelper::TravelToQuest(linked.quest);
    co_await platform::NextFrame();
    // The journey is expected to ask for payment by the next frame; if no popup is open, step 0
    // would have nothing to point at.
    run.isLost = !UIMgr::isOpenPanel<UIPopUpMoneyPanel>();
}
constexpr TutorialStep kWheel[] = {
    Do(TravelToWheel),
    {0, ButtonClk, kPay, kPayTag},
    Do(Arrive),
    {1, EmptyClk, "", kPersonTag},
    Do(Meet<UIQuestAcceptPopUp>),
    {2, EmptyClk, "", "questaccept_popup_center", TextSide::Right},
    {3, ButtonClk, "QuestAcceptComplete", "questaccept_btn_ok", TextSide::Above},
};
const TutorialScript wheelOfShapes{kShapes, 4, kWheel, LeadsToSomebody};
const TutorialScript wheelOfPets{kPets, 4, kWheel, LeadsToSomebody};

// ---- the map: `item` is the land

Routine ShowLand(TutorialRun& run) {
    // Opens the map at the land only if it is not open yet; a map that is already there is left as
    // it is.
    if (!UIMgr::isOpenPanel<UIWorldMapPanel>()) UIMgr::OpenPanel<UIWorldMapPanel>(uint32_t(run.item));
    co_await platform::Seconds(2 * kSettles);  // the map glides there
    run.isLost = !ui::FindForTutorial("worldmappanel_map");
}
Routine ReachLand(TutorialRun& run) {
    co_await platform::Seconds(kSettles);
    const Stage_AreaTable* area = GameCoreGroupLowData::GetStageAreaInfo(uint32_t(run.item));
    // If the area has no row, this is true at once, so the loop below does not wait for a stage
    // that could never be matched. It compares stages, so a land within the present stage counts
    // as reached straight away.
    const auto isThere = [&] { return !area || NetData::GetCharInfoLastStageId() == area->StageTID; };
    while (!isThere() || !ports::IsInGameActive() || !ui::FindForTutorial("Quest_Slot")) co_await platform::NextFrame();
    UIMgr::PanelsAllCloseExceptionMutePrev();  // the map stays open within a stage
}
constexpr TutorialStep kMap[] = {
    {0, ButtonClk, "HudPanel_Btn_Minimap", "hudpanel_minimap", TextSide::Left},
    Do(ShowLand),
    {1, ButtonClk, "WorldMapPanel_Btn_LandSlot", "worldmappanel_map"},
    {2, ButtonClk, "WorldMapPanel_Btn_Teleport", "worldmappanel_info_btn_teleport", TextSide::Left},
    {3, ButtonClk, kPay, kPayTag},
    Do(ReachLand),
    {4, ButtonClk, "Quest_Slot_AutoMove", "Quest_Slot", TextSide::Right},
};
// Takes the land from the row's first value; a missing row or a 0 fails the check, so ShowLand and
// ReachLand can count on run.item being set.
const TutorialScript map{11200, 5, kMap, [](TutorialRun& run) {
                             const Quest_TutorialTable* row = run.Row(11202, 512);
                             run.item = row ? row->FunctionValue1.Get(0) : 0;
                             run.travels = true;
                             return run.item != 0;
                         }};

}  // namespace
