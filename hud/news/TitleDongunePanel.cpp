/*
 * Shows the name of an area, with its stage above it, and closes by itself. LateInit does the work
 * for each opening: it looks up both rows, gives up if there is no title to show or a full panel
 * is open, fills the texts, fades in and sets the fade out going.
 */
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/ui/Motion.h"
#include "ui/doors/Stages.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static const ui::LayoutFile layout{"TitleDongunePanel", R"(
    top  0,192  column 0  StageText~text.muted.centre 600x18 AreaText~text.hero 600x36
)"};

// The name of the place that the main player walks into, for a few seconds. Windows cover it.
class TitleDongunePanel : public UIBasePanel {
public:
    TitleDongunePanel() : UIBasePanel({.form = Form::Hud}) { m_UIPanelRootType = eUIPanelRootType::Main; }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isMutePrevButton = isLateInitializingClose = true;
        SetPointerBlocked(true);
        AreaText.SetAlign(ui::Along::Centre);
        StageText.SetAlign(ui::Along::Centre);
    }
    void LateInit(uint32_t stageTid, uint32_t areaTid) {
        constexpr double kFade = 0.6, kSeconds = 3.5;
        const Stage_InfoTable* stage = GetStageInfoByTid(stageTid);
        const Stage_AreaTable* area = GetStageAreaInfo(areaTid);
        if (!stage || !area || area->AreaTitleName == "0" || UIMgr::GetFullPanelActiveCheck())
            return After(0, "Close", [this] { Close(); });
        AreaText.Set(GetLocaleByTid(area->AreaTitleName));
        const std::string of(GetLocaleByTid(stage->Name));
        // A stage named like its area leaves its line blank. AreaText has to be set before this
        // comparison.
        StageText.Set(of == AreaText.Value() ? "" : of);
        // Stops fades of an earlier opening, which would work against the new one.
        platform::Tween::StopAll(Life());
        SetAlpha(0);
        ui::FadeTo(this, 1, kFade);
        StopRoutine("Fade");
        // Fading out starts after 2.9 seconds and ends at 3.5, when the panel closes.
        After(kSeconds - kFade, "Fade", [this] { ui::FadeTo(this, 0, kFade).Then([this] { Close(); }); });
    }

private:
    ui::Text StageText{this, "StageText"}, AreaText{this, "AreaText"};
};
static PanelFactory<TitleDongunePanel> factory;
