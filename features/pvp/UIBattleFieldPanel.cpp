/*
 * Runs the panel of the contests: a tab picks the contest, the server is asked about it, and then
 * tickets, standing and the fitting page are shown. A choice goes through ClickContentMenuBtn to
 * Load, whose good reply sets isLoaded and calls Refresh. Until then the contents stay hidden and
 * Refresh updates nothing but the gold. FollowTime looks twice a second whether the reason for
 * being closed has changed, and loads again if so. NetData::BattleTid is set together with
 * contest, and ShowTickets relies on the two agreeing.
 */
#include "features/pvp/UIBattleFieldPanel.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/Matching.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Battles.h"
#include "client/time/TimeEventAlarm.h"
#include "features/pvp/ContestResult.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/texts/IconNames.h"
#include "rules/time/BattleModes.h"
#include "ui/doors/Pvp.h"
#include "ui/doors/Shop.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIBattleFieldPanel> factory;

static const ui::LayoutFile layouts[] = {{"UIBattleFieldPanel.contents", R"(
    fill      0,0     column 12  bar main
)"},
                                         {"UIBattleFieldPanel.bar", R"(
    size      0x36
    left      0,0     row 10  ticketImage@28 countText~text.value ticketInfoButton=plus@34
    right     0,0     helpButton=help@34
)"},
                                         {"UIBattleFieldPanel.main", R"(
    fill      0,0     row 20  playerInfoSlot duelPage arenaPage closedPage
)"},
                                         {"UIBattleFieldPanel.closedPage", R"(
    fill      0,0     -~section
    centre    0,0     dimLockText~text.message 420x160
)"},
                                         {"UIBattleFieldPanel.dataRefresh", R"(
    centre    0,-60   refreshTitle~text.card 500x30
    centre    0,0     refreshText~text.muted.centre 500x60
    centre    0,70    refreshButton~button.blue 200x46
)"}};

void UIBattleFieldPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    // Nothing is on show until Load has its answer: a good one brings the contents, a failed one
    // dataRefresh with its button.
    for (ui::Node* page : {static_cast<ui::Node*>(&contents), static_cast<ui::Node*>(&dataRefresh),
                           static_cast<ui::Node*>(&closedPage), static_cast<ui::Node*>(&arenaPage)})
        page->SetActive(false);
    refreshButton.OnClick(ui::Sound::Press, [this] { Load(); });
    helpButton.OnClick(ui::Sound::Press, [this] {
        if (contest)
            UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid(contest->helpTitle),
                                                             GetLocaleByTid(contest->helpText));
    });
    ticketInfoButton.OnClick(ui::Sound::Press,
                             [] { UIMgr::OpenPanel<UICashShopPanel>(ConfigNumber(config::ContestTicket), false); });
    ui::MarkForTutorial(playerInfoSlot, {.tag = "BattleFieldPlayerInfoSlot"});
    ui::MarkForTutorial(countText, {.tag = "TicketInfo"});
    ui::MarkForTutorial(duelPage.opponents, {.tag = "SlotList"});
    ui::MarkForTutorial(arenaPage.infoText, {.tag = "SlotList"});

    std::vector<std::pair<std::string, eContentsType>> tabs;
    // The index is cast straight to BattleFieldContentType, so tab 2 is the contest with the value
    // 2. The loop ends at the first value without a contest, which means a gap in the values would
    // hide all that come after it.
    for (int tab = 0; const Contest* each = ContestAt(BattleFieldContentType(tab)); ++tab)
        tabs.emplace_back(GetLocaleByTid(each->tabName), eContentsType(each->mode));
    contentMenuTab.OnInitNonFirstSelect(UIDynamicTab::CreateDynamicTapInfoList(tabs),
                                        [this](int tab) { ClickContentMenuBtn(tab); });
    // This comes after the tabs have been created, as the buttons are fetched from contentMenuTab
    // by index.
    for (int tab = 0; tab < int(tabs.size()); ++tab) {
        const Contest& each = *ContestAt(BattleFieldContentType(tab));
        ui::MarkForTutorial(contentMenuTab[tab], {.button = each.tutorialTag, .tag = each.tutorialTag});
        UIMgr::CreateReddotObject(&contentMenuTab[tab], {each.badge});
    }
    Listen(events::NewDay, [this] {  // it brings tickets
        if (contest) Load();
    });
    ListenAlways(events::BattleFieldTicket, [](uint32_t contents, int32_t count) {  // the shop stands above
        const auto mode = projectvosk_enum::eContentsType(contents);
        NetData::DuelModeInfoData* record = NetData::GetDuelModeInfoData(mode);
        // Without a record there is nothing to add to, and no redraw is called for.
        if (!record) return;
        // The count is a change, not a total: 2 tickets and a count of 3 make 5. The event that
        // follows is among those RefreshOn names below, so the new number appears without another
        // request.
        record->enter_ticket_count = record->enter_ticket_count + count;
        EventListner::TriggerEvent(events::PvpContentsInfoUpdateByRedDot, uint64_t(contents));
    });
    RefreshOn(events::MatchingStateChange, events::MatchingPlayerCntChange, events::MatchingReadyPlayerCntChange,
              events::PvpContentsInfoUpdateByRedDot, events::RefreshCurrentGoodsInPanel);
}

// A contest without a tab gives way to the first.
void UIBattleFieldPanel::LateInit(BattleFieldContentType tab) {
    // Forgotten before the tab is set; otherwise ClickContentMenuBtn would take the contest of the
    // last visit for the one on show and wouldn't load it.
    contest = nullptr;
    isLoaded = false;
    contentMenuTab.SetTabSelectByIdx(ContestAt(tab) ? int(tab) : 0);
    ClickContentMenuBtn(contentMenuTab.Selected());  // a tab that was chosen before doesn't tell again
    if (!contest) Close();                           // none is open yet, which the tab has said
}

void UIBattleFieldPanel::ClickContentMenuBtn(int tab) {
    const Contest* chosen = ContestAt(BattleFieldContentType(tab));
    // This also ends the second of two calls, when LateInit calls after the tab has already told
    // of the choice.
    if (!chosen || chosen == contest) return;
    contest = chosen;
    // Has to be set before Load leads to Refresh, because ShowTickets looks up the battle by it
    // and not by contest.
    NetData::BattleTid = contest->BattleTid();
    ports::CallTutorialInputData(ports::kTutorialButton, "BattleField_Tab_Btn");
    ContestResult::ShowMissed(contest->mode);
    if (BattleModeHelper::IsOutOfService(contest->mode)) LookedAtTickets(*contest);
    Load();
}

void UIBattleFieldPanel::Load() {
    // While this is false, FollowTime rests and Refresh stops after the gold, so old data isn't
    // drawn under a new tab.
    isLoaded = false;
    contents.SetActive(false);
    dataRefresh.SetActive(false);
    asking.Run([this] { return Patiently(MClient::OnReqBattleInfo(contest->BattleTid())); },
               [this, asked = contest](const auto& reply) {
                   if (!contest) return;
                   // If A was asked about and B chosen meanwhile, the reply for A is dropped whole
                   // and B is loaded instead.
                   if (asked != contest) return Load();  // the player has gone on to another one
                   // The refresh button calls Load, so a failure can be tried again without
                   // leaving the tab.
                   dataRefresh.SetActive(!reply);
                   if (!reply && reply.error) UIMgr::Refuse("CommonUI_1451");  // a lost answer was told
                   if (!reply) return;
                   isLoaded = true;
                   contents.SetActive(true);
                   // Refresh goes before the draw for two reasons: it works out closed, which the
                   // next line tests, and its duelPage.Show stores the contest that Draw asks
                   // about.
                   Refresh();
                   if (asked->IsDuel() && closed.empty()) duelPage.Draw();
               });
}

void UIBattleFieldPanel::Refresh() {
    const uint64_t gold = GoodsInfo::CP();
    goldText.Set(Format("{0:N0}", gold));
    // Gold is known without the server's answer and is set above; the rest needs a loaded contest.
    if (!isLoaded || !contest) return;
    // An empty text means the contest is open; the pages below are chosen by that.
    closed = BattleModeHelper::WhyClosed(contest->mode);
    ShowTickets();
    playerInfoSlot.SetData(*contest);
    // Who waits for a match can leave it at any time.
    const bool isOnTheWay = NetData::GetMatchingStateByTid(contest->BattleTid()) != eMatchingState::NoneMatching;
    closedPage.SetActive(!closed.empty() && !isOnTheWay);
    dimLockText.Set(closed);
    duelPage.SetActive(contest->IsDuel() && closed.empty());
    // Say an arena contest closes while the player is waiting for a match: closed has a text, yet
    // closedPage is off and the arena page stays on.
    arenaPage.SetActive(!contest->IsDuel() && (closed.empty() || isOnTheWay));
    if (contest->IsDuel())
        duelPage.Show(*contest);
    else
        arenaPage.Show(*contest);
}

void UIBattleFieldPanel::ShowTickets() {
    // Either lookup can come back empty: without a battle there is no icon and the full number is
    // 0, without a record the player has 0 tickets.
    const Battle_InfoTable* battle = GetBattleInfoByTid(NetData::BattleTid);
    const auto* record = NetData::GetDuelModeInfoData(contest->mode);
    const int32_t tickets = record ? int32_t(record->enter_ticket_count) : 0;
    ticketImage.SetSprite(battle ? ResourcesLoader::GetItemIconSprite(battle->TicketTID) : "");
    // With 3 tickets and a TicketChargingCount of 5 this reads 3/5; with none it reads 0/5 in the
    // bad colour.
    countText.Set(Format("{0:N0}/{1:N0}", tickets, battle ? battle->TicketChargingCount : 0));
    countText.SetColor(tickets > 0 ? ui::colour::kText : ui::colour::kBad);
}

// Contests open and close while one looks at them.
Routine UIBattleFieldPanel::FollowTime() {
    for (;;) {
        co_await platform::Seconds(0.5);
        // isLoaded is set only when there is a contest, so contest can be used from here on. After
        // a failed load it stays false and the looking rests until a load succeeds.
        if (!isLoaded) continue;
        if (BattleModeHelper::WhyClosed(contest->mode) != closed) {
            // Refresh within the reply renews closed, so the same change isn't found again at the
            // next look.
            Load();
        } else {
            // Both pages are told, whichever is on show; this is what makes the seconds on the
            // duel page's button count down.
            duelPage.ShowTime();
            arenaPage.ShowTime();
        }
    }
}

void UIBattleFieldPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    Run(FollowTime(), "FollowTime");
}

// Whoever closes it doesn't want it back after the next stage.
void UIBattleFieldPanel::Close(float delayTime) {
    NetData::contentsModeType = projectvosk_enum::eContentsType::eContentsType_Base;
    UIBasePanel::Close(delayTime);
}
