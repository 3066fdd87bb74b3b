/*
 * Holds the state that all contents of the window share: the entry shown, the kind filtered by,
 * the chosen serial and the cards. Contents are members that get a reference back to the panel,
 * and they read the selection through it instead of keeping their own. The functions of
 * CreatureContent that use the panel are defined at the end, where CreaturePanel is a complete
 * type.
 */
#pragma once
#include "features/creatures/book/CreatureBookTab.h"
#include "features/creatures/collections/CreatureCollectionTab.h"
#include "features/creatures/dismantling/CreatureDismantleTab.h"
#include "features/creatures/evolution/CreatureEvolutionTab.h"
#include "features/creatures/info/CreatureInfoTab.h"
#include "features/creatures/panel/CreatureContent.h"
#include "features/creatures/potential/CreaturePotentialTab.h"
#include "features/creatures/souls/CreatureSoulTab.h"
#include "platform/text/Format.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/TutorialMark.h"
#include "ui/kit/UICharacterDrag.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/creatures/UIPortraitCard.h"

// The window of pets, and its twin of polymorphs: a menu of contents, the owned ones as cards, and the chosen one's
// model.
template <class Kind>
class CreaturePanel : public UIBasePanel {
public:
    CreaturePanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(CreatureContentType first);
    void Refresh() override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;
    void Close(float delayTime = 0) override;

    uint64_t Selected() const { return selected; }
    void Select(uint64_t gsn);  // as if its card were pressed
    void ShowSelected();        // scrolls to its card
    void Lock();                // the chosen one, or unlocks it
    bool IsLocking() const { return bool(locking); }

    UICharacterDrag characterDragBox{this, "characterDragBox"};
    ui::Group characterBackPanel{this, "characterBackPanel"};
    ui::Effect modelPlace{this, "modelPlace"};
    ui::Text panelNameLocaleText{this, "title", creatures::ViewOf<Kind>::title};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab contentMenuTab{this, "contentMenuTab"};

    ui::Group cardListViewGroup{this, "cardListViewGroup"};
    // This and the other widgets of the list take the group as their parent, so they have to be
    // declared after it.
    ui::List<ui::Item> sortBtns{cardListViewGroup, "sortBtns"};  // a sign for each kind
    RondoRect<UIPortraitCard> cardListScrollRect{cardListViewGroup, "cardListScrollRect"};
    ui::Text emptyListObjText{cardListViewGroup, "emptyText"};
    FontColor listCntText{cardListViewGroup, "listCntText"};

    // The contents live as long as the panel and are only shown and hidden, so what they hold
    // outlasts a change of entry.
    CreatureInfoTab<Kind> info{*this, "infoTab"};
    CreatureSoulTab<Kind> soul{*this, "soulTab"};
    CreatureEvolutionTab<Kind> evolution{*this, "evolutionTab"};
    CreaturePotentialTab<Kind> potential{*this, "potentialTab"};
    CreatureDismantleTab<Kind> dismantling{*this, "dismantleTab"};
    CreatureBookTab<Kind> book{*this, "bookTab"};
    CreatureCollectionTab<Kind> collections{*this, "collectionTab"};

private:
    using View = creatures::ViewOf<Kind>;
    CreatureContent<Kind>* ContentOf(CreatureContentType type);
    // Null before the first entry is chosen, which callers outside ShowContent have to expect.
    CreatureContent<Kind>* Current() { return current < 0 ? nullptr : ContentOf(CreatureContentType(current)); }
    void ShowContent(int to);
    void ShowKinds();
    void ShowCards();
    void FillCard(size_t at, UIPortraitCard& card);
    void Press(uint64_t gsn);

    int current = -1, kind = 0;  // kind 0: all
    // Zero means none for both. A serial names one owned creature, while firstTid names a species.
    uint64_t selected = 0, firstTid = 0;
    // Gets Refresh as its callback, through which the lock button is drawn anew.
    OneRequest locking{[this] { Refresh(); }};
    std::vector<PortraitCardData> cards;
};

class UIPetNewPanel : public CreaturePanel<creatures::Pets> {};
class UIPolymorphNewPanel : public CreaturePanel<creatures::Polymorphs> {};

// Starts hidden, so that all contents can exist at once; ShowContent turns on the one that is
// chosen.
template <class Kind>
CreatureContent<Kind>::CreatureContent(CreaturePanel<Kind>& panel, const char* name)
    : View(&panel, name), panel(panel) {
    SetActive(false);
}
template <class Kind>
uint64_t CreatureContent<Kind>::Selected() const {
    return panel.Selected();
}
template <class Kind>
void CreatureContent<Kind>::MakeLock(ui::Button& button) {
    // The busy check belongs to the press, since the handler is set once and the state changes
    // later.
    button.OnClick(ui::Sound::Select, [this] {
        if (!IsBusy()) panel.Lock();
    });
}
// Has to be called on each redraw, as it copies the state at that moment. The button can't be
// pressed without a creature, nor while a lock request is under way, so a second one can't start
// from an outdated state.
template <class Kind>
void CreatureContent<Kind>::ShowLock(ui::Button& button) const {
    const auto* creature = Creature();
    button.SetSelected(creature && creature->IsLock);
    button.SetInteractable(creature && !panel.IsLocking());
}
template <class Kind>
void CreatureContent<Kind>::Mark(ui::Node& widget, std::string_view name) {
    // Joins the prefix of the kind and the name with an underscore, so both windows can use the
    // same name without a clash.
    ui::MarkForTutorial(widget, {.tag = platform::Format("{0}_{1}", creatures::ViewOf<Kind>::tutorial, name)});
}
