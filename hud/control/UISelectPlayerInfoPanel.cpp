/*
 * Shows name and guild of the player whom the main player has selected, with buttons for party,
 * friends, alerts, blocking and whispering. Each change of target runs Follow, which hands Init
 * the target's id, or 0 to hide the panel. Only that id is kept; the buttons look up the name when
 * pressed. Closing also clears the main player's targets, so panel and selection go together.
 */
#include "hud/control/UISelectPlayerInfoPanel.h"

#include "hud/panel/OpensPanel.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Social.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIFriendPanel;

namespace {

const ui::LayoutFile layout{"UISelectPlayerInfoPanel", R"(
    size        300x88  plate
    top-left    12,10   guildBgImg@34
    top-left    18,16   guildMarkImg@22
    top-left    54,8    row 6  nickNameText enemyGuildObj=alert@16 unionGuildObj=link-variant@16
    top-left    54,28   guildNameText
    bottom-left 12,8    row 8  partyInviteBtn friendAddBtn=account-plus alterAddBtn=eye blockAddBtn=block-helper whisperBtn @30
    top-right   6,6     closeBtn@22
)"};

// The main player's death closes the panel the same way as the close button does, targets
// included.
platform::Bind dies{ports::MainPlayerDies, [] {
                        if (auto* selected = FindHudPart<UISelectPlayerInfoPanel>()) selected->OnClickBtn_Close();
                    }};

}  // namespace

void UISelectPlayerInfoPanel::Wire() {
    SetActive(false);
    closeBtn.OnClick(ui::Sound::Close, [this] { OnClickBtn_Close(); });
    partyInviteBtn.SetInit(
        ui::Sound::Press,
        [this] {
            // Read once, so that the invitation and the message about it bear the same name.
            const std::string name = NickName();
            UIPartyManager::DoRequestInvitePartyMember(name, true, UIPartyManager::TellInvited(name));
        },
        "UIPartyPanel");
    friendAddBtn.OnClick(ui::Sound::Press, [this] { UILogic::TryFriendRequireAdd(NickName()); });
    alterAddBtn.OnClick(ui::Sound::Press, [this] { UILogic::TryAlertAdd(NickName()); });
    blockAddBtn.OnClick(ui::Sound::Press, [this] { UILogic::TryBlock(NickName()); });
    OpensPanel<UIChatPanel>(whisperBtn, ui::Sound::Press);
    // Takes over the whisper button's state as it is at this moment; it doesn't follow later
    // changes.
    blockAddBtn.SetActive(whisperBtn.IsSwitchedOn());
    for (ui::Button* button : {&friendAddBtn, &alterAddBtn})  // whose lists that window keeps
        button->SetActive(UIMgr::HasPanel<UIFriendPanel>());
    whisperBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIChatPanel>(false, NickName()); });
    Listen(events::SetTargetUpdate, [this] { Follow(); });
    RedrawOn(events::UnitGone);
    Listen(events::DeleteUnitEvent, [this](uint64_t actorId) {
        // The id 0 is ruled out because targetSuid is also 0 while nobody is shown.
        if (IsSwitchedOn() && actorId && actorId == targetSuid) OnClickBtn_Close();
    });
}

void UISelectPlayerInfoPanel::Follow() {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const UnitBase* target = player ? CharacterMgr::GetUnit(player->GetTargetSuid()) : nullptr;
    // No main player, no such unit, or a target that isn't a player: each gives 0 and hides the
    // panel.
    Init(target && target->GetUnitType() == eUnitType::Player ? target->GetSuid() : 0);
}

void UISelectPlayerInfoPanel::Init(uint64_t suid) {
    targetSuid = suid;
    const UnitBase* unit = suid ? CharacterMgr::GetUnit(suid) : nullptr;
    // A unit that can't be found hides the panel, and the fields below keep their old contents
    // unseen.
    SetActive(unit);
    if (!unit) return;
    const std::string& guild = unit->GetGuildName();
    const bool isUnion = UIGuildManager::IsUnionGuildByUnionGsn(unit->GetUnionGsn());
    // Without a guild name, both parts of the emblem and the name line are hidden, though they are
    // still filled below.
    for (ui::Node* node : {static_cast<ui::Node*>(&guildBgImg), static_cast<ui::Node*>(&guildMarkImg),
                           static_cast<ui::Node*>(&guildNameText)})
        node->SetActive(!guild.empty());
    // A union guild never gets the alert mark, even if its name is on the alert list, so at most
    // one of the two marks shows.
    enemyGuildObj.SetActive(!isUnion && UIGuildManager::IsAlertGuildByGuildName(guild));
    unionGuildObj.SetActive(isUnion);
    guildBgImg.SetSprite(ResourcesLoader::GetGuildMarkSprite(unit->GetActorBaseInfo()->GuildBackId));
    guildBgImg.SetGrade(ResourcesLoader::GetGuildMarkTint(unit->GetActorBaseInfo()->GuildBackId));
    guildMarkImg.SetSprite(ResourcesLoader::GetGuildMarkSprite(unit->GetActorBaseInfo()->GuildIconId));
    guildNameText.SetPlain(guild);
    nickNameText.SetPlain(unit->GetNickName());
}

// Looks the unit up afresh, since it may have gone since Init.
std::string UISelectPlayerInfoPanel::NickName() const {
    const UnitBase* unit = CharacterMgr::GetUnit(targetSuid);
    return unit ? unit->GetNickName() : std::string();
}

void UISelectPlayerInfoPanel::OnClickBtn_Close() {
    targetSuid = 0;
    SetActive(false);
    // Were the target left standing, the next Follow would find it and open the panel again.
    if (UnitBase* player = CharacterMgr::m_MainPlayer.Get()) player->AllTargetClear(0);
}
