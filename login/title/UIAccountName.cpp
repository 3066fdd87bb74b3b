/*
 * Runs the dialog that asks for an account name, either for a tester's sign-in or for the question
 * who plays on this machine. The question comes in through a port bound at startup, which opens
 * the panel and hands it the known players. A press on a player's row and a typed name both end in
 * Answer, which tells the listeners and closes the panel. Closing it in another way gives the
 * asker an empty name.
 */
#include "login/title/UIAccountName.h"

#include <algorithm>
#include <span>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "login/flow/Account.h"
#include "platform/text/Format.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "startup/platform/Ports.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UIAccountName> factory;

static platform::Bind whoPlays{ports::AskWhoPlays, [](const std::vector<KnownPlayer>& known, std::string_view lastName,
                                                      platform::Bound<void(std::string_view)> answer) {
                                   if (UIAccountName* panel = UIMgr::OpenPanel<UIAccountName>())
                                       panel->AskWhoPlays(known, lastName, std::move(answer));
                               }};

static std::string TextOf(const KnownCharacter& character) {
    return platform::Format("Lv.{0:N0} {1}", character.level, character.name);
}

// The player must have at least one character, since the first is read unchecked.
void UIKnownPlayerSlot::SetData(const KnownPlayer& player) {
    const KnownCharacter& first = player.characters.front();
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(first.characterTid);
    classIcon.SetSprite(row ? row->ClassIcon1 : std::string_view());
    characterName.SetPlain(TextOf(first));
    constexpr size_t kNamed = 4;  // the first and three more
    const size_t count = player.characters.size();
    std::string others;
    // With six characters a to f, a has its own line and this gives "b, c, d", to which the next
    // step adds " +2".
    for (size_t at = 1; at < std::min(count, kNamed); ++at) others += (at > 1 ? ", " : "") + player.characters[at].name;
    if (count > kNamed) others += platform::Format(" +{0}", count - kNamed);
    othersText.SetActive(!others.empty());
    othersText.SetPlain(others);
}

UIAccountName::UIAccountName() : UIBasePanel({.form = Form::Dialog, .width = 520}) {
    descriptionText.SetRole(Role::Title);
    newPlayerText.SetRole(Role::Heading);
    cancleButton.SetRole(Role::Secondary);
}

void UIAccountName::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    inputField.SetSilent(NetworkLogic::LastLoginAccountID());
    inputField.OnChange([this] { NickNameCheck(); });
    inputField.OnSubmit([this] { okButton.Click(); });
    okButton.OnClick(ui::Sound::Press, [this] { NickNameCreate(); });
    cancleButton.OnClick(ui::Sound::Close, [this] { Close(); });
}

void UIAccountName::LateInit() { inputField.Focus(); }

void UIAccountName::AskWhoPlays(std::vector<KnownPlayer> known, std::string_view lastName,
                                platform::Bound<void(std::string_view name)> answer) {
    // The list has to be in place before Refresh, which fills the rows and picks the hint from it.
    players = std::move(known);
    isAskingWhoPlays = true;
    descriptionText.SetKey("AccountName_WhoPlays");
    // Whoever has no character yet loses nothing by any name.
    inputField.SetSilent(players.empty() ? lastName : std::string_view());
    inputField.SetPlaceholder(GameCoreGroupLowData::GetLocaleByTid("PCCreationUI_0026"));
    inputField.SetLimit(20);
    // The new listener is stored first, then the one it replaces gets an empty name, so no earlier
    // question stays open. On the first question the replaced one is empty, and the call relies on
    // that being harmless.
    std::exchange(answered, std::move(answer))({});
    Refresh();
}

void UIAccountName::Refresh() {
    playerGrid.SetActive(!players.empty());
    newPlayerText.SetActive(!players.empty());
    playerGrid.Fill(int(players.size()), [this](int index, UIKnownPlayerSlot& slot) {
        slot.SetData(players[size_t(index)]);
        // The row keeps its index and looks the name up when pressed.
        slot.playBtn.OnClick(ui::Sound::Press, [this, index] { Answer(players[size_t(index)].name); });
    });
    const KnownPlayer* known = FindPlayer(players, inputField.Value());
    hintText.SetActive(isAskingWhoPlays);
    if (known)
        hintText.SetPlain(GetLocaleFormatByTid("AccountName_Known", TextOf(known->characters.front())));
    else
        hintText.SetKey(players.empty() ? "AccountName_First" : "AccountName_Anew");
    okButton.SetInteractable(!inputField.IsEmpty());
}

void UIAccountName::OnDestroy() {
    UIBasePanel::OnDestroy();
    // After Answer the listener is already taken out, so the empty name reaches only a question
    // that nobody answered.
    std::exchange(answered, {})({});
}

void UIAccountName::NickNameCheck() {
    // Digits, Latin letters, whole Hangul syllables and the underscore remain.
    static const platform::Pattern others("[^0-9a-zA-Z가-힣_]");
    inputField.SetSilent(others.Replace(inputField.Value(), ""));
    Refresh();
}

void UIAccountName::NickNameCreate() {
    const std::string account = inputField.Value();
    if (platform::Trimmed(account).empty()) return;
    // A name that belongs to a known player is passed on in its stored spelling, any other as
    // typed.
    const KnownPlayer* known = FindPlayer(players, account);
    Answer(known ? known->name : account);
}

void UIAccountName::Answer(const std::string& account) {
    const std::string name = account;  // of a list that goes with the panel
    // Taken out before Close, or OnDestroy would answer the same question with an empty name.
    const auto answer = std::exchange(answered, {});
    okAction(name);
    Close();
    answer(name);
}
