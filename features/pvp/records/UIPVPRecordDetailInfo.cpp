/*
 * Shows one fight in full and offers what may follow it: a taunt after a victory, a revenge after
 * a defeat. The panel and the revenge popup keep no copy of the fight's state but read it through
 * Shown(), and both refresh on the detail and goods events. The two actions are constants of one
 * type, and WhyNot judges both, for the look of the buttons, at the press and again once the
 * player agrees. A request names the fight by its serial; counts and stock change when the answer
 * has been put into the model.
 */
#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/text/Format.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/TimeTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum PvPResultType;

namespace {

PanelFactory<UIPVPRecordDetailInfo> factory;
PanelFactory<UIPopUPMoneyPVP> revengeFactory;

const ui::LayoutFile line{"UIPVPRecordPopUpSlot", R"(
    size      0x58    plate
    left      14,0    resultImage@28
    left      52,0    resultText~text.name 80x26
    left      136,0   classImage@34~medal
    left      180,-11 nameText~text.name 210x24
    left      180,12  row 6  severText~text.muted guildMark@16 guildNameText~text.muted
    right     192,0   row 6  power@18 battlePowerText~text.value
    right     14,-12  totalDamage~text.muted 160x22
    right     14,12   rankScore~text.muted 160x22
)"};
const ui::LayoutFile pointsLayout{"UIPVPRecordDetailInfo.points", R"(
    size      700x220
    topleft   10,6     defeatUserName~text.name 420x26
    topright  10,6     pvpResult~text.caption 220x26
    topleft   10,48    huntText~text.caption 130x24
    topleft   140,48   huntPoint~text.value 80x24
    topleft   240,48   warText~text.caption 130x24
    topleft   370,48   warPoint~text.value 80x24
    topleft   470,48   citizenText~text.caption 130x24
    topleft   600,48   citizenPoint~text.value 90x24
    top       0,96     actionLimitTime~text.muted.centre 500x24
    bottom    0,20     row 20  ridiculeBtn~button.blue 220x48 revengeBtn~button.gold 220x48
)"};

// Refers into the model, which can change while a panel is open. recordInfo and detailedInfo may
// each be null and need a test of their own.
const auto& Shown() { return NetData::GetPvpData().detailData; }
PvPResultType MyResult() { return Shown().recordInfo ? UIPVPCommon::ResultOf(*Shown().recordInfo) : NONE; }

// What may follow a fight. Of the configuration: the item and how many, for how many seconds, and how often, or once.
struct Action {
    // These are keys for ConfigNumber, not the amounts themselves. A uses of 0 is no key but means
    // a single use.
    uint32_t item, count, time, uses;
    const char *isUsedUp, *isShort;
    uint32_t Uses() const { return uses ? ConfigNumber(uses) : 1; }
    // One counter in the record serves both actions, as a fight offers only one of them, depending
    // on its result.
    uint32_t Used() const { return Shown().recordInfo ? uint32_t(Shown().recordInfo->PvpOptionCnt) : 0; }
    // Kept apart from WhyNot: too few items recolour the count but leave the button on, and the
    // shortage is told when the player agrees.
    bool IsPayable() const { return NetData::GetStackableItemCount(ConfigNumber(item)) >= ConfigNumber(count); }
};
constexpr Action kTaunt{config::PVPMockingSendCostItemID,
                        config::PVPMockingSendCostItemCount,
                        config::PVPMockingSeconds,
                        0,
                        "CommonUI_1627",
                        "CommonUI_1628"};
constexpr Action kRevenge{config::RevengeTeleportCostItemID,
                          config::RevengeTeleportCostItemCount,
                          config::RevengeSeconds,
                          config::RevengeTeleportUseCount,
                          "CommonUI_1629",
                          "CommonUI_1630"};

// The allowed seconds less those since the fight, by the server's clock: of 600, after 450 there
// are 150 left, and after 700 it is -100. Callers take zero and less as over, and missing details
// give 0 too.
double SecondsLeft(const Action& action) {
    if (!Shown().detailedInfo) return 0;
    const auto fought = ServerTime::ToDatatime(Shown().detailedInfo->PvpDetailRegDt);
    return ConfigNumber(action.time) - (ServerTime::Now() - fought).TotalSeconds();
}

// The key of a text that says why not; null: it can be done.
const char* WhyNot(const Action& action) {
    constexpr uint32_t kLetsGo = 64;
    // The order decides which reason the player hears: a missing record or a passed time limit
    // first, then the uses, and the place last.
    if (!Shown().recordInfo || SecondsLeft(action) <= 0) return "CommonUI_1626";
    if (action.Used() >= action.Uses()) return action.isUsedUp;
    // The taunt is recognised by its address, so an action has to be passed by reference; a copy
    // of kTaunt would be judged as a revenge. For a taunt the place is what the record holds, for
    // a revenge the player's own stage.
    if (&action == &kTaunt) return Shown().recordInfo->PvpArea ? "CommonUI_1632" : nullptr;
    const Stage_AreaTable* here = GetStageAreaInfo(NetData::GetCharInfoLastStageId());
    // The bit must be set in the flags of the area: 65 contains 64 and lets the player go, 63
    // doesn't. No row for the area counts as a refusal.
    return here && here->AreaFunctionFlagSetting & kLetsGo ? nullptr : "CommonUI_1631";
}

}  // namespace

void UIPVPRecordPopUpSlot::SetData(const pvpDetailedPanelSlotData& fighter) {
    // No row here shows a defeat: a fighter who isn't the winner is shown as an assistant. The
    // loser's name stands in defeatUserName instead.
    UIPVPCommon::Show(fighter.isWinner ? VICTORY : ASSISTANCE, resultImage, resultText);
    ShowFighter({.name = std::string(fighter.nickname),
                 .characterTid = fighter.unit_id,
                 .serverId = fighter.channel_id,
                 .power = fighter.combatPower});
    totalDamage.Set(Format("{0} {1:N0}", GetLocaleByTid("Pvp_Record_0013"), fighter.total_damage));
    rankScore.Set(Format("{0} {1:N0}", GetLocaleByTid("Pvp_Record_0014"), fighter.pvpPoint));
}

void UIPVPRecordDetailInfo::AwakeInit() {
    UIBasePanel::AwakeInit();
    const auto offer = [](ButtonComponent& button, const char* caption, const Action& action, auto press) {
        button.SetNameText(GetLocaleByTid(caption));
        button.SetImage(ConfigNumber(action.item));
        button.SetCountText(ConfigNumber(action.count));
        // The handler keeps a reference to one of the constants above, not to a local, so it stays
        // valid for as long as the button lives.
        button.OnClick(ui::Sound::Press, [&action, press] {
            // Asked again at the press, since the time may have run out after the button was last
            // drawn.
            if (const char* why = WhyNot(action)) return UIMgr::Refuse(why);
            press();
        });
    };
    offer(ridiculeBtn, "Pvp_Record_0022", kTaunt, [this] { Taunt(); });
    offer(revengeBtn, "Pvp_Record_0023", kRevenge, [] { UIMgr::OpenPanel<UIPopUPMoneyPVP>(); });
    RefreshOn(NetData::PVPDetailEvent, events::RefreshCurrentGoodsInPanel);
}

void UIPVPRecordDetailInfo::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    // Stops a timer left from an earlier opening, so that two never run side by side.
    StopRoutine("Time");
    // The time limit passes without any event, so the remaining time and the buttons are redrawn
    // on a timer.
    Every(1, 1, "Time", [this] { ShowActions(); });
}

void UIPVPRecordDetailInfo::Refresh() {
    const auto lines = Shown().slotList;  // a lost connection takes them from the model
    scrollList.Fill(int(lines.size()),
                    [lines](int at, UIPVPRecordPopUpSlot& slot) { slot.SetData(lines[size_t(at)]); });
    // The points need the details, whereas ShowActions copes without data: with no recordInfo the
    // result is NONE and both buttons are hidden.
    if (Shown().detailedInfo) ShowPoints();
    ShowActions();
}

void UIPVPRecordDetailInfo::ShowPoints() {
    const auto& detail = *Shown().detailedInfo;
    defeatUserName.SetPlain(GetLocaleFormatByTid("Pvp_Record_0015", detail.LosserNickname, detail.LosserServerId));
    // The changes are shown from the player's side: the loser's after a defeat, the winner's
    // otherwise, which includes an assistance. The city points appear only after a defeat.
    const bool hasLost = MyResult() == DEFEAT;
    pvpResult.SetActive(hasLost);  // it stands over the city's points
    pvpResult.SetKey("Pvp_Record_0017");
    huntPoint_Num.Set(Format("{0:N0}", hasLost ? detail.LosserChangeHuntPoint : detail.WinnerChangeHuntPoint));
    warPoint_Num.Set(Format("{0:N0}", hasLost ? detail.LosserChangeWarPoint : detail.WinnerChangeWarPoint));
    citizenText.SetActive(hasLost);
    citizenPoint_Num.SetActive(hasLost);
    citizenPoint_Num.Set(Format("{0:N0}", detail.LosserChangeCityPoint));
}

void UIPVPRecordDetailInfo::ShowActions() {
    const PvPResultType result = MyResult();
    // An assistance or NONE falls to kRevenge just to have an action to read; the time is then set
    // to 0 and both buttons are hidden.
    const Action& action = result == VICTORY ? kTaunt : kRevenge;
    const double left = result == VICTORY || result == DEFEAT ? SecondsLeft(action) : 0;
    actionLimitTime.Set(left <= 0
                            ? std::string()
                            : GetLocaleFormatByTid("CommonUI_1625", StringHelper::GetRemainTimeLocaleDay(
                                                                        platform::TimeSpan::FromSeconds(left), "")));
    ridiculeBtn.SetActive(result == VICTORY);
    revengeBtn.SetActive(result == DEFEAT);
    // A request under way switches the buttons off as well, so that a second press doesn't send
    // another.
    const bool isPossible = !WhyNot(action) && !asking;
    for (ButtonComponent* button : {&ridiculeBtn, &revengeBtn}) {
        button->ExternalEvent_SetOnOff(isPossible);
        button->SetCountTextColor(action.IsPayable() ? 0 : 1);
    }
}

// Reached through the button, whose handler has already refused a missing recordInfo, so it is
// read here without a test.
void UIPVPRecordDetailInfo::Taunt() {
    const std::string_view own = NetData::GetPvpData().info.TeaseText;
    // The name and the taunt are written by players, so their tags are removed before they go into
    // a formatted text. An empty taunt of one's own is replaced by the default one.
    const std::string question = GetLocaleFormatByTid(
        "Pvp_Record_TauntAsk", StringHelper::WithoutTags(Shown().recordInfo->EnemyNickname),
        StringHelper::WithoutTags(own.empty() ? GetLocaleByTid("ChatDefaultMsg_PvpMocking_02") : own));
    // The popup can stay open for a while, so WhyNot is asked once more before anything is sent.
    UIPopUp::SetCostPopup(question, {.itemTid = ConfigNumber(kTaunt.item), .itemCnt = ConfigNumber(kTaunt.count)},
                          {this, [this](bool isEnough) {
                               if (!isEnough) return UIMgr::Refuse(kTaunt.isShort);
                               if (const char* why = WhyNot(kTaunt)) return UIMgr::Refuse(why);
                               asking.Run([] { return MClient::OnReqPvpMockery(Shown().recordListGsn); });
                           }});
}

// ---- revenge

void UIPopUPMoneyPVP::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { Go(); });
    RefreshOn(NetData::PVPDetailEvent, events::RefreshCurrentGoodsInPanel);
}

void UIPopUPMoneyPVP::Refresh() {
    // Without a record there is nothing to take revenge for, so the popup closes rather than show
    // an empty question.
    if (!Shown().recordInfo) return Close();
    textMessage.Set(
        GetLocaleFormatByTid("CommonUI_0417", StringHelper::WithoutTags(Shown().recordInfo->EnemyNickname)));
    // Uses made against uses allowed, such as 1 / 3.
    textCount.Set(Format("{0} / {1}", kRevenge.Used(), kRevenge.Uses()));
    const uint32_t item = ConfigNumber(kRevenge.item);
    cost.Init({item, ConfigNumber(kRevenge.count), NetData::GetStackableItemCount(item), true});
    okBtn.SetInteractable(!asking);
}

// The journey, which begins with a good answer, closes it.
void UIPopUPMoneyPVP::Go() {
    // The stock comes first because WhyNot doesn't look at it. WhyNot follows, as the time can run
    // out or the player can change stage while the popup is open.
    if (!kRevenge.IsPayable()) return UIMgr::Refuse(kRevenge.isShort);
    if (const char* why = WhyNot(kRevenge)) return UIMgr::Refuse(why);
    asking.Run([] { return MClient::OnReqPvpRevenge(Shown().recordListGsn); });
}
