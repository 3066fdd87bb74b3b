#pragma once
#include <optional>

#include "rules/guild/GuildShelves.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Icon.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"

// A thing that waits in the guild's storage, for a buyer, for its money, or to be taken in; or what became of it.
struct GuildStorageRow : ui::View {
    // The thing with a line below its name.
    void Show(const InvenSlotData& item, std::string_view below);
    // Who bought it, before that line; and what it is worth, at the right.
    void ShowBuyer(uint64_t sale);
    void ShowPrice(uint32_t currency, std::string_view price);
    void SetButton(const char* key, bool isOn, platform::Callback<void()> action);  // none without a key

    InvenObject item{this, "item"};
    FontColor nameText{this, "nameText"}, asideText{this, "asideText"};
    ui::Icon buyerIcon{this, "buyerIcon"}, currencyIcon{this, "currencyIcon"};
    ui::Text buyerText{this, "buyerText"}, belowText{this, "belowText"};
    ui::Button actionBtn{this, "actionBtn"};
};

// All that one monster left and the guild took in.
struct GuildFightRow : ui::View {
    void Show(const RecordList<NetData::GuildStorageAcquireHistoryData>& loot);

    ui::Text nameText{this, "nameText"}, dateText{this, "dateText"};
    ui::List<InvenObject> items{this, "itemList"};
    ui::Button contributionBtn{this, "contributionBtn", "CommonUI_0113"};
};

// What the guild owns together, and its sales.
class GuildStoragePage : public ui::View {
public:
    GuildStoragePage(Node* parent, const char* name);
    void Refresh();
    void Leave();
    void FollowTime();  // each now and then
    // What takes one request a thing is the window's to run.
    void OnBatch(platform::Callback<void(bool isSettling)> action) { batch = std::move(action); }

    ui::Tabs views{this, "storageTab"};
    ui::Choice category{this, "category"};
    ui::Text slotText{this, "slotText", "CommonUI_1384"}, slotValue{this, "slotValue"};
    RondoRect<InvenObject> cells{this, "itemScroll"};
    RondoRect<GuildStorageRow> rows{this, "rowScroll"};
    RondoRect<GuildFightRow> fights{this, "fightScroll"};
    ui::Text emptyText{this, "emptyText", "CommonUI_0748"};
    ui::Text totalText{this, "totalText", "GuildUI_079"}, totalValue{this, "totalValue"};
    ui::Button allBtn{this, "allOkBtn"};

private:
    enum Page { Shelves, Sales, ToSettle, Drops, Received, Settled };
    void Select(int to);
    void ShowTabs();
    void ShowShelves();
    void ShowSales();
    void ShowToSettle();
    void ShowDrops();
    void ShowReceived();
    void ShowSettled();
    template <class Record, class Fill>
    void ShowRows(RecordList<Record> records, Fill fill);
    void BuySlots();

    OneRequest asking{[this] { Refresh(); }};
    int page = Shelves;
    size_t waiting = 0;                     // sales, money and loot that have a date
    std::optional<InvenSlotData> selected;  // whose window is open
    platform::Callback<void(bool)> batch;
};
