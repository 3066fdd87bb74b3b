#pragma once
#include <string>

#include "platform/ui/Button.h"
#include "protocol/record_guild.h"
#include "ui/kit/FighterFace.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/RankMark.h"

// What is told of a guild, whichever of the server's records it stands in.
struct GuildSummary {
    uint32_t gsn = 0, rank = 0, formerRank = 0, level = 1, members = 0, joinType = 0, icon = 0, background = 0,
             masterServer = 0;
    std::string name, master, introduce;

    explicit GuildSummary(const razevazurov_urediv::GuildRankingInfo& info);
    explicit GuildSummary(const razevazurov_urediv::GuildInfo& info);
    explicit GuildSummary(const razevazurov_urediv::GuildRequireInfoForCharacter& info);
    explicit GuildSummary(const razevazurov_urediv::GuildInvitationInfoForCharacter& info);
    explicit GuildSummary(const razevazurov_urediv::GuildAlertInfo& info);
    explicit GuildSummary(const razevazurov_urediv::UnionMemberGuildInfo& info);

    uint32_t Places() const;  // for members, at its level

    static constexpr uint32_t kDirect = 0, kApplication = 1;
};

// A guild in any list, with up to two buttons for what can be done about it there.
struct GuildRow : ui::View {
    void Show(const GuildSummary& guild, bool withFormerRank = false);
    // Neither without a caption.
    void SetButtons(const char* first, platform::Callback<void()> onFirst, const char* second = nullptr,
                    platform::Callback<void()> onSecond = {});

    RankMark rankText{this, "rankText"};
    FontColor changeText{this, "changeText"};
    GuildMark mark{this, "mark"};
    ui::Text nameText{this, "nameText"}, masterText{this, "masterText"}, introduceText{this, "introduceText"};
    ui::Text memberText{this, "memberText"};
    ui::Button firstBtn{this, "firstBtn"}, secondBtn{this, "secondBtn"};
};

// That a member is online, or since when he isn't.
void ShowPresence(FontColor& text, const razevazurov_urediv::GuildMemberInfo& member);

// What stands in the columns of any list of guilds. Each width has a layout of its own.
struct GuildHeads : ui::View {
    using View::View;
    ui::Text rank{this, "rank", "CommonUI_0002"}, guild{this, "guild", "GuildUI_002"},
        members{this, "members", "CommonUI_0003"};
};
struct WideGuildHeads : GuildHeads {
    using GuildHeads::GuildHeads;
    ui::Text introduce{this, "introduce", "GuildUI_006"};
};
struct NarrowGuildHeads : GuildHeads {
    using GuildHeads::GuildHeads;
};
struct SmallGuildHeads : GuildHeads {
    using GuildHeads::GuildHeads;
};

// A sum, and below it what this week has brought: "Total contribution", "(This week)".
std::string HeadWithWeek(const char* key, const char* weekKey);

// The same where there is less room, with one button.
struct NarrowGuildRow : ui::View {
    void Show(const GuildSummary& guild);
    void SetButton(const char* key, bool isOn, platform::Callback<void()> action);

    RankMark rankText{this, "rankText"};
    GuildMark mark{this, "mark"};
    ui::Text nameText{this, "nameText"}, masterText{this, "masterText"}, memberText{this, "memberText"};
    ui::Button actionBtn{this, "actionBtn"};
};
