/*
 * Runs the windows around the endless tower's store: harvesting it, showing what came in, and
 * presenting a cleared floor. The harvest window redraws itself from Endless once a second and
 * sends the request, but does nothing with the goods. These arrive in the harvested handler, which
 * books them, raises EndlessTowerContentUpdate and opens the reward popup, so the result shows
 * even if the harvest window is gone. The cleared floor's panel compares the store's yield with
 * that of the floor below and uncovers its rewards in a timed routine, with shown as the count
 * shared between the routine and the cells.
 */
#include "features/dungeon/tower/EndlessPopups.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "platform/text/Format.h"
#include "platform/ui/Motion.h"
#include "rules/items/Gains.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/RichNames.h"
#include "rules/texts/TimeTexts.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/SocialActions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_messages::ResTowerInfinityHarvest;

static const ui::LayoutFile gainLayout{"UIEndlessResultOptionSlot", R"(
    size   580x44
    left   0,0    item@40
    left   56,0   nameText~text.body 200x28
    right  90,0   amountText~text.value 220x28
    right  0,0    gainText~text.value 84x28
)"};

static PanelFactory<UIEndlessAcquisitionPopUp> acquisitionFactory;
static PanelFactory<UIEndlessRewardPopup> rewardFactory;
static PanelFactory<UIEndlessSuccessResultPanel> successFactory;

// The window may be closed by now; the gains are the player's all the same.
static RecvHandler::On<ResTowerInfinityHarvest> harvested{[](ResTowerInfinityHarvest& answer) {
    // The new tower state and the items are booked before the event below goes out, so that its
    // listeners read the figures after the harvest.
    NetData::AddTowerInfinityInfo(answer.tower_infinity_info);
    for (const auto& item : answer.Items) NetData::AddStackItemInfo(item);
    auto items = RecvHandler::AddResultItems(answer.result_get_item, true);
    // Experience comes as a plain number beside the items, so it gets a cell of its own, put in
    // front; an amount of 0 adds none.
    if (answer.reward_exp)
        items.insert(items.begin(), InvenSlotData::Reward(eInvenItemType::ExpPer, 0, answer.reward_exp));
    EventListner::TriggerEvent(events::EndlessTowerContentUpdate);
    if (!items.empty()) UIMgr::OpenPanel<UIEndlessRewardPopup>(items, std::string(GetLocaleByTid("CommonUI_1967")));
}};

// ---- the store

void UIEndlessAcquisitionPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    resources.SetHorizontal(true);
    ui::MarkForTutorial(resources, {.tag = "dungeonpanel_depository_info"});
    ui::MarkForTutorial(resources, {.tag = "dungeonpanel_depository_info2"});
    ui::MarkForTutorial(receiveImmediatelyBtn, {.button = "DungeonPanel_Infinity_Btn_ImmediatelyRecive",
                                                .tag = "dungeonpanel_infinityinfo_btn_immediatelyrecive"});
    ui::MarkForTutorial(receiveBtn,
                        {.button = "DungeonPanel_Infinity_Btn_Ok", .tag = "dungeonpanel_infinityinfo_btn_ok"});
    ui::MarkForTutorial(receiveBtn, {.tag = "dungeonpanel_receivegroup"});
    // This button and cancelBtn just switch the mode and redraw; the request goes out from
    // receiveBtn in either mode.
    receiveImmediatelyBtn.OnClick(ui::Sound::Press, [this] {
        isInstant = true;
        Refresh();
    });
    cancelBtn.OnClick(ui::Sound::Press, [this] {
        isInstant = false;
        Refresh();
    });
    receiveBtn.OnClick(ui::Sound::Press, [this] { Receive(); });
}
// The mode is set back because it would otherwise carry over from an earlier opening, and the old
// timer is stopped before a new one starts so that two don't run side by side.
void UIEndlessAcquisitionPopUp::LateInit() {
    isInstant = false;
    StopRoutine("Time");
    Every(1, "Time", [this] { Refresh(); });
}

// Works everything out afresh from Endless and keeps no figures of its own, so the timer, the mode
// buttons and asking can all call it at any moment.
void UIEndlessAcquisitionPopUp::Refresh() {
    const Endless::Store store = Endless::StoreNow();
    const Endless::Instant instant = Endless::InstantNow();
    titleText.SetKey(isInstant ? "CommonUI_1964" : "CommonUI_1959");
    const auto gathered = Endless::ResourcesOf(Endless::ClearedFloor());
    // An instant harvest is worth a fixed number of periods; the store counts what it has gathered
    // so far. The slots below show amounts for that number.
    const int64_t periods = isInstant ? instant.periods : store.Periods();
    resources.Fill(int(gathered.size()),
                   [gathered, periods](int at, TowerResourceSlot& slot) { slot.Init(gathered[size_t(at)], periods); });
    // Instant mode shows uses against the limit. The store shows time gathered, time when full and
    // the share, where a Share() of 0.25 prints as 25%.
    gatherText.Set(isInstant ? GetLocaleFormatByTid("CommonUI_0750", instant.used, instant.most)
                             : Format("{0} / {1} ({2:N0}%)", Endless::Duration(store.gathered),
                                      Endless::Duration(store.whole), store.Share() * 100));
    gatherGauge.SetActive(!isInstant);
    gatherGauge.Set(float(store.Share()));
    receiveImmediatelyBtn.SetActive(!isInstant);
    cancelBtn.SetActive(isInstant);
    costText.SetActive(isInstant);
    const auto* item = GetItemInfoByTid(instant.item);
    // Free uses are named first, then the price with the player's own stock, then nothing. The
    // total of free uses is what is left plus what is used: 1 left and 2 used put 1 and 3 into the
    // text.
    costText.Set(instant.free ? GetLocaleFormatByTid("CommonUI_1965", instant.free, instant.free + instant.used)
                 : item       ? Format("{0}: {1:N0} / {2:N0}", GetLocaleByTid(item->ItemName),
                                       NetData::GetStackableItemCount(instant.item), instant.count)
                              : std::string());
    // The price is not looked at here: a player who is short of the item can still press, and
    // Receive then leads to where the item comes from. The store needs at least one period to
    // give.
    receiveBtn.SetInteractable(!asking && (isInstant ? instant.isKnown && instant.used < instant.most : periods > 0));
}

// Asks Endless again, since the uses and the stock may have changed after the last redraw. An item
// of 0 means there is no price to check.
void UIEndlessAcquisitionPopUp::Receive() {
    const Endless::Instant instant = Endless::InstantNow();
    if (isInstant && instant.used >= instant.most) return UIMgr::Say("CommonSMG_0081");
    if (isInstant && instant.item && NetData::GetStackableItemCount(instant.item) < instant.count)
        return ports::ShowGetItemContentsLinkPanel(instant.item);
    // The mode falls back to the store whether or not the request worked, while the window closes
    // on success alone. What came in is shown by the harvested handler.
    asking.Run([this] { return MClient::TowerInfinityHarvest(isInstant); },
               [this](const auto& reply) {
                   isInstant = false;
                   if (reply) Close();
               });
}

void UIEndlessRewardPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    okBtn.OnClick(ui::Sound::Press, [this] { Close(); });
    CloseOnDimClick();
}
void UIEndlessRewardPopup::LateInit(const std::vector<InvenSlotData>& items, const std::string& title) {
    constexpr uint32_t kFanfare = 50003;
    SoundMgr::instance()->PlayAudio(kFanfare);
    // An empty title leaves the text as it stands; the explorations open the popup that way.
    if (!title.empty()) titleText.Set(title);
    // The items are copied into the callback, because cells may be filled after the argument is
    // gone.
    rewards.SetScrollItems(int(items.size()), [items](int at, InvenObject& cell) { cell.Explain(items[size_t(at)]); });
}

// ---- a cleared floor

void UIEndlessResultOptionSlot::Init(const Endless::Resource& now, int64_t before) {
    item.Init_View(now.item, 0);
    item.OnClickViewTooltipSetting();
    nameText.Set(UILogic::StrRichItemName(now.item));
    amountText.SetAlign(ui::Along::Right);
    // With 120 before and 150 now this reads "+120 > +150", and the text beside it "(+30)".
    amountText.Set(Format("+{0:N0} > +{1:N0}", before, now.amount));
    gainText.Set(Format("(+{0:N0})", now.amount - before));
    gainText.SetAlign(ui::Along::Right);
    // Colour 2 marks a rise; 3 is for an amount that stayed the same or fell.
    gainText.OnColorChanger(now.amount > before ? 2 : 3);
}

static constexpr double kRewardSeconds = 0.2;

void UIEndlessSuccessResultPanel::AwakeInit() {
    RunResultPanel::AwakeInit();
    titleText.SetKey("ContentsMenu_37");
    gatherTitle.SetRole(Role::Heading);
    Btn_Exit.OnClick(ui::Sound::Close, [this] { Leave(); });
    Btn_Next.OnClick(ui::Sound::Press, [this] { TryAgain(); });
}

void UIEndlessSuccessResultPanel::LateInit(const RunResult& result) {
    // The experience further down is read from the notice, so without one there is nothing to
    // present.
    if (!result.notice) return Close();
    const Stage_InfiniteTowerTable *floor = Endless::ClearedFloor(), *next = Endless::NextFloor();
    nameText.Set(GetLocaleFormatByTid("CommonUI_0243", floor ? uint32_t(floor->Floor) : 0u));
    // Floor 7 is compared with floor 6 of the same contents type. Floor 1 has none below it, and
    // null then stands for the state before.
    const auto* below =
        floor && floor->Floor > 1 ? GetStageTowerInfoByFloor(floor->ContentsType, floor->Floor - 1) : nullptr;
    gatherTitle.Set(Endless::PerPeriod("CommonUI_1988"));
    const auto now = Endless::ResourcesOf(floor), before = Endless::ResourcesOf(below);
    // The two lists are paired by position, so ResourcesOf has to give the same resources in the
    // same order for both floors.
    gains.Fill(int(now.size()), [now, before](int at, UIEndlessResultOptionSlot& slot) {
        slot.Init(now[size_t(at)], before[size_t(at)].amount);
    });
    const auto full = Endless::FullAfter(floor), fullBefore = Endless::FullAfter(below);
    keepText.Set(Format("{0} > {1} (+{2})", Endless::Duration(fullBefore), Endless::Duration(full),
                        Endless::Duration(full - fullBefore)));
    expText.Set("+" + StringHelper::GetDungeonExpLevelPerText(result.notice->reward_exp));
    rewards.SetActive(!result.items.empty());
    // Set back before the cells are filled, as the callback reads it to decide which of them are
    // visible.
    shown = 0;
    // A cell filled again gets its alpha from shown: rewards already uncovered stay visible, and
    // later ones stay hidden until their turn.
    rewards.SetScrollItems(int(result.items.size()), [this, items = result.items](int at, InvenObject& cell) {
        cell.Explain(items[size_t(at)]);
        cell.SetAlpha(at < shown ? 1 : 0);
    });
    // A routine left from an earlier result would raise shown as well and uncover the rewards too
    // fast.
    StopRoutine("Rewards");
    Run(ShowRewards(), "Rewards");
    // At the top there may be no next floor, hence the null check before its level is read.
    const bool isTop = Endless::IsTopCleared(), isTooHard = next && NetData::GetCharInfoCurrentLevel() < next->OpenLv;
    Btn_Next.SetActive(!isTop && NetData::isDungeonMode());
    Btn_Next.SetInteractable(!isTooHard);
    if (isTooHard) Btn_Next.Set(GetLocaleFormatByTid("CommonUI_1987", next->OpenLv));
    // The last figure spans the reveal: 4 rewards give 0.2 * 5 = 1 second, which is four waits and
    // the final fade.
    if (NetData::isDungeonMode())
        Begin(kExitSeconds, std::string(GetLocaleByTid(isTop ? "CommonUI_1986" : "TowerUI_016")),
              kRewardSeconds * double(result.items.size() + 1));
}

// One after another, once the window is there.
Routine UIEndlessSuccessResultPanel::ShowRewards() {
    constexpr float kFromScale = 1.3f;
    while (shown < rewards.Count()) {
        co_await platform::Seconds(kRewardSeconds);
        InvenObject* cell = rewards.At(shown++);
        // A reward without a cell at this moment is still counted in shown, so the fill callback
        // gives it full alpha once it gets one.
        if (!cell) continue;
        cell->SetScale(kFromScale);
        ui::ScaleTo(cell, {1, 1}, kRewardSeconds);
        ui::FadeTo(cell, 1, kRewardSeconds);
    }
}
