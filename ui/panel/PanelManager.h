#pragma once
#include <memory>
#include <vector>

#include "core/Immortal.h"
#include "ui/panel/UIHierarchyRoot.h"

class PanelFactoryBase;

// What stands behind UIMgr: every panel that exists, and what follows from which of them show.
class PanelManager : public Immortal<PanelManager> {
public:
    static PanelManager& Get() { return *instance(); }
    ~PanelManager() override;

    UIHierarchyRoot* Root();  // none before there is a screen

    UIBasePanel* Open(const PanelFactoryBase& factory, const UIPathBase& record, const void* values, ui::Node* parent,
                      bool underParent);
    UIBasePanel* Find(const UIPathBase* record) const;
    void Close(UIBasePanel& panel);
    void DestroyAll();
    static void ShowOpened();               // what came after the late updates is laid out before anybody sees it
    std::vector<UIBasePanel*> All() const;  // in the order in which they were made
    std::vector<UIBasePanel*> FromHighest() const;  // those that show

    // What darkens or blurs all behind the topmost panel that asks for it.
    void RequestDim(const platform::Entity* owner, eDimmedType type);  // None takes the owner's request back
    void SettleBackground();

    void RemoveSleepMute(UIBasePanel& panel);
    void SettleSound();

private:
    UIBasePanel* Make(const PanelFactoryBase& factory, const UIPathBase& record);
    template <class F>
    UIBasePanel* Topmost(F wants) const;
    void SettleDim();
    void OnDimClick();
    void AddSleepMute(UIBasePanel& panel);
    Routine SettleSoundSoon();

    struct Known {
        const UIPathBase* record;
        platform::Ref<UIBasePanel> panel;
    };
    struct DimRequest {
        platform::Ref<platform::Entity> owner;
        eDimmedType type;
    };
    std::unique_ptr<UIHierarchyRoot> root;
    std::vector<Known> panels;
    std::vector<platform::Ref<UIBasePanel>> sleepMutes;
    std::vector<DimRequest> dimRequests;
    std::unique_ptr<ui::Button> dim;
    double dimIsDeafUntil = 0;
    platform::Ref<UIBasePanel> dimmedFor;
    std::unique_ptr<ui::Node> blur;
    platform::RoutineHandle soundCheck;
};
