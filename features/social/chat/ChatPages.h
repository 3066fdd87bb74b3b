/*
 * Declares the parts that the chat window is put together from. The pages own scroll lists whose
 * rows are filled through SetData, and each row keeps the slot or name that its buttons need
 * later. The filter view and the menu have a fixed set of controls wired in their constructors.
 */
#pragma once
#include <string>

#include "client/settings/ChatFilters.h"
#include "platform/ui/InputField.h"
#include "ui/kit/Icon.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UICheckBox.h"

// While somebody writes there, letters aren't keys of the game.
void WatchChatInput(ui::InputField& field);

// Which kinds of lines show.
struct ChatFilterView : ui::View {
    ChatFilterView(ui::Node* parent, const char* name);
    void Refresh();

    // Must match the table of switches in the source file, which is declared with this size.
    static constexpr int kSwitches = 11;
    ui::Many<UICheckBox, kSwitches> switches{this, "filterToggles"};
};

// What one does with somebody who said something.
struct ChatMenu : ui::View {
    ChatMenu(ui::Node* parent, const char* name);
    // Sets whom the buttons act on and shows the menu; it is hidden from its construction until
    // then.
    void Open(const std::string& name);

    ui::Text nameText{this, "nameText"};
    ui::Button friendBtn{this, "friendBtn", "CommonUI_0042"}, partyBtn{this, "partyBtn", "CommonUI_0043"},
        whisperBtn{this, "whisperBtn", "CommonUI_0041"}, blockBtn{this, "blockBtn", "CommonUI_0619"};

private:
    std::string name;
};

// Sentences that wait to be said: one press sends them.
struct ChatMacroSlot : ui::View {
    ChatMacroSlot();
    // Can be called again while the player writes: the field is overwritten only when the row gets
    // another slot or its saved text has changed.
    void SetData(const NetData::ChatMacroData& macro);

    ui::InputField macroInput{this, "macroInput", "CommonUI_1810"};
    ui::Button sendBtn{this, "sendBtn", "CommonUI_2019"};  // or saves what was changed

private:
    // An exact comparison, so even an added space turns the button into one that saves.
    bool IsChanged() const { return macroInput.Value() != saved; }
    void Save();
    void Say();
    void ShowButton();
    // Goes out with the request, to say which sentence is replaced.
    uint32_t slot = 0;
    // What the field is compared with and what is sent when saying it. It may be a default from
    // the config that the player never saved.
    std::string saved;
};
struct ChatMacroPage : ui::View {
    ChatMacroPage(ui::Node* parent, const char* name) : View(parent, name) {}
    // Takes the whole list from the model again; rows with unsaved text keep it if their macro is
    // the same.
    void Refresh();
    RondoRect<ChatMacroSlot> macroScroll{this, "macroScroll"};
};

// Those who aren't heard.
struct ChatBlockSlot : ui::View {
    ChatBlockSlot();
    void SetData(const NetData::ChatBlockUserData& user);

    ui::Icon classIcon{this, "classIcon"};
    ui::Text nameText{this, "nameText"};
    ui::Button deleteBtn{this, "deleteBtn", "CommonUI_1179"};

private:
    // Taken from the data in SetData, and sent to unblock this player.
    std::string name;
};
struct ChatBlockPage : ui::View {
    ChatBlockPage(ui::Node* parent, const char* name);
    // Draws the list, the count against the limit, and the text for an empty list from one reading
    // of the model, so the three agree.
    void Refresh();

    ui::Text blockCntText{this, "blockCntText"};
    RondoRect<ChatBlockSlot> blockScroll{this, "blockScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1812"};
    ui::InputField blockInput{this, "blockInput", "CommonUI_1813"};
    ui::Button blockBtn{this, "blockBtn", "CommonUI_0630"};
};
