#pragma once
#include "client/model/social/Chat.h"
#include "hud/panel/HudPart.h"
#include "hud/tips/Tips.h"
#include "ui/kit/Icon.h"

// A line of the chat as it passes over the HUD; also what the game suggests to do next.
struct HUDChatSlot : ui::View {
    HUDChatSlot() : HUDChatSlot(nullptr, "HUDChatSlot") {}
    HUDChatSlot(Node* parent, const char* name) : View(parent, name) { txtChat.SetWrap(true); }

    void SetData(const NetData::ChatData& line);
    void InitUseNotice(eContentsTipType tip);

    ui::Text txtType{this, "txtType"}, txtChat{this, "txtChat"};
};

// The latest lines of the chat, for ten seconds, and the current suggestion.
class UIHudChat : public HudPart {
public:
    UIHudChat(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    ui::List<HUDChatSlot> scrollHudChat{this, "scrollHudChat"};
    HUDChatSlot useNoticeHudSlot{this, "useNoticeHudSlot"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void CheckRefreshHUDChats();
    void UseNoticeSlotRefresh();

private:
    std::vector<NetData::ChatData> listHudChatInfos;
};
