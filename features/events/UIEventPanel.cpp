/*
 * Runs the panel of current events. CreateTabs makes a tab for each listed event, ShowTab hides
 * the content of the tab before and opens that of the new one, and Refresh calls Show again on
 * whatever is open. ContentOf ties an event's type to one of the contents, which are built once
 * and reused for all events of that type. The pointer shown carries the state between these calls.
 */
#include "features/events/UIEventPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/shop/BuyLimits.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "rules/quest/QuestEvents.h"
#include "ui/doors/Events.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using GameEvents::Kind;

static PanelFactory<UIEventPanel> factory;

static const ui::LayoutFile layouts[] = {{"UIEventPanel.page", R"(
    fill      0,0     row 18  about notice shop levelUp story missions pass
)"},
                                         {"UIEventPanel.about", R"(
    size      270x0   section
    top       0,14    bgImg~picture 242x200
    top       0,228   column 14  periodText~text.message 242x0 noticeText~text.muted.centre 242x0
)"}};

void UIEventPanel::AwakeInit() {
    BatchPanel::AwakeInit();
    // The contents hand their routines to the panel, which runs them through RunToTheEnd.
    for (UIEventContentBase* content :
         std::initializer_list<UIEventContentBase*>{&notice, &shop, &levelUp, &story, &missions, &pass})
        content->OnRun([this](Routine work) { RunToTheEnd(std::move(work)); });
    notice.OnLeave([this] { Close(); });
    story.OnLeave([this] { Close(); });
    // Then events begin and end, and new days of them open.
    const auto renew = [this] { CreateTabs(shown ? uint32_t(shown->TID) : 0); };
    Listen(events::LevelUp, renew);
    Listen(events::LevelDown, renew);
    Listen(events::NewDay, renew);
    RefreshOn(events::QuestNetRecordUpdate, events::ShopRefresh, events::DailyCheckUpdateByRedDot,
              NetData::GoodsChangeEvent, events::ItemUpdate);
}

void UIEventPanel::LateInit(uint32_t event) {
    // Forgotten so that ShowTab takes the first choice as a change and calls Open; with the old
    // event still in place it would only refresh.
    shown = nullptr;
    CreateTabs(event);
}

UIEventContentBase* UIEventPanel::ContentOf(const Event_InfoTable& event) {
    switch (Kind(uint8_t(event.EventType))) {
        case Kind::Notice:
            return &notice;
        case Kind::Shop:
            return &shop;
        case Kind::LevelUp:
            return &levelUp;
        case Kind::Story:
            return &story;
        case Kind::Missions:
            return &missions;
        case Kind::Pass:
            return &pass;
        // Callers test for null: an event of another type still gets a tab, but every content is
        // hidden.
        default:
            return nullptr;
    }
}

void UIEventPanel::CreateTabs(uint32_t preferred) {
    const auto events = GameEvents::Listed();
    std::vector<Record_DyanmicTabInfo> tabs;
    for (const Event_InfoTable* event : events)
        tabs.push_back({std::string(GetLocaleByTid(event->TabName)), int(event->TID)});
    // Asked before the list is moved into categoryTabs below.
    noneText.SetActive(tabs.empty());
    page.SetActive(!tabs.empty());
    if (tabs.empty()) shown = nullptr;
    categoryTabs.OnInit(
        std::move(tabs), [this](int event) { ShowTab(uint32_t(event)); }, int(preferred));
    // Tabs and events share their order, so one index serves both. The event type is added to the
    // value of Event, so the red dot types after it have to follow the order of the event types:
    // type 2 takes Event + 2.
    for (size_t tab = 0; tab < events.size(); ++tab)
        UIMgr::CreateReddotObject(&categoryTabs[int(tab)],
                                  {eReddotContentsType(int(eReddotContentsType::Event) + int(events[tab]->EventType))},
                                  {GameEvents::BadgeOf(*events[tab])});
}

void UIEventPanel::ShowTab(uint32_t tid) {
    const Event_InfoTable* event = GetEventInfo(tid);
    // An unknown id or the tab already open only refreshes, so Hide and Open run just on a real
    // change.
    if (!event || event == shown) return Refresh();
    UIMgr::Close<UIItemInfoPanel>();
    // Done before shown changes, since Hide needs the content and the row of the event being left.
    if (UIEventContentBase* before = shown ? ContentOf(*shown) : nullptr) before->Hide(*shown);
    shown = event;
    bgImg.SetSprite(event->BGImg);
    periodText.Set(GetLocaleByTid(event->PeriodDes));
    noticeText.Set(GetLocaleByTid(event->GuideDes));
    UIEventContentBase* content = ContentOf(*event);
    about.SetActive(content != &notice);  // which has a larger picture
    for (UIEventContentBase* each :
         std::initializer_list<UIEventContentBase*>{&notice, &shop, &levelUp, &story, &missions, &pass})
        each->SetActive(each == content);
    if (content) content->Open(*event);
}

void UIEventPanel::Refresh() {
    if (UIEventContentBase* content = shown ? ContentOf(*shown) : nullptr) content->Show(*shown);
}

// Whoever was here has heard of all that is new.
void UIEventPanel::OnPanelDisable() {
    if (UIEventContentBase* content = shown ? ContentOf(*shown) : nullptr) content->Hide(*shown);
    // Notices are hidden here whether opened or not, and the one on show for the second time, so
    // Hide has to bear repetition. The same goes for level-up events.
    for (const Event_InfoTable* event : GameEvents::Listed(Kind::Notice)) notice.Hide(*event);
    for (const Event_InfoTable* event : GameEvents::Listed(Kind::LevelUp)) levelUp.Hide(*event);
    BatchPanel::OnPanelDisable();
}
