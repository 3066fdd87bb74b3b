/*
 * Draws one card of the recommendation book and sends the player's recommendation from it. Init
 * and Init_EmptySlot both end in UpdateData, which redraws the card from the entry it holds, so
 * the panel can refill a card as often as it refreshes. A press goes through the OneRequest that
 * the cards share. A good reply updates the entry and then, if the card still holds it, shows the
 * gains on small plates and the person's comment for two seconds. The three plates are used in
 * turn, so a fourth gain takes over the plate used longest ago.
 */
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/Battles.h"
#include "features/recommendation/Recommendation.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/GreatManBookTable.h"
#include "platform/text/Format.h"
#include "protocol/enum_error.h"
#include "rules/texts/CountTexts.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/RecommendationBook.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/popup/UIPopUp.h"
#include "ui/theme/Colours.h"
#include "ui/theme/Looks.h"

using namespace GameCoreGroupLowData;
using platform::Ease;
using platform::Format;
using platform::Sequence;
using projectvosk_enum::eServerErrorCode;

static const ui::LayoutFile layout{"UIRecommendationSlot", R"(
    size     222x392 card
    topleft  3,12    rankText~text.value 72x30
    top      0,20    portrait@72
    top      0,102   row 6  classImage@24 nameText~text.card
    top      0,134   severText~text.muted.centre 200x22
    top      0,160   row 6  guildMark@20 guildNameText~text.line
    top      0,190   recommendCountName~text.muted.centre 200x20
    top      0,210   recommendCountText~text.card 200x28
    top      0,306   emptyText~text.muted.centre 200x24
    top      0,236   commentText~hud.bubble 214x70
    topright 8,12    power@18
    topright 1,34    battlePowerText~text.muted 72x20
    bottom   0,14    recommendBtn~button.gold 160x40
    bottom   0,56    stage~none 200x120
)"};

// Used for the size of a plate and for the distance between plates. Three of them end at 0, 38 and
// 76, and 76 + 34 = 110 fits the stage, which is 120 high.
static constexpr float kFlyerHeight = 34;

// ---- what flies up

UIRecommendationRewardSlot::UIRecommendationRewardSlot(ui::Node*, const char* name) : View(nullptr, name) {
    SetLook(ui::look::kPlate);
    SetLayout({.flow = ui::Flow::Row, .spacing = 8, .padding = {10, 4}, .across = ui::Align::Centre});
    imageItem.SetWish({.width = 26, .height = 26});
    textGetLocale.SetWish({.grow = 1});
    textCount.SetLook(ui::look::kAmount);
    SetAnchors({0.5f, 0});
    SetPivot({0.5f, 0});
    SetSizeDelta({190, kFlyerHeight});
    SetPointerBlocked(true);
    SetActive(false);
}

void UIRecommendationRewardSlot::SetData(uint32_t itemTid, uint64_t count) {
    ui::ShowItem(imageItem, itemTid);
    // A single item gets no number at all; from two on the count is shown.
    textCount.Set(count > 1 ? Format("x{0:N0}", count) : "");
    SetActive(true);
    SetAlpha(0);
    // The plate may still be busy with an earlier gain. An old sequence left running would reach
    // its last step and switch the plate off in the middle of the new showing.
    moveTween.Stop();
    fadeSequence.Stop();
    fadeSequence = Sequence(Life());
    // The plate appears over 1 second, stays for 0.5 and fades in 0.2, so it is switched off after
    // about 1.7 seconds. OnAddItem tells by that switch which plates are still in view.
    fadeSequence.Add(ui::FadeTo(this, 1, 1).With(Ease::OutCubic))
        .Pause(0.5)
        .Add(ui::FadeTo(this, 0, 0.2).With(Ease::OutCubic))
        .Call([this] { SetActive(false); });
}

void UIRecommendationRewardSlot::UpdatePosition(int step) {
    constexpr float kGap = 4;
    moveTween.Stop();
    // The newest plate starts one height outside its place and slides in to 0. Older ones start
    // from wherever they are, even halfway through a move, and go on to 38 or 76.
    if (step == 0) SetPosition({0, -kFlyerHeight});
    moveTween = ui::MoveTo(this, {0, (kFlyerHeight + kGap) * float(step)}, 1).With(Ease::OutCubic);
}

// ---- the card

UIRecommendationSlot::UIRecommendationSlot(ui::Node& parent, const char* name, OneRequest& asking)
    : FighterFace(&parent, name), asking(asking) {
    // The reference lets the loop write the pointers into slotList. The plates are made once, as
    // children of the stage, and reused from then on.
    for (auto*& slot : slotList) slot = stage.Add<UIRecommendationRewardSlot>("reward");
    recommendBtn.OnClick(ui::Sound::Select, [this] { Recommend(); });
}

// Removes what belongs to the previous person, including a running comment timer and plates in
// view. currentNum may stay as it is, because the ring can begin at any plate once the list is
// empty.
void UIRecommendationSlot::Clear(uint32_t rank) {
    greatManInfoData = {};
    comment.Stop();
    commentText.SetActive(false);
    currentViewSlotList.clear();
    for (auto* slot : slotList) slot->SetActive(false);
    rankText.Set(rank);
}

void UIRecommendationSlot::Init_EmptySlot(uint32_t rank) {
    Clear(rank);
    UpdateData();
}

void UIRecommendationSlot::Init(const protocol::Shared<NetData::GreatManInfoData>& entry, uint32_t toPage,
                                uint32_t toRankType) {
    // The panel also refreshes while plates and comment are showing, for instance after the answer
    // to this card's own recommendation. The same person on the same page therefore keeps them;
    // anyone else starts from a cleared card.
    const bool isSame = greatManInfoData && greatManInfoData->cuid == entry->cuid && page == toPage;
    if (!isSame) Clear(uint32_t(entry->rank_greatman));
    page = toPage;
    rankType = toRankType;
    // An entry with cuid 0 is a place that nobody holds. It never counts as the same person, so
    // the card has just been cleared and UpdateData shows the empty text beside the rank.
    if (entry->cuid) greatManInfoData = entry;
    UpdateData();
}

void UIRecommendationSlot::UpdateData() {
    const bool isThere = bool(greatManInfoData);
    emptyText.SetActive(!isThere);
    for (ui::Node* part :
         std::initializer_list<ui::Node*>{&portrait, &classImage, &nameText, &severText, &guildMark, &guildNameText,
                                          &recommendCountName, &recommendCountText, &recommendBtn})
        part->SetActive(isThere);
    if (!isThere) return;
    const auto& who = *greatManInfoData;
    ShowFighter({.name = std::string(who.name),
                 .characterTid = who.character_tid,
                 .serverId = uint32_t(int32_t(who.server_id)),
                 .guildName = std::string(who.guild_name),
                 .guildBack = who.guild_mark_background_Id,
                 .guildMark = who.guild_mark});
    // Comes after ShowFighter, so that the battle power ends up hidden whatever that call does
    // with it.
    powerIcon.SetActive(false);
    battlePowerText.SetActive(false);
    const CharacterTable* character = GetCharacterByTid(who.character_tid);
    // A polymorph's picture goes before the portrait of the class. If the character has no row in
    // the table, the sprite name is left empty.
    portrait.SetSprite(who.polymorph_tid
                           ? ResourcesLoader::GetPolymorphThumbnailSprite(who.polymorph_tid, who.polymorph_grade)
                       : character ? character->ClassPortrait4
                                   : "");
    // Nobody can be recommended twice in a day, and the player cannot recommend himself. Both
    // cases look the same: grey pictures, a muted count, a dead button and no badge.
    const bool isBlocked = NetData::HasRecommendCuid(who.cuid) || who.cuid == NetData::GetCharInfoCuid();
    recommendCountText.Set(StringHelper::GetCountToString(uint64_t(int64_t(who.recommend_count))));
    recommendCountText.SetColor(isBlocked ? ui::colour::kMute : ui::colour::kGold);
    // The request is shared, so one recommendation under way disables the buttons of the other
    // cards too when they are redrawn.
    recommendBtn.SetInteractable(!isBlocked && !asking);
    for (ui::Node* part : std::initializer_list<ui::Node*>{&portrait, &classImage, &guildMark})
        part->SetGrey(isBlocked);
    if (isBlocked)
        UIMgr::ClearReddotObject(&recommendBtn);
    else
        UIMgr::CreateReddotObject(&recommendBtn, {eReddotContentsType::GreatManBook}, {Recommendation::kMayRecommend});
}

void UIRecommendationSlot::Recommend() {
    const GreatManBookTable* row = GetGreatManBookInfoByRankingType(rankType);
    // An empty card has nobody to recommend, and without a row for the ranking there is no TID to
    // send.
    if (!greatManInfoData || !row) return;
    // The reply may arrive after the card was given to somebody else, so the callback keeps its
    // own hold on the entry that was asked about.
    asking.Run([&] { return MClient::OnReqGreatManBookRecommend(row->TID, greatManInfoData->cuid, page); },
               [this, who = greatManInfoData](const auto& reply) {
                   using enum eServerErrorCode;
                   if (!reply) {
                       // A failed reply need not carry an error; the code is then the zero value.
                       const auto code = reply.error ? eServerErrorCode(reply.error->Code) : eServerErrorCode();
                       if (code == DbError_150991 || code == DbError_150992 || code == GreatMan_InvalidRecommend)
                           UIPopUp::SetPopup(GetLocaleByTid("GreatManBook_0003"), PopUpBtnStyle::OK,
                                             {Life(), [] { OpenRecommendationBook(); }});
                       return;
                   }
                   // Written before the check for a turned page, so the entry gets its new count
                   // even if this card no longer shows it.
                   who->recommend_count = reply->greatman_recommend_count;
                   const int most = GetConfigValue1_Tid(config::BookMostRecommendationRewards);
                   // With a limit of 5 the fifth recommendation passes silently and the sixth
                   // brings the message. A negative limit is ruled out first, as the cast would
                   // make it huge; it means no message.
                   if (most >= 0 && uint64_t(most) < reply->recommend_count)
                       UIMgr::ShowToastMessage(eToastType::Type_Normal,
                                               GetLocaleFormatByTid("GreatManBook_0004", most));
                   if (who != greatManInfoData) return;  // the page was turned
                   for (const InvenSlotData& item : *Recommendation::lastGains) OnAddItem(item);
                   ShowComment();
               });
}

void UIRecommendationSlot::OnAddItem(const InvenSlotData& item) {
    UIRecommendationRewardSlot* slot = slotList[currentNum];
    currentNum = (currentNum + 1) % std::size(slotList);
    // A reused plate must leave its old place in the list, or it would be there twice and be moved
    // twice. Faded plates leave as well, so they take up no step.
    std::erase_if(currentViewSlotList, [=](const auto* other) { return other == slot || !other->IsSwitchedOn(); });
    currentViewSlotList.push_back(slot);
    slot->SetData(item.tid, item.cnt);
    // The list runs from oldest to newest while step 0 is the newest, hence the countdown: with
    // three plates they get 2, 1 and 0.
    int step = int(currentViewSlotList.size());
    for (auto* each : currentViewSlotList) each->UpdatePosition(--step);
}

void UIRecommendationSlot::ShowComment() {
    constexpr double kSeconds = 2;
    // Recommend comes here only after checking that the card still holds the entry, so
    // greatManInfoData is not tested again. Stopping the old timer keeps it from hiding the new
    // comment too early.
    comment.Stop();
    commentText.SetActive(!greatManInfoData->comment->empty());
    commentText.SetPlain(greatManInfoData->comment);
    comment = Sequence(Life());
    comment.Pause(kSeconds).Call([this] { commentText.SetActive(false); });
}
