/*
 * Lists the mails of the account's box and lets the player take one or all of them. Both ways meet
 * in Take, which sends the serials and, on a good reply, has Taken clear the red dots and tell the
 * player. While a request is under way, asking makes Refresh draw the buttons as not pressable.
 */
#include "features/shop/cash/UIDiamondPanel.h"

#include "client/reddot/BadgeEvents.h"
#include "client/requests/Social.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Message.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/MailTable.h"
#include "platform/text/Format.h"
#include "rules/social/Community.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static const ui::LayoutFile layout{"UIDiamondPanel", R"(
    top     0,0    notiText~text.muted.centre 900x24
    top     0,34   DiamondScrollRect 900x440
    centre  0,0    emptyText~text.muted.centre 500x40
    bottom  0,6    receiveAllBtn~button.gold 300x52
)"};

UIDiamondPanel::UIDiamondPanel(Node& parent, const char* name) : View(&parent, name) {
    receiveAllButton.OnClick(ui::Sound::Press, [this] {
        std::vector<uint64_t> serials;
        // Collected at the press and not at the last Refresh, so mails that came or went in
        // between are counted rightly.
        for (const auto& mail : MailHelper::GetAccountMailData()) serials.push_back(mail->MailGsn);
        if (serials.empty()) return UIMgr::Say("CommonUI_1440");
        Take(std::move(serials));
    });
}

void UIDiamondPanel::Refresh() {
    auto mails = MailHelper::GetAccountMailData();
    EmptyText.SetActive(mails.empty());
    receiveAllButton.SetInteractable(!mails.empty() && !asking);
    // Taken before the list is moved into the lambda below, which leaves mails empty.
    const int count = int(mails.size());
    DiamondScrollRect.SetScrollItems(
        count,
        [this, mails = std::move(mails)](int at, Slot& slot) {
            const NetData::MailData& mail = *mails[size_t(at)];
            // A mail without a row in the table still shows its item, time and button; only its
            // title, sender and text stay empty.
            const MailTable* row = GameCoreGroupLowData::GetMailInfoByTid(uint32_t(mail.MailId));
            slot.item.Explain(uint32_t(mail.ContentsGsn), mail.ContentsCnt, PanelOpenPosition::RIGHT_SUB);
            slot.mailTitleText.Set(row ? GetLocaleByTid(row->Title) : std::string_view());
            slot.senderNameText.Set(row ? platform::Format(" [{0}] ", GetLocaleByTid(row->SendName)) : std::string());
            slot.mailText.Set(row ? GetLocaleByTid(row->Text) : std::string_view());
            slot.timeText.Set(StringHelper::GetRemainTimeLocale(std::to_string(int64_t(mail.ExpireDT)), ""));
            slot.receiptButton.SetInteractable(!asking);
            // Keeps the serial by value, so the press does not depend on the mail still being
            // there.
            slot.receiptButton.OnClick(ui::Sound::Press, [this, serial = uint64_t(mail.MailGsn)] { Take({serial}); });
        },
        false);
}

void UIDiamondPanel::Take(std::vector<uint64_t> serials) {
    asking.Run([&] { return MClient::OnReqRecvMail(serials); },
               [this, serials](const auto& reply) {
                   if (reply) Taken(serials);
               });
}

void UIDiamondPanel::Taken(const std::vector<uint64_t>& serials) {
    constexpr uint64_t kAccountMail = 1;
    // One event for each mail, so taking three sends three and each removes its own serial from
    // the red dots.
    for (const uint64_t serial : serials)
        EventListner::TriggerEvent(events::MailAddByRedDot, eRedDotContentsUpdateType::Delete, kAccountMail, serial);
    UIMgr::Say(said::ContentsAreYours);
}
