#pragma once
#include "ui/kit/older/QVUIFrame.h"

// A frame that opens others below itself or below another one, and puts away those that are closed until one of their
// kind is asked for again:
//
//     book.CreatePanel<RecipePage>("recipe", book, kRecipe);
//
// Panels that anybody opens by their name are UIBasePanel's.
class UIPanel : public QVUIFrame {
public:
    UIPanel(Node* parent, const char* name) : QVUIFrame(parent, name) {}
    UIPanel(Node& parent, const char* name) : QVUIFrame(&parent, name) {}

    // What the parent has of that kind, else what was put away, else a new one.
    template <class T>
    QVUIFrame* CreatePanel(const char* name, QVUIFrame& parent, uint32_t kind) {
        if (QVUIFrame* there = AttachCashPanel(parent, kind)) return there;
        QVUIFrame* frame = DetachCashPanel(parent, kind);
        return CreateAssetPanel(frame ? *frame : *parent.Add<T>(name), parent, kind);
    }
    QVUIFrame* AttachCashPanel(QVUIFrame& parent, uint32_t kind);  // shows it
    QVUIFrame* DetachCashPanel(QVUIFrame& parent, uint32_t kind);

    void CreatePopUPPanel(QVUIFrame& popup, QVUIFrame& parent);  // above its other children
    void DetachChildFramePop(QVUIFrame& popup, QVUIFrame& parent);
    void HidePanelPop(QVUIFrame& frame);  // puts it away
    void DestroyPanelPop(QVUIFrame& frame);

    virtual void Disable() { HidePanelPop(*this); }
    virtual void OnClickBtn_Close() { HidePanelPop(*this); }
    virtual void OnClickBtn_PopClose() { DestroyPanelPop(*this); }

private:
    QVUIFrame* CreateAssetPanel(QVUIFrame& frame, QVUIFrame& parent, uint32_t kind);
    QVUIFrame& Detached();  // where those are that were put away
    ui::NodeRef detachObj;
};
