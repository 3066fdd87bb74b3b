/*
 * Declares a dialog that is written once as a template and derived once for each kind. The empty
 * derived classes give each kind a panel type of its own to be opened by, and OpenArgs ties that
 * opening to the single uint32_t that LateInit takes.
 */
#pragma once
#include "features/creatures/collections/CollectionList.h"
#include "ui/panel/UIBasePanel.h"

// The collections that a species belongs to.
template <class Kind>
class CreatureCollectionsPopup : public UIBasePanel {
public:
    CreatureCollectionsPopup() : UIBasePanel({.form = Form::Dialog, .width = 620, .height = 520}) {}
    void AwakeInit() override;
    void LateInit(uint32_t tid);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text txtTitle{this, "title", "CommonUI_0489"};
    ui::Button closeBtn{this, "closeBtn"};
    CollectionList<Kind> collections{this, "collections", false};
    ui::Text emptyText{this, "emptyText", "CommonUI_0577"};

private:
    // Stays 0 until LateInit sets it, which has to happen before Refresh looks for members.
    uint32_t tid = 0;
};

class UIPetCollectionInfoPanel : public CreatureCollectionsPopup<creatures::Pets> {};
class UIPolymorphCollectionInfoPanel : public CreatureCollectionsPopup<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetCollectionInfoPanel> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIPolymorphCollectionInfoPanel> : Takes<uint32_t> {};
