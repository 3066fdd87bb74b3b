/*
 * Opens and closes the windows around the HUD so that they don't pile up. The closing functions
 * work by panel name, the opening ones check first whether the player may go there and ask where a
 * party, raid or queue is in the way. What merely unfolds is kept in one list, ordered by when it
 * was last opened, from which FoldLatest takes the newest. Other code reaches both ways of closing
 * through the ports bound at the end.
 */
#include "hud/menu/HudPopups.h"

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/pvp/Matching.h"
#include "client/requests/GuildRaid.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/CharacterTable.h"
#include "hud/character/UICharTendencySlot.h"
#include "hud/menu/UIHudIcons.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/SocialActions.h"
#include "ui/doors/Character.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Restoration.h"
#include "ui/doors/Shop.h"
#include "ui/doors/Skills.h"
#include "ui/doors/Social.h"
#include "ui/panel/Ports.h"
#include "ui/popup/UIPopUp.h"

class UICashShopPanel;
class UIGuildAttackPanel;

using GameCoreGroupLowData::GetLocaleByTid;

static void CloseAll(std::initializer_list<std::string_view> panels) {
    for (const std::string_view panel : panels) UIMgr::CloseRaw(panel, 0);
}

void CloseRightPanels() {
    CloseAll({"InventoryPanelNew", "UISkillPanel", "EquipEnchantPanelNew", "UIPlaceMemoryPanel", "UIFriendPanel",
              "UIRestorationPanel"});
}
void CloseLeftPanels() {
    CloseAll({"UICharacterInfoPanel", "UIChatPanel", "UITendencyInfoPanel", "UIBuffPanel", "HudUseNoticePanel",
              "UIPresetListPopup"});
    // This one is a part of the HUD and no panel, so it is switched off instead of closed, and it
    // may not be there.
    if (auto* tendency = FindHudPart<UICharTendencySlot>()) tendency->SetActive(false);
}
void DisableHudPopup() {
    CloseRightPanels();
    CloseLeftPanels();
    CloseAll({"UIOwnWealth"});
    if (auto* icons = FindHudPart<UIHudIcons>()) icons->registerList.SetActive(false);
}

void OpenOwnSkills() {
    SkillView view;
    const CharacterTable* own = GameCoreGroupLowData::GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    // Takes the row of grade 1 from the player's own class group. Outside a tutorial, or without a
    // character row, view keeps its defaults.
    if (own && ports::IsTutorialActive())
        for (const CharacterTable* row : GameCoreGroupLowData::GetCharacterByClassGroup(own->ClassGroup))
            if (row->ClassGrade == 1) view.classTid = row->TID;
    UIMgr::OpenPanel<UISkillPanel>(view);
}
void OpenCashShop() {
    if (!UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) return;
    ports::CloseHudMenu();
    // Before the shop opens, so that clearing the screen can't touch the new window.
    DisableHudPopup();
    UIMgr::OpenPanel<UICashShopPanel>();
    ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_CashShop");
}

void OpenParty() {
    // In a party the first press brings up the party panel, and a press while that is open the
    // party's popup.
    if (NetData::GetPartyInfoOwnerCuid()) {
        if (!UIMgr::isOpenPanel<UIPartyPanel>()) return ports::OpenPartyPanel(0);
        UIMgr::OpenPanel<UIPartyInfoPopupPanel>();
        return;
    }
    if (!NetData::HaveGuildRaidPary()) {
        UIMgr::OpenPanel<UIPartyMakePopup>();
        return;
    }
    UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaidFirst), PopUpBtnStyle::YESNO,
                      {CurrentHud(), [] {
                           // The popup for a new party waits for the answer, and stays away if
                           // leaving the raid failed.
                           ports::LeaveGuildRaid({CurrentHud(), [](bool hasLeft) {
                                                      if (hasLeft) UIMgr::OpenPanel<UIPartyMakePopup>();
                                                  }});
                       }});
}

// Who waits for a match has to give that up; its question comes once the first is gone.
static platform::Routine EnterGuildRaid() {
    // Looks again every 0.1 seconds until the first popup is closed. Without a pending match the
    // loop ends at once.
    while (NetData::GetMatchingState() != eMatchingState::NoneMatching && UIMgr::isOpenPanel<UIPopUpPanel>())
        co_await platform::Seconds(0.1);
    UILogic::ShowMatchingCancelPopup(
        GetLocaleByTid(said::LeaveQueueFirst),
        {CurrentHud(), [] {
             MClient::OnReqGuildRaiderEnter({CurrentHud(), [](const auto& reply) {
                                                 if (reply) UIMgr::OpenPanel<UIGuildAttackPanel>();
                                             }});
         }});
}
void OpenGuildRaid() {
    if (NetData::HaveGuildRaidPary()) return;
    // Whoever has a party gets a different question, as joining concerns that party too.
    UIPopUp::SetPopup(GetLocaleByTid(NetData::GetPartyInfoOwnerCuid() ? said::JoinRaid : "RaidPartyUI_001"),
                      PopUpBtnStyle::YESNO,
                      {CurrentHud(), [] { CurrentHud()->Run(EnterGuildRaid(), "EnterGuildRaid"); }});
}

struct Unfolded {
    ui::Node* what;  // there as long as `close` is alive
    platform::Bound<void()> close;
};
static std::vector<Unfolded> unfolded;

void CountAsUnfolded(ui::Node& what, platform::Bound<void()> close) {
    // Drops dead entries and an older one of the same node, so a node is listed once at most.
    // Unfolding menu, list and menu again leaves list, menu.
    std::erase_if(unfolded, [&](const Unfolded& other) { return !other.close.IsAlive() || other.what == &what; });
    unfolded.push_back({&what, std::move(close)});
}

static bool FoldLatest() {
    while (!unfolded.empty()) {
        // Taken off the list before its close runs, so that close may safely change the list
        // itself. Entries that are dead or no longer visible are dropped on the way to one that
        // shows.
        const Unfolded latest = std::move(unfolded.back());
        unfolded.pop_back();
        if (latest.close.IsAlive() && latest.what->IsVisible()) return latest.close();
    }
    return false;
}

static platform::Bind bindings[] = {{ports::CloseHudPopups, DisableHudPopup}, {ports::FoldLatestOnHud, FoldLatest}};
