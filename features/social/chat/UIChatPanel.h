#pragma once
#include "features/social/chat/ChatChannels.h"
#include "features/social/chat/ChatPages.h"
#include "ui/doors/Social.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/DropDown.h"
#include "ui/kit/SlidingText.h"
#include "ui/panel/UIBasePanel.h"

// A line of the chat; a press offers what one does with who said it.
struct UIChatSlot : ui::View {
    UIChatSlot();
    void SetData(const NetData::ChatData& line);

    ui::Text chatText{this, "chatText"};
    ui::Button lineBtn{this, "lineBtn"}, joinBtn{this, "joinBtn", "CommonUI_1744"};

private:
    void Join();
    NetData::ChatData line;
};

// Why nothing can be written, in place of the field.
struct ChatLockRow : ui::View {
    using View::View;
    SlidingText text{this, "reasonText"};
};

// The chat of the field: what was said, sentences kept ready, and those whom one doesn't want to hear.
class UIChatPanel : public UIBasePanel {
public:
    UIChatPanel() : UIBasePanel({.form = Form::Window, .width = 560, .dock = ui::Dock::Left}) {}
    void AwakeInit() override;
    void LateInit(bool toWorld, std::string whisperTo);
    void Refresh() override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;
    void SelectChat(const std::string& name);  // empty: nobody, which closes the menu
    std::string WhisperTo() const;

    ui::Text title{this, "title", "CommonUI_0617"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs pageTab{this, "pageTab"};

    struct ChatPage : ui::View {
        ChatPage(ui::Node* parent, const char* name) : View(parent, name) {}
        ui::Button filterBtn{this, "settingsBtn"};
        ChatFilterView filters{this, "filters"};
        RondoRect<UIChatSlot> chatScroll{this, "chatScroll"};
        ChatMenu menu{this, "menu"};
        ChatLockRow lock{this, "whyNotLine"};
        UISimpleCostGroup price{this, "price"};
        ui::InputField whisperInput{this, "whisperInput", "CommonUI_0629"};
        ui::DropDown channelBtn{this, "channelBtn"};
        ui::InputField chatInput{this, "chatInput", "CommonUI_0628"};
        ui::Button sendBtn{this, "sendBtn", "CommonUI_2019"};
    } chat{this, "chat"};
    ChatMacroPage macros{this, "macros"};
    ChatBlockPage blocks{this, "blocks"};

private:
    void HideExtras();
    void ChooseChannel(int entry);
    void ShowChannel();
    void ShowLines();
    void Send();
    void AskToTellTheWorld();

    int page = 0;
    std::vector<NetData::ChatData> lines;
};
