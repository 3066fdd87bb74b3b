#pragma once
#include <string>

#include "client/model/pvp/Battles.h"
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"

// A guild's sign on its ground.
struct GuildMark : ui::View {
    using View::View;
    void Show(uint32_t backTid, uint32_t markTid);

    ui::Icon guildMarkBg{this, "guildMarkBg"}, guildMarkIcon{this, "guildMarkIcon"};
};

// A player as others are told of him.
struct Fighter {
    std::string name;  // or a bot's, which stands for a text
    uint32_t characterTid = 0, serverId = 0;
    std::string guildName{};
    uint32_t guildBack = 0, guildMark = 0, guildLevel = 0;  // level 0: unknown
    uint64_t power = 0;
};
Fighter FighterOf(const NetData::BattleCharacterInfoData& who);  // in a contest
Fighter Myself();

// Class, name, server, guild and combat power of a player, for rows and cards. They derive from it, add what they are
// about, and place what they want to show in a LayoutFile of their name.
class FighterFace : public ui::View {
public:
    using View::View;
    void ShowFighter(const Fighter& who);

    ui::Icon classImage{this, "classImage"};
    ui::Text nameText{this, "nameText"}, severText{this, "severText"};
    GuildMark guildMark{this, "guildMark"};
    ui::Text guildNameText{this, "guildNameText"};
    ui::Icon powerIcon{this, "power"};
    ui::Text battlePowerText{this, "battlePowerText"};
};
