#pragma once
#include "client/model/guild/Guild.h"
#include "platform/ui/InputField.h"
#include "ui/doors/Guild.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RankMark.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/CountStepper.h"

namespace projectvosk_messages {
struct ResGuildMonsterContributionUnitList;
}

// What members do with the guild's things one at a time.
namespace GuildSales {
void AskForLists();                         // what is stored, for sale, sold and received, and the skills paid from it
void Offer(uint64_t saleGsn);               // to buy it, or to withdraw it
void ShowContributions(uint64_t fightGsn);  // who did how much against the monster

// The answer to a request that somebody else may have been faster with: what is there now? Also after the window is
// closed.
inline constexpr auto OrAskAnew = [](const auto& reply) {
    if (!reply) AskForLists();
};
}  // namespace GuildSales

// Puts something out of the storage up for sale to the members.
class UIGuild_SellSignUpPopup : public UIBasePanel {
public:
    UIGuild_SellSignUpPopup() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}
    void AwakeInit() override;
    void LateInit(uint64_t gsn, uint32_t tid);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_1738"};
    InvenObject item{this, "item"};
    FontColor nameText{this, "nameText"};
    CountStepper count{this, "count"};
    ui::Text priceInfo{this, "totalText", "CommonUI_0095"};
    ui::InputField priceInput{this, "totalInput"};
    ui::Text eachText{this, "eachText", "CommonUI_0097"}, eachValue{this, "eachValue"};
    ui::Text commissionText{this, "commissionText", "CommonUI_1739"}, commissionValue{this, "commissionValue"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, sellBtn{this, "okBtn", "CommonUI_0091"};

private:
    uint64_t Price() const;
    void ShowStock(uint64_t stored);
    uint64_t gsn = 0;
    uint32_t tid = 0;
    OneRequest asking{[this] { Refresh(); }};
};

struct GuildShareRow : ui::View {
    ui::Button pressBtn{this, "pressBtn"};
    ui::Effect selectFrame{this, "selectFrame"};
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, positionText{this, "positionText"};
    // Points, and what the member has done and given: in all, and this week.
    ui::Text pointText{this, "pointText"}, workText{this, "workText"}, giftText{this, "giftText"};
    FontColor stateText{this, "stateText"};
};
// Who has a share of something, and then how much there is to share.
class UIGuild_DistributionPopup : public UIBasePanel {
public:
    UIGuild_DistributionPopup() : UIBasePanel({.form = Form::Dialog, .width = 960, .height = 600}) {}
    void AwakeInit() override;
    void LateInit(uint32_t tid);
    void Refresh() override;

    ui::Text titleText{this, "title", "GuildUI_058"};
    ui::Text chosenText{this, "mainText"};
    ui::Group heads{this, "heads"};
    ui::Text headTexts[5] = {{heads, "head0", "GuildUI_037"},
                             {heads, "head1", "GuildUI_017"},
                             {heads, "head2", "CommonUI_1373"},
                             {heads, "head3", "CommonUI_1375"},
                             {heads, "head4", "CommonUI_0034"}};
    RondoRect<GuildShareRow> members{this, "memberScroll"};
    ui::Button allBtn{this, "allBtn", "CommonUI_0085"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0092"};

private:
    std::vector<uint64_t> chosen;
    uint32_t tid = 0;
};
class UIGuild_SumSetPopup : public UIBasePanel {
public:
    UIGuild_SumSetPopup() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}
    void AwakeInit() override;
    void LateInit(std::vector<uint64_t> members, uint32_t tid);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_1492"};
    ui::Text memberText{this, "mainText"};
    ui::Text storedText{this, "storedText", "CommonUI_0093"}, storedValue{this, "storedValue"};
    ui::Text totalInfo{this, "sumText", "GuildUI_060"};
    CountStepper total{this, "total"};
    ui::Text eachText{this, "eachText", "GuildUI_061"}, eachValue{this, "eachValue"};
    ui::Text restText{this, "restText", "CommonUI_0094"}, restValue{this, "restValue"};
    ui::Text noticeText{this, "noticeText", "GuildUI_062"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0090"};

private:
    std::vector<uint64_t> members;
    uint32_t tid = 0;
    OneRequest asking{[this] { Refresh(); }};
};
template <>
struct OpenArgs<UIGuild_SumSetPopup> : Takes<std::vector<uint64_t>, uint32_t> {};

struct GuildContributionRow : ui::View {
    using View::View;
    void Show(uint32_t rank, uint32_t characterTid, std::string_view name, projectvosk_enum::eGuildPosition position,
              std::string_view share);

    RankMark rankText{this, "rankText"};
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"}, positionText{this, "positionText"}, shareText{this, "shareText"};
};
class UIGuild_ContributionDetailInfoPopup : public UIBasePanel {
public:
    using Fight = protocol::Shared<projectvosk_messages::ResGuildMonsterContributionUnitList>;
    UIGuild_ContributionDetailInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 560, .height = 560}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    }
    void LateInit(Fight fight);

    ui::Text titleText{this, "title", "CommonUI_0114"};
    RondoRect<GuildContributionRow> rows{this, "rowScroll"};
    GuildContributionRow own{this, "own"};  // also of who didn't fight
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};
};
template <>
struct OpenArgs<UIGuild_ContributionDetailInfoPopup> : Takes<UIGuild_ContributionDetailInfoPopup::Fight> {};
