/*
 * Opens the window in which an item is spent, and carries out the uses that give the character
 * another name or class. OpenWhereSpent handles three use actions itself and looks the rest up in
 * kWindows, whose row tells Open what to check and what to close. The name panel hands its result
 * to ChangeIdentity, which starts ComeBackAs. That coroutine uses the item and then waits for the
 * lobby, for a refusal or for its patience to run out.
 */
#include "ui/actions/SpendItem.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "platform/scene/Answer.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/FSM_SceneState.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Ports.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Character.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Social.h"
#include "ui/message/Indicator.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using projectvosk_messages::ResLogOutCharacterSelect;

namespace {

using enum eContentsType;
using enum UILogic::Ask;

// The actions that OpenWhereSpent's switch catches. They have no row in kWindows, where one would
// never be reached.
enum UseActionType : uint32_t { OpenWorldChat = 7, ChangeNickName = 19, ChangeClass = 20 };

struct Window {
    uint32_t useAction;
    eContentsType content;
    UILogic::Asks asks;
    bool closesInventory = false;
    // Becomes the answer of Open once the checks are passed, whatever OpenContent says.
    bool tellsUser = true;
    bool closesMenu = false;  // the HUD's, which would lie above
};

// Searched from the front, so a second row with the same useAction would never be found. Content
// may repeat, as PetPotential does for 17 and 18. The HallOfGod row has to stay, because
// OpenHallOfGodPanel uses what it finds straight away.
constexpr Window kWindows[] = {
    {.useAction = 2, .content = Memory, .asks = {Alive, FieldStage}, .closesInventory = true, .tellsUser = false},
    {.useAction = 3,
     .content = EquipEnchant,
     .asks = {Alive, NotInTower, FieldStage, Content},
     .closesInventory = true,
     .tellsUser = false},
    {.useAction = 4,
     .content = EquipElementEnchant,
     .asks = {Alive, FieldStage, Content},
     .closesInventory = true,
     .tellsUser = false},
    {.useAction = 5,
     .content = EquipMagicEnchant,
     .asks = {Alive, FieldStage, Content},
     .closesInventory = true,
     .tellsUser = false},
    {.useAction = 6, .content = SkillEnchant, .asks = {Alive, FieldStage, Content}, .tellsUser = false},
    {.useAction = 8, .content = AccessoryEnchant, .asks = {Alive, Content, FieldStage}, .closesMenu = true},
    {.useAction = 9, .content = CrestEnchant, .asks = {Alive, Content, FieldStage}, .closesMenu = true},
    {.useAction = 10, .content = CashShop, .asks = {FieldStage}, .closesMenu = true},
    {.useAction = 11, .content = AccessorySmelting, .asks = {Content, Alive, FieldStage}},
    {.useAction = 12, .content = CrestSmelting, .asks = {Content, Alive, FieldStage}},
    {.useAction = 13, .content = CrestAwaken, .asks = {Content, Alive, FieldStage}},
    {.useAction = 14, .content = RuneEnchant, .asks = {Content, Alive, FieldStage}},
    {.useAction = 15, .content = PolymorphEvolution, .asks = {Content, Alive, FieldStage}},
    {.useAction = 16, .content = PolymorphPotential, .asks = {Content, Alive, FieldStage}},
    {.useAction = 17, .content = PetPotential, .asks = {Content, Alive, FieldStage}},
    {.useAction = 18, .content = PetPotential, .asks = {Content, Alive, FieldStage}},
    {.useAction = 21, .content = HallOfGod, .asks = {Alive, NotInTower, FieldStage, Content}},
};

// The HUD's menu and popups are closed before the checks, so they are gone even when the window is
// refused. A refusal answers false.
bool Open(const Window& window) {
    if (window.closesMenu) {
        ports::CloseHudMenu();
        ports::CloseHudPopups();
    }
    if (!UILogic::Passes(UILogic::MayOpen(window.content, window.asks))) return false;
    // The inventory stays open when the content didn't open.
    if (UILogic::OpenContent(window.content) && window.closesInventory) UIMgr::Close<InventoryPanelNew>();
    return window.tellsUser;
}

// The server takes the item and then sends the character back to the lobby, where it is the new one. That alone counts:
// the answer about the item may be lost.
platform::Routine ComeBackAs(uint32_t itemTid, UILogic::NewIdentity to) {
    constexpr double kPatience = 15;
    constexpr const char* kWaiting = "change_identity";
    platform::Answer<std::optional<Reply<ResLogOutCharacterSelect>>> left;  // none: the item wasn't taken
    // Listens before the item is used, so that a quick move to the lobby isn't missed.
    RecvHandler::AddHandlerCallBack<ResLogOutCharacterSelect>(
        {GameCoreManager::instance(), [left](const auto& reply) { left.Give(reply); }});
    UIMgr::EnableIndicatorByServer(true, kWaiting, 0);
    const auto refused = [left](const auto& used) {
        // An answer that can't be read may have been a yes.
        const bool isSure = used.error && used.error->Code != projectvosk_enum::eServerErrorCode::GameServerError;
        // A clear refusal ends the wait at once. After an unsure one the lobby gets a delay of 3
        // to answer first, because giving up early would leave the player in a world the server
        // has already taken him out of.
        if (!used)
            GameCoreManager::instance()->After(isSure ? 0 : 3, "ComeBackAs", [left] { left.Give(std::nullopt); });
    };
    MClient::OnReqUseStackableItem(itemTid, 1, 0, false, {GameCoreManager::instance(), refused}, to.name,
                                   to.characterTid, std::move(to.extractedSkills));
    const auto lobby = co_await left.Wait(kPatience);
    UIMgr::EnableIndicatorByServer(false, kWaiting);
    // Three outcomes are told apart here: an empty outer optional means that nothing came in time,
    // an empty inner one that the item was refused, and otherwise there is a reply, good or bad.
    // After a refusal nothing has changed and the game goes on.
    if (lobby && !*lobby) co_return;
    if (lobby && **lobby) {
        ports::MoveLobby(***lobby);
    } else {
        // No lobby came, or a failed one, and the item may be gone all the same. Only a new login
        // shows which character the server has now.
        FSM_SceneState::instance()->ActionLoginState();
    }
}

}  // namespace

namespace UILogic {

// Action 10, for example, finds the CashShop row, closes the HUD's menu, asks for FieldStage and
// answers true. An action with neither a case nor a row opens nothing and answers false.
bool OpenWhereSpent(const Item_NormalTable& item) {
    switch (item.ItemUseActionType) {
        case OpenWorldChat:
            UIMgr::OpenPanel<UIChatPanel>(true);
            return false;
        case ChangeNickName:
            OpenChangeNicknamePanel(item.TID);
            return true;
        case ChangeClass:
            OpenChangeClassPanel(item.TID);
            return true;
        default:
            const auto window = std::ranges::find(kWindows, item.ItemUseActionType, &Window::useAction);
            return window != std::end(kWindows) && Open(*window);
    }
}

void OpenChangeNicknamePanel(uint32_t itemTid) {
    UIMgr::OpenPanel<NickNameChangePanel>(itemTid, platform::Bound<void(const std::string&)>{
                                                       GameCoreManager::instance(), [itemTid](const std::string& name) {
                                                           // Only the name is set: characterTid stays 0 and no
                                                           // skills are given up.
                                                           ChangeIdentity(itemTid, {.name = name});
                                                       }});
}
void ChangeIdentity(uint32_t itemTid, NewIdentity to) { platform::Routines::Start(ComeBackAs(itemTid, std::move(to))); }
void OpenChangeClassPanel(uint32_t itemTid) {
    UIMgr::OpenPanel<UIClassChangePanel>(NetData::GetCharInfoCharacterTid(), itemTid);
}
// Takes the same row as an item with use action 21, and so the same checks, but drops the answer.
void OpenHallOfGodPanel() { Open(*std::ranges::find(kWindows, HallOfGod, &Window::content)); }

}  // namespace UILogic
