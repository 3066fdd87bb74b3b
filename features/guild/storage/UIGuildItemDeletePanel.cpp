/*
 * Lets the player choose things in the guild's storage and deletes the chosen ones, one request
 * after another. The overrides tell PickPanel which things there are, how each is shown and which
 * may be chosen. Confirm leads from the button to DoAll, which gets the list to delete, and the
 * panel closes once the batch has ended.
 */
#include "client/model/guild/GuildStorage.h"
#include "client/requests/GuildStorage.h"
#include "features/guild/storage/GuildSales.h"
#include "gamedata/lookups/Locale.h"
#include "rules/guild/GuildShelves.h"
#include "rules/guild/MyGuild.h"
#include "rules/items/ItemLimits.h"
#include "ui/doors/Guild.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "views/items/PickPanel.h"

using namespace UIGuildManager;

// Throws away what the guild doesn't need.
class UIGuildItemDeletePanel : public PickPanel {
public:
    UIGuildItemDeletePanel() : PickPanel("CommonUI_0032", "CommonUI_0578", "GuildUI_064") {
        look = eInvenViewType::TableItem;
        preciousKey = "GuildUI_065";
    }
    void AwakeInit() override {
        PickPanel::AwakeInit();
        bagSide.heading.SetKey("GuildUI_055");
        sortBtn.SetActive(false);
        deleteBtn.SetRole(Role::Danger);
        deleteBtn.OnClick(ui::Sound::Press, [this] { Confirm(); });
    }

    ui::Button deleteBtn{this, "DeleteButton", "CommonUI_0032"};

private:
    std::vector<InvenSlotData> Things() const override { return GetValidGuildStorageItemAtGuildStorageInventoryPos(); }
    BagSlots Slots() const override { return {int(OpenSlotCnt()), int(GuildStorageMaxSlotCnt())}; }
    void BuySlots() override {}  // the storage itself sells them
    ItemView ViewOf(const InvenSlotData& item) const override {
        return {.item = item,
                .opener = OpenInfoPanelType::GuildStorageDisassemble,
                .position = PanelOpenPosition::LEFT_MAIN};
    }
    // Neither event acts during a batch, so the list isn't rebuilt and the panel doesn't close
    // while DoAll is still sending. Otherwise a changed storage is read again, and losing the
    // right to delete closes the panel.
    void FollowThings() override {
        Listen(NetData::GuildStorageChangeEvent, [this] {
            if (!IsBusy()) TakeStock();
        });
        Listen(NetData::GuildChangeEvent, [this] {
            if (!IsBusy() && !GetAuthority(GuildAuthorityType::GuildStorageDel)) Close();
        });
    }
    bool Offers(const InvenSlotData& item) const override {
        return ItemHelper::CheckLimitUseType(item.tid, item.enchant, uint32_t(eLimitedUseType::LimitedUseType_Delete));
    }
    void BatchEnded() override { Close(); }
    void ChosenChanged() override { deleteBtn.SetInteractable(!chosen.empty()); }

    // Each answer is awaited before the next request goes out. One that fails isn't counted, but
    // the rest are still sent.
    Routine DoAll(std::vector<InvenSlotData> items) override {
        size_t done = 0;
        for (const InvenSlotData& item : items)
            done += bool(co_await MClient::OnReqGuildStorageItemDelete(
                             projectvosk_enum::eItemCategory(item.GetItemCategory()), item.gsn, item.tid, item.cnt)
                             .Soon());
        if (done < items.size()) GuildSales::AskForLists();  // somebody else was faster: what is there now?
        // With three of five deleted, the first text gets 3 and 5. With none, the second key is
        // used.
        UIMgr::ShowToastMessage(
            eToastType::Type_Normal,
            GameCoreGroupLowData::GetLocaleFormatByTid(done ? "CommonUI_1399" : "CommonUI_1402", done, items.size()));
    }
};
static PanelFactory<UIGuildItemDeletePanel> factory;
