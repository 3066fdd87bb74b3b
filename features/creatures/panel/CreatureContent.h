#pragma once
#include <vector>

#include "features/creatures/KindViews.h"
#include "ui/panel/UIBasePanel.h"

template <class Kind>
class CreaturePanel;

// On as long as it lives, however the routine around it ends.
struct Busy {
    explicit Busy(bool& flag) : flag(flag) { flag = true; }
    Busy(const Busy&) = delete;
    ~Busy() { flag = false; }
    bool& flag;
};

// One entry of the panel's menu, such as evolution. A group of the panel, which shows one of them at a time:
//
//     template <class Kind>
//     struct CreaturePotentialTab : CreatureContent<Kind> {
//         std::vector<PortraitCardData> Cards() const override;  // those to choose from
//         void Refresh() override;                               // draws what is chosen
//     };
template <class Kind>
class CreatureContent : public ui::View {
public:
    CreatureContent(CreaturePanel<Kind>& panel, const char* name);

    // The list of cards beside it; without any the content has the whole width.
    virtual bool HasCards() const { return true; }
    virtual std::vector<PortraitCardData> Cards() const { return {}; }
    virtual const char* EmptyText() const { return creatures::ViewOf<Kind>::none; }

    virtual void Enter() {}                        // each time its entry is chosen
    virtual void Refresh() = 0;                    // and whenever something changed
    virtual void Chosen() {}                       // the player has picked another card
    virtual void Leave() {}                        // another entry is chosen, or the panel closes
    virtual bool IsBusy() const { return false; }  // nothing else can be chosen now

    // Under the name that tutorials have for it, which begins with the kind.
    static void Mark(ui::Node& widget, std::string_view name);

protected:
    uint64_t Selected() const;  // serial; 0 for none
    const typename Kind::Record* Creature() const { return creatures::TablesOf<Kind>::Owned(Selected()); }

    // Locks the chosen creature, so that nothing takes it from its owner, and unlocks it again.
    void MakeLock(ui::Button& button);
    void ShowLock(ui::Button& button) const;
    CreaturePanel<Kind>& panel;
};
