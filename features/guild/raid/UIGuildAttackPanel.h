#pragma once
#include <vector>

#include "client/model/guild/GuildRaid.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

// A place in a party of the raid, perhaps with a member.
struct RaidPlace {
    uint32_t party = 0, slot = 0;
    uint64_t cuid = 0;
    friend bool operator==(const RaidPlace&, const RaidPlace&) = default;
};

struct RaidCell : ui::View {
    using View::View;
    void Show(const NetData::PartyCharacterData* member, bool isChosen);

    ui::Button pressBtn{this, "pressBtn"};
    ui::Effect selectFrame{this, "selectFrame"};
    ui::Icon classIcon{this, "classIcon"}, leaderIcon{this, "leaderIcon"};  // of its party
    FontColor nameText{this, "nameText"};
    ui::Text positionText{this, "positionText"};
    ui::Button swapBtn{this, "swapBtn"}, cancelBtn{this, "cancelBtn"};
};
struct RaidPartyRow : ui::View {
    static constexpr int kPlaces = 6;
    ui::Text partyText{this, "partyText"};
    ui::Many<RaidCell, kPlaces> cells{this, "cells"};
};

// All parties of the guild's raid. Its master chooses a member, to remove him or to hand over the raid, or two places
// to swap them.
class UIGuildAttackPanel : public UIBasePanel {
public:
    void AwakeInit() override;
    void LateInit() { chosen.clear(); }
    void Refresh() override;

    ui::Text titleText{this, "title", "ContentsMenu_108"};
    ui::Button closeBtn{this, "closeBtn"}, infoBtn{this, "infoBtn"};
    RondoRect<RaidPartyRow> parties{this, "partyScroll"};
    ui::Button exitBtn{this, "exitBtn", "CommonUI_0174"};
    ui::Button collectBtn{this, "collectBtn", "RaidPartyUI_008"}, callBtn{this, "callBtn", "CommonUI_0416"};
    ui::Button exileBtn{this, "exileBtn", "CommonUI_0407"}, mandateBtn{this, "mandateBtn", "CommonUI_0406"};

private:
    void ShowButtons();
    void Choose(RaidPlace place);
    void Release();
    void Swap();
    void Confirm(const char* unnamed, const char* named, platform::Callback<void()> action);

    std::vector<RaidPlace> chosen;  // at most two
    double mayKickAt = 0;
    OneRequest asking{[this] { Refresh(); }};
};
