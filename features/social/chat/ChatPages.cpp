/*
 * Fills and wires the side views of the chat: the filters, the menu for a speaker, the sentences
 * kept ready and the blocked players. Refresh and SetData copy the model and the settings into the
 * widgets. A filter is set at once, while saving a sentence or unblocking somebody only sends a
 * request. The lists change when the answer arrives, and the views show it at their next refresh.
 */
#include "features/social/chat/ChatPages.h"

#include <algorithm>
#include <utility>

#include "client/model/session/NetClientData.h"
#include "client/requests/Social.h"
#include "client/settings/ControlKeySetData.h"
#include "features/social/chat/ChatChannels.h"
#include "features/social/chat/UIChatPanel.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/ConfigTable.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/texts/IconNames.h"
#include "rules/texts/TextChecks.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/PartyActions.h"
#include "ui/actions/SocialActions.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

namespace {

// What a switch stands for, and its name.
struct Switch {
    eChatToggle kind;
    const char* name;
};
// The order here is the order of the toggles. The table needs kSwitches entries: a shorter one
// would compile, but end in entries with a null name.
constexpr Switch kSwitches[ChatFilterView::kSwitches] = {{eChatToggle(1), "CommonUI_0145"},
                                                         {eChatToggle(3), "CommonUI_0622"},
                                                         {eChatToggle::PartyRecruit, "CommonUI_1530"},
                                                         {eChatToggle(4), "ContentsMenu_107"},
                                                         {eChatToggle(5), "ContentsMenu_108"},
                                                         {eChatToggle(6), "ContentsMenu_140"},
                                                         {eChatToggle::Union, "ContentsMenu_251"},
                                                         {eChatToggle(7), "CommonUI_0041"},
                                                         {eChatToggle::System, "CommonUI_0627"},
                                                         {eChatToggle::Log, "=Log"},
                                                         {eChatToggle::ErrorLog, "=LogErr"}};

}  // namespace

// All the watched fields share one flag. It is set before the event is told, so that listeners
// already see that somebody is writing.
void WatchChatInput(ui::InputField& field) {
    field.OnFocus([] {
        NetClientData::isChatPanelInputFocused = true;
        Tell(events::InputKeyValueDirtyCheckEvent);
    });
    field.OnEnd([] { NetClientData::isChatPanelInputFocused = false; });
}

ChatFilterView::ChatFilterView(ui::Node* parent, const char* name) : View(parent, name) {
    for (int i = 0; i < kSwitches; ++i) {
        // Inside the class kSwitches alone is the count; with the leading colons it is the table
        // of the same name.
        switches[i].SetKey(::kSwitches[i].name);
        switches[i].OnChange(ui::Sound::Toggle, [i](bool on) { ChatFilters::Set(::kSwitches[i].kind, on); });
    }
}
void ChatFilterView::Refresh() {
    for (int i = 0; i < kSwitches; ++i) {
        const eChatToggle kind = ::kSwitches[i].kind;
        // Silent, so that showing a filter doesn't set it again through the handler.
        switches[i].SetOnSilent(ChatFilters::IsOn(kind));
        // The two log switches show only in test mode. They are still filled when hidden, which
        // keeps their index in step with the table.
        switches[i].SetActive(GameCoreManager::isTestMode ||
                              (kind != eChatToggle::Log && kind != eChatToggle::ErrorLog));
    }
}

ChatMenu::ChatMenu(ui::Node* parent, const char* name) : View(parent, name) {
    // The actions are plain function pointers and can capture nothing, so the name is handed to
    // them at the press. It is read through this, because the constructor's own parameter is also
    // called name.
    const auto wire = [this](ui::Button& button, void (*act)(const std::string&)) {
        button.OnClick(ui::Sound::Press, [this, act] {
            // Hidden before acting, so that the menu doesn't stay in front of what the action
            // opens.
            SetActive(false);
            act(this->name);
        });
    };
    wire(friendBtn, [](const std::string& who) { UILogic::TryFriendRequireAdd(who); });
    wire(partyBtn, [](const std::string& who) {
        UIPartyManager::DoRequestInvitePartyMember(who, true, UIPartyManager::TellInvited(who));
    });
    wire(whisperBtn, [](const std::string& who) { UIMgr::OpenPanel<UIChatPanel>(false, who); });
    wire(blockBtn, [](const std::string& who) { UILogic::TryBlock(who); });
    SetActive(false);
}
void ChatMenu::Open(const std::string& who) {
    // Kept for the buttons, which act on whoever the menu was opened for last.
    name = who;
    nameText.SetPlain(who);
    SetActive(true);
}

// ---- sentences kept ready

ChatMacroSlot::ChatMacroSlot() {
    macroInput.OnChange([this] { ShowButton(); });
    macroInput.OnSubmit([this] { Save(); });
    WatchChatInput(macroInput);
    // The button has two jobs: a text that differs from the saved one is saved first, and only an
    // unchanged one is sent. Sending a new sentence thus takes two presses with the answer between
    // them.
    sendBtn.OnClick(ui::Sound::Select, [this] { IsChanged() ? Save() : Say(); });
}

// Sends the saved sentence, not what stands in the field. Leaving Server or World changes the
// shared choice, so the next typed line goes to Normal as well.
void ChatMacroSlot::Say() {
    // To those around, where a line would cost something.
    if (ChatChannels::chosen == ChatChannels::Server || ChatChannels::chosen == ChatChannels::World)
        ChatChannels::chosen = ChatChannels::Normal;
    // Without the chat window there is nobody to whisper to; with Whisper chosen, Send then
    // refuses the line and says why.
    const auto panel = UIMgr::GetPanel<UIChatPanel>();
    ChatChannels::Send(ChatChannels::chosen, saved, panel ? panel->WhisperTo() : std::string());
}

void ChatMacroSlot::SetData(const NetData::ChatMacroData& macro) {
    constexpr uint32_t kDefaults = 5;
    // A row can be given another macro, so this is compared before slot is overwritten below.
    const bool isOther = slot != macro.Slot;
    const std::string before = std::exchange(saved, macro.Msg);
    slot = macro.Slot;
    // The first five slots fall back on a sentence from the config when theirs is blank: slot 2
    // reads the entry two after Chat_Macro_1. It counts as saved here, so it can be sent as it is.
    if (platform::Trimmed(saved).empty() && slot < kDefaults)
        if (const ConfigTable* row = GetConfigByTid(config::Chat_Macro_1 + slot))
            saved = GetLocaleByTid(row->ConfigKey);
    // At least 1, so that a config value of 0 or less doesn't reach the field as its limit.
    macroInput.SetLimit(std::max(1, GetConfigValue1_Tid(config::MostLettersOfMacro)));
    if (isOther || saved != before) macroInput.SetSilent(saved);  // another one was saved while this is written
    // Called directly, since a silent change of the field doesn't run the handler that does this.
    ShowButton();
}

// The button is dead only when there is nothing to save and nothing to say: the text is unchanged
// and blank.
void ChatMacroSlot::ShowButton() {
    sendBtn.SetKey(IsChanged() ? "CommonUI_0684" : "CommonUI_2019");
    sendBtn.SetInteractable(IsChanged() || !platform::Trimmed(saved).empty());
}

void ChatMacroSlot::Save() {
    const std::string text = macroInput.Value();
    if (text == saved || platform::Trimmed(text).empty()) {
        // A blank text brings the saved one back, so a sentence can be replaced but not erased by
        // emptying its field.
        macroInput.Set(saved);
    } else if (!UILogic::IsWhitePossibleChattingMacro(text)) {
        UIMgr::Refuse("CommonUI_1524");
    } else if (const std::string clean = UILogic::CheckInputChatMsg(text, false); platform::Trimmed(clean).empty()) {
        UIMgr::Refuse(said::NameNotAllowed);
    } else {
        // saved keeps its old value until the answer has reached the model and SetData is called
        // again. The filtered text then takes the place of what was typed.
        MClient::OnReqChatMacro(slot, clean);
    }
}

void ChatMacroPage::Refresh() {
    const auto macros = NetData::GetDicChatMacroInfo();
    const int count = int(macros.size());
    // The list is captured by value, so rows that are filled later, while scrolling, don't depend
    // on the local one.
    macroScroll.SetScrollItems(
        count, [macros](int at, ChatMacroSlot& slot) { slot.SetData(*macros[size_t(at)]); }, false);
}

// ---- those who aren't heard

ChatBlockSlot::ChatBlockSlot() {
    // The name is read at the press, so a row that was reused unblocks the player it shows now.
    deleteBtn.OnClick(ui::Sound::Select, [this] { MClient::OnReqChatBlockUser(name, true); });
}
void ChatBlockSlot::SetData(const NetData::ChatBlockUserData& user) {
    name = user.NickName;
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(user.CharacterTid));
    nameText.SetPlain(name);
}

ChatBlockPage::ChatBlockPage(ui::Node* parent, const char* name) : View(parent, name) {
    // Submitting the field clicks the button, so both ways run the same code.
    blockInput.OnSubmit([this] { blockBtn.Click(); });
    blockBtn.OnClick(ui::Sound::Press, [this] {
        UILogic::TryBlock(platform::Trimmed(blockInput.Value()));
        // Emptied whatever becomes of the attempt, as TryBlock's result isn't looked at here.
        blockInput.Set("");
    });
}
void ChatBlockPage::Refresh() {
    const auto blocked = NetData::GetDicChatBlockUserInfo();
    const int count = int(blocked.size());
    // With 3 players blocked and room for 50 this reads 3 / 50.
    blockCntText.Set(platform::Format("{0} / {1}", count, ConfigNumber(config::MostBlockedUsers)));
    emptyText.SetActive(blocked.empty());
    blockScroll.SetScrollItems(
        count, [blocked](int at, ChatBlockSlot& slot) { slot.SetData(*blocked[size_t(at)]); }, false);
}
