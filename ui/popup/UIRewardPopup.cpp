/*
 * Shows received rewards, or a ranking's result, with a scrolling list of items. Show puts a
 * record into the message queue, and when its turn comes the record opens the panel, picks the
 * icon, fills in texts and items, and adds the close callback. A tap on the panel, beside it or on
 * an item ends in OnClickClose, which ignores the first half second. Close then frees the queue
 * and tells whoever waits.
 */
#include "ui/popup/UIRewardPopup.h"

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "platform/time/Clock.h"
#include "ui/panel/Events.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using projectvosk_enum::eRankingType;

static PanelFactory<UIRewardPopup> factory;

UIRewardPopup::UIRewardPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {
    for (ui::Text* title : {&titleText, &rankTypeLocaleText}) title->SetRole(Role::Title);
    for (ui::Text* text : {&descText, &rankText}) text->SetRole(Role::Message);
}

void UIRewardPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    ui::PlaySound(50003);
    ShowRank(false);
    OnDimClick([this] { OnClickClose(); });
    Node::Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { OnClickClose(); });
}

// Opened at 100.0, the popup closes from 100.5 on; an earlier tap only makes its sound. This keeps
// a tap meant for the screen before from closing it unread.
void UIRewardPopup::LateInit() { CloseCoolTime = platform::Clock::RealSeconds() + 0.5; }

void UIRewardPopup::OnClickClose() {
    ui::PlaySound(ui::Sound::Press);
    if (platform::Clock::RealSeconds() >= CloseCoolTime) Close();
}

void UIRewardPopup::Close(float delayTime) {
    // The record from Show lasts until closed, so the queue has to be told here that this message
    // is over.
    UIUpdate::instance()->ClosePanel(eMessageTypeNew::RewardPopup);
    auto closed = std::move(CloseEventCB);
    // Id and flag are taken out and reset before anything is called, so a callback can set up the
    // next reward without this Close wiping it, and the refresh event isn't sent twice.
    const uint32_t id = std::exchange(CloseEventId, 0);
    const bool isCertified = std::exchange(isCertificationPassQuestEvent, false);
    UIBasePanel::Close(delayTime);
    if (closed) closed(id);
    if (isCertified) EventListner::TriggerEvent(events::HudCertificationPassRefresh);
}

void UIRewardPopup::AddCloseCallBack(uint32_t id, platform::Callback<void(uint32_t)> callback) {
    CloseEventId = id;
    CloseEventCB = std::move(callback);
}

void UIRewardPopup::ShowRank(bool instead) {
    // The list type is spelled out because texts and icons have no common type that the braces
    // alone could deduce.
    for (ui::Node* widget : std::initializer_list<ui::Node*>{&titleText, &rewardIcon, &descText})
        widget->SetActive(!instead);
    for (ui::Node* widget : std::initializer_list<ui::Node*>{&rankTypeLocaleText, &rankIcon, &rankText})
        widget->SetActive(instead);
}

void UIRewardPopup::InitPopup(std::string_view title, std::string_view desc, std::vector<ui::ItemFace> items) {
    // Comes first, since it switches the whole group on and the title may have to be hidden again
    // below.
    ShowRank(false);
    titleText.Set(title);
    titleText.SetActive(!title.empty());
    descText.Set(desc);
    SetItemList(std::move(items));
}

void UIRewardPopup::InitRankRewardPopup(eRankingType type, int rank, std::vector<ui::ItemFace> items) {
    constexpr int kMedals = 3;
    // Relies on the four city rankings standing next to each other in the enum.
    const bool isCity = type >= eRankingType::RankingType_City_1 && type <= eRankingType::RankingType_City_4;
    ShowRank(true);
    rankTypeLocaleText.Set(isCity ? GetLocaleByTid("CommonUI_1018") : std::string_view());
    rankTypeLocaleText.SetActive(isCity);
    // Either medal or text: rank 3 shows icon_rank_3, rank 4 the text.
    rankIcon.SetActive(rank <= kMedals);
    rankIcon.SetSprite(platform::Format("icon_rank_{0}", rank));
    rankText.SetActive(rank > kMedals);
    rankText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1019", rank));
    SetItemList(std::move(items));
}

void UIRewardPopup::SetItemList(std::vector<ui::ItemFace> items) {
    // The scroll asks for its items by index through the lambda, which reads this member, so the
    // list must be stored before the scroll is set up.
    rewards = std::move(items);
    horizontalScroll.SetScrollItems(int(rewards.size()), [this](int at, ui::Item& item) {
        item.Set(rewards[size_t(at)]);
        item.OnClick([this] { OnClickClose(); });
    });
}

void UIRewardPopup::SetRewardIcon(RewardType type) {
    static constexpr std::pair<RewardType, const char*> kIcons[] = {
        {RewardType::Recommend, "icon_reward_type_recommendation"},
        {RewardType::ContentOpenReward, "icon_contents_open_reward"},
        {RewardType::DailyReward, "icon_daily_check_reward"},
        {RewardType::EventReward, "icon_event_reward"},
        {RewardType::MissionReward, "icon_mission_reward"},
    };
    // A type that isn't in the table, such as CityzenRank, leaves the icon as it is.
    for (auto [of, icon] : kIcons)
        if (of == type) rewardIcon.SetSprite(icon);
}

void UIRewardPopup::SetRewardIconQuest(RewardType type, uint32_t questTid) {
    if (type != RewardType::Quest) return SetRewardIcon(type);
    isCertificationPassQuestEvent =
        questTid && questTid == GameCoreGroupLowData::ConfigNumber(config::CertificationQuest);
    const Quest_InfoTable* quest = GameCoreGroupLowData::GetQuestInfo(questTid);
    constexpr int kDaily = 11, kMonthly = 13;
    // Both ends count: a QuestType of 11, 12 or 13 gets the mission icon. Others, and a quest that
    // isn't found, leave the icon alone.
    if (quest && quest->QuestType >= kDaily && quest->QuestType <= kMonthly) SetRewardIcon(RewardType::MissionReward);
}

void UIRewardPopup::Show(std::string title, std::string desc, std::vector<ui::ItemFace> rewards, RewardType type,
                         uint32_t questTid, platform::Bound<void(uint32_t)> closed) {
    Record_MessageInfo record(eMessageTypeNew::RewardPopup);
    record.lifeTime = Record_MessageInfo::kUntilClosed;
    // Everything is captured by value, because the caller's arguments are gone when the turn
    // comes. It is mutable because it moves the rewards and the callback out, so it can fill only
    // one popup.
    record.openView = [=, title = std::move(title), desc = std::move(desc), rewards = std::move(rewards),
                       closed = std::move(closed)]() mutable -> UIBasePanel* {
        auto popup = UIMgr::OpenPanel<UIRewardPopup>();
        if (!popup) return nullptr;
        questTid ? popup->SetRewardIconQuest(type, questTid) : popup->SetRewardIcon(type);
        popup->InitPopup(title, desc, std::move(rewards));
        // The quest's id is stored beside the callback and comes back to it as the argument on
        // closing.
        popup->AddCloseCallBack(questTid, [closed = std::move(closed)](uint32_t id) { closed(id); });
        return popup;
    };
    UIUpdate::instance()->AddMessage(std::move(record), eMsgPriority::LastIndex);
}
