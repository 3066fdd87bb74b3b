/*
 * Declares the account name dialog and its row for a known player. The owner opens the panel and
 * then sets up one of its two uses: an action for a tester's sign-in, or a question with the
 * players to choose from. Both listeners are called with the chosen name, and the one that wasn't
 * set is empty.
 */
#pragma once
#include "platform/base/Bound.h"
#include "startup/platform/KnownPlayers.h"
#include "ui/kit/Icon.h"
#include "ui/panel/UIBasePanel.h"

// Who has played here, by the characters.
struct UIKnownPlayerSlot : ui::View {
    UIKnownPlayerSlot() { othersText.SetRole(ui::Role::Message); }
    // Needs a player with at least one character.
    void SetData(const KnownPlayer& player);

    ui::Icon classIcon{this, "classIcon"};
    ui::Text characterName{this, "characterName"};
    ui::Text othersText{this, "othersText"};
    ui::Button playBtn{this, "playBtn", "AccountName_Play"};
};

// Asks who plays on this machine, and lets testers say whose account to sign in to.
class UIAccountName : public UIBasePanel {
public:
    UIAccountName();
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    void SetNickNamePopupOKAction(platform::Bound<void(const std::string& account)> action) {
        okAction = std::move(action);
    }
    // Closing it gives an empty name.
    void AskWhoPlays(std::vector<KnownPlayer> known, std::string_view lastName,
                     platform::Bound<void(std::string_view name)> answer);

    ui::Text descriptionText{this, "descriptionText", "AccountName_Title"};
    ui::List<UIKnownPlayerSlot> playerGrid{this, "playerGrid"};
    ui::Text newPlayerText{this, "newPlayerText", "AccountName_New"};
    ui::InputField inputField{this, "inputField", "AccountName_Field"};
    ui::Text hintText{this, "hintText"};
    ui::Button cancleButton{this, "cancleButton", "CommonUI_0026"};
    ui::Button okButton{this, "okButton", "CommonUI_0027"};

private:
    void OnDestroy() override;
    void NickNameCheck();
    void NickNameCreate();
    void Answer(const std::string& account);

    // The rows refer to this list by index, so it must change only together with a Refresh.
    std::vector<KnownPlayer> players;
    platform::Bound<void(const std::string& account)> okAction;
    // Holds the open question and is emptied as it is answered, so that each question gets one
    // answer.
    platform::Bound<void(std::string_view name)> answered;
    // Shows the hint line; once set, it stays set for this panel.
    bool isAskingWhoPlays = false;
};
