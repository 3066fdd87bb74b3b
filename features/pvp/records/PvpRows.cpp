/*
 * Fills the rows of the three PvP lists: fights, ranking and benefits. Each SetData turns one
 * record or table row into texts, icons and visibility, and the layouts give the columns their
 * places. The fight and ranking rows hand the person's part to ShowFighter and then let
 * ShowNoGuild fill a guild text that was left empty. UIPVPCommon holds the word, colour and icon
 * of a result in one place; the rows of the detail panel use it too, and the ranking rows borrow
 * its words for their counts.
 */
#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Battles.h"
#include "client/time/ServerTime.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "platform/text/Format.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum PvPResultType;

namespace {

// The offsets repeat those of the row layout that follows, so a column moved here has to move
// there as well: the name stands at 426 in both, the server at 642, the guild text at 828.
const ui::LayoutFile recordHeads{"PvpRecordHeads", R"(
    size      0x24
    left      58,0    result~text.head 130x22
    left      196,0   date~text.head 170x22
    left      426,0   opponent~text.head 210x22
    left      642,0   server~text.head 150x22
    left      828,0   guild~text.head 200x22
    right     16,0    power~text.head 130x22
)"};
const ui::LayoutFile recordRow{"UIPVPRecordSlot", R"(
    size      0x56
    fill      0,0     selectBtn~plate
    left      16,0    resultImage@30
    left      58,0    resultText~text.name 130x26
    left      196,0   date~text.muted 176x24
    left      380,0   classImage@36~medal
    left      426,0   nameText~text.name 210x26
    left      642,0   severText~text.muted 150x24
    left      798,0   guildMark@22
    left      828,0   guildNameText~text.line 200x24
    right     16,0    row 6  power@18 battlePowerText~text.value
)"};
// The heads share their left offsets with the texts of the row, except for power: its head begins
// at the icon, 656, while the number follows at 680.
const ui::LayoutFile rankingHeads{"PvpRankingHeads", R"(
    size      0x24
    left      10,0    rank~text.head 60x22
    left      122,0   name~text.head 180x22
    left      306,0   server~text.head 120x22
    left      462,0   guild~text.head 190x22
    left      656,0   power~text.head 130x22
    left      796,0   points~text.head 110x22
    left      916,0   fights~text.head 240x22
)"};
const ui::LayoutFile rankingRow{"UIPVPRankingSlot", R"(
    size      0x56    plate
    fill      0,0     myRank~selected
    left      10,0    rankText~text.value 56x28
    left      76,0    classImage@36~medal
    left      122,0   nameText~text.name 180x26
    left      306,0   severText~text.muted 120x24
    left      432,0   guildMark@22
    left      462,0   guildNameText~text.line 190x24
    left      656,0   power@18
    left      680,0   battlePowerText~text.value 106x24
    left      796,0   scoreText~text.value 110x24
    left      916,0   countsText~text.muted 240x24
)"};
const ui::LayoutFile benefitHeads{"PvpBenefitHeads", R"(
    size      0x24
    left      20,0    rank~text.head 240x22
    right     20,0    benefit~text.head 420x22
)"};
// rankMark and rankText overlap, at 10 and 20 from the left. That works because SetData shows at
// most one of them.
const ui::LayoutFile benefitRow{"UIPVPBenefitSlot", R"(
    size      0x56    plate
    left      10,0    rankMark~text.value 56x28
    left      20,0    rankText~text.name 240x26
    right     20,0    benefitText~text.value 420x26
)"};

// Has to run after ShowFighter, since it looks at the guild text as that call leaves it. A text
// that is already filled stays.
void ShowNoGuild(FighterFace& who) {
    if (who.guildNameText.IsEmpty()) who.guildNameText.SetKey("CommonUI_1564");
}

}  // namespace

// ---- how a fight ended

std::string_view UIPVPCommon::GetScoreWord(PvPResultType result) {
    switch (result) {
        case VICTORY:
            return GetLocaleByTid("CommonUI_0319");
        case ASSISTANCE:
            return GetLocaleByTid("Pvp_Record_0007");
        case DEFEAT:
            return GetLocaleByTid("CommonUI_0320");
        // NONE and values outside the three give an empty view, which leaves the result text
        // blank.
        default:
            return {};
    }
}
// Sets sprite, colour and word on every call, also for a result without an icon, so a row that is
// filled again keeps nothing of the fight it showed before.
void UIPVPCommon::Show(PvPResultType result, ui::Icon& icon, ui::Text& text) {
    const ui::Color colour = result == VICTORY      ? ui::colour::kGood
                             : result == DEFEAT     ? ui::colour::kBad
                             : result == ASSISTANCE ? ui::colour::kTeam
                                                    : ui::colour::kMute;
    icon.SetSprite(result == VICTORY      ? "trophy"
                   : result == DEFEAT     ? "icon_skull"
                   : result == ASSISTANCE ? "icon_shield"
                                          : "");
    icon.SetColor(colour);
    text.Set(GetScoreWord(result));
    text.SetColor(colour);
}
// Maps the protocol's values one by one instead of casting. A value that isn't listed becomes
// NONE, for which the detail panel hides both of its action buttons.
PvPResultType UIPVPCommon::ResultOf(const PvPDataSet::PvpListInfo& record) {
    using enum projectvosk_enum::ePvpResult;
    return record.ePvpResult == ePR_Win      ? VICTORY
           : record.ePvpResult == ePR_Lose   ? DEFEAT
           : record.ePvpResult == ePR_Assist ? ASSISTANCE
                                             : NONE;
}

// ---- rows

void UIPVPRecordSlot::SetData(const pvpRecordData& record) {
    // record.info is read without a test, so whoever builds the list must hand over records that
    // have one.
    const auto& info = *record.info;
    UIPVPCommon::Show(record.result, resultImage, resultText);
    date.Set(platform::ToText(ServerTime::ToDatatime(info.PvpListRegDt), "yyyy-MM-dd HH:mm"));
    // An unspecified serial and a serial of 0 both count as no guild. The name is then passed on
    // empty, whatever EnemyGuildName holds, so that ShowNoGuild puts its own text there.
    const bool isInGuild = info.EnemyGuildGsn.Specified() && info.EnemyGuildGsn;
    ShowFighter({.name = std::string(info.EnemyNickname),
                 .characterTid = info.EnemyUnitId,
                 .serverId = info.EnemyChannelId,
                 .guildName = isInGuild ? std::string(info.EnemyGuildName) : std::string(),
                 .guildBack = info.EnemyGuildMarkBackgroundId,
                 .guildMark = info.EnemyGuildMarkIconId,
                 .guildLevel = uint32_t(int32_t(info.EnemyGuildLevel)),
                 .power = info.EnemyCombatPower});
    // The badge is tied to the serial of this fight, the same number that the click removes, so
    // opening one fight leaves the marks on the others.
    UIMgr::CreateReddotObject(&resultImage, {eReddotContentsType::PvpHistory}, {info.PvpListGsn});
    ShowNoGuild(*this);
    // The serial is copied into the handler, because the record is just a reference here and the
    // click comes later. The badge goes in either case; with a serial of 0 no details are asked
    // for.
    opponentInfoButton.OnClick(ui::Sound::Press, [serial = uint64_t(info.PvpListGsn)] {
        ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::PvpHistory, serial);
        if (serial) MClient::OnReqPvpRecordDetailPanelOpen(serial);
    });
}

// Serves the rows of the list and also the player's own row beneath it. In both the highlight
// follows from comparing ids, not ranks.
void UIPVPRankingSlot::SetData(const PvPDataSet::PvpRankingInfo& line) {
    myRank.SetActive(line.Cuid == uint32_t(NetData::GetCharInfoCuid()));  // the record has the lower bits
    rankText.Set(line.Ranking);
    ShowFighter({.name = std::string(line.NickName),
                 .characterTid = line.CharacterTid,
                 .serverId = line.ServerId,
                 .guildName = std::string(line.GuildName),
                 .guildBack = line.GuildBackId,
                 .guildMark = line.GuildIconId,
                 .power = line.CombatPower});
    ShowNoGuild(*this);
    scoreText.Set(Format("{0:N0}", line.PvpPoint));
    ShowCounts(&line);
}
// The player's own row when there is no rank or no line for it. The person comes from Myself() and
// the points are a dash. counts may be null; if a line exists although the rank is 0, its counts
// are still shown.
void UIPVPRankingSlot::EmptyMyRankSetting(const PvPDataSet::PvpRankingInfo* counts) {
    myRank.SetActive(true);
    rankText.Set(0);
    ShowFighter(Myself());
    ShowNoGuild(*this);
    scoreText.Set("-");
    ShowCounts(counts);
}
void UIPVPRankingSlot::ShowCounts(const PvPDataSet::PvpRankingInfo* line) {
    // column is a pointer to a member, so one lambda reads all three counts, and a null line gives
    // 0 for each. With 12 wins, 3 assists and 4 deaths the text has 12, 3 and 4, each behind the
    // word for its result.
    const auto count = [&](auto column) { return line ? uint32_t((*line).*column) : 0u; };
    using Line = PvPDataSet::PvpRankingInfo;
    countsText.Set(Format("{0} {1:N0}  {2} {3:N0}  {4} {5:N0}", UIPVPCommon::GetScoreWord(VICTORY),
                          count(&Line::WinCnt), UIPVPCommon::GetScoreWord(ASSISTANCE), count(&Line::AssistCnt),
                          UIPVPCommon::GetScoreWord(DEFEAT), count(&Line::DeathCnt)));
}

// Ranking holds one place or the two ends of a range: {1} goes to rankMark, {4, 10} to rankText,
// and any other size hides both.
void UIPVPBenefitSlot::SetData(const RankingRewardTable& row) {
    const bool isOne = row.Ranking.size() == 1;
    rankMark.SetActive(isOne);
    rankText.SetActive(row.Ranking.size() == 2);
    rankMark.Set(row.Ranking.Get(0));
    rankText.Set(GetLocaleFormatByTid("CommonUI_1960", row.Ranking.Get(0), row.Ranking.Get(1)));
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(row.RankingRewardSkill);
    // The benefit is two lookups away: the reward's skill names an ability, and the ability's
    // first value names an option. The option's StatType, written as a number, is itself the key
    // of a text, so a StatType of 7 with a FixValue of 20 gives the text of "7" followed by "+
    // 20". A gap at either step leaves the benefit empty.
    const auto* option = ability ? GetSkillAbilityOptionByTid(ability->AbilityValue.Get(0)) : nullptr;
    benefitText.Set(
        !option ? std::string()
                : Format("{0} + {1}", GetLocaleByTid(std::to_string(option->StatType)), option->FixValue.Get(0)));
}
