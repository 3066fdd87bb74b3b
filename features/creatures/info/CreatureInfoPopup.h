#pragma once
#include "features/creatures/KindViews.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "ui/kit/FontColor.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// What a species is like at a star grade, whether or not the player has one.
template <class Kind>
class CreatureInfoPopup : public UIBasePanel {
public:
    CreatureInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(bool isDim, uint32_t tid, uint32_t starGrade);
    void Refresh() override;

    ui::Text txtTitle{this, "title", creatures::ViewOf<Kind>::infoTitle};
    ui::Button closeBtn{this, "closeBtn"};
    UIPortraitCard portraitCard{this, "portraitCard"};
    FontColor nameText{this, "nameText"};
    ui::Text starGradeText{this, "starGradeText"};
    FontColor gradeText{this, "gradeText"};
    UIItemKindTab itemKindTab{this, "itemKindTab"};
    ui::Choice viewType{this, "viewType"};
    StatLines statList{this, "statList"};

private:
    uint32_t tid = 0, starGrade = 0;
};

class UIPetInfoPopup : public CreatureInfoPopup<creatures::Pets> {};
class UIPolymorphInfoPopup : public CreatureInfoPopup<creatures::Polymorphs> {};
// Whether what lies behind it is covered, the species, and the star grade.
template <>
struct OpenArgs<UIPetInfoPopup> : Takes<bool, uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphInfoPopup> : Takes<bool, uint32_t, uint32_t> {};
