/*
 * Opens each registered panel, examines it in up to three states and then tries its ways of
 * closing. FaultsOf goes through Look, FillIn, Stretch and PressCross in that order, and each adds
 * to `faults` through Report, which puts the panel's class in front. Counts taken before the panel
 * opens are compared with those after it has closed, to find what it left behind. The three public
 * lists excuse panels from single checks.
 */
#include "ui/panel/PanelCheck.h"

#include <algorithm>

#include "platform/scene/TestWorld.h"
#include "platform/ui/Hand.h"
#include "platform/ui/List.h"
#include "ui/kit/Kinds.h"
#include "ui/layout/LayoutCheck.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/layout/Zones.h"
#include "ui/panel/PanelManager.h"
#include "ui/panel/UIMgr.h"

class UIIndicatorPanel;

using ui::Kind;
using ui::Node;

std::vector<std::string> PanelCheck::All() {
    std::vector<std::string> all;
    for (const PanelFactoryBase* factory = PanelFactoryBase::First(); factory; factory = factory->Next())
        for (std::string& fault : FaultsOf(*factory)) all.push_back(std::move(fault));
    return all;
}

// Panels, dims, toasts and whatever else hangs in the frames.
static int CountOnScreen() {
    // Counts only the direct children of each frame, so a panel counts once however many widgets
    // it holds.
    int count = 0;
    for (const Node* frame : UIMgr::GetUICanvas()->Children())
        count += int(std::ranges::count_if(frame->Children(), &Node::IsSwitchedOn));
    return count;
}

// Those that show, and those that should have gone.
static auto CountLeft() {
    return std::ranges::count_if(UIMgr::GetChachedPanel(), [](const UIBasePanel* panel) {
        const UIPathBase* record = panel->GetPathBaseInfo();
        // A hidden panel is fine only if its record says that it is cached. Without a record, or
        // uncached, it counts as left even when it doesn't show.
        return panel->isActiveObj() || !record || !record->IsCached;
    });
}

std::vector<std::string> PanelCheck::FaultsOf(const PanelFactoryBase& factory) {
    faults.clear();
    sampled.clear();
    panelClass = factory.panelClass;
    const auto panelsBefore = CountLeft();
    const int onScreenBefore = CountOnScreen();
    UIBasePanel* panel = UIMgr::OpenRaw(factory.panelClass, factory.arguments, nullptr, nullptr, false);
    if (!panel) {
        Report("doesn't open");
        return faults;
    }
    // Closing may destroy the panel. The raw pointer wouldn't tell, so `alive` is asked first
    // wherever `panel` is used after something that could have closed it.
    platform::Ref<UIBasePanel> alive = panel;
    constexpr double kOpening = 0.6;  // fades and slides
    world.Play(kOpening, 0.1);
    if (!alive || !panel->isActiveObj()) {
        // A needy panel may close for lack of content. Its check ends here all the same, without a
        // fault.
        if (std::ranges::find(needy, panelClass) == needy.end()) Report("closes as soon as it opens");
        return faults;
    }

    // The panel is examined as it opened before FillIn changes it. Stretch has to come after
    // FillIn, because it enters only the lists that FillIn noted in `sampled`.
    Look(*panel);
    ui::test::SavePicture(*ui::Screen::Main(), panelClass);
    ui::test::SaveLayout(*panel, panelClass);
    if (FillIn(*panel)) {
        world.Frame();
        Look(*panel);
        ui::test::SavePicture(*ui::Screen::Main(), panelClass + "Filled");
    }
    const Form form = panel->GetFrame().form;
    if (form != Form::Hud && form != Form::Bare && Stretch(*panel)) {
        world.Frame();
        Look(*panel);
        ui::test::SavePicture(*ui::Screen::Main(), panelClass + "Stretched");
    }
    // Fetched while the panel surely exists; it is needed after the closing, when the panel may be
    // gone.
    const UIPathBase* record = panel->GetPathBaseInfo();
    // If the cross closes the panel, it is opened once more, so that the back key is tried on an
    // open panel too.
    PressCross(*panel);
    if (!alive || !panel->isActiveObj()) {
        world.Frame();
        panel = UIMgr::OpenRaw(factory.panelClass, factory.arguments, nullptr, nullptr, false);
        if (!panel) {
            Report("doesn't open again");
            return faults;
        }
        alive = panel;
        world.Frame();
    }
    // Panels that mute or block the back key aren't expected to obey it.
    if (!panel->isMutePrevButton && !panel->isBlockPrevBtn) {
        UIMgr::CloseLastPanel();
        if (alive && panel->isActiveObj()) Report("isn't closed by the back key");
    }
    if (alive && panel->isActiveObj()) {
        // Whatever still stands is closed directly, so that the counts below don't blame it for
        // being open. The flag is taken back if the object outlives its closing, as a cached one
        // may.
        panel->NowClosePanel = true;
        panel->Close();
        if (alive) panel->NowClosePanel = false;
    }
    UIMgr::Close<UIIndicatorPanel>();  // nobody answers here
    world.Frame();
    if (!record->IsCached && alive) Report("is still there after it was closed");
    const bool leads = std::ranges::find(leadingOn, panelClass) != leadingOn.end();
    // Only growth is a fault. A panel left behind may also raise the count on the screen, so the
    // second fault is told only without the first.
    if (!leads && CountLeft() > panelsBefore)
        Report("leaves other panels behind");
    else if (!leads && CountOnScreen() > onScreenBefore)
        Report("leaves something on the screen");
    // Cached panels go as well, so the next class begins without them.
    UIMgr::DestroyAllPanels();
    world.Frame();
    return faults;
}

// A panel without a cross, or with one that is switched off, passes. A cross that is covered is
// reported and not pressed, since a player couldn't reach it either.
void PanelCheck::PressCross(const UIBasePanel& panel) {
    const auto declared = panel.Declared();
    const auto cross = std::ranges::find(declared, std::string_view("closeBtn"), &Node::Name);
    if (cross == declared.end() || !(*cross)->IsSwitchedOn()) return;
    if (!(*cross)->GetScreen()) return Report("has its cross nowhere");
    if (const std::string cover = ui::test::CoverOf(**cross); !cover.empty()) return Report(cover);
    const platform::Ref<const UIBasePanel> alive = &panel;
    ui::test::Press(**cross);
    ui::Screen::Main()->PointerLeave(0);
    if (alive && panel.isActiveObj()) Report("isn't closed by its cross");
}

// Gives words to the texts that have none yet, and rows to the lists. Answers whether there were such.
bool PanelCheck::FillIn(const ui::Node& group) {
    bool any = false;
    for (Node* widget : group.Declared()) {
        if (!widget->IsSwitchedOn()) continue;
        if (widget->GetKind() == Kind::Text && static_cast<ui::Text*>(widget)->IsEmpty()) {
            static_cast<ui::Text*>(widget)->Set("1,234,567");
            any = true;
        } else if (auto* list = dynamic_cast<ui::ListBase*>(widget)) {
            constexpr int kRows = 3;
            // Rows that the panel brought itself are kept; samples go only into empty lists.
            if (list->Count()) continue;
            list->ShowSamples(kRows);
            sampled.push_back(list);
            const auto rows = list->Rows();
            // The row pointers are copied first, so the loop doesn't lean on the list's own range
            // while FillIn changes the rows.
            for (Node* row : std::vector(rows.begin(), rows.end())) FillIn(*row);
            any = true;
        } else {
            any |= FillIn(*widget);
        }
    }
    return any;
}

// Shows the texts that only some states of the panel show, and gives long names. Answers whether there were such.
bool PanelCheck::Stretch(const ui::Node& group, bool isRow) {
    bool any = false;
    for (Node* widget : group.Declared()) {
        if (widget->GetKind() == Kind::Text) {
            // One of several titles shows.
            if (ui::ZoneInPanel(*widget) == ui::Zone::Nowhere || ui::RoleOf(*widget) == Role::Title) continue;
            auto& text = static_cast<ui::Text&>(*widget);
            // A value that speaks of a name or title but not of a price counts as a name.
            const bool isName = ui::IsValue(text) && ui::Says(text, ui::Word::Name, ui::Word::Title) &&
                                !ui::Says(text, ui::Word::Price);
            // A text that shows is changed only if it is a name. A hidden one is switched on,
            // except in a row, where it stays hidden.
            if (text.IsSwitchedOn() ? !isName : isRow) continue;
            text.SetActive(true);
            // A hidden text that has words of its own and is no name keeps them and is merely
            // shown.
            if (isName || text.IsEmpty()) text.Set(isName ? "Warden of the Halls" : "1,234,567");
            any = true;
        } else if (auto* list = dynamic_cast<ui::ListBase*>(widget)) {
            if (std::ranges::find(sampled, list) == sampled.end()) continue;  // others would fill their rows again
            bool changed = false;
            for (Node* row : list->Rows()) changed |= Stretch(*row, true);
            // Stretch has changed the row widgets directly, so the list is refreshed, but only
            // when there was a change.
            if (changed) list->Refresh();
            any |= changed;
        } else if (widget->IsSwitchedOn() && widget->GetKind() != ui::kItem) {
            any |= Stretch(*widget, isRow);
        }
    }
    return any;
}

void PanelCheck::Look(const UIBasePanel& panel) {
    const bool isCrowded = std::ranges::find(crowded, panelClass) != crowded.end();
    const auto has = [](const std::string& fault, const char* part) { return fault.find(part) != fault.npos; };
    // Two sorts of faults are dropped: those inside a list's content when the panel is named in
    // `crowded`, and, for every panel, those whose text contains the mark of a missing key.
    for (const std::string& fault : ui::test::FaultsIn(panel, panel.GetFrame().form)) {
        constexpr const char *kInList = " > content > ", *kNoKey = "(Error)Not Found Locale()";  // no stage is there
        if (!(isCrowded && has(fault, kInList)) && !has(fault, kNoKey)) Report(fault);
    }
}
