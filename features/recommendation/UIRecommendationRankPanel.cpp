/*
 * Shows the recommendation book: ranking pages turned one after another, a last page with a
 * reward, and a dialog for the player's own words. Turn checks that a page can be shown, draws it
 * through Refresh and starts Say, which types out the text and lets the next or close button
 * appear at its end. Refresh also runs on the book's event and through OneRequest, so it works
 * from stored state alone and starts nothing. The panel and its five cards share one OneRequest,
 * while the dialog has its own. The answers' handlers fill NetData and lastGains, from which the
 * panel draws pages and rewards.
 */
#include <algorithm>

#include "client/reddot/BadgeEvents.h"
#include "client/requests/Battles.h"
#include "features/recommendation/Recommendation.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/GreatManBookTable.h"
#include "platform/ui/InputField.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIRewardPopup.h"

using namespace GameCoreGroupLowData;

static const ui::LayoutFile layouts[] = {{"UIRecommendationRankPanel.book", R"(
    fill     0,0     column 10  top cards reward npc
)"},
                                         {"UIRecommendationRankPanel.top", R"(
    size     0x34
    centre   0,0     pageTitle~text.card 600x32
    right    0,0     helpBtn=help@34
)"},
                                         {"UIRecommendationRankPanel.cards", R"(
    centre   0,0     row 14  card1 card2 card3 card4 card5
)"},
                                         {"UIRecommendationRankPanel.reward", R"(
    centre   0,-50   rewardBox@96
    centre   0,50    rewardBtn~button.gold 240x50
)"},
                                         {"UIRecommendationRankPanel.npc", R"(
    size     0x150   section
    left     24,0    npcIcon=book@80~medal
    topleft  126,10  npcName~text.name 400x24
    topleft  126,36  npcText~text.paragraph 790x108
    right    18,-28  commentBtn~button.blue 190x42
    right    18,28   nextBtn~button.gold 190x46
    right    18,28   rewardTabCloseBtn~button.gold 190x46
)"}};

// The player's own words for those who recommend him.
class UIThoughtsPopup : public UIBasePanel {
public:
    UIThoughtsPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // A configured value of zero or less still leaves room for one letter.
        messageInputField.SetLimit(std::max(1, GetConfigValue1_Tid(config::BookCommentLetters)));
        messageInputField.SetPlaceholder(GetLocaleByTid("GreatManBook_0005"));
        for (ui::Button* button : {&closeBtn, &cancelBtn}) button->OnClick(ui::Sound::Close, [this] { Close(); });
        saveBtn.OnClick(ui::Sound::Press, [this] { Save(); });
    }
    // Starts from the stored words, which Save compares with to see whether anything was changed.
    void LateInit() { messageInputField.Set(NetData::GetRecommendThoughts()); }
    void Refresh() override { saveBtn.SetInteractable(!asking); }

private:
    void Save() {
        // Unchanged words close the dialog without a request. If a request fails, the dialog stays
        // open and the typed text is still there for another try.
        if (messageInputField.Value() == NetData::GetRecommendThoughts()) return Close();
        asking.Run([this] { return Patiently(MClient::OnReqGreatManBookComment(messageInputField.Value())); },
                   [this](const auto& reply) {
                       if (reply) Close();
                   });
    }

    ui::Text titleText{this, "titleText", "CommonUI_1785"}, notiText{this, "notiText", "CommonUI_1791"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::InputField messageInputField{this, "messageInputField"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, saveBtn{this, "okBtn", "CommonUI_0684"};
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIThoughtsPopup> thoughtsFactory;

// The best of several rankings, page by page, and a reward for whoever has read all of them.
class UIRecommendationRankPanel : public UIBasePanel {
public:
    UIRecommendationRankPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    // The book opens at its first page; pageIndex counts from 1, as the page ids do.
    void LateInit() { Turn(1); }
    void Refresh() override;

private:
    using Entries = RecordList<NetData::GreatManInfoData>;

    void Turn(int toPage);
    // The reward page is the one after the last ranking: with 4 configured pages, 1 to 4 are
    // rankings and 5 is the reward. With a setting of 0 the book opens straight at the reward.
    bool IsRewardPage() const { return pageIndex > GetConfigValue1_Tid(config::BookPages); }
    const NetData::GreatManbookInfoData* Page() const;
    static Entries ByRank(const NetData::GreatManbookInfoData& page);
    std::string Words() const;
    Routine Say(std::string words);
    void TakeReward();

    // Stands before the cards because they keep a reference to it. Members are destroyed in
    // reverse order, so it outlives them.
    OneRequest asking{[this] { Refresh(); }};
    ui::Text titleText{this, "titleText", "ContentsMenu_102"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Group book{this, "book"};
    ui::Group top{book, "top"};
    ui::Text pageTitle{top, "pageTitle"};
    ui::Button helpBtn{top, "helpBtn"};
    ui::Group cards{book, "cards"};
    UIRecommendationSlot card1{cards, "card1", asking}, card2{cards, "card2", asking}, card3{cards, "card3", asking},
        card4{cards, "card4", asking}, card5{cards, "card5", asking};
    ui::Group reward{book, "reward"};
    ui::Item rewardBoxIcon{reward, "rewardBox"};
    ui::Button rewardBtn{reward, "rewardBtn", "CommonUI_0276"};
    ui::Group npc{book, "npc"};
    ui::Icon npcIcon{npc, "npcIcon"};
    ui::Text npcNameText{npc, "npcName", "GreatManBook_Npc_0001"}, npcText{npc, "npcText"};
    ui::Button commentBtn{npc, "commentBtn", "CommonUI_1785"}, nextBtn{npc, "nextBtn", "CommonUI_1786"},
        rewardTabCloseBtn{npc, "rewardTabCloseBtn", "CommonUI_0253"};

    int pageIndex = 1;
    // False while the text is being typed; Refresh keeps the next and close buttons of the lower
    // box hidden until it is true.
    bool hasSpoken = false;
};
static PanelFactory<UIRecommendationRankPanel> factory;

void UIRecommendationRankPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    for (ui::Button* button : {&closeBtn, &rewardTabCloseBtn}) button->OnClick(ui::Sound::Close, [this] { Close(); });
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("CommonUI_1217"), GetLocaleByTid("GreatManBook_Help_000"));
    });
    commentBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIThoughtsPopup>(); });
    // Cannot run past the reward page, since Refresh hides this button there.
    nextBtn.OnClick(ui::Sound::Press, [this] { Turn(pageIndex + 1); });
    rewardBoxIcon.OnClick(ui::Sound::Item,
                          [] { ports::ShowGetItemContentsLinkPanel(ConfigNumber(config::BookReadingItem)); });
    rewardBtn.OnClick(ui::Sound::Press, [this] { TakeReward(); });
    npcText.SetAlign(ui::Along::Left, ui::Down::Top);
    // The handlers send this event after storing an answer, so a new count or a taken reward shows
    // without turning the page.
    RefreshOn(events::GreatManBookUpdateByRedDot);
}

const NetData::GreatManbookInfoData* UIRecommendationRankPanel::Page() const {
    // Looks for the page by its id, so the order in which the server sent the pages does not
    // matter. The result points into NetData's list, which a new book answer clears; callers look
    // it up afresh each time and do not keep it across a wait.
    for (const auto& page : NetData::GetGreatManbookInfos())
        if (int(page->page_id) == pageIndex) return page.Get();
    return nullptr;
}
UIRecommendationRankPanel::Entries UIRecommendationRankPanel::ByRank(const NetData::GreatManbookInfoData& page) {
    Entries entries = page.info_array;
    // Stable, so entries of equal rank keep the order they came in and do not change cards from
    // one refresh to the next.
    std::ranges::stable_sort(entries, {}, [](const auto& entry) { return uint64_t(entry->rank_greatman); });
    return entries;
}

void UIRecommendationRankPanel::Turn(int toPage) {
    pageIndex = toPage;
    const auto* page = IsRewardPage() ? nullptr : Page();
    // A ranking page needs both its data and a row for its ranking; without either the book gives
    // the reason and closes. Words relies on this check and uses page and row without testing
    // them.
    const char* missing = IsRewardPage()                                       ? nullptr
                          : !page                                              ? "CommonUI_1220"
                          : !GetGreatManBookInfoByRankingType(page->rank_type) ? "CommonUI_1221"
                                                                               : nullptr;
    if (missing) {
        UIMgr::Refuse(missing);
        return Close();
    }
    // Must come before Refresh, or the button of the page just read would stay in view while the
    // new text is typed.
    hasSpoken = false;
    Refresh();
    // The player may turn the page while a routine of this name is still known. Stopping it first
    // keeps two of them from writing to npcText by turns and an old one from setting hasSpoken.
    StopRoutine("Say");
    Run(Say(Words()), "Say");
}

void UIRecommendationRankPanel::Refresh() {
    const bool isReward = IsRewardPage();
    reward.SetActive(isReward);
    cards.SetActive(!isReward);
    pageTitle.SetActive(!isReward);
    nextBtn.SetActive(hasSpoken && !isReward);
    rewardTabCloseBtn.SetActive(hasSpoken && isReward);
    rewardBoxIcon.Set(ui::FaceOfItem(ConfigNumber(config::BookReadingItem)));
    // Dead once the reward is taken, and also while a request from the panel or from a card is
    // under way.
    rewardBtn.SetInteractable(!NetData::is_page_reward_check && !asking);

    const auto* page = isReward ? nullptr : Page();
    const GreatManBookTable* row = page ? GetGreatManBookInfoByRankingType(page->rank_type) : nullptr;
    // The reward page ends here as well, having no ranking row; its cards are hidden and keep what
    // they last showed.
    if (!row) return;
    pageTitle.Set(GetLocaleByTid(row->Name));
    const bool isOfChampions =
        page->rank_type == uint32_t(projectvosk_enum::eRankingType::RankingType_Arena_Championship);
    // The championship has three places, so the last two cards are hidden there.
    const size_t places = isOfChampions ? 3 : 5;
    const Entries entries = ByRank(*page);
    size_t at = 0;
    for (UIRecommendationSlot* card : {&card1, &card2, &card3, &card4, &card5}) {
        card->SetActive(at < places);
        // Cards are filled by position in the sorted list. With 2 entries and 5 places, cards 3 to
        // 5 become empty ones with the ranks 3, 4 and 5.
        if (at < entries.size())
            card->Init(entries[at], uint32_t(pageIndex), page->rank_type);
        else
            card->Init_EmptySlot(uint32_t(at + 1));
        ++at;
    }
}

// What those on the page have to say, or what the book has.
std::string UIRecommendationRankPanel::Words() const {
    if (IsRewardPage()) return std::string(GetLocaleByTid("GreatManBook_Npc_0002"));
    const auto* page = Page();
    std::string words;
    for (const auto& entry : ByRank(*page))
        if (!entry->comment->empty())
            words +=
                GetLocaleFormatByTid("Ranking_Book_0003", uint64_t(entry->rank_greatman), entry->name, entry->comment) +
                "\n";
    return words.empty()
               ? std::string(GetLocaleByTid(GetGreatManBookInfoByRankingType(page->rank_type)->DialogueLocale))
               : words;
}

// Letter by letter; only then may the player go on.
Routine UIRecommendationRankPanel::Say(std::string words) {
    // The words are taken by value because the routine outlives the call that started it; a
    // reference to the temporary string would be dead after the first wait. At 0.025 seconds each,
    // 200 letters take about 5 seconds.
    constexpr double kPause = 0.025;
    const ConfigTable* sound = GetConfigByTid(config::BookTalkSound);
    // The first value switches the sound on when it is 1, and the second is the sound to play.
    // Without a row the text is typed in silence.
    const bool isHeard = sound && sound->ConfigValue_1.Get(0) == 1;
    npcText.Set("");
    for (size_t end = 0; end < words.size();) {
        const char letter = words[end];
        // Steps over a whole UTF-8 character, since bytes of the form 10xxxxxx continue the one
        // before. For the two bytes C3 A9 end goes from 0 to 2 at once, and half a letter is never
        // shown.
        do ++end;
        while (end < words.size() && (words[end] & 0xC0) == 0x80);
        if (isHeard && letter != ' ' && letter != '\n') ui::PlaySound(uint32_t(sound->ConfigValue_1.Get(1)));
        npcText.SetPlain(std::string_view(words).substr(0, end));
        co_await platform::Seconds(kPause);
    }
    // Reached only when the whole text is out; a routine stopped by Turn does not get here.
    hasSpoken = true;
    Refresh();
}

void UIRecommendationRankPanel::TakeReward() {
    const int most = GetConfigValue1_Tid(config::BookMostReadingRewards);
    // With a limit of 3, a count of 2 still asks and a count of 3 is refused. The comparison is
    // signed, so a negative limit refuses too and does not turn into a huge number.
    if (int64_t(uint64_t(NetData::m_page_check_reward_cnt)) >= most) return UIMgr::Refuse("CommonUI_1218");
    asking.Run([] { return MClient::OnReqGreatManBookCheckReward(); },
               [](const auto& reply) {
                   // After a failure lastGains may still hold an earlier reward, which must not be
                   // shown as this one.
                   if (!reply) return;
                   std::vector<ui::ItemFace> gains;
                   for (const InvenSlotData& item : *Recommendation::lastGains) gains.push_back(ui::FaceOfItem(item));
                   UIRewardPopup::Show({}, std::string(GetLocaleByTid("CommonUI_1219")), std::move(gains),
                                       RewardType::Recommend);
               });
}
