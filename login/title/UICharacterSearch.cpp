/*
 * Lists the account's characters from all servers and logs straight into the world with the one
 * pressed. LateInit takes a copy of the characters from the last sign-in and arranges it, and
 * Refresh fills the rows from that copy. A press stores the choice in the shared session data
 * before the login starts, and the login's callback puts the former choice back if it fails.
 */
#include "login/title/UICharacterSearch.h"

#include <algorithm>

#include "client/model/session/Account.h"
#include "client/model/session/NetClientData.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "login/title/ServerList.h"
#include "platform/text/Format.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

using platform::DateTime;

static PanelFactory<UICharacterSearch> factory;

std::vector<FoundCharacter> ArrangeFound(std::vector<UnitInfo> units, DateTime now) {
    const auto deletion = [](const UnitInfo& unit) {
        // An empty or unreadable date becomes the earliest time, so such a character counts as not
        // to be deleted.
        return DateTime::Parse(unit.unit_del_dt).value_or(ServerTime::MinValue);
    };
    // Characters whose deletion still lies ahead move to the end, and both parts keep the server's
    // order. A date already past stays in the front part.
    std::ranges::stable_partition(units, [&](const UnitInfo& unit) { return deletion(unit) < now; });
    // Searched only after the partition, because the iterator marks a place and the partition
    // moves the characters. Of equal dates the first wins.
    const auto newest = std::ranges::max_element(units, {}, &UnitInfo::last_upd_dt);
    std::vector<FoundCharacter> found;
    // The mark for deletion is set by any date after DBInitDate, also a past one, so a marked
    // character can stand in the front part.
    for (auto unit = units.begin(); unit != units.end(); ++unit)
        found.push_back({*unit, unit == newest, deletion(*unit) > ServerTime::DBInitDate});
    return found;
}

void UICharacterSearchSlot::SetData(const FoundCharacter& character) {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.unit.unit_id);
    serverlimitColor.Set(ui::Mark::Tone::Good);
    characterIcon.SetSprite(row ? row->ClassIcon1 : std::string_view());
    characterName.SetPlain(platform::Format("Lv.{0:N0} {1}", character.unit.unit_level, character.unit.nickname));
    serverName.Set(NameOfServer(character.unit.server_id));
    // One label serves both marks, and deletion wins over the last played.
    serverRecent.SetActive(character.isRecent || character.isToBeDeleted);
    serverRecent.SetKey(character.isToBeDeleted ? "CommonUI_1032" : "CommonUI_1033");
    serverRecent.OnColorChanger(character.isToBeDeleted ? 1 : 0);
    button.ExternalEvent_SetOnOff(!character.isToBeDeleted);
}

void UICharacterSearch::LateInit() {
    const ResAccountInfo* account = NetworkLogic::recentlyAccountInfo();
    found.clear();
    // Without a sign-in answer the list stays empty and Refresh shows the text for that instead.
    if (account && account->result) found = ArrangeFound(account->result->account_char_list, ServerTime::Now());
}

void UICharacterSearch::Refresh() {
    emptyCharacterText.SetActive(found.empty());
    serverGrid.SetActive(!found.empty());
    serverGrid.Fill(int(found.size()), [this](int index, UICharacterSearchSlot& slot) {
        slot.SetData(found[size_t(index)]);
        slot.button.OnClick(ui::Sound::Press, [this, index] { OnClickBtn_CharacterSearch(index); });
    });
}

// The choice is the login's from here on, so nothing changes it while another one runs.
void UICharacterSearch::OnClickBtn_CharacterSearch(int index) {
    const UnitInfo& unit = found[size_t(index)].unit;
    // This comes before the general check, so that a second press on the same character is passed
    // over without a message.
    if (connecting == unit.unit_gsn) return;
    if (NetworkLogic::isTryingGameSeverLogin()) return UIMgr::Refuse("CommonUI_1034");

    connecting = unit.unit_gsn;
    NetData::lobbyPass = true;
    // The former slot and character are kept for the callback, which needs them to undo the
    // choice.
    const int32_t slot = std::exchange(NetClientData::selectSlotIndex, index);
    const uint64_t cuid = std::exchange(NetClientData::selectCharCuid, unit.unit_gsn);
    // The popup may be closed before the login ends.
    NetworkLogic::LoginGameServer(unit.server_id, false,
                                  {GameCoreManager::instance(), [panel = platform::Ref<UICharacterSearch>(this), slot,
                                                                 cuid](bool success, uint64_t) {
                                       // Cleared on success as well as on failure, while the rest
                                       // is undone only on failure.
                                       if (panel) panel->connecting = 0;
                                       if (success) return;
                                       NetData::lobbyPass = false;
                                       NetClientData::selectSlotIndex = slot;
                                       NetClientData::selectCharCuid = cuid;
                                   }});
}
