/*
 * Shows rewards in a dialog that closes on a click on it or on the dim behind it. Show does not
 * open it directly but queues a message whose openView opens and fills the panel when UIUpdate
 * calls it. Close reports back to UIUpdate and then runs the caller's callback, so both ends of
 * the message's life pass through here.
 */
#include "ui/framework/popup/UIRewardPopup.h"

#include "gamedata/lookups/Locale.h"
#include "platform/time/Clock.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIRewardPopup> factory;

UIRewardPopup::UIRewardPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {
    titleText.SetRole(Role::Title);
    descText.SetRole(Role::Message);
}

void UIRewardPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    ui::PlaySound(50003);
    // Hidden at first, because the plain popup has no rank. InitRankRewardPopup and SetRewardIcon
    // turn on what they need.
    for (ui::Node* rank : std::initializer_list<ui::Node*>{&rankIcon, &rankTypeLocaleText, &rankText, &rewardIcon})
        rank->SetActive(false);
    OnDimClick([this] { OnClickClose(); });
    Node::Listen(ui::PointerAct::Click, [this](const ui::PointerEvent&) { OnClickClose(); });
}

// Holds off closing for half a second, so a click meant for what was there before does not dismiss
// the rewards unseen. Opened at 10.0, it ignores a click at 10.3 and closes on one at 10.5.
void UIRewardPopup::LateInit() { CloseCoolTime = platform::Clock::RealSeconds() + 0.5; }

void UIRewardPopup::OnClickClose() {
    // The sound also answers a click that comes too early to close.
    ui::PlaySound(40003);
    if (platform::Clock::RealSeconds() >= CloseCoolTime) Close();
}

void UIRewardPopup::Close(float delayTime) {
    UIUpdate::instance()->ClosePanel(eMessageTypeNew::RewardPopup);
    // Callback and id move into locals before the base class closes the panel, which may destroy
    // it. The call at the end then touches no member, and the callback is free to open something
    // else.
    auto closed = std::move(CloseEventCB);
    uint32_t id = std::exchange(CloseEventId, 0);
    UIBasePanel::Close(delayTime);
    if (closed) closed(id);
}

void UIRewardPopup::AddCloseCallBack(uint32_t id, platform::Callback<void(uint32_t)> callback) {
    // There is room for one callback; a second call replaces the first.
    CloseEventId = id;
    CloseEventCB = std::move(callback);
}

void UIRewardPopup::InitPopup(std::string_view title, std::string_view desc, std::vector<ui::ItemFace> items) {
    // An empty title keeps the text already there, while an empty description clears its text.
    if (!title.empty()) titleText.Set(title);
    descText.Set(desc);
    SetItemList(std::move(items));
}

void UIRewardPopup::InitRankRewardPopup(int rankingType, int rank, std::vector<ui::ItemFace> items) {
    constexpr int kFirstCity = 6, kLastCity = 9, kMedals = 3;
    // Ranking types 6 to 9 show the city caption. Rank 3 still gets a medal icon, while rank 4
    // gets its number as text instead.
    bool isCity = rankingType >= kFirstCity && rankingType <= kLastCity, hasMedal = rank <= kMedals;
    rankTypeLocaleText.SetActive(isCity);
    rankTypeLocaleText.Set(isCity ? GetLocaleByTid("CommonUI_1018") : std::string_view());
    rankIcon.SetActive(hasMedal);
    rankIcon.SetSprite(platform::Format("icon_rank_{0}", rank));
    rankText.SetActive(!hasMedal);
    rankText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1019", rank));
    SetItemList(std::move(items));
}

void UIRewardPopup::SetItemList(std::vector<ui::ItemFace> items) {
    // Stored before Fill, whose callback reads the member by index. Fill must be called again
    // whenever the list changes, so that its count matches.
    rewards = std::move(items);
    horizontalScroll.Fill(int(rewards.size()), [this](int at, ui::Item& item) { item.Set(rewards[size_t(at)]); });
}

void UIRewardPopup::SetRewardIcon(RewardType type) {
    static constexpr std::pair<RewardType, const char*> kIcons[] = {
        {RewardType::Quest, "icon_mission_reward"},
        {RewardType::Recommend, "icon_reward_type_recommendation"},
        {RewardType::ContentOpenReward, "icon_contents_open_reward"},
        {RewardType::DailyReward, "icon_daily_check_reward"},
        {RewardType::EventReward, "icon_event_reward"},
        {RewardType::MissionReward, "icon_mission_reward"},
    };
    for (auto [of, icon] : kIcons)
        if (of == type) rewardIcon.SetSprite(icon);
    // A type without a row in the table sets no sprite. The icon is shown if the sprite name has a
    // first character, so an empty name hides it.
    rewardIcon.SetActive(rewardIcon.Sprite()[0]);
}

void UIRewardPopup::Show(std::string title, std::string desc, std::vector<ui::ItemFace> rewards, RewardType type,
                         uint32_t closeId, platform::Bound<void(uint32_t)> closed) {
    Record_MessageInfo record(eMessageTypeNew::RewardPopup);
    // No lifetime ends this message; it lasts until Close reports it to UIUpdate.
    record.lifeTime = Record_MessageInfo::kUntilClosed;
    // Owns copies of everything, since it runs after Show has returned. It is mutable because it
    // moves the rewards and the callback on into the popup, so it can fill a popup once.
    record.openView = [=, title = std::move(title), desc = std::move(desc), rewards = std::move(rewards),
                       closed = std::move(closed)]() mutable -> UIBasePanel* {
        auto popup = UIMgr::OpenPanel<UIRewardPopup>();
        // Nothing has been moved out yet at this point, so a failed opening leaves the captured
        // values whole.
        if (!popup) return nullptr;
        popup->SetRewardIcon(type);
        popup->InitPopup(title, desc, std::move(rewards));
        popup->AddCloseCallBack(closeId, [closed = std::move(closed)](uint32_t id) { closed(id); });
        return popup;
    };
    UIUpdate::instance()->AddMessage(std::move(record), eMsgPriority::LastIndex);
}
