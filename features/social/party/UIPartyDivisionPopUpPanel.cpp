// The rule for loot by itself, with those whom it concerns.
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/requests/Party.h"
#include "gamedata/lookups/Locale.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/IconNames.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/PanelFactory.h"
#include "ui/popup/UIPopUp.h"

using namespace UIPartyManager;
using NetData::ePartyItemDistributionType;

namespace {

// SetData fills the row for one member, and both buttons then ask about whoever it was last filled
// with. The cuid and the name are kept for those questions.
struct UIPartyDivisionSlot : ui::View {
    UIPartyDivisionSlot() {
        leaderIcon.SetSprite("crown");
        delegateBtn.OnClick(ui::Sound::Select, [this] { Ask("CommonUI_1250", MClient::OnReqChangePartyOwner); });
        kickBtn.OnClick(ui::Sound::Select, [this] { Ask("CommonUI_1251", MClient::OnReqKickPartyMember); });
    }
    void SetData(const NetData::PartyCharacterData& member) {
        cuid = member.Cuid;
        name = GameCoreGroupLowData::GetLocaleByTidByNickName(member.NickName);
        const bool leads = cuid == partyMasterCuid();
        classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
        nameText.SetPlain(name);
        leaderIcon.SetActive(leads);
        // Both buttons need a player who leads and a row that isn't the leader's. In a party of
        // three the leader sees them in two rows, and the others see none.
        for (ui::Button* button : {&delegateBtn, &kickBtn}) button->SetActive(IsLeader() && !leads);
    }

private:
    void Ask(const char* question, auto request) {
        // The cuid is copied when the question opens. If SetData gives the row to another member
        // before the answer, a yes still goes to the one who was asked about.
        UIPopUp::SetPopup(GameCoreGroupLowData::GetLocaleFormatByTid(question, StringHelper::WithoutTags(name)),
                          PopUpBtnStyle::YESNO, {Life(), [request, who = cuid] { request(who); }});
    }

    uint64_t cuid = 0;
    std::string name;
    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"};
    ui::Icon leaderIcon{this, "leaderIcon"};
    ui::Button delegateBtn{this, "delegateBtn", "CommonUI_0406"}, kickBtn{this, "kickBtn", "CommonUI_0407"};
};

}  // namespace

class UIPartyDivisionPopUpPanel : public UIBasePanel {
public:
    UIPartyDivisionPopUpPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        // The index of the choice is cast straight to the enum, and Refresh casts the enum back to
        // an index, so the order of these two keys must follow the enum's values.
        distribution.SetKeys({"PartyUI_011", "PartyUI_012"}, [this](int choice) {
            const auto wanted = ePartyItemDistributionType(choice);
            if (wanted != GetDistributionType())
                asking.Run([wanted] { return MClient::OnReqChangePartyDistribution(wanted); });
            Refresh();  // what holds until the server has taken another
        });
        okBtn.OnClick([this] { Close(); });
        RefreshOn(events::UpdateParty, events::GuildRaidUpdateEvent);
    }
    void Refresh() override {
        // The callback in AwakeInit ends in Refresh, so this selection must not report back as a
        // choice, or the two would call each other.
        distribution.SelectSilent(int(GetDistributionType()));
        // The list is taken once per Refresh and stays in the lambda. Rows are read from it by
        // index, so it must hold as many members as the count says.
        memberScroll.SetScrollItems(
            GetMemberCount(),
            [members = GetPartyMember()](int at, UIPartyDivisionSlot& slot) { slot.SetData(*members[size_t(at)]); },
            false);
    }

private:
    ui::Text title{this, "title", "PartyUI_010"};
    ui::Choice distribution{this, "distribution"};
    RondoRect<UIPartyDivisionSlot> memberScroll{this, "memberScroll"};
    ui::Button okBtn{this, "okBtn", "CommonUI_0027"};
    OneRequest asking{[this] { Refresh(); }};
};
static PanelFactory<UIPartyDivisionPopUpPanel> factory;
