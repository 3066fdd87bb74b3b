#include "client/model/Model.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/texts/TimeTexts.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum PvPResultType;

namespace {

PanelFactory<UIPVPRecordDetailInfo> factory;

// Of the configuration: the item and how many, how often, and for how many seconds after the fight.
constexpr uint32_t kRevengeItem = 2001, kRevengeCount = 2002, kRevengeUses = 2003, kRevengeTime = 2004;
constexpr uint32_t kTauntItem = 2201, kTauntCount = 2202, kTauntTime = 2204;

const ui::LayoutFile line{"UIPVPRecordPopUpSlot", R"(
    size      0x58    plate
    left      14,0    resultImage@28
    left      52,0    resultText~text.name 80x26
    left      136,0   classImage@34~medal
    left      180,-11 row 6  nameText~text.name 120x24 severText~text.muted 84x24
    left      180,12  row 6  guildMark@16 guildNameText~text.muted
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

const auto& Shown() { return NetData::GetPvpData().detailData; }
PvPResultType MyResult() { return Shown().recordInfo ? UIPVPCommon::ResultOf(*Shown().recordInfo) : NONE; }

}  // namespace

void UIPVPRecordPopUpSlot::SetData(const pvpDetailedPanelSlotData& fighter) {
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
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    ridiculeBtn.OnClick(ui::Sound::Press, [this] { Taunt(); });
    revengeBtn.OnClick(ui::Sound::Press, [this] { TakeRevenge(); });
    RefreshOn(NetData::PVPDetailEvent, events::RefreshCurrentGoodsInPanel);
}

void UIPVPRecordDetailInfo::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    StopRoutine("Time");
    Every(1, 1, "Time", [this] { ShowActions(); });
}

void UIPVPRecordDetailInfo::Refresh() {
    const auto& lines = Shown().slotList;
    scrollList.Fill(int(lines.size()),
                    [](int at, UIPVPRecordPopUpSlot& slot) { slot.SetData(Shown().slotList[size_t(at)]); });
    if (Shown().detailedInfo) ShowPoints();
    ShowActions();
}

void UIPVPRecordDetailInfo::ShowPoints() {
    const auto& detail = *Shown().detailedInfo;
    defeatUserName.SetPlain(
        Format("{0} : {1}(S{2})", UIPVPCommon::GetScoreWord(DEFEAT), detail.LosserNickname, detail.LosserServerId));
    const bool hasLost = MyResult() == DEFEAT;
    pvpResult.SetKey(hasLost ? "Pvp_Record_0017" : "Pvp_Record_0016");
    huntPoint_Num.Set(Format("{0:N0}", hasLost ? detail.LosserChangeHuntPoint : detail.WinnerChangeHuntPoint));
    warPoint_Num.Set(Format("{0:N0}", hasLost ? detail.LosserChangeWarPoint : detail.WinnerChangeWarPoint));
    citizenText.SetActive(hasLost);
    citizenPoint_Num.SetActive(hasLost);
    citizenPoint_Num.Set(Format("{0:N0}", detail.LosserChangeCityPoint));
}

double UIPVPRecordDetailInfo::SecondsLeft() const {
    const PvPResultType result = MyResult();
    if (!Shown().detailedInfo || (result != VICTORY && result != DEFEAT)) return 0;
    const double passed =
        (ServerTime::Now() - ServerTime::ToDatatime(Shown().detailedInfo->PvpDetailRegDt)).TotalSeconds();
    return ConfigNumber(result == VICTORY ? kTauntTime : kRevengeTime) - passed;
}
uint32_t UIPVPRecordDetailInfo::UsesLeft() const {
    const uint32_t most = MyResult() == VICTORY ? 1 : ConfigNumber(kRevengeUses),
                   used = Shown().recordInfo ? uint32_t(Shown().recordInfo->PvpOptionCnt) : most;
    return used < most ? most - used : 0;
}

void UIPVPRecordDetailInfo::ShowActions() {
    const PvPResultType result = MyResult();
    const double left = SecondsLeft();
    actionLimitTime.Set(left <= 0
                            ? std::string()
                            : GetLocaleFormatByTid("CommonUI_1625", StringHelper::GetRemainTimeLocaleDay(
                                                                        platform::TimeSpan::FromSeconds(left), "")));
    ridiculeBtn.SetActive(result == VICTORY);
    revengeBtn.SetActive(result == DEFEAT);
    for (ui::Button* button : {&ridiculeBtn, &revengeBtn}) button->SetInteractable(left > 0 && UsesLeft() && !asking);
}

void UIPVPRecordDetailInfo::Taunt() {
    const std::string own(NetData::GetPvpData().info.TeaseText);
    const std::string text = own.empty() ? std::string(GetLocaleByTid("ChatDefaultMsg_PvpMocking_02")) : own;
    UIPopUp::SetCostPopup(text, {.itemTid = ConfigNumber(kTauntItem), .itemCnt = ConfigNumber(kTauntCount)},
                          {this, [this](bool isEnough) {
                               if (!isEnough) return UIMgr::Refuse("CommonUI_1628");
                               if (SecondsLeft() <= 0) return UIMgr::Refuse("CommonUI_1626");
                               asking.Run([] { return MClient::OnReqPvpMockery(Shown().recordListGsn); });
                           }});
}

void UIPVPRecordDetailInfo::TakeRevenge() {
    const std::string question = GetLocaleFormatByTid("CommonUI_0417", Shown().recordInfo->EnemyNickname) +
                                 Format("\n{0} / {1}", Shown().recordInfo->PvpOptionCnt, ConfigNumber(kRevengeUses));
    UIPopUp::SetCostPopup(question, {.itemTid = ConfigNumber(kRevengeItem), .itemCnt = ConfigNumber(kRevengeCount)},
                          {this, [this](bool isEnough) {
                               if (!isEnough) return UIMgr::Refuse("CommonUI_1630");
                               if (SecondsLeft() <= 0) return UIMgr::Refuse("CommonUI_1626");
                               MClient::OnReqPvpRevenge(Shown().recordListGsn);
                               Close();
                           }});
}
