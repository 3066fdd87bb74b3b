/*
 * Lists the device permissions in a scrolling list and calls back once the player has pressed the
 * button. The port at the end opens the popup and hands it the callback through Init, so the
 * startup code gets its answer without knowing the panel. Nothing is asked of the device here:
 * that is left to whoever waits for the callback.
 */
#include "startup/platform/Ports.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

struct UIAuthorityInfoSlot : ui::View {
    ui::Text typeText{this, "typeText"};
    ui::Text notiText{this, "notiText"};
};

// What the game asks the device for, told once before the first start.
class UIAuthoritySetPopup : public UIBasePanel {
public:
    UIAuthoritySetPopup() : UIBasePanel({.form = Form::Dialog, .width = 700}) { btn.SetRole(Role::Primary); }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isBlockPrevBtn = true;
        enum class ePermissionType : uint8_t { Optional, Required };
        struct PermissionInfo {
            ePermissionType type;
            const char* locale;
        };
        // Static, because the function that fills the slots captures nothing and can be called
        // after AwakeInit has returned.
        static constexpr PermissionInfo kPermissions[] = {{ePermissionType::Optional, "Bu_CommonUI_0907"},
                                                          {ePermissionType::Optional, "Bu_CommonUI_0908"},
                                                          {ePermissionType::Optional, "Bu_CommonUI_0909"}};
        scroll.SetScrollItems(int(std::size(kPermissions)), [](int index, UIAuthorityInfoSlot& slot) {
            const PermissionInfo& permission = kPermissions[index];
            // The three entries are Optional, so they show Bu_CommonUI_0905; an entry marked
            // Required would show Bu_CommonUI_0904.
            slot.typeText.SetKey(permission.type == ePermissionType::Required ? "Bu_CommonUI_0904"
                                                                              : "Bu_CommonUI_0905");
            slot.notiText.SetKey(permission.locale);
        });
        btn.OnClick(ui::Sound::Press, [this] {
            // Taken out before Close, so that the call below uses a local and nothing of the
            // popup.
            const auto confirmed = std::move(Cb);
            Close();
            confirmed();
        });
    }
    void Init(platform::Bound<void()> confirmed) { Cb = std::move(confirmed); }

private:
    ui::Text titleText{this, "titleText", "Bu_CommonUI_0902"};
    RondoVerticalRect<UIAuthorityInfoSlot> scroll{this, "scroll"};
    ui::Text subText{this, "subText", "Bu_CommonUI_0910"};
    ui::Text subText2{this, "subText2", "Bu_CommonUI_0911"};
    ButtonComponent btn{this, "btn", "Bu_CommonUI_1014"};
    platform::Bound<void()> Cb;
};
static PanelFactory<UIAuthoritySetPopup> factory;

static platform::Bind notice{ports::ShowPermissionNotice, [](platform::Bound<void()> confirmed) {
                                 // The callback is handed on only if a popup was opened.
                                 if (UIAuthoritySetPopup* popup = UIMgr::OpenPanel<UIAuthoritySetPopup>())
                                     popup->Init(std::move(confirmed));
                             }};
