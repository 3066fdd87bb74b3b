/*
 * Shows the raid's parties as rows of cells and lets the raid's master move members, remove them
 * or hand over the lead. The shared state is chosen, at most two places: Choose fills it, Swap and
 * Confirm read it, Release empties it, and Refresh drops it once it no longer fits the raid.
 * Refresh redraws all cells and buttons from NetData. Requests go through asking, except the kick,
 * which is sent directly and held back by a pause.
 */
#include "features/guild/raid/UIGuildAttackPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/time/Clock.h"
#include "rules/guild/MyGuild.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIGuildAttackPanel> factory;
static const ui::LayoutFile cellLayout{"RaidCell", R"(
    size   168x58
    fill   0,0     pressBtn~plate
    fill   0,0     selectFrame~selected
    left   8,0     classIcon@34~medal
    left   50,-10  nameText~text.name 112x22
    left   50,12   positionText~text.caption 90x18
    right  8,12    leaderIcon=crown@16
    right  4,0     row 4 swapBtn~button.sign:swap-horizontal cancelBtn~button.sign:close @30
)"};
// Refresh fills the numbered cells by slot, so a change of RaidPartyRow::kPlaces needs one here
// too.
static const ui::LayoutFile rowLayout{"RaidPartyRow", R"(
    size   1160x66
    left   10,0    partyText~text.name 96x26
    right  0,0     row 6 cells:0~none 168x58 cells:1~none 168x58 cells:2~none 168x58 cells:3~none 168x58 cells:4~none 168x58 cells:5~none 168x58
)"};

// Whoever stands there, or 0.
static uint64_t CuidAt(uint32_t party, uint32_t slot) {
    // Parties are matched by their own index, not by their position in the list. A party that
    // isn't listed and a slot nobody holds both give 0, which is how a RaidPlace marks an empty
    // place.
    for (const auto& each : NetData::GetGuildRaidPartyInfos())
        if (each->GuildRaidPartyIndex == party)
            for (const auto& member : each->ChracterInfos)
                if (member->ChracterInfo->PartySlot == slot) return member->Cuid;
    return 0;
}
static bool IsMaster() { return NetData::GetGuildRaidMasterCuid() == NetData::GetCharInfoCuid(); }

// Draws one place; member is null for an empty one, which can still be chosen as the target of a
// move.
void RaidCell::Show(const NetData::PartyCharacterData* member, bool isChosen) {
    selectFrame.SetActive(isChosen);
    cancelBtn.SetActive(isChosen);
    classIcon.SetActive(member);
    // Slot 0 is the party's leader. The crown gives way while the cell is chosen, because
    // cancelBtn then takes the right end.
    leaderIcon.SetActive(member && !member->PartySlot && !isChosen);
    nameText.SetPlain(member ? GetLocaleByTidByNickName(member->NickName) : std::string_view());
    // Cleared first, since the cell may have shown somebody else, and a member without a guild
    // record gets no new text below.
    positionText.Set("");
    if (!member) return;
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(member->CharacterTid));
    nameText.OnColorChanger(member->Cuid == NetData::GetGuildRaidMasterCuid() ? 2 : 0);
    const auto* record = NetData::GetGuildMemberData(member->Cuid);
    if (record) positionText.Set(UIGuildManager::GetGuildPositionLocale(record->GuildPosition));
}

void UIGuildAttackPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    infoBtn.OnClick(ui::Sound::Press, [] {
        UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("RaidParty_Help_001"),
                                                         GetLocaleByTid("RaidParty_Help_002"));
    });
    exitBtn.OnClick(ui::Sound::Press, [this] {
        UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaid), PopUpBtnStyle::YESNO,
                          {Life(), [this] { asking.Run([] { return MClient::OnReqGuildRaiderLeave(); }); }});
    });
    callBtn.OnClick(ui::Sound::Press,
                    [this] { asking.Run([] { return Patiently(MClient::OnReqGuildRaidInvitation()); }); });
    collectBtn.OnClick(ui::Sound::Press, [this] {
        // The notice of a takeover sets this time 10,000 ms ahead. After one at 50,000 a press at
        // 59,999 is refused and one at 60,000 goes through.
        if (NetData::MasterUsurpCooltime > ServerTime::NowMilliseconds()) return UIMgr::Refuse(said::WaitAMoment);
        asking.Run([] { return Patiently(MClient::OnReqGuildRaidMasterUsurp(true)); });
    });
    exileBtn.OnClick(ui::Sound::Press, [this] {
        constexpr double kPause = 1;
        const double now = platform::Clock::RealSeconds();
        if (now < mayKickAt) return UIMgr::Refuse(said::WaitAMoment);
        // The pause counts from the press, not from the answer to the question: a press at 12.0
        // sets 13.0, so 12.5 is refused and 13.0 is accepted.
        mayKickAt = now + kPause;
        // The place is copied now, because Refresh may clear chosen while the question is open.
        // at(0) is there: ShowButtons enables this button only with exactly one member chosen.
        Confirm("CommonUI_1215", "CommonUI_1216", [this, place = chosen.at(0)] {
            MClient::OnReqGuildRaidPartyMemberKick(int32_t(place.party), place.cuid);
            Release();
        });
    });
    mandateBtn.OnClick(ui::Sound::Press, [this] {
        Confirm("CommonUI_1213", "CommonUI_1214", [this, place = chosen.at(0)] {
            // The choice is released whatever the reply says, unlike in Swap, which keeps it after
            // a failure.
            asking.Run([&] { return Patiently(MClient::OnReqGuildRaidMasterDelegate(place.party, place.cuid)); },
                       [this](const auto&) { Release(); });
        });
    });
    RefreshOn(events::GuildRaidUpdateEvent, NetData::GuildChangeEvent);
}

void UIGuildAttackPanel::Refresh() {
    if (!NetData::HaveGuildRaidPary()) return Close();
    // Whoever is chosen may have gone elsewhere, and somebody else stands there now.
    const auto isStill = [](const RaidPlace& place) { return CuidAt(place.party, place.slot) == place.cuid; };
    // One place that no longer fits drops the whole choice, as does losing the lead. If 7 was
    // chosen in a slot where 9 stands now, it is cleared; so is an empty target that somebody has
    // taken.
    if (!IsMaster() || !std::ranges::all_of(chosen, isStill)) chosen.clear();
    ShowButtons();

    parties.SetScrollItems(
        ConfigNumber(config::MostRaidParties),
        [this](int index, RaidPartyRow& row) {
            // Parties are numbered from 0 in the data and from 1 on the screen.
            row.partyText.Set(GetLocaleFormatByTid("CommonUI_1209", index + 1));
            for (int slot = 0; slot < RaidPartyRow::kPlaces; ++slot) {
                // The place includes who stands there, and the press handler copies it, so a press
                // means the member who was drawn.
                const RaidPlace place{uint32_t(index), uint32_t(slot), CuidAt(uint32_t(index), uint32_t(slot))};
                const auto at = std::ranges::find(chosen, place);
                RaidCell& cell = row.cells[slot];
                cell.SetActive(slot < UIPartyManager::raidParty_Party_MaxMemberCnt());
                cell.Show(NetData::GetRaidMemberByCuid(place.cuid), at != chosen.end());
                // Only the second chosen cell offers the swap. The size is checked first, so
                // begin() + 1 is reached only when it exists.
                cell.swapBtn.SetActive(chosen.size() == 2 && at == chosen.begin() + 1);
                cell.pressBtn.OnClick(ui::Sound::Select, [this, place] { Choose(place); });
                cell.swapBtn.OnClick(ui::Sound::Select, [this] { Swap(); });
                cell.cancelBtn.OnClick(ui::Sound::Close, [this] { Release(); });
            }
        },
        false);
}

void UIGuildAttackPanel::ShowButtons() {
    const bool isMaster = IsMaster(),
               leadsGuild = UIGuildManager::IsGuildMaster() || UIGuildManager::IsSubGuildMaster();
    for (ui::Button* button : {&callBtn, &exileBtn, &mandateBtn}) button->SetActive(isMaster);
    callBtn.SetInteractable(!asking);
    // For the guild's master and sub-masters who don't lead the raid: it asks to take the lead
    // over.
    collectBtn.SetActive(leadsGuild && !isMaster);
    collectBtn.SetInteractable(!asking);
    // Kicking and handing over need exactly one chosen place, with somebody in it other than the
    // player himself.
    const bool isOther = chosen.size() == 1 && chosen[0].cuid && chosen[0].cuid != NetData::GetCharInfoCuid();
    exileBtn.SetInteractable(isOther);
    mandateBtn.SetInteractable(isOther);
}

// A member, and then whoever he is to change places with.
void UIGuildAttackPanel::Choose(RaidPlace place) {
    if (!IsMaster() || std::ranges::count(chosen, place)) return;
    // The first pick has to be a member, while the second may be an empty place to move him to.
    if (chosen.empty() && !place.cuid) return UIMgr::Refuse("CommonUI_1211");
    // A third pick replaces the second and keeps the first: A and B, then C, leaves A and C.
    if (chosen.size() == 2) chosen.pop_back();
    chosen.push_back(place);
    Refresh();
}
void UIGuildAttackPanel::Release() {
    chosen.clear();
    Refresh();
}
void UIGuildAttackPanel::Swap() {
    if (chosen.size() < 2) return UIMgr::Refuse("CommonUI_1212");
    asking.Run(
        [from = chosen[0], to = chosen[1]] {
            // For an empty target to.cuid is 0, and only its party is sent with it, not the slot.
            return Patiently(MClient::OnReqGuildRaiderMove(int32_t(from.party), from.cuid, int32_t(to.party), to.cuid));
        },
        [this](const auto& reply) {
            // After a failure the two stay chosen, so the move can be tried again without picking
            // them anew.
            if (reply) chosen.clear();
        });
}

// Asks before action runs. The question names the chosen member and his guild position if both
// records are found; otherwise the general text is used. At least one place has to be chosen.
void UIGuildAttackPanel::Confirm(const char* unnamed, const char* named, platform::Callback<void()> action) {
    const auto* member = NetData::GetRaidMemberByCuid(chosen.at(0).cuid);
    const auto* record = NetData::GetGuildMemberData(chosen.at(0).cuid);
    const std::string question =
        member && record ? GetLocaleFormatByTid(named, UIGuildManager::GetGuildPositionLocale(record->GuildPosition),
                                                StringHelper::WithoutTags(GetLocaleByTidByNickName(member->NickName)))
                         : std::string(GetLocaleByTid(unnamed));
    UIPopUp::SetPopup(question, PopUpBtnStyle::YESNO, {Life(), std::move(action)});
}
