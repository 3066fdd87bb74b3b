#pragma once
#include <utility>

#include "platform/ui/List.h"

// A list as panels fill it: from its first entry, unless the player's place in it is to be kept.
//
//     RondoRect<UIMailSlot> mailScroll{this, "mailScroll"};
//     mailScroll.SetScrollItems(int(mails.size()), [this](int index, UIMailSlot& slot) { slot.Init(mails[index]); });
//
// Rows that several panels share take their record themselves, by ScrollCellContent(index, record).
template <class Row>
class RondoRect : public ui::List<Row> {
public:
    RondoRect(ui::Node* parent, const char* name) : ui::List<Row>(parent, name) {
        constexpr float kScrollVelocity = 500;  // of a flick, however fast it was
        this->SetFlick(kScrollVelocity);
    }
    RondoRect(ui::Node& parent, const char* name) : RondoRect(&parent, name) {}

    void SetScrollItems(int totalCount, platform::Callback<void(int index, Row& row)> fill, bool refill = true) {
        this->Fill(totalCount, std::move(fill));
        if (refill) this->ScrollToStart();
    }
    template <class T>
    void SetScrollItems(std::vector<T> records, bool refill = true) {
        int totalCount = int(records.size());
        SetScrollItems(
            totalCount,
            [records = std::move(records)](int index, Row& row) {
                row.ScrollCellContent(index, records[size_t(index)]);
            },
            refill);
    }
    // Nothing while the player drags it.
    template <class T>
    void SetScrollItemsForChat(std::vector<T> records, bool refill = true) {
        if (!this->IsDragging()) SetScrollItems(std::move(records), refill);
    }

    void RefillCells(int first = 0) {
        this->Refresh();
        first > 0 ? this->ScrollTo(first) : this->ScrollToStart();
    }
    void RefreshCells() { this->Refresh(); }
    void RefreshCellByDataIdx(int index) { this->Refresh(index); }
    void ClearCells() { this->Clear(); }
    void ScrollToCell(int index) { this->ScrollTo(index); }

    Row* GetViewFirstItem() const { return this->At(this->FirstVisible()); }
    std::vector<Row*> GetItemList() const {  // those that show
        std::vector<Row*> shown;
        this->ForEachShown([&](Row& row) { shown.push_back(&row); });
        return shown;
    }
};

template <class Row>
using RondoVerticalRect = RondoRect<Row>;

template <class Row>
class RondoHorizontalRect : public RondoRect<Row> {
public:
    RondoHorizontalRect(ui::Node* parent, const char* name) : RondoRect<Row>(parent, name) {
        this->SetHorizontal(true);
    }
    RondoHorizontalRect(ui::Node& parent, const char* name) : RondoHorizontalRect(&parent, name) {}
};

namespace ScrollViewFocusFunctions {
inline void FocusOnItem(ui::ScrollArea& scrollView, const ui::Node& item) { scrollView.CentreOn(item); }
}  // namespace ScrollViewFocusFunctions
