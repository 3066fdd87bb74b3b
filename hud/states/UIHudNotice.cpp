/*
 * Shows the server's standing notice in the colour for bad news and redraws when it changes.
 */
#include "hud/states/UIHudNotice.h"

#include "client/model/session/StandingNotice.h"
#include "ui/layout/LayoutFile.h"
#include "ui/theme/Colours.h"

static const ui::LayoutFile layout{"UIHudNotice", R"(
    size          480x64 plate
    fill          14,8    noticeText~text.message
)"};

void UIHudNotice::Wire() {
    noticeText.SetColor(ui::colour::kBad);
    RedrawOn(events::StandingNoticeUpdate);
}
void UIHudNotice::Refresh(HUDType) {
    // An empty notice hides the whole part, plate included.
    SetActive(!NetData::standingNotice.empty());
    noticeText.SetPlain(NetData::standingNotice);
}
