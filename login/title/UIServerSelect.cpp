/*
 * Fills the server dialog from the last server list and starts the login to the server that the
 * player marks. Refresh turns the list into slot data and groups, then fills both the grouped view
 * and the flat one through the same Fill. A click on a slot only changes selectServerID and asks
 * for a later refresh, and the connect button acts on that mark. While a login is being tried,
 * neither a second login nor closing the dialog gets through.
 */
#include "login/title/UIServerSelect.h"

#include <algorithm>

#include "client/model/session/NetClientData.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UIServerSelect> factory;

// Returns a reference, so the empty case needs a vector that outlives the call: the static one
// stands in while there is no account answer or it has no result. Callers use the list at once and
// don't keep the reference, as a new answer may replace it.
static const std::vector<UnitInfo>& Characters() {
    static const std::vector<UnitInfo> none;
    const ResAccountInfo* account = NetworkLogic::recentlyAccountInfo();
    return account && account->result ? account->result->account_char_list : none;
}

void UIServerSelect::AwakeInit() {
    UIBasePanel::AwakeInit();
    serverGroupBtn.OnClick(ui::Sound::Tab, [this] { ShowView(true); });
    serverListBtn.OnClick(ui::Sound::Tab, [this] { ShowView(false); });
    connetServerBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_ServerConnect(); });
    RefreshOn(events::ServerListUpdate);

    // The server of the last login starts out marked, so the player can connect without choosing.
    // With -1 nothing is marked and a localised text takes the place of the name.
    selectServerID = NetworkLogic::LastLoginServerID();
    serverNameText.Set(selectServerID == -1 ? std::string(GetLocaleByTid("CommonUI_0584"))
                                            : NameOfServer(selectServerID));
    serverListScrollRect.SetColumns(2);
    ShowView(true);
}

// Only switches which view is seen. Refresh fills both, so changing tabs needs no refill.
void UIServerSelect::ShowView(bool isByGroup) {
    serverGroupObj.SetActive(isByGroup);
    serverListObj.SetActive(!isByGroup);
    serverGroupBtn.SetSelected(isByGroup);
    serverListBtn.SetSelected(!isByGroup);
}

void UIServerSelect::Refresh() {
    // Emptied first, so without a server answer the slots are an empty list and not those of an
    // earlier refresh.
    slotDataList.clear();
    if (NetClientData::ServerInfoResult) slotDataList = MakeServerSlots(*NetClientData::ServerInfoResult);
    serverGroupList = GroupsOf(slotDataList, Characters(), GameCoreManager::isTestMode);

    serverGroupScrollRect.Fill(int(serverGroupList.size()), [this](int index, UIServerGroupSlot& slot) {
        const uint32_t group = serverGroupList[size_t(index)];
        // Group 0 has no number to show and gets a fixed name; group 3 would have 3 put into the
        // localised format.
        slot.serverNameText.Set(group ? GetLocaleFormatByTid("CommonUI_1951", group) : "TestServerGroup");
        slot.slotParentTr.SetColumns(2);
        std::vector<ServerSlotData> own;
        std::ranges::copy_if(slotDataList, std::back_inserter(own),
                             [group](const ServerSlotData& data) { return GroupOf(data.serverID) == group; });
        Fill(slot.slotParentTr, own);
    });
    Fill(serverListScrollRect, slotDataList);
    connetServerBtn.SetInteractable(selectServerID != -1);
}

void UIServerSelect::Fill(ui::List<UIServerSlot>& list, const std::vector<ServerSlotData>& slots) {
    // The callback keeps its own copy of the slots, because the vector built for a group in
    // Refresh ends with that block.
    list.Fill(int(slots.size()), [this, slots](int index, UIServerSlot& slot) {
        constexpr ui::Mark::Tone kTones[] = {ui::Mark::Tone::Good, ui::Mark::Tone::Busy, ui::Mark::Tone::Bad,
                                             ui::Mark::Tone::Off};
        const ServerSlotData& data = slots[size_t(index)];
        // The state's number is the index, so kTones must follow the order of ServerState, and a
        // state added there needs a tone here.
        slot.serverlimitColor.Set(kTones[int(data.state)]);
        slot.nameText.Set(NameOfServer(data.serverID));
        slot.recommendText.SetActive(data.ShowsRecommended());
        slot.newText.SetActive(data.ShowsNew());
        slot.lockObj.SetActive(data.IsLocked());
        slot.lockText.SetActive(data.IsLocked());
        // Set for open servers too, where the text stays hidden. A locked server shows one text
        // for maintenance and the other for whatever else locks it.
        slot.lockText.Set(
            GetLocaleByTid(data.state == ServerState::Maintainance ? "CommonUI_1046" : "PCCreationUI_0029"));
        slot.characterCountText.Set(std::to_string(CountCharacters(Characters(), data.serverID)));
        slot.slotSelect.SetActive(data.serverID == selectServerID);
        slot.slotSelectBtn.OnClick(ui::Sound::Tab, [this, server = data.serverID] { OnClickBtn_SlotSelect(server); });
    });
}

void UIServerSelect::OnClickBtn_SlotSelect(int32_t server) {
    selectServerID = server;
    // A refresh refills the list whose button is just being handled, so it is put off and not done
    // inside the click.
    RefreshLater();
}

void UIServerSelect::OnClickBtn_ServerConnect() {
    if (selectServerID == -1) return;
    if (NetworkLogic::isTryingGameSeverLogin()) return UIMgr::Refuse("CommonUI_1045");
    // A server closed to new characters stays open to those who already have one there: with a
    // count of 0 the player is refused, with 1 the login goes on.
    auto slot = std::ranges::find(slotDataList, selectServerID, &ServerSlotData::serverID);
    if (slot != slotDataList.end() && !slot->canCreateCharacter && CountCharacters(Characters(), selectServerID) == 0)
        return UIMgr::Refuse(said::NoNewCharacters);
    NetClientData::logOut = true;  // the title screen goes straight on to the server
    NetworkLogic::LoginGameServer(selectServerID);
}

void UIServerSelect::Close(float delayTime) {
    // Returning before the base call keeps the dialog open until the login attempt is over.
    if (NetworkLogic::isTryingGameSeverLogin()) return UIMgr::Refuse("CommonUI_1044");
    UIBasePanel::Close(delayTime);
}
