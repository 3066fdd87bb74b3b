/*
 * Runs the dialogs that found a guild and that change its emblem. Both leave the emblem to
 * MarkChoice and read its icon and background when the player confirms. Founding checks the name,
 * shows the price against what the player has, and sends one request at a time; the dialog closes
 * when the player is found to be in a guild. The emblem dialog sends its change and closes at
 * once, without waiting for the answer.
 */
#include "features/guild/lobby/Founding.h"

#include "client/model/guild/Guild.h"
#include "client/model/items/Items.h"
#include "client/requests/Guild.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/ConfigTable.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/TextChecks.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<UIGuild_CreateGuildPopup> createFactory;
static PanelFactory<UIGuild_GuildMarkChangePopup> markFactory;

namespace {

constexpr int kNameLetters = 8, kIntroduceLetters = 16;

// The first value is the item to pay with, the second how many: {5, 300} asks for 300 of item 5. A
// missing row or one with fewer than two values gives an empty group, which keeps the indexing
// below within bounds.
UISimpleCostGroup::Record_SimpleCostGroup Price() {
    const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(config::GuildFoundingPrice);
    if (!row || row->ConfigValue_1.size() < 2) return {};
    const uint32_t item = uint32_t(row->ConfigValue_1[0]);
    return {
        .costItemTid = item, .cost = uint64_t(row->ConfigValue_1[1]), .haveCnt = NetData::GetStackableItemCount(item)};
}

}  // namespace

void UIGuild_CreateGuildPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    nameInput.SetLimit(kNameLetters);
    nameInput.OnChange([this] { Refresh(); });
    introduceInput.SetLimit(kIntroduceLetters);
    // The position of a key is the join type itself: LateInit selects by
    // GuildSummary::kApplication, and Create sends Selected() as JoinType. Reordering the keys
    // would change what is sent.
    joinType.SetKeys({"CommonUI_0010", "CommonUI_0011"});
    createBtn.OnClick(ui::Sound::Press, [this] {
        // Checked on the press and not while typing, so the button may be enabled for a name that
        // is refused here.
        if (UILogic::HasForbiddenLetter(nameInput.Value())) return UIMgr::Refuse(said::TextNotAllowed);
        Create();
    });
    // What the player owns decides whether createBtn is enabled, so a change to it has to refresh
    // the price.
    RefreshOn(NetData::GoodsChangeEvent, NetData::InventoryChangeEvent);
    Listen(NetData::GuildChangeEvent, [this] {
        if (NetData::GetGuildDataGsn()) Close();  // founded, or taken in by another meanwhile
    });
}

void UIGuild_CreateGuildPopup::LateInit() {
    mark.Begin(0, 0);
    nameInput.SetSilent("");
    introduceInput.SetSilent("");
    joinType.SelectSilent(int(GuildSummary::kApplication));
    nameInput.Focus();
}

void UIGuild_CreateGuildPopup::Refresh() {
    const auto price = Price();
    cost.Init(price);
    // Having exactly the price is enough: 300 of 300 passes, 299 does not. While a request is
    // running the button stays off, which keeps a second press from founding again.
    createBtn.SetInteractable(!nameInput.IsEmpty() && price.haveCnt >= price.cost && !asking);
}

void UIGuild_CreateGuildPopup::Create() {
    auto wanted = protocol::New<projectvosk_messages::ReqCreateGuild>();
    wanted->GuildName = nameInput.Value();
    wanted->JoinType = uint32_t(joinType.Selected());
    wanted->MarkIconId = mark.icon;
    wanted->MarkBackId = mark.background;
    wanted->NoticeMsg = "";
    wanted->IntroduceMsg = introduceInput.Value();
    asking.Run([&] { return MClient::OnReqCreateGuild(wanted).Soon(); });
}

void UIGuild_GuildMarkChangePopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    closeBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    acceptBtn.OnClick(ui::Sound::Press, [this] {
        // Starts from a copy of the whole guild record, so the fields that aren't edited here go
        // back with their present values.
        NetData::GuildData wanted = NetData::GetGuildData();
        wanted.MarkIconId = mark.icon;
        wanted.MarkBackgroundId = mark.background;
        MClient::OnReqGuildInfoModify(wanted);
        Close();
    });
    // The right to change the emblem can be lost while the dialog is open, and then it closes.
    Listen(NetData::GuildChangeEvent, [this] {
        if (!UIGuildManager::GetAuthority(GuildAuthorityType::GuildMarkChange)) Close();
    });
}

void UIGuild_GuildMarkChangePopup::LateInit() {
    mark.Begin(NetData::GetGuildDataMarkIconId(), NetData::GetGuildDataMarkBackgroundId());
}
