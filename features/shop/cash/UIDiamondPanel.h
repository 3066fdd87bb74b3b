/*
 * Declares a list of what waits to be received, one row per entry with its item, title, sender,
 * text and time, a button on each row and one more for everything at once.
 */
#pragma once
#include "client/model/social/Mail.h"
#include "platform/ui/Button.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"

// The account's box: what was bought for the account waits here until a character takes it.
class UIDiamondPanel : public ui::View {
public:
    UIDiamondPanel(Node& parent, const char* name);
    void Refresh();

    struct Slot : ui::View {
        InvenObject item{this, "item"};
        ui::Text mailTitleText{this, "nameText"}, senderNameText{this, "senderText"}, mailText{this, "descText"},
            timeText{this, "timeText"};
        ui::Button receiptButton{this, "receiveBtn", "CommonUI_0108"};
    };
    ui::Text notiText{this, "notiText", "CommonUI_1816"};
    RondoRect<Slot> DiamondScrollRect{this, "DiamondScrollRect"};
    ui::Text EmptyText{this, "emptyText", "CommonUI_0719"};
    ui::Button receiveAllButton{this, "receiveAllBtn", "CommonUI_0109"};

private:
    // Receives the serials by value, so it works on a list of its own, and one serial or many go
    // the same way.
    void Take(std::vector<uint64_t> serials);
    void Taken(const std::vector<uint64_t>& serials);
    OneRequest asking{[this] { Refresh(); }};
};
