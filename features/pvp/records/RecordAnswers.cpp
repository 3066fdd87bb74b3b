// What the server says about fights in the field, and about what winners and losers have to say.
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/PvpRecords.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/settings/KeyPorts.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "protocol/enum_error.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace projectvosk_messages;
using projectvosk_enum::eServerErrorCode;
using RecvHandler::On;

namespace {

On<NotiPvpInfoUpdate> fought{[](NotiPvpInfoUpdate& notice) {
    // The character comes along only in some notices; without it the one in the model stays as it
    // is.
    if (notice.CharInfo) NetData::SetCharInfo(notice.CharInfo);
    PvPDataSet& data = NetData::GetPvpData();
    data.SaveDataInfo(notice.Pvpinfo);
    data.SaveDataPvPRecordList(notice.PvpListInfo);
}};

On<NotiPvpMockeryText> taunted{[](NotiPvpMockeryText& notice) {
    if (!ports::HasFieldHud()) return;  // not in the middle of a contest
    UIMgr::OpenPanel<UIPVPHUDMessagePanel>()->Add(
        {std::string(notice.SenderNickName), std::string(notice.TargetNickName), std::string(notice.Text)});
}};

// The model takes the three texts as the answer has them, and takes them before the event goes
// out, so whoever it wakes reads the new ones.
On<ResSetPvpText> saved{[](ResSetPvpText& answer) {
    auto& info = NetData::GetPvpData().info;
    info.WinText = std::string(answer.WinText);
    info.LoseText = std::string(answer.LoseText);
    info.TeaseText = std::string(answer.TeaseText);
    Tell(events::PvpTextUpdate, 0);
}};

On<ResPvpDetailInfo> details{[](ResPvpDetailInfo& answer) {
    // Must come before the panel is opened, which gets no arguments and reads the fight from the
    // model.
    NetData::GetPvpData().SetInfoAboutDetailedPanelData(answer.PvpListGsn, answer.pvpDetailInfo);
    UIMgr::OpenPanel<UIPVPRecordDetailInfo>();
}};

// Takes the whole Reply so that refusals arrive here too. Two codes have a message of their own
// and others end without one. After a refusal neither the count nor the item stock changes.
On<ResPvpMockery> mocked{[](const Reply<ResPvpMockery>& reply) {
    if (!reply) {
        const auto code = eServerErrorCode(reply.error->Code);
        const char* text = code == eServerErrorCode::PvpList_NotFoundTarget ? "CommonUI_0990"
                           : code == eServerErrorCode::Morkey_NotMorkeyArea ? "CommonUI_0991"
                                                                            : nullptr;
        if (text) UIMgr::Refuse(text);
        return;
    }
    NetData::GetPvpData().SetInfoAboutPvpMockeryResult(reply->MockeryDT, reply->MockeryCount);
    NetData::AddItemData(reply->CostItemTid, reply->SetItemCount, false);
    // Comes last, so that a panel woken by it finds the new count and the new stock.
    NetData::TriggerPVPDetaile();
}};

On<ResPvpRevenge> revenged{[](ResPvpRevenge& answer) {
    // The revenge popup doesn't close itself after sending its request; it leaves that to the
    // answer.
    UIMgr::PanelsAllCloseExceptionMutePrev();
    NetData::GetPvpData().SetInfoAboutPvpRevengeResult(answer.RevengeDT, answer.RevengeCount);
    NetData::AddItemData(answer.CostItemTid, answer.SetItemCount, false);
    NetData::TriggerPVPDetaile();
}};

On<ResGetPvpRanking> ranked{[](ResGetPvpRanking& answer) {
    PvPDataSet& data = NetData::GetPvpData();
    // List and rank are replaced, not merged, and both are in place before the event carries the
    // rank to the badges.
    data.pvpRankingListInfos = answer.listPvpRankingInfo;
    data.myRank = answer.MyRank;
    Tell(events::PvpRankingUpdateByRedDot, uint64_t(data.myRank));
}};

}  // namespace
