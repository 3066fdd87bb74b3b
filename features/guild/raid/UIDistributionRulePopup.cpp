/*
 * Shows by which rule a raid party shares its loot, and lets the party's master change it. Refresh
 * draws everything from NetData and runs on raid and party events as well as from asking. Choose
 * sends the wish to the server and then calls Refresh, which selects the party's present rule
 * again.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/requests/GuildRaid.h"
#include "gamedata/lookups/Locale.h"
#include "rules/party/MyParty.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/Patiently.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"

using GameCoreGroupLowData::GetLocaleByTidByNickName;
using NetData::ePartyItemDistributionType;

static const ui::LayoutFile rowLayout{"RaidLootRow", R"(
    size   424x52 plate
    left   12,0   classIcon@36~medal
    left   60,0   nameText~text.name 270x24
    right  14,0   leaderIcon=crown@26
)"};

struct RaidLootRow : ui::View {
    ui::Icon classIcon{this, "classIcon"}, leaderIcon{this, "leaderIcon"};
    ui::Text nameText{this, "nameText"};
};

// How the player's party in a raid shares what it finds. Its master decides.
class UIDistributionRulePopup : public UIBasePanel {
public:
    UIDistributionRulePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        // The index of the choice is cast straight to the enum, so the order of these keys has to
        // follow the values of ePartyItemDistributionType.
        rule.SetKeys({"PartyUI_011", "PartyUI_012"},
                     [this](int choice) { Choose(ePartyItemDistributionType(choice)); });
        RefreshOn(events::GuildRaidUpdateEvent, NetData::PartyChangeEvent);
    }
    void Refresh() override {
        const auto* party = NetData::GetMyRaidPatyInfo();
        if (!party) return Close();
        const bool isMaster = party->PartyMasterCuid == NetData::GetCharInfoCuid();
        // Choose ends in Refresh, so a selection that reported itself here would lead back into
        // Choose.
        rule.SelectSilent(int(ePartyItemDistributionType(party->DistributionType)));
        // Others see the rule but can't press it, and the master can't either while asking is
        // busy.
        for (int at = 0; at < rule.Count(); ++at) rule[at].SetInteractable(isMaster && !asking);
        const auto all = UIPartyManager::GetPartyMember();
        // The callback holds its own copies of the list and of the master's id, so it needs none
        // of Refresh's locals.
        members.Fill(int(all.size()), [all, master = uint64_t(party->PartyMasterCuid)](int at, RaidLootRow& row) {
            const auto& member = *all[size_t(at)];
            row.classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
            row.nameText.SetPlain(GetLocaleByTidByNickName(member.NickName));
            row.leaderIcon.SetActive(member.Cuid == master);
        });
    }

    ui::Text titleText{this, "title", "PartyUI_010"};
    ui::Choice rule{this, "rule"};
    ui::List<RaidLootRow> members{this, "memberList"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};

private:
    // It shows the rule that holds until the server has taken another.
    void Choose(ePartyItemDistributionType wanted) {
        const auto* party = NetData::GetMyRaidPatyInfo();
        // Pressing the rule that already holds sends nothing. With the party gone nothing is sent
        // either, and the Refresh below closes the popup. The locals are captured by reference,
        // which relies on Run calling the function before Choose returns.
        if (party && wanted != party->DistributionType)
            asking.Run([&] {
                return Patiently(
                    MClient::OnReqGuildRaidSetPartyItemDistributionType(party->GuildRaidPartyIndex, wanted));
            });
        Refresh();
    }
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIDistributionRulePopup> factory;
