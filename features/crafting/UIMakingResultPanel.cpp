// What came of each make, told one after the other.
#include <algorithm>

#include "features/crafting/MakingDoors.h"
#include "features/crafting/MakingSlots.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "startup/sound/SoundMgr.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/PanelFactory.h"
#include "views/enhance/Staging.h"

using Crafting::MakeOutcome;
using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

namespace {

// How one outcome is worded, coloured and sounded. The rows of kTellings are picked by the number
// of the MakeOutcome, so they must keep the order of that enum and cover each of its values.
// textKey stands in a single slot, countKey in the line of sums.
struct Telling {
    const char* textKey;
    const char* countKey;
    int colour;
    uint32_t sound;
};
// By outcome.
constexpr Telling kTellings[] = {{"CommonUI_1174", "CommonUI_1174", 2, 50503},
                                 {"CommonUI_1172", "CommonUI_0080", 0, 50502},
                                 {"CommonUI_1173", "CommonUI_0081", 1, 50504}};

struct UIMakingResultSlot : ui::View {
    UIMakingResultSlot() { resultNameText.SetRole(ui::Role::Message); }

    void SetResultSlot(const Crafting::Result& result) {
        const Telling& telling = kTellings[size_t(result.outcome)];
        resultSuccessText.Set(GetLocaleByTid(telling.textKey));
        resultSuccessText.OnColorChanger(telling.colour);
        std::string names;
        for (const InvenSlotData& item : result.items) {
            // Joins the items with commas and writes a count from 2 upwards, as in "Militia Sword
            // +3, Ore x5".
            names += (names.empty() ? "" : ", ") + Crafting::NameOf(item.tid, item.enchant);
            if (item.cnt > 1) names += Format(" x{0:N0}", item.cnt);
        }
        resultNameText.Set(names);
        // The icon stands for the first item alone. Without items it must be cleared, as the slot
        // may have shown another result before.
        result.items.empty() ? itemIcon.Clear() : itemIcon.Init_View(result.items.front());
    }

    InvenObject itemIcon{this, "itemIcon"};
    FontColor resultSuccessText{this, "resultSuccessText"};
    ui::Text resultNameText{this, "resultNameText"};
};

}  // namespace

// Tells the results one by one in the routine Tell, until that reaches its end or the skip button
// cuts it short; both ways lead to End. Before then Close does nothing, so a click beside the
// window can't dismiss results that weren't shown yet.
class UIMakingResultPanel : public UIBasePanel {
public:
    UIMakingResultPanel() : UIBasePanel({.form = Form::Dialog, .width = 640}) {
        touchBtn.SetRole(Role::Primary);
        countsText.SetRole(Role::Note);
    }

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        CloseOnDimClick();
        touchBtn.OnClick(ui::Sound::Press, [this] { Close(); });
        checkResult.OnClick(ui::Sound::Press, [this] {
            // The routine has to stop first, or it would go on and shorten the full list that End
            // shows.
            telling.Stop();
            End();
        });
    }
    void LateInit(std::vector<Crafting::Result> to) {
        results = std::move(to);
        // Reset before the routine starts, because Show reads it for the order of the rows.
        isEnd = false;
        telling = Run(Tell());
    }
    void Refresh() override {
        checkResult.SetActive(!isEnd);
        touchBtn.SetActive(isEnd);
    }
    void Close(float delayTime = 0) override {
        if (isEnd) UIBasePanel::Close(delayTime);
    }

private:
    void Show(size_t count) {
        // Counted afresh from the first results up to count, so the sums grow along with the list.
        // Outcomes that haven't come up are shown with 0.
        int counts[std::size(kTellings)]{};
        for (size_t at = 0; at < count; ++at) ++counts[size_t(results[at].outcome)];
        std::string text;
        for (size_t at = 0; at < std::size(kTellings); ++at)
            text +=
                (at ? "   ·   " : "") + Format("{0}  {1}", GetLocaleByTid(kTellings[at].countKey),
                                               FontColor::Coloured(Format("{0:N0}", counts[at]), kTellings[at].colour));
        countsText.Set(text);
        resultSlotScrollRect.SetScrollItems(
            int(count),
            [this, count](int at, UIMakingResultSlot& slot) {
                // With count 3, row 0 shows result 2 and row 2 shows result 0. Once ended, the
                // rows follow the order of making.
                slot.SetResultSlot(results[isEnd ? size_t(at) : count - 1 - size_t(at)]);  // the newest above
            },
            false);
    }
    Routine Tell() {
        constexpr double kEach = 0.35;
        Show(0);
        for (size_t at = 0; at < results.size(); ++at) {
            Show(at + 1);
            constexpr bool kAlsoWhileOneSounds = false;
            SoundMgr::instance()->PlayAudio(kTellings[size_t(results[at].outcome)].sound, kAlsoWhileOneSounds);
            // Gives the list a frame to set up the new top row before its icon is animated. If
            // there is still no slot, the effect is left out and the telling goes on.
            co_await platform::NextFrame();
            if (UIMakingResultSlot* slot = resultSlotScrollRect.At(0))
                (results[at].outcome == MakeOutcome::Failure ? Shake : Shine)(slot->itemIcon, kEach);
            co_await platform::Seconds(kEach);
        }
        End();
    }
    void End() {
        // Set before Show and Refresh, which both read it: one for the order of the rows, the
        // other for which button is seen.
        isEnd = true;
        Show(results.size());
        resultSlotScrollRect.ScrollToStart();
        Refresh();
    }

    ui::Text titleText{this, "title", "CommonUI_1725"};
    RondoRect<UIMakingResultSlot> resultSlotScrollRect{this, "resultSlotScrollRect"};
    ui::Text countsText{this, "countsText"};  // of each outcome so far
    ui::Button checkResult{this, "skipBtn", "CommonUI_1907"}, touchBtn{this, "okBtn", "CommonUI_0024"};
    std::vector<Crafting::Result> results;
    bool isEnd = false;
    platform::RoutineHandle telling;
};
static PanelFactory<UIMakingResultPanel> factory;
