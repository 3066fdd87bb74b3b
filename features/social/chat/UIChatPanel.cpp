/*
 * Runs a chat window with three pages: the chat itself, ready sentences and blocked players. The
 * number of the shown page and the shared ChatChannels::chosen decide what Refresh shows, and
 * tabs, the channel list and the listed events lead back to it. Refresh first puts a channel that
 * is no longer open back to Normal, then ShowChannel sets up the input row and ShowLines fills the
 * list. Text goes out through ChatChannels::Send, either straight from the field or after a popup
 * that names the price of a world message. Rows of the list reach the panel through UIMgr when
 * they are pressed.
 */
#include "features/social/chat/UIChatPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Party.h"
#include "client/requests/Ports.h"
#include "client/settings/ControlKeySetData.h"
#include "features/social/party/Signups.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Text.h"
#include "rules/party/MyParty.h"
#include "rules/texts/ColourTexts.h"
#include "ui/actions/SocialActions.h"
#include "ui/kit/ChatLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Events.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/theme/Colours.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIChatPanel> factory;
static const ui::LayoutFile lockRow{"ChatLockRow", R"(
    size 0x30
    fill 8,5 column 0 reasonText~none
)"};

// ---- a line

UIChatSlot::UIChatSlot() {
    lineBtn.SetRole(ui::Role::WholeRow);
    // The handlers are set once and read line at the moment of the press, so a row that SetData
    // has filled anew acts on what it shows now.
    lineBtn.OnClick([this] {
        // System lines and the player's own lines give an empty name, which makes SelectChat close
        // the menu instead of opening it.
        const bool isOthers = line->eChattingType != projectvosk_enum::eChattingType::eChattingType_System &&
                              line->NickName != NetData::GetCharInfoNickName();
        if (auto panel = UIMgr::GetPanel<UIChatPanel>())
            panel->SelectChat(isOthers ? std::string(line->NickName) : std::string());
    });
    joinBtn.OnClick(ui::Sound::Select, [this] { Join(); });
}

void UIChatSlot::SetData(const NetData::ChatData& to) {
    line = to;
    ShowChatText(chatText, line, false);
    const bool isSystem = line->eChattingType == projectvosk_enum::eChattingType::eChattingType_System;
    // Set in both directions, since a reused row may still show the button of its former line. The
    // sender's id has to be nonzero because Join sends it as the party to sign up for.
    joinBtn.SetActive(isSystem && line->serverId == NetData::kPartyRecruitMessage && line->SenderActorOid);
}

void UIChatSlot::Join() {
    // The party id is copied here because the answer to a popup comes later, when this row may
    // already show another line.
    const auto signUp = [party = int64_t(line->SenderActorOid)] {
        MClient::OnReqPartySignup({party}, {UIMgr::GetPanel<UIChatPanel>().Base(), TellOfSignup});
    };
    // Three cases in this order: a normal party refuses the sign-up, no raid party leads to the
    // popup about the matching queue, and a raid party has to be left first.
    if (UIPartyManager::hasNormalParty()) return UIMgr::Refuse("CommonUI_1537");
    if (!NetData::HaveGuildRaidPary())
        return UILogic::ShowMatchingCancelPopup(GetLocaleByTid(said::LeaveQueueFirst), {Life(), signUp});
    UIPopUp::SetPopup(GetLocaleByTid(said::LeaveRaidFirst), PopUpBtnStyle::YESNO,
                      {Life(), [this, signUp] {
                           // Leaving is a request of its own, so the sign-up waits for its result
                           // and is dropped when hasLeft is false.
                           ports::LeaveGuildRaid({Life(), [signUp](bool hasLeft) {
                                                      if (hasLeft) signUp();
                                                  }});
                       }});
}

// ---- the window

void UIChatPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    pageTab.SetKeys({"CommonUI_0617", "CommonUI_0618", "CommonUI_0619"}, [this](int to) {
        page = to;
        HideExtras();
        // Refresh returns early on page 1, so the macro page has to be filled here when it is
        // entered.
        if (page == 1) macros.Refresh();
        Refresh();
    });
    chat.filterBtn.OnClick(ui::Sound::Tab, [this] { chat.filters.SetActive(!chat.filters.IsSwitchedOn()); });
    chat.filters.SetActive(false);
    chat.chatScroll.SetVarying(true);
    chat.chatScroll.SetFromEnd(true);
    chat.channelBtn.OnSelect([this](int entry) { ChooseChannel(entry); });
    chat.chatInput.OnSubmit([this] { Send(); });
    chat.sendBtn.OnClick(ui::Sound::Select, [this] { Send(); });
    // Icon, name and amount of the price all open the same popup, so a press on one of the three
    // is enough.
    for (ui::Node* part : std::initializer_list<ui::Node*>{&chat.price.costItemIcon, &chat.price.costItemNameText,
                                                           &chat.price.costText}) {
        part->SetCatchesPointer(true);
        part->Listen(ui::PointerAct::Click, [this](const auto&) { AskToTellTheWorld(); });
    }
    for (ui::InputField* field : {&chat.chatInput, &chat.whisperInput, &blocks.blockInput}) WatchChatInput(*field);
    // The key that leads into the field.
    Listen(events::OnChattingInputEnableEvent, [this] {
        // The macro page has no single field to lead into, so the key does nothing there. A field
        // that already has the focus is left alone.
        ui::InputField* field = page == 0 ? &chat.chatInput : page == 2 ? &blocks.blockInput : nullptr;
        if (field && !field->IsFocused()) field->Focus();
    });
    RefreshOn(events::ChatInfoUpdate, events::ChatBlockUpdate, NetData::GuildChangeEvent, NetData::PartyChangeEvent,
              events::GuildRaidUpdateEvent, events::LevelUp);
    // Nothing else fills them anew: somebody may be writing one.
    Listen(events::ChatMacroUpdate, [this] { macros.Refresh(); });
    // The price row shows how many of the item the player holds, so a change of another item needs
    // no refresh.
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        if (tid == ChatChannels::WorldPrice().item) RefreshLater();
    });
}

void UIChatPanel::LateInit(bool toWorld, std::string whisperTo) {
    page = 0;
    HideExtras();
    // The whisper below is handled second and wins if both are asked for. With neither, the
    // channel chosen earlier stays.
    if (toWorld) ChatChannels::chosen = ChatChannels::World;
    if (!whisperTo.empty()) {
        ChatChannels::chosen = ChatChannels::Whisper;
        chat.whisperInput.Set(whisperTo);
        chat.chatInput.Focus();
    }
}

void UIChatPanel::HideExtras() {
    chat.menu.SetActive(false);
    chat.filters.SetActive(false);
}

void UIChatPanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    NetClientData::g_ControlKeySetData.isChattingPanelOpen = true;
    // Cleared on opening and again in OnPanelDisable, so that the lock set by Send doesn't outlast
    // the window.
    NetClientData::isChatPanelInputFocused = NetClientData::isInputLock = false;
    EventListner::TriggerEvent(events::ChatWindowUpdate);
}
void UIChatPanel::OnPanelDisable() {
    NetClientData::g_ControlKeySetData.isChattingPanelOpen = false;
    NetClientData::isChatPanelInputFocused = NetClientData::isInputLock = false;
    EventListner::TriggerEvent(events::ChatWindowUpdate);
    UIBasePanel::OnPanelDisable();
}

void UIChatPanel::Refresh() {
    pageTab.SelectSilent(page);
    chat.SetActive(page == 0);
    macros.SetActive(page == 1);
    blocks.SetActive(page == 2);
    // Guild, party and level events lead here too, so the channel may have closed since it was
    // chosen. This stands before the early returns and thus holds on all three pages.
    if (!ChatChannels::IsOpen(ChatChannels::chosen)) ChatChannels::chosen = ChatChannels::Normal;
    if (page == 1) return;
    if (page == 2) return blocks.Refresh();
    chat.filters.Refresh();
    ShowChannel();
    ShowLines();
}

// Gives the channel behind each row of the drop-down. If channel 1 of 0, 1 and 2 doesn't exist,
// the result is 0, 2, and row 1 means channel 2. ChooseChannel and ShowChannel both rely on this
// order.
static std::vector<int> Entries() {
    std::vector<int> entries;
    for (int channel = 0; channel < ChatChannels::Count; ++channel)
        if (ChatChannels::Exists(channel)) entries.push_back(channel);
    return entries;
}

void UIChatPanel::ChooseChannel(int entry) {
    const int channel = Entries()[size_t(entry)];
    if (ChatChannels::IsOpen(channel))
        ChatChannels::chosen = channel;
    else if (const auto why = ChatChannels::WhyNot(channel); !why.empty())
        UIMgr::Refuse(why);
    // Runs after a refusal as well, so that ShowChannel sets the drop-down back to the channel
    // that is still chosen.
    Refresh();
}

void UIChatPanel::ShowChannel() {
    const std::vector<int> entries = Entries();
    std::vector<std::string> names;
    for (const int channel : entries) {
        const std::string name(ChatChannels::NameOf(channel));
        // A channel can be open and still have a lock text. It can then be chosen, but the text
        // stands where the input field would be.
        const bool isClosed = !ChatChannels::IsOpen(channel) || !ChatChannels::LockOf(channel).empty();
        names.push_back(isClosed ? StringHelper::GetColorStringByColor(ui::colour::kMute, name) : name);
    }
    if (!chat.channelBtn.IsOpen()) chat.channelBtn.SetNames(std::move(names));  // it would close under the hand
    // The drop-down wants the row, not the channel number: with entries 0, 2, 3 the chosen channel
    // 3 is row 2.
    chat.channelBtn.SelectSilent(int(std::ranges::find(entries, int(ChatChannels::chosen)) - entries.begin()));

    const std::string lock = ChatChannels::LockOf(ChatChannels::chosen);
    chat.lock.SetActive(!lock.empty());
    chat.lock.text.Set(lock);
    chat.chatInput.SetActive(lock.empty());
    chat.sendBtn.SetActive(lock.empty());
    chat.chatInput.SetLimit(ChatChannels::MostLetters());
    chat.whisperInput.SetActive(ChatChannels::chosen == ChatChannels::Whisper);
    const auto price = ChatChannels::WorldPrice();
    // A price without an item or with a count of zero hides the row, and so does a lock.
    const bool costs = ChatChannels::chosen == ChatChannels::World && lock.empty() && price.item && price.count;
    chat.price.SetActive(costs);
    if (costs) chat.price.Init({price.item, price.count, NetData::GetStackableItemCount(price.item), true});
}

// A line that somebody reads stays in its place, also when the oldest ones drop out.
void UIChatPanel::ShowLines() {
    std::vector<NetData::ChatData> now = NetData::GetChatInfos(false);
    // All four conditions must hold for a line to go. A system line with an id of kLogMessage or
    // above stays even with the system filter off.
    std::erase_if(now, [](const NetData::ChatData& line) {
        return line->eChattingType == projectvosk_enum::eChattingType::eChattingType_System && line.filterCheck &&
               line->serverId < NetData::kLogMessage && !ChatFilters::IsOn(eChatToggle::System);
    });
    // Has to be read before lines is replaced, because these positions belong to the old list.
    const int first = chat.chatScroll.FirstVisible();
    // With 50 old lines, an EndVisible of 40 means that somebody reads further up. At 50 the end
    // is in view, and no place needs keeping.
    const bool readsOld = chat.chatScroll.EndVisible() < int(lines.size());
    // Serves only to recognise the line again. It must not be dereferenced once lines is replaced,
    // since the old list may have held the last reference.
    const auto* read = readsOld && first >= 0 && first < int(lines.size()) ? lines[size_t(first)].info.Get() : nullptr;
    // Lines added at the end leave the first one as it was, and the reader's position still fits.
    // A different first line means that positions have shifted.
    const bool dropped = !lines.empty() && (now.empty() || now.front().info.Get() != lines.front().info.Get());
    lines = std::move(now);
    chat.chatScroll.SetScrollItems(
        int(lines.size()), [this](int at, UIChatSlot& slot) { slot.SetData(lines[size_t(at)]); }, false);
    if (!read || !dropped) return;
    const auto place = std::ranges::find(lines, read, [](const NetData::ChatData& line) { return line.info.Get(); });
    // If the line read was at 10 and three older ones dropped out, it is found at 7. If it is gone
    // itself, the list goes to the oldest line left.
    chat.chatScroll.ScrollTo(place == lines.end() ? 0 : int(place - lines.begin()));
}

void UIChatPanel::SelectChat(const std::string& name) {
    if (name.empty())
        chat.menu.SetActive(false);
    else
        chat.menu.Open(name);
}

std::string UIChatPanel::WhisperTo() const { return std::string(platform::Trimmed(chat.whisperInput.Value())); }

void UIChatPanel::Send() {
    NetClientData::isInputLock = true;
    // The field is emptied only after a successful send, so a refused text stays there to be
    // changed.
    if (ChatChannels::Send(ChatChannels::chosen, chat.chatInput.Value(), WhisperTo())) chat.chatInput.Set("");
}

void UIChatPanel::AskToTellTheWorld() {
    // Copied now and caught by the popup's callback, so what is sent is the text that stood here
    // when the price was pressed.
    const std::string text = chat.chatInput.Value();
    if (platform::Trimmed(text).empty()) return UIMgr::Refuse(said::TextNotSent);
    const auto price = ChatChannels::WorldPrice();
    UIPopUp::SetNeedCostPopup(GetLocaleByTid("CommonUI_1937"),
                              {.itemTid = price.item, .itemCnt = NetData::GetStackableItemCount(price.item)},
                              price.count, {this, [this, text](bool) {
                                                if (ChatChannels::Send(ChatChannels::World, text, {}))
                                                    chat.chatInput.Set("");
                                            }});
}
