/*
 * Runs the trade and the sharing of what lies in the guild's storage, and shows each member's part
 * in a monster fight. An item is offered through the sell popup, and an existing sale is bought or
 * taken back through Offer. Profit is shared in two steps: the distribution popup collects the
 * members, then the sum popup divides an amount among them and sends the request. The popups
 * follow guild events, and those bound to a stored item also follow the storage, because other
 * members change both meanwhile. Contributions are asked for once per fight and kept.
 */
#include "features/guild/storage/GuildSales.h"

#include <algorithm>
#include <map>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Guild.h"
#include "client/requests/GuildStorage.h"
#include "features/guild/widgets/GuildRow.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildShelves.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/IconNames.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Market.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace UIGuildManager;
using platform::Format;

static PanelFactory<UIGuild_SellSignUpPopup> sellFactory;
static PanelFactory<UIGuild_DistributionPopup> shareFactory;
static PanelFactory<UIGuild_SumSetPopup> sumFactory;
static PanelFactory<UIGuild_ContributionDetailInfoPopup> contributionFactory;

static const ui::LayoutFile shareRow{"GuildShareRow", R"(
    size   0x56
    fill   0,0    pressBtn~plate
    fill   0,0    selectFrame~selected
    left   12,0   classIcon@36~medal
    left   60,-11 nameText~text.name 220x22
    left   60,12  positionText~text.caption 220x20
    left   290,0  pointText~text.value 110x22
    left   420,0  workText~text.value 160x22
    left   590,0  giftText~text.value 160x22
    left   760,0  stateText~text.caption 140x22
)"};
static const ui::LayoutFile shareHeads{"UIGuild_DistributionPopup.heads", R"(
    size   0x46
    left   60,0   head0~text.caption 220x22
    left   290,0  head1~text.caption 120x22
    left   420,0  head2~text.caption 166x44
    left   590,0  head3~text.caption 166x44
    left   760,0  head4~text.caption 140x22
)"};
static const ui::LayoutFile contributionRow{"GuildContributionRow", R"(
    size   504x56 plate
    left   8,0    rankText~text.value 80x28
    left   92,0   classIcon@36~medal
    left   140,-11 nameText~text.name 220x22
    left   140,12 positionText~text.caption 220x20
    left   358,0  shareText~text.value 120x24
)"};

// An unknown item gives an empty name.
static std::string_view NameOfItem(uint32_t tid) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    return row ? GetLocaleByTid(row->ItemName) : std::string_view();
}

// Sends the requests one after another without waiting for any answer; the lists arrive later.
// Without a guild nothing is sent.
void GuildSales::AskForLists() {
    const uint32_t guild = uint32_t(NetData::GetGuildDataGsn());
    if (!guild) return;
    MClient::OnReqGuildStorageTotalList(guild);
    MClient::OnReqGuildStorageSellList(guild);
    MClient::OnReqGuildStorageSellHistoryList(guild);
    MClient::OnReqGuildStorageAcquireHistoryList();
    MClient::OnReqGetGuildSkillData();
}

// ---- sales

// Answers whether there is nothing left to buy: it is the player's, or somebody else was faster.
static platform::Task<bool> Buy(uint64_t sale) {
    // co_await binds tighter than ||, so this ends with true if the purchase went through, or if
    // the player has no guild any more.
    if (co_await MClient::OnReqGuildStorageItemBuy(sale) || !IsGuildSpecified()) co_return true;
    // After a failed purchase the sell list is awaited by itself, because the answer below is read
    // from it. The other lists are asked for without waiting.
    co_await MClient::OnReqGuildStorageSellList(uint32_t(NetData::GetGuildDataGsn()));
    GuildSales::AskForLists();
    // A sale that is still listed gives false: the purchase failed, but there is something left to
    // buy.
    co_return std::ranges::none_of(GetValidGuildStorageSellInfoList(),
                                   [=](const auto& offered) { return offered->GuildStorageSellGsn == sale; });
}

// Opens the purchase dialog for a sale. The callbacks keep only its number and not the record,
// which may be gone by the time they run. A sale no longer known opens nothing.
void GuildSales::Offer(uint64_t gsn) {
    const auto* sale = NetData::GetGuildStorageSellInfo(gsn);
    if (!sale) return;
    const std::string question = GetLocaleFormatByTid("GuildUI_069", NameOfItem(sale->ItemId), uint64_t(sale->ItemCnt));
    UIMgr::OpenPanel<UIExchange_ItemBuyPopUp>(PurchaseOffer{
        .offer = {.item = InvenSlotData(sale->ItemId, sale->ItemCnt, sale->ItemGsn, sale->EnchantGrade, sale->PowerId),
                  .elementType = sale->ElementType,
                  .elementGrade = sale->ElementGrade,
                  .currency = sale->PurchaseItemId,
                  .price = sale->PurchasePrice},
        .buy = [gsn] { return Buy(gsn); },
        .takeBack =
            {GameCoreManager::instance(),
             [gsn, question] {
                 // Taking the sale back needs a second confirmation, and only a yes sends the
                 // cancel request.
                 UIPopUp::SetPopup(
                     question, PopUpBtnStyle::YESNO,
                     {UIMgr::GetPanel<UIGuild_GuildPanel>().Base(), [gsn] {
                          MClient::OnReqGuildStorageItemSellCancel(gsn, {GameCoreManager::instance(), OrAskAnew});
                      }});
             }},
        .mayTakeBack = GetAuthority(GuildAuthorityType::GuildStorageSell)});
}

// Connects the popup's inputs and events. Others can empty the storage or change the player's
// rights while it is open, so it listens to both and closes when there is nothing left to offer or
// no right to do it.
void UIGuild_SellSignUpPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    priceInput.SetAccepts(ui::InputField::Accepts::Digits);
    // Twelve digits keep the number far below the limit of the 64-bit value that Price parses.
    priceInput.SetLimit(12);
    priceInput.OnChange([this] {
        // A price above the highest allowed is replaced by that limit before Refresh computes from
        // it.
        if (const uint64_t most = ConfigNumber(config::GuildSaleHighestPrice); Price() > most)
            priceInput.SetSilent(std::to_string(most));
        Refresh();
    });
    count.OnChange([this] { Refresh(); });
    sellBtn.OnClick(ui::Sound::Press, [this] {
        const Item_InfoTable* row = GetItemInfoByTid(tid);
        if (!row) return;
        // The popup closes only on a good reply, so after a failed request the price and count are
        // still there for another try.
        asking.Run(
            [&] {
                return MClient::OnReqGuildStorageItemSell(row->ItemCategory, gsn, tid, count.Count(), Price(),
                                                          {GameCoreManager::instance(), GuildSales::OrAskAnew});
            },
            [this](const auto& reply) {
                if (reply) Close();
            });
    });
    Listen(NetData::GuildChangeEvent, [this] {
        if (!GetAuthority(GuildAuthorityType::GuildStorageSell)) Close();
    });
    Listen(NetData::GuildStorageChangeEvent, [this] {  // others take from it, too
        // Gear has its own number and is a single piece, so this is 1 while it is stored and 0
        // once it is gone. Other items give their stored count.
        const uint64_t left =
            gsn ? NetData::GetGuildStorageEquipInfo(gsn) != nullptr : NetData::GetGuildStorageStackableItemCnt(tid);
        if (!left) return Close();
        ShowStock(left);
        // Passes on the count already entered, so a change made by others doesn't put it back to
        // 1.
        count.Init(left, count.Count());
    });
}
// A number of 0 means a stackable item: with 40 in the storage up to 40 can be offered. Gear is
// limited to 1.
void UIGuild_SellSignUpPopup::LateInit(uint64_t ofGsn, uint32_t ofTid) {
    gsn = ofGsn;
    tid = ofTid;
    const uint64_t most = gsn ? 1 : NetData::GetGuildStorageStackableItemCnt(tid);
    ShowStock(most);
    count.Init(most, 1);
    priceInput.SetSilent(std::to_string(ConfigNumber(config::GuildSaleLeastPrice)));
}
// An item without a gear record is shown with enchant grade 0.
void UIGuild_SellSignUpPopup::ShowStock(uint64_t stored) {
    const auto* gear = NetData::GetGuildStorageEquipInfo(gsn);
    const InvenSlotData shown(tid, stored, gsn, gear ? uint32_t(gear->EnchantGrade) : 0);
    item.Init_View(shown);
    ui::ShowItemName(nameText, shown);
}
// Empty input gives 0, which Refresh doesn't accept as a price.
uint64_t UIGuild_SellSignUpPopup::Price() const { return std::strtoull(priceInput.Value().c_str(), nullptr, 10); }
void UIGuild_SellSignUpPopup::Refresh() {
    const uint64_t price = Price();
    // The price is for the whole lot: 1000 for 3 pieces shows 333.333 each. The divisor is at
    // least 1, so a count of 0 can't divide by zero.
    eachValue.Set(Format("{0:#,0.###}", double(price) / double(std::max<uint64_t>(1, count.Count()))));
    // The configured commission is in hundredths of a percent: 250 is shown as 2.5%.
    commissionValue.Set(
        Format("{0:N0}  ({1:#,0.##}%)", CommissionOf(price), ConfigNumber(config::GuildSaleCommission) / 100.));
    // Both price limits are inclusive. The last condition refuses a price of 0 even if the
    // configured least price is 0.
    sellBtn.SetInteractable(!asking && price >= uint64_t(ConfigNumber(config::GuildSaleLeastPrice)) &&
                            price <= uint64_t(ConfigNumber(config::GuildSaleHighestPrice)) && price);
}

// ---- shares

void UIGuild_DistributionPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // These two columns hold two numbers each, the total and in brackets that of the week, so
    // their heads name both.
    headTexts[2].Set(HeadWithWeek("CommonUI_1373", "CommonUI_1374"));
    headTexts[3].Set(HeadWithWeek("CommonUI_1375", "CommonUI_1376"));
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    allBtn.OnClick(ui::Sound::Select, [this] {
        const auto all = GetSortedGuildMemberInfoList();
        // If everybody is chosen already, the button clears the choice; otherwise it selects all,
        // including those chosen before.
        const bool isAll = chosen.size() == all.size();
        chosen.clear();
        if (!isAll)
            for (const auto& member : all) chosen.push_back(member->Cuid);
        Refresh();
    });
    okBtn.OnClick(ui::Sound::Press, [this] {
        if (chosen.empty()) return UIMgr::Refuse("CommonUI_1709");
        // This popup closes only if the next one did open, so the choice isn't lost otherwise.
        if (UIMgr::OpenPanel<UIGuild_SumSetPopup>(chosen, tid)) Close();
    });
    // Losing the right to distribute closes the popup; any other change of the guild redraws the
    // list.
    Listen(NetData::GuildChangeEvent,
           [this] { GetAuthority(GuildAuthorityType::GuildStorageProfitDistribution) ? RefreshLater() : Close(); });
}
void UIGuild_DistributionPopup::LateInit(uint32_t of) {
    tid = of;
    chosen.clear();
}
// Draws the members with their work and marks the chosen ones. Those who left are dropped first,
// since the counts shown below it and the state of allBtn depend on the size of the choice.
void UIGuild_DistributionPopup::Refresh() {
    const auto list = GetSortedGuildMemberInfoList();
    std::erase_if(chosen, [](uint64_t cuid) { return !IsMyGuildMember(cuid); });  // who has left has no share
    chosenText.Set(GetLocaleFormatByTid("GuildUI_Chosen", chosen.size()));
    allBtn.SetSelected(chosen.size() >= list.size());
    const int count = int(list.size());
    members.SetScrollItems(
        count,
        [this, list](int at, GuildShareRow& row) {
            const auto& member = *list[size_t(at)];
            const uint64_t cuid = member.Cuid;
            row.classIcon.SetSprite(ResourcesLoader::GetClassIconName(member.CharacterTid));
            row.nameText.SetPlain(*member.Nickname);
            row.positionText.Set(GetGuildPositionLocale(member.GuildPosition));
            row.pointText.Set(Format("{0:N0}", uint32_t(member.GuildPoint)));
            // Shows the total with the week's part in brackets, such as 1,200 (300).
            row.workText.Set(
                Format("{0:N0}  ({1:N0})", uint32_t(member.TotalContribution), uint32_t(member.WeeklyContribution)));
            row.giftText.Set(Format("{0:N0}  ({1:N0})", uint32_t(member.TotalDonationContribution),
                                    uint32_t(member.WeeklyDonationContribution)));
            ShowPresence(row.stateText, member);
            row.selectFrame.SetActive(std::ranges::count(chosen, cuid));
            row.pressBtn.OnClick(ui::Sound::Select, [this, cuid] {
                // A press toggles the member: erase returns how many it removed, and 0 means that
                // he wasn't chosen yet.
                if (!std::erase(chosen, cuid)) chosen.push_back(cuid);
                Refresh();
            });
        },
        false);
}

void UIGuild_SumSetPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    total.OnChange([this] { Refresh(); });
    okBtn.OnClick(ui::Sound::Press, [this] {
        // The total must be greater than the number of members: for 5 members 5 is refused, while
        // 6 gives 1 each with 1 over.
        if (total.Count() <= members.size())
            return UIMgr::ShowToastMessage(eToastType::Type_Error,
                                           GetLocaleFormatByTid("CommonUI_1494", members.size()));
        asking.Run(
            [this] {
                // The request carries the share of one member, not the total. 10 among 3 sends 3,
                // and the 1 left over isn't part of it.
                return MClient::OnReqGuildStorageProfitDistribution(
                    tid, total.Count() / members.size(), members, {GameCoreManager::instance(), GuildSales::OrAskAnew});
            },
            [this](const auto& reply) {
                if (reply) Close();
            });
    });
    RefreshOn(NetData::GuildChangeEvent);
    Listen(NetData::GuildStorageChangeEvent, [this] {  // others take from it, too
        // The entered total is kept while the stored amount changes; with nothing left the popup
        // closes.
        const uint64_t left = NetData::GetGuildStorageStackableItemCnt(tid);
        left ? total.Init(left, total.Count()) : Close();
    });
}
void UIGuild_SumSetPopup::LateInit(std::vector<uint64_t> who, uint32_t what) {
    members = std::move(who);
    tid = what;
    const uint64_t stored = NetData::GetGuildStorageStackableItemCnt(tid);
    // Begins with the least total that okBtn accepts, one more than the members, or with the whole
    // stock if that is less. For 4 members it is 5 out of 100 stored, or 3 if only 3 are there.
    total.Init(stored, std::min<uint64_t>(stored, members.size() + 1));
}
void UIGuild_SumSetPopup::Refresh() {
    // Members who have left are removed before anything is computed, so the shares are those of
    // the remaining ones. The check for an empty list must follow at once, because the divisions
    // below use its size.
    std::erase_if(members, [](uint64_t cuid) { return !IsMyGuildMember(cuid); });
    if (members.empty() || !GetAuthority(GuildAuthorityType::GuildStorageProfitDistribution)) return Close();
    const uint64_t stored = NetData::GetGuildStorageStackableItemCnt(tid), sum = total.Count();
    memberText.Set(GetLocaleFormatByTid("GuildUI_059", members.size()));
    storedValue.Set(Format("{0:N0}", stored));
    eachValue.Set(Format("{0:N0}", sum / members.size()));
    // What the division leaves over: 10 among 3 gives 3 each and a rest of 1.
    restValue.Set(Format("{0:N0}", sum % members.size()));
    okBtn.SetInteractable(!asking && sum && sum <= stored);
}

// ---- who did how much

using Shares = projectvosk_messages::ResGuildMonsterContributionUnitList;
static ModelPart<std::map<uint64_t, protocol::Shared<Shares>>> fights;  // once over, they stay as they are
// Stores each answer under the number of its fight, whoever asked for it. A newer answer for the
// same fight replaces the older one.
static RecvHandler::On<Shares> contributions{
    [](Shares& answer) { (*fights)[answer.MonsterContributionGsn] = protocol::Shared<Shares>(&answer); }};

// The answer isn't taken from the request but from the map, which the receiver above fills. A
// failed request ends this without opening anything.
static Routine BringContributions(uint64_t gsn) {
    // A fight already in the map skips the request, because the second condition is evaluated only
    // if the first holds.
    if (!fights->contains(gsn) && !co_await MClient::OnReqGuildMonsterContributionUnitList(gsn)) co_return;
    const auto known = fights->find(gsn);
    if (known != fights->end() && !known->second->GuildMonsterContributionInfos.empty())
        UIMgr::OpenPanel<UIGuild_ContributionDetailInfoPopup>(known->second);
    else
        UIMgr::Refuse("GuildUI_NoContribution");
}
// Starts the routine and returns nothing, so a caller can't tell whether the popup opened.
void GuildSales::ShowContributions(uint64_t gsn) { platform::Routines::Start(BringContributions(gsn)); }

// Ranks the fight's members by contribution and shows each one's share of the sum, with the
// player's own row apart. Without a fight the popup closes.
void UIGuild_ContributionDetailInfoPopup::LateInit(Fight fight) {
    if (!fight) return Close();
    // A copy, since the fight is shared with the map and sorting must not reorder what is kept
    // there.
    auto list = fight->GuildMonsterContributionInfos;
    // Sorts from the highest contribution down. Members with equal ones keep the order of the
    // answer, and still get different ranks.
    std::ranges::stable_sort(list, std::greater(), [](const auto& member) { return uint64_t(member->Contribution); });
    double sum = 0;
    for (const auto& member : list) sum += double(member->Contribution);
    // The rank is the position plus one. 250 out of a sum of 1000 shows 25.00%, and a sum of 0
    // shows 0.00% instead of dividing by it.
    const auto show = [sum](GuildContributionRow& row, size_t at, const auto& member) {
        row.Show(uint32_t(at) + 1, member.CharacterTid, *member.NickName, member.GuildPosition,
                 Format("{0:#,0.00}%", sum ? double(member.Contribution) / sum * 100 : 0.));
    };
    // First filled as for a player who took no part, with rank 0 and a dash. The loop below
    // overwrites it if he is in the list.
    own.Show(0, NetData::GetCharInfoCharacterTid(), NetData::GetCharInfoNickName(), MyGuildPosition(), "-");
    for (size_t at = 0; at < list.size(); ++at)
        if (list[at]->Cuid == NetData::GetCharInfoCuid()) show(own, at, *list[at]);
    // Taken before the list is moved into the callback, which may leave it empty.
    const int count = int(list.size());
    rows.SetScrollItems(count, [list = std::move(list), show](int at, GuildContributionRow& row) {
        show(row, size_t(at), *list[size_t(at)]);
    });
}
void GuildContributionRow::Show(uint32_t rank, uint32_t characterTid, std::string_view name, eGuildPosition position,
                                std::string_view share) {
    rankText.Set(rank);
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(characterTid));
    nameText.SetPlain(name);
    positionText.Set(GetGuildPositionLocale(position));
    shareText.Set(share);
}
