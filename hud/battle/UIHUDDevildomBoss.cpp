/*
 * Announces the winners over a demon boss: a line of text, and under it a row of class icons with
 * names. AwakeInit sets the panel up once, then LateInit fills it for one message, fades it in and
 * plays a sound. Nothing here closes it again.
 */
#include "platform/ui/Motion.h"
#include "protocol/message_social.h"
#include "rules/texts/IconNames.h"
#include "ui/doors/Broadcast.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

namespace {

const ui::LayoutFile layout{"UIHUDDevildomBoss", R"(
    top  0,96   message~banner.title 900x46
    top  0,148  clearNameList~none
)"};
const ui::LayoutFile name{"UINameNCharacterIcon", R"(
    size  180x38
    left  0,0    contentIcon@32
    left  40,0   message 140x20
)"};

struct UINameNCharacterIcon : ui::View {
    ui::Icon contentIcon{this, "contentIcon"};
    ui::Text message{this, "message"};
};

}  // namespace

// Tells everybody who was the first to defeat a demon boss. How long it stays is up to the queue of messages.
class UIHUDDevildomBoss : public UIBasePanel {
    using Winners = std::vector<protocol::Shared<projectvosk_messages::StageClearCharacterInfo>>;

public:
    UIHUDDevildomBoss() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        SetPointerBlocked(true);
        message.SetAlign(ui::Along::Centre);
    }
    void LateInit(std::string text, Winners winners) {
        // Puts the panel in front of the siblings that were opened before it.
        SetAsLastSibling();
        message.Set(text);
        // Counted before the next call, whose lambda moves the winners away. Arguments are
        // evaluated in no fixed order, so a size taken there could already be 0.
        const int count = int(winners.size());
        clearNameList.Fill(count, [winners = std::move(winners)](int at, UINameNCharacterIcon& entry) {
            // The lambda owns the winners, so entries can still be filled after LateInit has
            // returned.
            entry.contentIcon.SetSprite(ResourcesLoader::GetClassIconName(winners[size_t(at)]->character_tid, true));
            entry.message.SetPlain(winners[size_t(at)]->nickName);
        });
        // Has to come before the fade, which then leads from 0 to 1 in 0.4 seconds. Otherwise the
        // panel could show at full strength first.
        SetAlpha(0);
        ui::FadeTo(this, 1, 0.4);
        ui::PlaySound(999990003);
    }

private:
    ui::Text message{this, "message"};
    RondoHorizontalRect<UINameNCharacterIcon> clearNameList{this, "clearNameList"};
};
static PanelFactory<UIHUDDevildomBoss> factory;
