#pragma once
#include <optional>

#include "client/model/Records.h"
#include "protocol/record_character.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/ItemLook.h"

enum class eInvenViewType : uint8_t {
    None,
    MyItem,     // the player's own, with all that holds for it now
    TableItem,  // what the tables tell
};
enum class PanelOpenPosition : int32_t;
// What stands across a chosen cell.
enum class eSelectTextType : uint8_t {
    Default,  // what pressing it again does
    OnlySelect,
    OnlySelectAndNotText,
    Regist,
    UnRegist,
};

// The cell of every list of items. An owned item is followed while it shows: its count, where it is worn, its
// cool-down.
//
//     RondoRect<InvenObject> itemList{this, "itemList"};
//     itemList.SetScrollItems(int(items.size()), [this](int index, InvenObject& cell) { cell.Init(items[index]); });
class InvenObject : public ui::Item {
public:
    InvenObject() : InvenObject(nullptr, "item") {}
    InvenObject(Node* parent, const char* name);
    InvenObject(Node& parent, const char* name) : InvenObject(&parent, name) {}

    void Init(const InvenSlotData& item, eInvenViewType view = eInvenViewType::MyItem, bool isSelect = false,
              eSelectTextType selectText = eSelectTextType::Default);
    void Init_View(const InvenSlotData& item) { Init(item, eInvenViewType::TableItem); }
    void Init_View(uint32_t tid, uint64_t count) { Init_View(InvenSlotData(tid, count)); }
    void Clear();

    void SetSelect(bool on, eSelectTextType text = eSelectTextType::Default);
    bool isSelect() const { return Face().chosen; }
    void SetLock(bool closed);  // a place that isn't open yet
    // So many of the stack are meant for something else already.
    void AddMinusCnt(uint64_t count);
    // Worn as in these presets, such as another player's.
    void Set_View_PresetData(const RecordList<razevazurov_urediv::PresetInfo>& entries);
    void OnClickViewTooltipSetting();  // pressing it shows the item's window
    void OnClickViewTooltipSetting(PanelOpenPosition position);
    // What the tables tell of an item, with its window at a press.
    template <class... Where>
    void Explain(const InvenSlotData& item, Where... position) {
        Init_View(item);
        OnClickViewTooltipSetting(position...);
    }
    template <class... Where>
    void Explain(uint32_t tid, uint64_t count, Where... position) {
        Explain(InvenSlotData(tid, count), position...);
    }

    const std::optional<InvenSlotData>& Data() const { return data; }
    eInvenViewType CurrentInvenViewType() const { return view; }

private:
    void Follow();
    void RefreshData();
    void Show();
    void CoolTimeCheck();
    bool IsOwn() const { return data && view == eInvenViewType::MyItem; }
    std::string SelectText() const;

    std::optional<InvenSlotData> data;
    eInvenViewType view = eInvenViewType::None;
    eSelectTextType selectText = eSelectTextType::Default;
    uint64_t minusCount = 0;
    bool follows = false;
    ui::Countdown coolTime{*this, [this](float rest, const std::string& text) { SetWaiting(rest, text); }};
};
