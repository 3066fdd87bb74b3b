// What waits for whoever comes each day, a tab for each attendance.
#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/shop/BuyLimits.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/TimeEventAlarm.h"
#include "features/attendance/DailyPages.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "rules/events/Attendance.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/BatchPanel.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

// The attendance screen: a badge rule gathers the TIDs of the listed rows that can be taken, and a
// panel shows one tab for each TabNo. LateInit builds the tabs; choosing one runs ShowTab, which
// stores the row in event, and Show then switches on the page that fits this row. The listeners
// and Refresh work from the same event, so they must cope with null, which it holds until a tab
// has been chosen.
static ReddotMgr::Rule waiting{
    eReddotContentsType::DailyCheck, {TimeUpdate, LevelUp, DailyCheckAdd, DailyCheckDelete}, [] {
        ReddotMgr::Values values;
        // While the content is locked the list stays empty, so nothing lights up.
        if (!GetContentsIsOpenByContentsType(eContentsType::Attendance)) return values;
        for (const Attend_InfoTable* row : GetAttendInfoList())
            if (Attendance::IsListed(*row) && Attendance::CanTake(*row)) values.main.push_back(row->TID);
        return values;
    }};

class UIDailyCheckPanel : public BatchPanel {
public:
    UIDailyCheckPanel() : BatchPanel({.form = Form::Full}) {}

    void AwakeInit() override {
        BatchPanel::AwakeInit();
        // The page hands over the work as a Routine, and the panel is the one that runs it.
        passPage.OnTake([this](Routine work) { RunToTheEnd(std::move(work)); });
        RefreshOn(events::DailyCheckUpdateByRedDot, NetData::GoodsChangeEvent);
        Listen(events::ShopRefresh, [this](const NetData::ShopBuyData& bought) {
            // A purchase of some other product may still change what the pages show, so the redraw
            // comes before the test.
            RefreshLater();
            if (event && event->Shop == bought.product_id)
                UIPopUp::SetPopup(GetLocaleByTid("EventSMG_0001"), PopUpBtnStyle::OK);
        });
        // Whoever looks at it past the reset has come on the new day, too.
        Listen(events::NewDay, [this] {
            // A panel left open over the reset gets no new tab press, so the check-in of ShowTab
            // is repeated here.
            if (event && event->Pass) passPage.CheckIn();
            Refresh();
        });
    }

    void LateInit() {
        std::vector<const Attend_InfoTable*> rows;  // the first of each tab
        // Listed rows with TabNo 2, 1, 2 leave two entries, the first 2 and the 1; the second 2 is
        // already found and is dropped.
        for (const Attend_InfoTable* row : GetAttendInfoList())
            if (Attendance::IsListed(*row) &&
                std::ranges::find(rows, row->TabNo, &Attend_InfoTable::TabNo) == rows.end())
                rows.push_back(row);
        // Sorting comes before the tabs are built, so that tabs and rows share one index; the
        // badge loop below relies on that.
        std::ranges::stable_sort(rows, {}, [](const Attend_InfoTable* row) { return uint32_t(row->TabNo); });
        std::vector<Record_DyanmicTabInfo> tabs;
        for (const Attend_InfoTable* row : rows)
            tabs.push_back({std::string(GetLocaleByTid(row->TabName)), int(row->TID)});
        // Cleared before OnInit, so that a tab chosen through the callback is not wiped out again.
        event = nullptr;
        MainTab.OnInit(std::move(tabs), [this](int tid) { ShowTab(uint32_t(tid)); });
        for (size_t tab = 0; tab < rows.size(); ++tab)
            UIMgr::CreateReddotObject(&MainTab[int(tab)], {eReddotContentsType::DailyCheck}, {rows[tab]->TID});
    }

    void Refresh() override { Show(false); }

private:
    void ShowTab(uint32_t tid) {
        UIMgr::Close<UIItemInfoPanel>();
        // The lookup may give null; Show then leaves all four pages off.
        event = GetAttendInfo(tid);
        Show(true);
        // Comes after Show, so the pass page already has its row.
        if (event && event->Pass) passPage.CheckIn();
    }
    void Show(bool isOpening) {
        // Without a row the counting is None, which also means a plain check-in. The daily page
        // therefore tests event itself, while the other two cannot match.
        const auto counting = event ? Attendance::CountingOf(*event) : Attendance::Counting::None;
        const bool isPass = event && event->Pass, isCheckIn = counting == Attendance::Counting::None;
        // Pass goes before the kind of counting: a row with Pass set that counts logins shows the
        // pass page alone.
        passPage.SetActive(isPass);
        dailyPage.SetActive(event && !isPass && isCheckIn);
        accumulatePage.SetActive(!isPass && counting == Attendance::Counting::Accumulated);
        loginPage.SetActive(!isPass && counting == Attendance::Counting::Login);
        // A page is switched on just where event is set, which is what allows the dereference in
        // these four lines.
        if (passPage.IsSwitchedOn()) passPage.Show(*event, isOpening);
        if (dailyPage.IsSwitchedOn()) dailyPage.Show(*event);
        if (accumulatePage.IsSwitchedOn()) accumulatePage.Show(*event);
        if (loginPage.IsSwitchedOn()) loginPage.Show(*event);
    }

    ui::Text titleText{this, "titleText", "CommonUI_1787"};
    ui::Button closebtn{this, "closeBtn"};
    UIDynamicTab MainTab{this, "MainTab"};
    UIDaily_Daily dailyPage{this, "dailyPage"};
    UIDaily_Pass passPage{this, "passPage"};
    UIDaily_Accumulate accumulatePage{this, "accumulatePage"};
    UIDaily_Login loginPage{this, "loginPage"};
    const Attend_InfoTable* event = nullptr;
};
static PanelFactory<UIDailyCheckPanel> factory;
