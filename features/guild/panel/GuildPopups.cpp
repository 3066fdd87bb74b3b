/*
 * Fills and runs five dialogs about the player's guild: donating to it, reading its attendance,
 * level and buff tables, and picking other guilds to watch. The two that send requests redraw in
 * Refresh, which guild changes trigger, and close themselves there once the guild or the needed
 * right is gone. The three tables are filled once in AwakeInit and have no Refresh of their own.
 * Requests go through the popup's own OneRequest, which holds Refresh as its callback. The layouts
 * at the top name the nodes that the row structs bind to, so both sides must keep the same names.
 */
#include "features/guild/panel/GuildPopups.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/Union.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Guild.h"
#include "features/guild/GuildBadges.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Guild_AttendanceTable.h"
#include "gamedata/rows/Guild_DonationTable.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "gamedata/rows/Guild_PointBuffTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/TextChecks.h"
#include "ui/doors/Buffs.h"
#include "ui/kit/Patiently.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;
using platform::Format;

// Nothing below refers to these objects: whatever they do for their panels happens through their
// construction at program start.
static PanelFactory<UIGuild_GuildDonationPopup> donationFactory;
static PanelFactory<UIGuild_AttendanceInfoPopup> attendanceFactory;
static PanelFactory<UIGuild_BenefitPopup> benefitFactory;
static PanelFactory<UIGuild_GuildPointBuffInfoPopup> buffFactory;
static PanelFactory<UIGuild_AlertManagementPopup> alertFactory;

// The word before each ~ is the node name a member of GuildDonationRow asks for, such as guildList
// for guildRewards. Rename both sides together.
static const ui::LayoutFile donationRow{"GuildDonationRow", R"(
    size   704x96 plate
    left   14,0   nameText~text.name 140x24
    topleft 158,6 guildText~text.caption 124x20
    topleft 158,30 guildList~none 124x60
    topleft 290,6 ownText~text.caption 124x20
    topleft 290,30 ownList~none 124x60
    right  150,0  priceText~text.cell 140x24
    right  12,0   donateBtn~button.gold 126x42
)"};
static const ui::LayoutFile attendanceRow{"GuildAttendanceRow", R"(
    size   504x64 plate
    left   14,0   countText~text.name 200x24
    right  12,0   rewardList~none 240x58
)"};
static const ui::LayoutFile benefitRow{"GuildBenefitRow", R"(
    size   584x48 plate
    left   14,0   levelText~text.name 110x24
    left   130,0  memberText~text.value 60x24
    left   210,0  contentsText~text.caption 360x24
)"};
// The offsets 130 and 210 repeat those of memberText and contentsText in benefitRow, so that each
// head stands over its column. The level column has no head.
static const ui::LayoutFile benefitHeads{"UIGuild_BenefitPopup.heads", R"(
    size   0x26
    left   130,0  head0~text.head 80x22
    left   210,0  head1~text.head 360x22
)"};
static const ui::LayoutFile buffHeads{"UIGuild_GuildPointBuffInfoPopup.heads", R"(
    size   0x26
    left   70,0   head0~text.head 200x22
    right  24,0   head1~text.head 130x22
)"};
// The step goes into the node called nameText, since GuildBuffRow binds its stepText to that name.
static const ui::LayoutFile buffRow{"GuildBuffRow", R"(
    size   504x68 plate
    left   10,0   skillIcon@48
    left   70,-12 nameText~text.name 200x24
    left   70,13  effectText~text.caption 300x20
    right  14,0   pointText~text.value 130x24
)"};

// Takes the rewards by value and hands them on to the fill callback, so the caller's vector may be
// gone by the time a cell is drawn. Reward can be any type that InvenObject::Explain accepts.
template <class Reward>
static void ShowRewards(ui::List<InvenObject>& list, std::vector<Reward> rewards) {
    // The size is read before the move: arguments are evaluated in no fixed order, so asking for
    // it inside the Fill call could give 0.
    const int count = int(rewards.size());
    list.SetCell({48, 48});
    list.Fill(count, [rewards = std::move(rewards)](int at, InvenObject& cell) { cell.Explain(rewards[size_t(at)]); });
}

// ---- donations

void GuildDonationRow::Show(eGuildDonationType type, bool mayDonate) {
    const Guild_DonationTable* row = GetGuildDonationDataByDonationType(type);
    // Leaves the row as it was, button included, when the table has no such donation.
    if (!row) return;
    nameText.Set(GetLocaleByTid(row->DonationName));
    // Guild experience always comes first, as a slot with a type and no id. The guild's item
    // follows only if its id isn't 0, so a row with 50 experience and no item shows a single cell.
    std::vector<InvenSlotData> toGuild{{eInvenItemType::GuildExp, 0, row->RewardGuildExp}}, own;
    if (row->GuildRewardID) toGuild.emplace_back(row->GuildRewardID, row->GuildRewardCnt);
    // Ids and counts are two parallel columns: the count at i belongs to the id at i.
    for (size_t i = 0; i < row->RewardID.size(); ++i) own.emplace_back(row->RewardID[i], row->RewardCnt.Get(i));
    ShowRewards(guildRewards, std::move(toGuild));
    ShowRewards(ownRewards, std::move(own));
    const Item_InfoTable* item = GetItemInfoByTid(row->DonationCostItem);
    priceText.SetText(Format("{0} {1:N0}", item ? GetLocaleByTid(item->ItemName) : "", row->DonationCostCount));
    // Too small a stock only changes the colour of the price. The button stays usable, because
    // Donate then leads to where the item can be had.
    const bool isEnough = NetData::GetStackableItemCount(row->DonationCostItem) >= row->DonationCostCount;
    priceText.OnColorChanger(isEnough ? 0 : 1);
    donateBtn.SetInteractable(mayDonate);
    UIMgr::CreateReddotObject(&donateBtn, {Dots::GuildDonation}, {row->TID});
}

void UIGuild_GuildDonationPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    // Goods and inventory count too, since the colour of each price depends on what the player
    // holds.
    RefreshOn(NetData::GuildChangeEvent, NetData::InventoryChangeEvent, NetData::GoodsChangeEvent);
}
void UIGuild_GuildDonationPopup::OnPanelDisable() {
    LookedAt(Dots::GuildDonation);
    UIBasePanel::OnPanelDisable();
}
void UIGuild_GuildDonationPopup::Refresh() {
    // The guild can be lost while the popup is open, and everything below reads its data.
    if (!UIGuildManager::IsGuildSpecified()) return Close();
    countText.Set(
        Format("{0:N0} / {1:N0}", UIGuildManager::GetGuildTotalDonationCnt(), UIGuildManager::DailyMaxDonationCnt()));
    // All three buttons go dead together, either when the day's donations are used up or while a
    // request is under way.
    const bool mayDonate = UIGuildManager::GetGuildRemainDonationCnt() && !asking;
    rows.Fill(3, [this, mayDonate](int at, GuildDonationRow& row) {
        // The row's place gives the type: rows 0, 1 and 2 stand for the types 1, 2 and 3.
        const eGuildDonationType type = eGuildDonationType(at + 1);
        row.Show(type, mayDonate);
        row.donateBtn.OnClick(ui::Sound::Press, [this, type] { Donate(type); });
    });
}
// Looks up the price and the stock anew at the click, so it doesn't rely on what the row showed
// when it was last drawn.
void UIGuild_GuildDonationPopup::Donate(eGuildDonationType type) {
    const Guild_DonationTable* row = GetGuildDonationDataByDonationType(type);
    if (!row) return;
    if (NetData::GetStackableItemCount(row->DonationCostItem) < row->DonationCostCount)
        ports::ShowGetItemContentsLinkPanel(row->DonationCostItem);
    else
        asking.Run([=] { return MClient::OnReqGuildDonation(uint32_t(type)).Soon(); });
}

// ---- tables to read

void UIGuild_AttendanceInfoPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    // Read once, at opening; this popup listens to no event that would bring a newer count.
    yesterdayValue.Set(Format("{0:N0}", UIGuildManager::GetYesterdayAttendanceCnt()));
    // The callback keeps its own copy of this list of pointers, as it can be called after
    // AwakeInit has returned.
    const auto table = GetGuildAttendanceDataList();
    rows.SetScrollItems(int(table.size()), [table](int at, GuildAttendanceRow& line) {
        const Guild_AttendanceTable& row = *table[size_t(at)];
        line.countText.Set(GetLocaleFormatByTid("CommonUI_0025", row.NeedMemberCnt));
        std::vector<InvenSlotData> list;
        for (size_t i = 0; i < row.RewardID.size(); ++i) list.emplace_back(row.RewardID[i], row.RewardCnt.Get(i));
        ShowRewards(line.rewards, std::move(list));
    });
}

void UIGuild_BenefitPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    const auto table = GetGuildLvTableDataList();
    rows.SetScrollItems(int(table.size()), [table](int at, GuildBenefitRow& line) {
        const Guild_LvTable& row = *table[size_t(at)];
        line.levelText.Set(GetLocaleFormatByTid("CommonUI_0190", row.GuildLv));
        line.memberText.Set(std::to_string(row.GuildMemberCnt));
        std::string brings;
        // An empty key and "0" both mean that the level brings nothing of that kind. With only the
        // first and third keys filled, the line reads as two texts with one comma between them.
        for (const std::string_view key : {row.OpenContentsDes, row.OpenGuildShopDes, row.GetGuildLvSkillLocale})
            if (!key.empty() && key != "0") brings += (brings.empty() ? "" : ", ") + std::string(GetLocaleByTid(key));
        line.contentsText.Set(brings);
    });
}

// Shows a buff that the player needn't have: it builds a BuffData from the tables alone. The
// buff's step serves as the skill's level, so step 2 takes the ability whose Level is 2. If the
// skill or that level is missing, nothing opens.
static void ShowBuff(const Guild_PointBuffTable& row) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(row.Buff);
    if (!skill) return;
    for (const Skill_AbilityTable* ability : GetSkillAbilityBySkillIDList(skill->SkillID)) {
        if (ability->Level != row.BuffStep) continue;
        auto buff = std::make_shared<BuffData>();
        buff->m_Skill_InfoTable = skill;
        buff->m_Skill_AbilityTable = ability;
        return void(UIMgr::OpenPanel<UIBuffInfo>(std::move(buff), BuffInfoPos::Right));
    }
}

void UIGuild_GuildPointBuffInfoPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    const auto table = GetGuildPointBuffDataListAll();
    rows.SetScrollItems(int(table.size()), [table](int at, GuildBuffRow& line) {
        const Guild_PointBuffTable& row = *table[size_t(at)];
        // Capturing row by reference works because it refers to the table's own entry, not to an
        // element of the copied list or to a local.
        line.icon.InitSlot(row.Buff, {.withGrade = true, .withLevel = true}, [&row] { ShowBuff(row); });
        UIMgr::CreateReddotObject(&line.icon, {Dots::GuildPointBuff}, {row.TID});
        line.stepText.Set(GetLocaleFormatByTid("CommonUI_0222", row.BuffStep));
        line.pointText.Set(GetLocaleFormatByTid("CommonUI_1367", Format("{0:N0}", row.GuildPoint)));
        const Skill_InfoTable* skill = GetSkillInfoByTid(row.Buff);
        line.effectText.Set(skill ? GetLocaleByTid(skill->SkillDes) : std::string_view());
    });
}
void UIGuild_GuildPointBuffInfoPopup::OnPanelDisable() {
    LookedAt(Dots::GuildPointBuff);
    // ShowBuff may have opened this one from a row, and it would otherwise stay behind without its
    // list.
    UIMgr::Close<UIBuffInfo>();
    UIBasePanel::OnPanelDisable();
}

// ---- guilds to watch

void UIGuild_AlertManagementPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    // Page 0 is for finding and adding guilds, page 1 for those already watched. Changing pages
    // sends no request.
    pages.SetKeys({"GuildUI_034", "GuildUI_035"}, [this](int) { Refresh(); });
    searchBtn.OnClick(ui::Sound::Press, [this] { OnSearch(); });
    searchInput.OnSubmit([this] { OnSearch(); });
    clearBtn.OnClick(ui::Sound::Close, [this] { LateInit(), Refresh(); });
    RefreshOn(NetData::GuildChangeEvent);
}

// Puts the popup back to an empty search on the first page. The clear button uses it too and calls
// Refresh itself afterwards, as nothing here redraws.
void UIGuild_AlertManagementPopup::LateInit() {
    pages.SelectSilent(0);
    searchInput.SetSilent("");
    found.clear();
    hasSearched = false;
}

void UIGuild_AlertManagementPopup::OnSearch() {
    const std::string name(platform::Trimmed(searchInput.Value()));
    // Forbidden letters are checked before emptiness. The name is already trimmed, so one made of
    // blanks alone counts as empty.
    const char* refusal = UILogic::HasForbiddenLetter(name) ? said::TextNotAllowed
                          : name.empty()                    ? said::EnterName
                                                            : nullptr;
    if (refusal) return UIMgr::Refuse(refusal);
    // The request borrows the local name by reference, so it has to be called before OnSearch
    // returns.
    asking.Run([&] { return Patiently(MClient::OnReqGuildSearch(name)); },
               [this](const auto& reply) {
                   // A failed search keeps the earlier results and hasSearched as they were.
                   if (!reply) return;
                   found.clear();
                   for (const auto& guild : reply->GuildInfos)
                       if (guild->Gsn != NetData::GetGuildDataGsn()) found.emplace_back(*guild);
                   hasSearched = true;
               });
}

void UIGuild_AlertManagementPopup::Refresh() {
    // The right to add is asked for on both pages, so losing it closes the popup even for someone
    // who is only removing guilds.
    if (!UIGuildManager::GetAuthority(GuildAuthorityType::GuildAlertAdd)) return Close();
    const bool isAdding = pages.Selected() == 0;
    for (ui::Node* part : std::initializer_list<ui::Node*>{&searchInput, &searchBtn, &clearBtn})
        part->SetActive(isAdding);
    // A copy, so the results stay in found while the other page is shown and are there again on
    // the way back.
    std::vector<GuildSummary> list = found;
    if (!isAdding) {
        list.clear();
        for (const auto& guild : NetData::GetGuildAlertDatas()) list.emplace_back(*guild);
    }
    // Before the first search an empty list on the adding page means nothing yet, so it gets no
    // text. The watched page says at once that it is empty.
    emptyText.SetActive(list.empty() && (!isAdding || hasSearched));
    emptyText.SetKey(isAdding ? "GuildUI_081" : "GuildUI_082");
    const int count = int(list.size());
    guilds.SetScrollItems(
        count,
        [this, isAdding, list = std::move(list)](int at, NarrowGuildRow& row) {
            // The button callbacks keep the number alone, not a reference into the list, which the
            // next Refresh replaces.
            const uint32_t gsn = list[size_t(at)].gsn;
            row.Show(list[size_t(at)]);
            if (!isAdding)
                return row.SetButton("CommonUI_0032", true, [this, gsn] {
                    asking.Run([gsn] { return Patiently(MClient::OnReqGuildAlertDel(gsn)); });
                });
            constexpr int kMost = 30;
            // Being full doesn't disable the button, so that a click can say why nothing was
            // added. With 29 guilds watched the request goes out, with 30 the message comes
            // instead.
            const bool isFull = NetData::GetGuildAlertInfosCnt() >= kMost;
            // Guilds already watched and members of one's own union can't be added.
            row.SetButton("GuildUI_034", !NetData::HaveGuildAlertData(gsn) && !NetData::GetUnionMemberInfo(gsn),
                          [this, gsn, isFull] {
                              if (isFull)
                                  UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("GuildSysMsg_020"),
                                                          eMsgPriority::Immediately);
                              else
                                  asking.Run([gsn] { return Patiently(MClient::OnReqGuildAlertAdd(gsn)); });
                          });
        },
        false);
}
