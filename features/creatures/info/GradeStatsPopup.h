#pragma once
#include "features/creatures/info/GradeStepper.h"
#include "features/creatures/info/SkillIcons.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "ui/panel/UIBasePanel.h"

// What a species is worth, star grade by star grade.
template <class Kind>
class GradeStatsPopup : public UIBasePanel {
public:
    enum class Since { Birth, LastGrade };  // what its gains are counted from
    explicit GradeStatsPopup(Since since) : UIBasePanel({.form = Form::Dialog, .width = 480}), since(since) {}
    void AwakeInit() override;
    void LateInit(uint32_t tid, uint32_t starGrade);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_0552"};
    ui::Button closeBtn{this, "closeBtn"};
    GradeStepper stepper{this, "stepper"};
    ui::Choice viewType{this, "viewType"};
    SkillIcons skillSlotList{this, "skillList"};
    UIItemKindTab itemKindTab{this, "itemKindTab"};
    StatLines statList{this, "statList"};

private:
    using Tables = creatures::TablesOf<Kind>;
    std::vector<StatLineText> Potentials(const typename Kind::StarGrade& row) const;
    const Since since;
    uint32_t tid = 0;
};

// For the book: its potentials too, with those of the player's own.
template <class Kind>
struct BookStatsPopup : GradeStatsPopup<Kind> {
    BookStatsPopup() : GradeStatsPopup<Kind>(GradeStatsPopup<Kind>::Since::Birth) {}
};
class UIPetBookStatInfoPopup : public BookStatsPopup<creatures::Pets> {};
class UIPolymorphBookStatInfoPopup : public BookStatsPopup<creatures::Polymorphs> {};

// For evolutions: its skills, and what each step adds.
template <class Kind>
struct EvolutionStatsPopup : GradeStatsPopup<Kind> {
    EvolutionStatsPopup() : GradeStatsPopup<Kind>(GradeStatsPopup<Kind>::Since::LastGrade) {}
};
class UIPetEvolutionStatInfoPopup : public EvolutionStatsPopup<creatures::Pets> {};
class UIPolymorphEvolutionStatInfoPopup : public EvolutionStatsPopup<creatures::Polymorphs> {};

// The species, and the star grade that shows first.
template <>
struct OpenArgs<UIPetBookStatInfoPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphBookStatInfoPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPetEvolutionStatInfoPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphEvolutionStatInfoPopup> : Takes<uint32_t, uint32_t> {};
