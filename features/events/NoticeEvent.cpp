/*
 * Fills the news page of an event from its table row and keeps the red dot for events that have
 * something to make. The rule lists the badges of such events until they have been looked at; Show
 * puts the same badge on the making button, and Hide marks the event as looked at.
 */
#include "features/events/NoticeEvent.h"

#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Locale.h"
#include "rules/events/GameEvents.h"
#include "ui/doors/Crafting.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using enum eEventType;

namespace {

SeenToday seen{"EventPanelShowDT_"};

// The column's name reads the other way round.
bool HasSomethingToMake(const Event_InfoTable& event) { return event.MakeBtnHide; }

ReddotMgr::Rule news{eReddotContentsType::Event_Making, {TimeUpdate, LevelUp}, [] {
                         ReddotMgr::Values values;
                         for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::Notice))
                             if (HasSomethingToMake(*event) && !seen.IsSeen(event->TID))
                                 values.main.push_back(GameEvents::BadgeOf(*event));
                         return values;
                     }};

const ui::LayoutFile layout{"UINoticeAndMakingEventContent", R"(
    fill      0,0     poster~picture
    top       0,40    titleText~text.card 700x40
    top       0,82    periodText~text.message 700x30
    bottom    0,90    storyText~text.message 700x90
    bottom    0,26    makingBtn~button.gold 240x48
)"};

}  // namespace

UINoticeAndMakingEventContent::UINoticeAndMakingEventContent(ui::Node* parent, const char* name)
    : UIEventContentBase(parent, name) {
    makingBtn.OnClick(ui::Sound::Press, [this] {
        // The callback runs only if the panel did open, and is tested first because OnLeave may
        // not have been called.
        if (UIMgr::OpenPanel<UIMakingPanel>(uint32_t(makeItemId)) && leave) leave();
    });
}

void UINoticeAndMakingEventContent::Show(const Event_InfoTable& event) {
    poster.SetSprite(event.BGImg);
    titleText.Set(GetLocaleByTid(event.TabName));
    periodText.Set(GetLocaleByTid(event.PeriodDes));
    storyText.Set(GetLocaleByTid(event.GuideDes));
    makeItemId = event.MakeItemID;
    makingBtn.SetActive(HasSomethingToMake(event));
    UIMgr::CreateReddotObject(&makingBtn, {eReddotContentsType::Event_Making}, {GameEvents::BadgeOf(event)});
}

void UINoticeAndMakingEventContent::Hide(const Event_InfoTable& event) {
    // The rule passes over events with nothing to make, so there is nothing to mark for them.
    if (HasSomethingToMake(event)) seen.Look(event.TID);
    // Marked first, then announced, so that a fresh run of the rule finds the event seen.
    ReddotMgr::SendEvent(eReddotContentsType::Event_Making, {CachingData});
}
