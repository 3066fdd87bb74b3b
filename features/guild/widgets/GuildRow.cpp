/*
 * Gathers what six kinds of server record say about a guild into one GuildSummary and draws the
 * wide and the narrow row from it. A constructor copies what its own record names in its own way,
 * and a shared helper mostly fills in the rest. Fields that a record lacks keep their zero, and
 * the rows read that as nothing to show. Filling a wide row also clears its buttons, so a list
 * that offers some has to set them after Show.
 */
#include "features/guild/widgets/GuildRow.h"

#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "platform/text/Format.h"
#include "rules/texts/TimeTexts.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using namespace razevazurov_urediv;
using platform::Format;

// The names before the tilde have to match those the members of GuildRow are built with in the
// header.
static const ui::LayoutFile rowLayout{"GuildRow", R"(
    size   0x72 plate
    left   8,0    column 0 rankText~text.value 80x28 changeText~text.cell 80x20
    left   96,0   mark~none 48x48
    left   156,-13 nameText~text.name 290x24
    left   156,13 masterText~text.caption 290x22
    left   456,0  introduceText~text.paragraph 336x46
    left   804,0  memberText~text.value 80x24
    right  12,0   row 8 secondBtn~button.blue 120x42 firstBtn~button.blue 120x42
)"};

// The left offsets 8, 96, 456 and 804 repeat those of the row above, so each caption stands over
// its column. A column moved in one layout has to be moved in the other.
static const ui::LayoutFile headLayout{"WideGuildHeads", R"(
    size   0x26
    left   8,0    rank~text.head 80x22
    left   96,0   guild~text.head 330x22
    left   456,0  introduce~text.head 336x22
    left   804,0  members~text.head 120x22
)"};

// ---- of all records

template <class Info>
static void Take(GuildSummary& guild, const Info& info, uint64_t exp) {
    // Records carry total experience, not a level, so the level is looked up here. The sum is a
    // parameter of its own because some records call it Exp and others GuildExp.
    guild.level = GetGuildLvByGuildTotalExp(exp);
    guild.joinType = info.JoinType;
    guild.icon = info.MarkIconId;
    guild.master = info.MasterNickName;
    guild.introduce = info.Introduce;
}

GuildSummary::GuildSummary(const GuildRankingInfo& info)
    : gsn(info.GuildGsn),
      rank(info.Ranking),
      formerRank(info.PrevRanking),
      members(info.GuildMemberCnt),
      background(info.MarkBackId),
      masterServer(info.MasterServerId),
      name(info.GuildName) {
    Take(*this, info, info.Exp);
}
// formerRank and masterServer keep their zero, so the wide row shows no change of rank and the
// master without a server.
GuildSummary::GuildSummary(const GuildInfo& info)
    : gsn(uint32_t(info.Gsn)),
      rank(info.GuildRanking),
      members(info.MemberCnt),
      background(info.MarkBackgroundId),
      name(info.Name) {
    Take(*this, info, info.Exp);
}
// Only the guild's number comes from the nested record; what is shown of the guild is in the outer
// one.
GuildSummary::GuildSummary(const GuildRequireInfoForCharacter& info)
    : gsn(uint32_t(info.GuildRequireInfo->Gsn)),
      rank(info.GuildRanking),
      members(info.MemberCnt),
      background(info.MarkBackgroundId),
      masterServer(info.MasterServerId),
      name(info.GuildName) {
    Take(*this, info, info.GuildExp);
}
GuildSummary::GuildSummary(const GuildInvitationInfoForCharacter& info)
    : gsn(info.GuildInvitationInfo->GuildGsn),
      rank(info.GuildRanking),
      members(info.MemberCnt),
      background(info.MarkBackgroundId),
      masterServer(info.MasterServerId),
      name(info.GuildName) {
    Take(*this, info, info.GuildExp);
}
// joinType keeps its default 0, which equals kDirect, so in a summary made from this record it
// says nothing about how the guild is joined.
GuildSummary::GuildSummary(const GuildAlertInfo& info)
    : gsn(uint32_t(info.Gsn)),
      rank(info.GuildRanking),
      level(GetGuildLvByGuildTotalExp(info.Exp)),
      members(info.MemberCnt),
      icon(info.MarkIconId),
      background(info.MarkBackId),
      name(info.GuildName),
      master(info.MasterNickName),
      introduce(info.Introduce) {}
GuildSummary::GuildSummary(const UnionMemberGuildInfo& info)
    : gsn(uint32_t(info.Gsn)),
      rank(info.GuildRanking),
      members(info.MemberCnt),
      background(info.MarkBackgroundId),
      name(info.Name) {
    Take(*this, info, info.Exp);
}

uint32_t GuildSummary::Places() const {
    const Guild_LvTable* row = GetGuildLvInfoByGuildLv(level);
    // A level without a table row gives 0 places, and the row then reads "12 / 0".
    return row ? row->GuildMemberCnt : 0;
}

// ---- the row

void GuildRow::Show(const GuildSummary& guild, bool withFormerRank) {
    rankText.Set(guild.rank);
    changeText.SetActive(withFormerRank);
    // The ranks are unsigned, so both are cast before subtracting. A smaller rank is the better
    // one: from 8 to 5 gives 3 and "▲ 3", from 5 to 8 gives -3 and "▼ 3". A former rank of 0
    // counts as no change.
    const int rise = guild.formerRank ? int(guild.formerRank) - int(guild.rank) : 0;
    changeText.SetText(rise > 0 ? Format("▲ {0:N0}", rise) : rise < 0 ? Format("▼ {0:N0}", -rise) : "-");
    changeText.OnColorChanger(rise > 0 ? 2 : rise < 0 ? 1 : 0);
    mark.Show(guild.background, guild.icon);
    nameText.SetPlain(Format("Lv.{0}  {1}", guild.level, guild.name));
    masterText.SetPlain(guild.masterServer
                            ? Format("{0}  {1}", guild.master, GetServerNameLocaleByTid(guild.masterServer))
                            : guild.master);
    introduceText.SetPlain(guild.introduce);
    memberText.Set(Format("{0} / {1}", guild.members, guild.Places()));
    SetButtons(nullptr, {});
}

void GuildRow::SetButtons(const char* first, platform::Callback<void()> onFirst, const char* second,
                          platform::Callback<void()> onSecond) {
    // A caption doubles as a switch: null hides its button. The first button is made pressable
    // again on each call, so a caller who wants it greyed has to do that afterwards.
    firstBtn.SetActive(first);
    secondBtn.SetActive(second);
    firstBtn.SetInteractable(true);
    if (first) firstBtn.SetKey(first);
    if (second) secondBtn.SetKey(second);
    firstBtn.OnClick(ui::Sound::Press, std::move(onFirst));
    secondBtn.OnClick(ui::Sound::Close, std::move(onSecond));
}

void ShowPresence(FontColor& text, const GuildMemberInfo& member) {
    text.SetText(member.IsPlay ? std::string(GetLocaleByTid("CommonUI_0035"))
                               : StringHelper::GetLastTimeStringByServerMs(member.LastConnDT));
    text.OnColorChanger(member.IsPlay ? 2 : 0);
}

std::string HeadWithWeek(const char* key, const char* weekKey) {
    return Format("{0}\n({1})", GetLocaleByTid(key), GetLocaleByTid(weekKey));
}

// ---- with less room

static const ui::LayoutFile narrowLayout{"NarrowGuildRow", R"(
    size   760x64 plate
    left   6,0    rankText~text.value 50x28
    left   62,0   mark~none 48x48
    left   124,-12 nameText~text.name 290x24
    left   124,13 masterText~text.caption 290x20
    left   420,0  memberText~text.value 100x24
    right  10,0   actionBtn~button.blue 120x42
)"};

// The guild's caption starts at 124, over the name and not over the mark at 62; the wider rank
// caption reaches across the mark.
static const ui::LayoutFile narrowHeads{"NarrowGuildHeads", R"(
    size   0x26
    left   6,0    rank~text.head 110x22
    left   124,0  guild~text.head 290x22
    left   420,0  members~text.head 110x22
)"};

// Unlike the wide row's Show this leaves the button alone, so a row filled again for another guild
// needs SetButton again too.
void NarrowGuildRow::Show(const GuildSummary& guild) {
    rankText.Set(guild.rank);
    mark.Show(guild.background, guild.icon);
    nameText.SetPlain(Format("Lv.{0}  {1}", guild.level, guild.name));
    masterText.SetPlain(guild.master);
    memberText.Set(Format("{0} / {1}", guild.members, guild.Places()));
}
// The button is not hidden here: with isOn false it stays visible with its caption and can't be
// pressed.
void NarrowGuildRow::SetButton(const char* key, bool isOn, platform::Callback<void()> action) {
    actionBtn.SetKey(key);
    actionBtn.SetInteractable(isOn);
    actionBtn.OnClick(ui::Sound::Press, std::move(action));
}
