// What reaching a level opens: told once, and a spark for each flies to the menu that leads there.
#include <algorithm>

#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "hud/menu/UIHudMenu.h"
#include "platform/ui/Motion.h"
#include "ui/doors/Progress.h"
#include "ui/doors/Stages.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using ContentsList = std::vector<eContentsType>;

namespace {

const ui::LayoutFile layout{"UIContentsOpenPanel", R"(
    top  0,190  titleText~text.hero 700x40
    top  0,234  slotScroll~none
)"};
const ui::LayoutFile slotLayout{"UIContentsOpenSlot", R"(
    size    130x72   plate
    fill    0,0      back~plate
    top     0,6      contentsImg@36
    bottom  0,5      contentsNameText~text.small 126x22
)"};

struct UIContentsOpenSlot : ui::View {
    ui::Effect back{this, "back"};  // a second plate: names in the world don't show through both
    ui::Icon contentsImg{this, "contentsImg"};
    ui::Text contentsNameText{this, "contentsNameText"};

    // A type without a table row leaves the slot with neither picture nor name.
    void Init(eContentsType type) {
        contentsNameText.SetAlign(ui::Along::Centre);
        const ContentsMenuOpenTable* row = GetContentsOpenInfoByContentsType(type);
        if (!row) return;
        contentsImg.SetSprite(row->ContentIcon);
        contentsNameText.Set(GetLocaleByTid(row->ContentsLocale));
    }
};

}  // namespace

// LateInit takes the list, Fly starts one spark for each slot, and FlyFrom tells the menu when its
// spark has landed. The member flying holds what the menu has not been told yet, so Close can hand
// over the rest at whatever moment it comes.
class UIContentsOpenPanel : public UIBasePanel {
public:
    UIContentsOpenPanel() : UIBasePanel({.form = Form::Hud}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        titleText.SetAlign(ui::Along::Centre);
        // Must agree with the size in slotLayout. Together with the spacing of 4 it makes the 134
        // per column that LateInit reckons with.
        slotScroll.SetCell({130, 72});
        slotScroll.SetSpacing(4);
        SetPointerBlocked(true);
    }
    void LateInit(ContentsList types) {
        // Stored before the early return below, since Close hands over whatever stands in flying.
        flying = std::move(types);
        constexpr int kInRow = 5;  // as many as stand between the HUD's buttons
        // Three types stand in three columns, eight in five columns and two rows. The lower bound
        // keeps the width above zero for an empty list.
        const int columns = std::clamp(int(flying.size()), 1, kInRow);
        const auto room = RoomBesideWindows(float(columns) * 134);
        if (!room) return Close();  // the menu tells of them when it is seen again
        SetPosition({*room, 0});
        UIMgr::Close<TitleDongunePanel>();  // it stands in the same place
        slotScroll.SetColumns(columns);
        slotScroll.SetScrollItems(int(flying.size()),
                                  [types = flying](int at, UIContentsOpenSlot& slot) { slot.Init(types[size_t(at)]); });
        Run(Fly(), "Fly");
    }
    void Close(float delayTime = 0) override {
        HandOver();  // what is still on its way
        UIBasePanel::Close(delayTime);
    }

private:
    Routine Fly() {
        co_await platform::Seconds(0.1);  // until they have their places
        // A copy, because each landing erases from flying while this loop still runs, and the
        // index must go on matching the slot.
        const ContentsList types = flying;
        for (size_t at = 0; at < types.size(); ++at) {
            // Not awaited, so the flights overlap. The pauses between starts add up to 0.7 seconds
            // for every length of list: seven types start 0.1 seconds apart.
            if (UIContentsOpenSlot* slot = slotScroll.At(int(at))) Run(FlyFrom(*slot, types[at]));
            co_await platform::Seconds(0.7 / double(types.size()));
        }
    }
    // The slot is read only before the first wait, so the flight doesn't depend on it later.
    // Without a menu no spark is made, and the type stays in flying until Close.
    Routine FlyFrom(const ui::Node& slot, eContentsType type) {
        constexpr double kWait = 0.15, kFlight = 0.5, kRest = 0.4;
        const auto* menu = FindHudPart<UIHudMenu>();
        if (!menu) co_return;
        auto* spark = Add<ui::Icon>("fxObj");
        spark->SetRole(ui::Role::Cover);
        spark->SetSprite("star");
        spark->SetAnchors({0, 1});
        spark->SetSizeDelta({28, 28});
        // Gives the middle of a node relative to this panel's upper left corner, with y turned to
        // point upwards. With the panel at 0,0, a 130x72 slot at 100,200 gives 165,-236.
        const auto centre = [this](const ui::Node& of) {
            const ui::Rect place = of.Bounds(), whole = Bounds();
            return ui::Vector2{place.x + place.width / 2 - whole.x, -(place.y + place.height / 2 - whole.y)};
        };
        spark->SetPosition(centre(slot));
        ui::PlaySound(50000);
        co_await platform::Seconds(kWait);
        ui::MoveTo(spark, centre(menu->menuListBtn), kFlight).With(ui::Ease::Linear);
        co_await platform::Seconds(kFlight + kRest);
        Remove(spark);
        // Struck off before the menu is told, so that a Close from here on doesn't hand it over
        // again.
        std::erase(flying, type);
        Arrive(type);
    }
    static void Arrive(eContentsType type) {
        if (auto* menu = FindHudPart<UIHudMenu>()) menu->AddOpenContents(type);
    }
    void HandOver() {
        // The list is emptied before the first Arrive, so a second Close finds nothing left to
        // tell.
        for (const eContentsType type : std::exchange(flying, {})) Arrive(type);
    }

    ui::Text titleText{this, "titleText", "CommonUI_0270"};
    RondoRect<UIContentsOpenSlot> slotScroll{this, "slotScroll"};
    ContentsList flying;
};
static PanelFactory<UIContentsOpenPanel> factory;
