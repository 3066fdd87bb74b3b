// What the book says, and when it is asked: at the login, with a new level, and on a new day.
#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Battles.h"
#include "client/time/TimeEventAlarm.h"
#include "core/Immortal.h"
#include "features/recommendation/Recommendation.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/Gains.h"

using namespace projectvosk_messages;
using RecvHandler::On;
using enum eEventType;

namespace {

// Each handler below calls this last, after its values are stored, because the open book panel
// redraws on this event and reads them back from NetData.
void Changed() { Tell(events::GreatManBookUpdateByRedDot, eRedDotContentsUpdateType::Update, 0); }

// The answers carry new totals, so the gain is whatever AddStackItemInfo reports for each total.
// The list is emptied first and therefore describes one answer only; the card and the panel read
// it in their reply callbacks, after this has run.
void Take(const RecordList<razevazurov_urediv::StackableItemInfo>& totals) {
    Recommendation::lastGains->clear();
    for (const auto& item : totals) {
        const int64_t gain = NetData::AddStackItemInfo(item);
        // Tested before the cast: a gain of -1 would become an enormous unsigned count.
        if (gain <= 0) continue;
        UILogic::ShowItemGetChatMsg(item->Tid, uint64_t(gain));
        Recommendation::lastGains->push_back(InvenSlotData(item->Tid, uint64_t(gain)));
    }
}

On<ResGetGreatManBookInfo> told{[](ResGetGreatManBookInfo& answer) {
    NetData::is_page_reward_check = bool(answer.is_page_reward_check);
    NetData::SetRecommendThoughts(std::string(answer.comment));
    NetData::SetTodayRecommendCuids(answer.today_recommend_cuids);
    NetData::m_page_check_reward_cnt = uint64_t(answer.page_check_reward_cnt);
    // Dropping the stored pages first keeps a page that the new answer lacks from staying behind.
    NetData::ClearGreatManbookInfos();
    for (const auto& page : answer.greatmanbook_info_array) NetData::AddGreatManbookInfo(page);
    Changed();
}};

On<ResGreatManBookCheckReward> read{[](ResGreatManBookCheckReward& answer) {
    NetData::is_page_reward_check = true;
    NetData::m_page_check_reward_cnt = uint64_t(answer.page_reward_count);
    Take(answer.reward_item_info);
    Changed();
}};

On<ResGreatManBookRecommend> recommended{[](ResGreatManBookRecommend& answer) {
    // A cuid is listed once only, since the badge rule below takes the length of this list as the
    // number of recommendations made today.
    if (!NetData::HasRecommendCuid(answer.cuid)) NetData::AddTodayRecommendCuids(answer.cuid);
    NetData::SetRecommendCount(answer.recommend_count);
    NetData::SetRecommendCntByCuid(answer.cuid, answer.greatman_recommend_count);
    Take(answer.reward_item_info);
    Changed();
}};

On<ResGreatManBookComment> commented{[](ResGreatManBookComment& answer) {
    NetData::SetRecommendThoughts(std::string(answer.comment));
    Changed();
}};

On<NotiGreatManBook> gained{[](NotiGreatManBook& notice) {
    NetData::SetMyRecommendCount(notice.recommend_count);
    Tell(events::RecommendUpdate);
    Changed();
}};

// Does nothing while the content is closed, so the callers need no check of their own. The
// level-up listener asks again, as a new level may have opened it.
void AskForBook() {
    if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::RecommendationRank))
        MClient::OnReqGetGreatManBookInfo();
}
struct Reader : Immortal<Reader> {
    void Listen() override { EventListner::RegisterListner(events::LevelUp, {this, AskForBook}); }
};
LoginHook begin{
    LoginHook::After, [](auto&) {
        AskForBook();
        TimeEventAlarm::instance()->RegistEvent(eResetTimeType::Day, "GreatManBook", {Reader::instance(), AskForBook});
    }};

// Whom the player may still recommend today, and the reward for reading.
ReddotMgr::Rule waiting{
    eReddotContentsType::GreatManBook,
    {TimeUpdate, LevelUp, GreatManBookAdd, GreatManBookUpdate, GreatManBookDelete},
    [] {
        constexpr size_t kToRecommend = 5;
        ReddotMgr::Values news;
        if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::RecommendationRank)) return news;
        // With 4 cuids in the list the badge stays, with 5 it goes. Both values can be present at
        // once, and the cards pick out kMayRecommend for their buttons.
        if (NetData::GetTodayRecommendCuids().size() < kToRecommend) news.main.push_back(Recommendation::kMayRecommend);
        if (!NetData::is_page_reward_check) news.main.push_back(Recommendation::kHasPageReward);
        return news;
    }};

}  // namespace
