/*
 * Fills the endless tower's page: on the left the next floor with its demands and rewards, on the
 * right what the store gathers and the supplies for explorations. The constructor sets up the
 * lists and buttons once; UpdateData then reads everything anew from Endless and NetData. It ends
 * in ShowStore, which draws just the part that grows with time. A challenge goes through
 * Challenge, which has a party left first, and then Enter, which sees to the matching queue before
 * the tower is entered.
 */
#include "features/dungeon/tower/EndlessContent.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/AbyssExplore.h"
#include "client/model/items/Items.h"
#include "client/requests/Contents.h"
#include "client/requests/Party.h"
#include "client/requests/Ports.h"
#include "features/dungeon/tower/EndlessPopups.h"
#include "features/dungeon/tower/Explorations.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/party/MyParty.h"
#include "rules/texts/TimeTexts.h"
#include "ui/actions/SocialActions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// Two columns of 560, from 0 and from 620, so the right one ends at 1180 of 1184. Its lower half
// is split again: 274 and a gap of 12 put the second part at 906, which keeps the supplies above
// the button for explorations. The locks end at 408, just above the buttons at 416.
static const ui::LayoutFile layout{"UIEndlessTowerContent", R"(
    size       1184x470
    topleft    0,0      floorText~text.hero 500x50
    topleft    520,6    helpBtn~button.sign:help @36
    topleft    0,62     row 10  timeTitle~text.caption 170x28    timeText~text.value 380x28
    topleft    0,94     row 10  goalTitle~text.caption 170x28    goalText~text.value 380x28
    topleft    0,126    row 10  powerTitle~text.caption 170x28   powerText~text.value 380x28
    topleft    0,172    rewardTitle~heading 560x30
    topleft    0,210    rewards~none 560x100
    topleft    0,376    lockText~text.lock 560x30
    topleft    0,416    challengeBtn~button.gold 280x48
    topleft    620,0    gatherTitle~heading 560x30
    topleft    620,38   gains~none 560x110
    topleft    620,146  fullText~text.muted 560x24
    topleft    620,172  storeTitle~heading 560x30
    topleft    1144,168 storeHelpBtn~button.sign:help @36
    topleft    620,210  keeps~none 560x110
    topleft    620,326  storeText~text.muted 274x26
    topleft    620,356  storeGauge~gauge 274x20
    topleft    906,326  suppliesText~text.muted 274x26
    topleft    906,356  suppliesGauge~gauge 274x20
    topleft    620,384  row 12  storeLock~text.lock 274x24  exploreLock~text.lock 274x24
    topleft    620,416  row 12  depositoryBtn~button.blue 274x48  exploreBtn~button.blue 274x48
)"};
static const ui::LayoutFile slotLayout{"TowerResourceSlot", R"(
    size  92x104
    top   0,0   item~item 72x72
    top   0,76  amountText~text.muted.centre 92x24
)"};

// Locked, it tells the level that opens it.
static void ShowDoor(ButtonComponent& button, ui::Text& lock, eContentsType contents, bool isUsable) {
    // Hidden contents lose their button, dimmed ones show it disabled with the lock's text, and
    // open ones can be pressed if `isUsable` holds too. An open one that isn't usable is therefore
    // disabled without a text.
    const eContentsOpenState state = GetContentsStateByContentsType(contents);
    button.SetActive(state != eContentsOpenState::Hide);
    button.SetInteractable(isUsable && state == eContentsOpenState::Open);
    lock.SetActive(state == eContentsOpenState::Dim);
    lock.Set(GetLocaleFormatByTid("CommonUI_1987", GetContentsOpenLvByContentsType(contents)));
}

using Endless::Duration;

void TowerResourceSlot::Init(const Endless::Resource& resource, int64_t periods) {
    item.Explain(resource.item, 0);
    // The resource's amount is for one period: 30 over 4 periods shows "+120".
    amountText.Set(Format("+{0:N0}", resource.amount * periods));
}

UIEndlessTowerContent::UIEndlessTowerContent(Node* parent, const char* name) : View(parent, name) {
    ui::MarkForTutorial(challengeBtn, {.button = "DungeonPanel_Infinity_Btn_Challenge",
                                       .tag = "dungeonpanel_infinityinfo_btn_challenge"});
    ui::MarkForTutorial(depositoryBtn, {.button = "DungeonPanel_Infinity_Btn_Depository",
                                        .tag = "dungeonpanel_infinityinfo_btn_depository"});
    ui::MarkForTutorial(exploreBtn, {.button = "UIEndlessTowerContent_Btn_AbyssExpore",
                                     .tag = "dungeonpanel_infinityinfo_btn_explore"});
    ui::MarkForTutorial(suppliesGauge, {.tag = "dungeonpanel_infinityinfo_btn_MaterialGauge"});
    ui::MarkForTutorial(keeps, {.tag = "dungeonpanel_infinitykeepinfo"});
    ui::MarkForTutorial(rewards, {.tag = "dungeonpanel_infinityinfo"});
    rewards.SetCell({84, 84});
    rewards.SetColumns(0);
    rewards.SetSpacing(6, 6);
    gains.SetHorizontal(true);
    keeps.SetHorizontal(true);
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (UIHelpPanel* help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Dungeon_Help_007"), GetLocaleByTid("Dungeon_Help_008"));
    });
    challengeBtn.OnClick(ui::Sound::Press, [this] { Challenge(); });
    storeHelpBtn.OnClick(ui::Sound::Press, [] {
        if (UIHelpPanel* help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("Dungeon_Help_009"), GetLocaleByTid("Dungeon_Help_010"));
    });
    exploreBtn.OnClick(ui::Sound::Press, [this] {
        // Explorations already known open at once; with none held, the list is asked for first and
        // the popup opens from the answer.
        if (NetData::GetAbyssExploreDatasCount()) return (void)UIMgr::OpenPanel<EndlessAdventurePopup>();
        MClient::ReqAbyssExploreList({Life(), [](const auto&) { UIMgr::OpenPanel<EndlessAdventurePopup>(); }});
    });
    depositoryBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIEndlessAcquisitionPopUp>(); });
}

void UIEndlessTowerContent::UpdateData() {
    const Stage_InfiniteTowerTable *next = Endless::NextFloor(), *cleared = Endless::ClearedFloor();
    // Without a row for the floor the page keeps what it showed before.
    if (!next) return;
    floorText.Set(GetLocaleFormatByTid("CommonUI_0243", next->Floor));
    timeText.Set(Duration(platform::TimeSpan::FromMilliseconds(next->ClearTime)));
    goalText.Set(GetLocaleByTid(next->ClearInfo));
    const Stage_InfoTable* stage = GetStageInfoByTid(next->Stage);
    powerText.Set(stage ? Format("{0:N0}", stage->EncourageFightingPower) : "");
    rewards.SetScrollItems(int(next->ClearReward.size()), [next](int at, InvenObject& cell) {
        // Items and amounts are two lists that belong together by index.
        cell.Explain(next->ClearReward[size_t(at)], next->ClearRewardValue.Get(size_t(at)));
    });
    const bool isTooHard = NetData::GetCharInfoCurrentLevel() < next->OpenLv;
    lockText.SetActive(isTooHard);
    if (isTooHard) lockText.Set(GetLocaleFormatByTid("CommonUI_1987", next->OpenLv));
    // A cleared top floor also disables the button, but then no lock text shows, since that one
    // speaks of the level alone.
    challengeBtn.SetInteractable(!isTooHard && !Endless::IsTopCleared());

    // Before the first clear `cleared` is null, and `now` still lists each resource, with an
    // amount of 0.
    const auto now = Endless::ResourcesOf(cleared);
    auto more = Endless::ResourcesOf(next);
    gatherTitle.Set(Endless::PerPeriod("CommonUI_1988"));
    storeTitle.Set(Endless::PerPeriod("CommonUI_2001"));
    const auto full = Endless::FullAfter(next), fullNow = Endless::FullAfter(cleared);
    // The added time shows just when there is a cleared floor to compare with: from 8 to 10 hours
    // adds "(+2 hours)" in the player's language. Without one the whole time would look like a
    // gain. The shorter pattern simply leaves the third value unused.
    fullText.Set(Format(cleared && full > fullNow ? "{0} {1} (+{2})" : "{0} {1}", GetLocaleByTid("TowerUI_012"),
                        Duration(full), Duration(full - fullNow)));
    // What remains is the gain over the cleared floor: 50 after 40 shows +10. Before the first
    // clear it is the full amount, and with the top floor cleared both rows are the same, so each
    // gain is 0.
    for (size_t i = 0; i < more.size(); ++i) more[i].amount -= now[i].amount;
    gains.Fill(int(more.size()), [more](int at, TowerResourceSlot& slot) { slot.Init(more[size_t(at)]); });
    keeps.Fill(int(now.size()), [now](int at, TowerResourceSlot& slot) { slot.Init(now[size_t(at)]); });
    // `cleared` serves as the condition: neither the store nor explorations can be used before the
    // first floor is cleared.
    ShowDoor(depositoryBtn, storeLock, eContentsType::ResourceHarvesting, cleared);
    ShowDoor(exploreBtn, exploreLock, eContentsType::AbyssExploration, cleared);
    UIMgr::CreateReddotObject(&exploreBtn, {eReddotContentsType::Abyss});
    // Has to follow ShowDoor, which decides whether the button is on. Supplies show when it is,
    // even dimmed, and when the tables name the resource.
    const bool knowsSupplies = exploreBtn.IsSwitchedOn() && Endless::AbyssResource();
    const uint64_t supplies = NetData::GetStackableItemCount(Endless::AbyssResource());
    const int64_t most = Endless::MostAbyssResource();
    suppliesText.SetActive(knowsSupplies);
    suppliesGauge.SetActive(knowsSupplies);
    suppliesText.Set(Format("{0} {1:N0}/{2:N0}", GetLocaleByTid("CommonUI_1990"), supplies, most));
    // 30 of 120 fill a quarter; without a maximum the gauge stays empty instead of dividing by
    // zero.
    suppliesGauge.Set(most > 0 ? float(supplies) / float(most) : 0);
    ShowStore();
}

void UIEndlessTowerContent::ShowStore() {
    const Endless::Store store = Endless::StoreNow();
    // Share runs from 0 to 1, so half a store shows as 50%.
    storeText.Set(
        Format("{0} {1} ({2:N0}%)", GetLocaleByTid("TowerUI_012"), Duration(store.whole), store.Share() * 100));
    storeGauge.Set(float(store.Share()));
    // Without a cleared floor StoreNow gives an empty store, and text and gauge are hidden rather
    // than shown at zero.
    const bool isGathering = Endless::ClearedFloor();  // from the first floor on
    storeText.SetActive(isGathering);
    storeGauge.SetActive(isGathering);
}

// One climbs alone: a party is left first.
void UIEndlessTowerContent::Challenge() {
    if (!UIPartyManager::IsInParty()) return Enter();
    UIPopUp::SetPopup(GetLocaleByTid("TowerUI_038"), PopUpBtnStyle::YESNO,
                      {Life(), [this] {
                           // Enters just if the party was really left; otherwise the player stays
                           // on this page. It is copied into the callbacks below, because the
                           // answer comes when this function has long returned.
                           const auto then = [this](bool hasLeft) {
                               if (hasLeft) Enter();
                           };
                           // There are two kinds of party, each with its own way out: a normal one
                           // is left by a request to the server, and what else counts as a party
                           // is taken for the guild raid's.
                           if (UIPartyManager::hasNormalParty())
                               MClient::OnReqLeaveParty({Life(), [then](const auto& reply) { then(bool(reply)); }});
                           else
                               ports::LeaveGuildRaid({Life(), then});
                       }});
}
void UIEndlessTowerContent::Enter() {
    // Both ways of Challenge meet here, so the queue is dealt with whether or not there was a
    // party. The entry itself sits in the callback and is not sent from here directly.
    UILogic::ShowMatchingCancelPopup(
        GetLocaleByTid(said::LeaveQueueFirst),
        {Life(), [] { UILogic::SoloEnterMode(projectvosk_enum::eContentsType::eContentsType_InfinityTower); }});
}
