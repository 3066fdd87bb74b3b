/*
 * Fills a single line of a ranking, both in the list and for the player's own place, and lets the
 * player travel to someone in a city's ranking. SetData draws a ranked fighter and
 * InitMyRankingInfo the player without a rank; both share ShowPower and SetPrevRankingInfo. The
 * teleport button leads through AskToFollow, which has the cost confirmed, to Follow, which sends
 * the request. The order of the calls in SetData matters, since later ones override what earlier
 * ones showed.
 */
#include "client/model/character/CharInfo.h"
#include "client/requests/Battles.h"
#include "features/ranking/RankingPage.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "platform/text/Format.h"
#include "rules/ranking/Rankings.h"
#include "rules/texts/ColourTexts.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/Ranking.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/theme/Colours.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eRankingType;

static const ui::LayoutFile rowLayout{"UIRankingPanelSlot", R"(
    size    0x54    plate
    left    6,0     rankText~text.value 76x28
    left    84,0    rankChangeText~text.muted 50x24
    left    136,0   classImage@34~medal
    left    178,0   nameText~text.name 142x26
    left    322,0   guildMark@24
    left    352,0   guildNameText~text.line 230x24
    left    592,0   severText~text.muted 126x24
    left    720,0   power@18
    left    742,0   battlePowerText~text.value 154x24
    left    900,0   scoreText~text.value 130x24
    right   12,0    teleportBtn~button.small 110x34
)"};
// The columns start where those of the row layout above do: 178, 352, 592, 742 and 900. Move them
// together. The rank head alone spans two columns, the rank and its change.
static const ui::LayoutFile headLayout{"RankingHeads", R"(
    size    0x24
    left    26,0    rank~text.head 110x22
    left    178,0   character~text.head 142x22
    left    352,0   guild~text.head 230x22
    left    592,0   server~text.head 140x22
    left    742,0   power~text.head 110x22
    left    900,0   score~text.head 160x22
)"};

// Works on copies only, because closing the panel takes away the line whose button started this.
// Without a reply the panel stays open and the result is false.
static platform::Task<bool> Follow(eRankingType type, uint64_t cuid) {
    const auto reply = co_await MClient::OnReqRankerTeleport(type, cuid);
    if (reply) UIMgr::Close<UIRankingPanel>();
    co_return bool(reply);
}

static void AskToFollow(platform::Entity* owner, eRankingType type, uint64_t cuid, std::string_view name) {
    const RankingInfoTable* row = GetRankingInfoByRankingType(type);
    // The info row names the item and its price, so without it there is nothing to offer. A cuid
    // of 0 names nobody to follow.
    if (!row || !cuid) return;
    UIPopUp::SetCostPopup(
        GetLocaleFormatByTid("CommonUI_1097", StringHelper::WithoutTags(name)),
        {.itemTid = row->ChaseTeleportItemID, .itemCnt = row->ChaseTeleportItemValue, .isNotEnoughItemCountMsg = true},
        {owner, [type, cuid, item = row->ChaseTeleportItemID](bool isEnough) {
             if (isEnough)
                 UITeleportHelper::StartTeloeportEvent(Follow(type, cuid));
             else
                 ports::ShowGetItemContentsLinkPanel(item);
         }});
}

void UIRankingPanelSlot::SetData(eRankingType type, const NetData::RankingData& line, bool isLastSeason) {
    // A name made only of spaces counts as no guild. It is passed on as empty, which ShowPower
    // then recognises.
    const bool isInGuild = line.GuildName->find_first_not_of(' ') != std::string::npos;
    ShowFighter({.name = std::string(line.NickName),
                 .characterTid = line.CharacterTid,
                 .serverId = uint32_t(int32_t(line.server_id)),
                 .guildName = isInGuild ? std::string(line.GuildName) : std::string(),
                 .guildBack = line.GuildBackId,
                 .guildMark = line.GuildIconId,
                 .guildLevel = uint32_t(int32_t(line.GuildLevel)),
                 .power = line.combat_power_point});
    // Must come after ShowFighter, whose guild name it tests, and before ShowBenefit. Outside the
    // cities it hides battlePowerText, which ShowBenefit shows again if the rank has a benefit.
    ShowPower(type, isLastSeason);
    rankText.Set(line.Ranking);
    if (!Rankings::IsOfCity(type)) ShowBenefit(Rankings::BenefitOf(type, line.Ranking));
    // All rankings but the cities' count as new who comes among as many as that of experience has.
    const auto* row = GetRankingInfoByRankingType(Rankings::IsOfCity(type) ? type : eRankingType::RankingType_Exp);
    // Without an info row the limit is 0, and nobody is marked as new.
    SetPrevRankingInfo(line.Ranking, line.PrevRanking, row ? row->RankingMaxCount : 0);
    scoreText.Set(Format("{0:N0}", line.score));
    teleportBtn.SetActive(Rankings::IsOfCity(type) && line.cuid != NetData::GetCharInfoCuid());
    // The handler keeps its own copies of cuid and name, since the line is only lent for this
    // call.
    teleportBtn.OnClick(ui::Sound::Select, [this, type, cuid = uint64_t(line.cuid), name = std::string(line.NickName)] {
        AskToFollow(Life(), type, cuid, name);
    });
}

void UIRankingPanelSlot::InitMyRankingInfo(eRankingType type, bool isLastSeason) {
    ShowFighter(Myself());
    ShowPower(type, isLastSeason);
    rankText.Set(0);
    SetPrevRankingInfo(0, 0, 0);
    // Replaces the power after ShowFighter. Rank 0 with no earlier rank also leaves the change
    // text empty.
    battlePowerText.Set("-");
    scoreText.Set("-");
    teleportBtn.SetActive(false);
}

void UIRankingPanelSlot::ShowPower(eRankingType type, bool isLastSeason) {
    for (ui::Node* part : std::initializer_list<ui::Node*>{&powerIcon, &battlePowerText})
        part->SetActive(Rankings::IsOfCity(type) && !isLastSeason);
    // The rest is for fighters without a guild: the mark stays visible and a fixed text takes the
    // place of the name.
    if (!guildNameText.IsEmpty()) return;
    guildMark.SetActive(true);
    guildNameText.SetKey("CommonUI_1564");
}

// In place of the power, which only cities tell.
void UIRankingPanelSlot::ShowBenefit(std::string_view key) {
    battlePowerText.SetActive(!key.empty());
    if (!key.empty()) battlePowerText.Set(GetLocaleByTid(key));
}

void UIRankingPanelSlot::SetPrevRankingInfo(uint32_t rank, uint32_t before, uint32_t newUpTo) {
    // Signed and 64 bits wide, as a lost place would wrap around in unsigned numbers. From 12 to 8
    // gives 4 and an upward mark, from 3 to 5 gives -2 and a downward one. An earlier rank of 0
    // means there was none, so nothing is gained or lost.
    const int64_t gained = before ? int64_t(before) - rank : 0;
    // With a limit of 100, rank 40 without an earlier rank is new, while rank 150 only gets a
    // dash.
    const bool isNew = !before && rank && rank <= newUpTo;
    rankChangeText.Set(gained > 0   ? Format("▲{0}", gained)
                       : gained < 0 ? Format("▼{0}", -gained)
                       : isNew      ? std::string(GetLocaleByTid("Ranking_City_0004"))
                       : rank       ? "-"
                                    : "");
    rankChangeText.SetColor(gained > 0   ? ui::colour::kGood
                            : gained < 0 ? ui::colour::kBad
                            : isNew      ? ui::colour::kGold
                                         : ui::colour::kMute);
}
