#pragma once
#include "features/creatures/info/StatLines.h"
#include "ui/kit/Stars.h"
#include "ui/panel/UIBasePanel.h"

// All that the entries of the book add to the character.
template <class Kind>
class BookSumPopup : public UIBasePanel {
public:
    BookSumPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_0599"};
    ui::Button closeBtn{this, "closeBtn"};
    StatLines statList{this, "statList"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0577"};
};
class UIPetBookAllPopup : public BookSumPopup<creatures::Pets> {};
class UIPolymorphBookAllPopup : public BookSumPopup<creatures::Polymorphs> {};

// A star grade in the book: what it adds, and whether the player had it.
struct BookGradeRow : ui::View {
    ui::Stars stars{this, "stars"};
    ui::Text gradeText{this, "gradeText"}, bonusText{this, "bonusText"};
    ui::Icon clearImg{this, "clearImg"};
};

// What each star grade of a species adds to the book.
template <class Kind>
class BookGradesPopup : public UIBasePanel {
public:
    BookGradesPopup() : UIBasePanel({.form = Form::Dialog, .width = 520, .height = 560}) {}
    void AwakeInit() override;
    void LateInit(uint32_t tid);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_0197"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::List<BookGradeRow> grades{this, "grades"};

private:
    uint32_t tid = 0;
};
class UIPetBookDetailPopup : public BookGradesPopup<creatures::Pets> {};
class UIPolymorphBookDetailPopup : public BookGradesPopup<creatures::Polymorphs> {};
template <>
struct OpenArgs<UIPetBookDetailPopup> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIPolymorphBookDetailPopup> : Takes<uint32_t> {};
