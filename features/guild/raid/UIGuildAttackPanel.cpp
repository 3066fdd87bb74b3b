#include "features/guild/raid/UIGuildAttackPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "rules/guild/MyGuild.h"
#include "rules/party/MyParty.h"
#include "rules/texts/IconNames.h"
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
    fill   0,0     selectFrame~select
    left   8,0     classIcon@34~medal
    left   50,-10  nameText~text.name 112x22
    left   50,12   positionText~text.caption 112x18
)"};
static const ui::LayoutFile rowLayout{"RaidPartyRow", R"(
    size   1160x66
    left   10,0    partyText~text.name 96x26
    right  0,0     row 6 cells:0~none 168x58 cells:1~none 168x58 cells:2~none 168x58 cells:3~none 168x58 cells:4~none 168x58 cells:5~none 168x58
)"};

static bool IsMaster() { return NetData::GetGuildRaidMasterCuid() == NetData::GetCharInfoCuid(); }

void RaidCell::Show(const NetData::PartyCharacterData* member, bool isChosen) {
    selectFrame.SetActive(isChosen);
    classIcon.SetActive(member);
    nameText.SetText(member ? GetLocaleByTidByNickName(member->NickName) : std::string_view());
    positionText.Set("");
    if (!member) return;
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(member->CharacterTid));
    nameText.OnColorChanger(member->Cuid == NetData::GetGuildRaidMasterCuid() ? 2 : 0);
    const auto* record = NetData::GetGuildMemberData(member->Cuid);
    if (record) positionText.Set(UIGuildManager::GetGuildPositionLocale(record->GuildPosition));
}

void UIGuildAttackPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    infoBtn.OnClick(ui::Sound::Press, [] {
        UIMgr::OpenPanel<UIHelpPanel>()->SetContentsText(GetLocaleByTid("RaidParty_Help_001"),
                                                         GetLocaleByTid("RaidParty_Help_002"));
    });
    exitBtn.OnClick(ui::Sound::Press, [this] {
        UIPopUp::SetPopup(GetLocaleByTid("RaidPartyUI_016"), PopUpBtnStyle::YESNO,
                          {Life(), [] { MClient::OnReqGuildRaiderLeave(); }});
    });
    callBtn.OnClick(ui::Sound::Press, [this] { asking.Run([] { return MClient::OnReqGuildRaidInvitation(); }); });
    collectBtn.OnClick(ui::Sound::Press, [this] {
        if (NetData::MasterUsurpCooltime > ServerTime::NowMilliseconds())
            return UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonSMG_0044"));
        asking.Run([] { return MClient::OnReqGuildRaidMasterUsurp(true); });
    });
    exileBtn.OnClick(ui::Sound::Press, [this] {
        Confirm("CommonUI_1215", "CommonUI_1216",
                [place = *chosen] { MClient::OnReqGuildRaidPartyMemberKick(int32_t(place.party), place.cuid); });
    });
    mandateBtn.OnClick(ui::Sound::Press, [this] {
        Confirm("CommonUI_1213", "CommonUI_1214",
                [place = *chosen] { MClient::OnReqGuildRaidMasterDelegate(place.party, place.cuid); });
    });
    RefreshOn(events::GuildRaidUpdateEvent, NetData::GuildChangeEvent);
}

void UIGuildAttackPanel::Refresh() {
    if (!NetData::HaveGuildRaidPary()) return Close();
    // Whoever is chosen may have gone elsewhere.
    const auto* party = chosen ? NetData::GetRaidPatyInfoByCuid(chosen->cuid) : nullptr;
    const auto* member = party ? NetData::GetRaidMemberByCuid(chosen->cuid) : nullptr;
    if (!member || party->GuildRaidPartyIndex != chosen->party || member->PartySlot != chosen->slot || !IsMaster())
        chosen.reset();
    ShowButtons();

    constexpr uint32_t kParties = 90252;
    parties.SetScrollItems(
        std::max(0, GetConfigValue1_Tid(kParties)),
        [this](int index, RaidPartyRow& row) {
            row.partyText.Set(GetLocaleFormatByTid("CommonUI_1209", index + 1));
            const auto& all = NetData::GetGuildRaidPartyInfos();
            const auto* party = FindIn<&NetData::GuildRaidPartyData::GuildRaidPartyIndex>(all, uint32_t(index));
            for (int slot = 0; slot < RaidPartyRow::kPlaces; ++slot) {
                RaidPlace place{uint32_t(index), uint32_t(slot), 0};
                const NetData::PartyCharacterData* member = nullptr;
                if (party)
                    for (const auto& each : party->ChracterInfos)
                        if (each->ChracterInfo->PartySlot == uint32_t(slot)) member = each->ChracterInfo.Get();
                if (member) place.cuid = member->Cuid;
                RaidCell& cell = row.cells[slot];
                cell.SetActive(slot < UIPartyManager::raidParty_Party_MaxMemberCnt());
                cell.Show(member, chosen == place);
                cell.pressBtn.OnClick(ui::Sound::Select, [this, place] { Choose(place); });
            }
        },
        false);
}

void UIGuildAttackPanel::ShowButtons() {
    const bool isMaster = IsMaster(),
               leadsGuild = UIGuildManager::IsGuildMaster() || UIGuildManager::IsSubGuildMaster();
    for (ui::Button* button : {&callBtn, &exileBtn, &mandateBtn}) button->SetActive(isMaster);
    callBtn.SetInteractable(!asking);
    collectBtn.SetActive(leadsGuild && !isMaster);
    collectBtn.SetInteractable(!asking);
    const bool isOther = chosen && chosen->cuid != NetData::GetCharInfoCuid();
    exileBtn.SetInteractable(isOther);
    mandateBtn.SetInteractable(isOther);
}

void UIGuildAttackPanel::Choose(RaidPlace place) {
    if (!IsMaster()) return;
    if (!chosen && !place.cuid) return UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1211"));
    const auto first = std::exchange(chosen, std::nullopt);
    if (!first)
        chosen = place;
    else if (*first != place)
        asking.Run([&] {
            return MClient::OnReqGuildRaiderMove(int32_t(first->party), first->cuid, int32_t(place.party), place.cuid);
        });
    Refresh();
}

void UIGuildAttackPanel::Confirm(const char* unnamed, const char* named, platform::Callback<void()> action) {
    const auto* member = NetData::GetRaidMemberByCuid(chosen->cuid);
    const auto* record = NetData::GetGuildMemberData(chosen->cuid);
    const std::string question =
        member && record ? GetLocaleFormatByTid(named, UIGuildManager::GetGuildPositionLocale(record->GuildPosition),
                                                GetLocaleByTidByNickName(member->NickName))
                         : std::string(GetLocaleByTid(unnamed));
    UIPopUp::SetPopup(question, PopUpBtnStyle::YESNO, {Life(), std::move(action)});
}
