/*
 * Lists the names that contain the typed text and tells the asker which one was chosen. InitPanel
 * takes over the question, and each change of the input runs Refresh, which filters and sorts anew
 * and fills the rows. A press on a row leads to Choose, which reports the entry and closes the
 * panel.
 */
#include "views/search/UISearchPanel.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "ui/panel/PanelFactory.h"

static constexpr char kBlank[] = " \t\n\r";

static std::string_view FirstLetter(std::string_view text) {
    // Bytes of the form 10xxxxxx continue a UTF-8 letter: for C3 A9 the loop stops at 2, so the
    // letter isn't cut in half.
    size_t end = 1;
    while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
    return text.substr(0, end);
}

std::string_view UISearchPanel::SearchData::LocaleText() const {
    return GameCoreGroupLowData::GetLocaleByTid(LocaleTid);
}

void UISearchPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    searchBtn.OnClick(ui::Sound::Press, [this] { Refresh(); });
    deleteBtn.OnClick(ui::Sound::Erase, [this] { searchInputField.Set(""); });
    cancelBtn.OnClick(ui::Sound::Close, [this] {
        question.cancelled();
        Close();
    });
    searchInputField.OnChange([this] { Refresh(); });
    searchInputField.OnEnd([this] {
        if (searchInputField.Value().find_first_not_of(kBlank) == std::string::npos) searchInputField.Set("");
    });
}

void UISearchPanel::InitPanel(Question to) {
    question = std::move(to);
    emptyText.Set(question.emptyText);
    searchInputField.SetSilent("");
    searchInputField.Focus();
    Refresh();
}

void UISearchPanel::Refresh() {
    std::string_view sought = searchInputField.Value();
    // For blanks alone the search gives npos, and npos + 1 is 0, so the text becomes empty and the
    // recent entries are listed.
    sought = sought.substr(0, sought.find_last_not_of(kBlank) + 1);
    shown.clear();
    // The pointers in shown lead into the question's own vectors, so a new question has to be
    // followed by a Refresh, as in InitPanel.
    for (const SearchData& one : sought.empty() ? question.recent : question.all)
        if (one.LocaleText().find(sought) != std::string_view::npos) shown.push_back(&one);
    // Names that have the first letter early come first.
    if (!sought.empty())
        std::ranges::stable_sort(
            shown, {}, [first = FirstLetter(sought)](const SearchData* one) { return one->LocaleText().find(first); });
    recentSearchText.SetActive(sought.empty());
    deleteBtn.SetActive(!searchInputField.IsEmpty());
    emptyText.SetActive(!sought.empty() && shown.empty());
    searchRondo.SetScrollItems(int(shown.size()), [this](int index, UISearchPanelTextSlot& slot) {
        // The row's handler keeps its own copy of the name, since shown may have been refilled by
        // the time it is pressed.
        const std::string text(shown[size_t(index)]->LocaleText());
        slot.text.Set(text);
        slot.btn.OnClick(ui::Sound::Press, [this, text] { Choose(text); });
    });
}

void UISearchPanel::Choose(std::string_view text) {
    const auto found = std::ranges::find(question.all, text, &SearchData::LocaleText);
    // A recent entry may no longer be among all; then nothing is told and the panel stays open.
    if (found == question.all.end()) return;
    const SearchData chosen = *found;
    question.found(chosen);
    Close();
}

static PanelFactory<UISearchPanel> factory;
