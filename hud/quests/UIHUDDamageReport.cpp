/*
 * Keeps count of the damage in a dungeon run and shows it for each party member with a gauge.
 * InitData builds the member list once per run, guarded by isInit; OnTakeDamage adds to the sums
 * and refreshes the cells. RunBegins and the field HUD clear isInit, so that the next InitData
 * starts from zero.
 */
#include "hud/quests/UIHUDDamageReport.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Dungeons.h"
#include "gamedata/lookups/Locale.h"
#include "rules/party/MyParty.h"
#include "rules/texts/CountTexts.h"
#include "ui/layout/LayoutFile.h"
#include "world/HudPorts.h"

namespace {

const ui::LayoutFile layout{"UIHUDDamageReport", R"(
    size      330x226
    top-left  0,0     scrollRect 330x226
)"};
const ui::LayoutFile row{"UIHUDDamageReportSlot", R"(
    size          330x38  hud.line
    top-left      10,3    txtNickname 190x18
    top-right     10,3    txtDamage
    bottom-left   10,5    imgDamageGauge~gauge.thin 310x6
)"};

}  // namespace

void UIHUDDamageReportSlot::Show(const std::string& name, uint64_t damage, uint64_t total) {
    constexpr float kJump = 0.1f;  // a greater rise is seen to come
    txtNickname.SetPlain(name);
    txtDamage.Set(StringHelper::GetCountToString(damage));
    // Before any damage the total is 0, and the share is set to 0 rather than divided.
    const float share = total ? float(double(damage) / double(total)) : 0;
    // An older tween would go on writing its own values over the new share.
    filling.Stop();
    // From 0.30 to 0.45 the gauge glides; to 0.35, or down to 0.20, it is set at once.
    if (share - imgDamageGauge.Share() > kJump)
        filling = platform::Tween::Number(Life(), imgDamageGauge.Share(), share, 1,
                                          [this](float now) { imgDamageGauge.Set(now); });
    else
        imgDamageGauge.Set(share);
}

void UIHUDDamageReport::Wire() {
    Listen(events::OnTakeDamage, [this](uint64_t caster, uint64_t damage) { OnTakeDamage(caster, damage); });
    Listen(events::RunBegins, [this] {
        // Without this InitData would return at its guard and keep the sums of the last run.
        isInit = false;
        InitData();
    });
    Listen(events::UpdateParty, [this](ePartyEvent event) {
        using enum ePartyEvent;
        // The list is tested before the exchange, so a filled list keeps isInit and its sums.
        if (event == OnInvitationPartyAccpet && members.empty() && std::exchange(isInit, false))
            return InitData();  // who starts the game in the midst of a run learns of the party last
        if (event != OnNotiLeaveParty && event != OnPartyMemberKick && event != OnNotiPartyMemberKick) return;
        // The damage of those who left stays in total. With 60, 30 and 10 of 100, losing the
        // second leaves the others at 60% and 10%.
        std::erase_if(members, [](const Member& member) { return !NetData::ContainsPartyInfo(member.cuid); });
        Show();
    });
}

void UIHUDDamageReport::Refresh(HUDType type) {
    if (type == HUDType::InField) isInit = false;
    if (type == HUDType::Dungeon) InitData();
}

void UIHUDDamageReport::InitData() {
    // Refresh can come often during a dungeon; this guard keeps it from wiping the sums.
    if (std::exchange(isInit, true)) return;
    members.clear();
    total = 0;
    const auto add = [this](const NetData::PartyCharacterData& who) {
        members.push_back({who.Cuid, who.is_ai ? std::string(GameCoreGroupLowData::GetLocaleByTid(who.NickName))
                                               : std::string(who.NickName)});
    };
    const uint64_t leader = UIPartyManager::partyMasterCuid();
    for (const auto& member : UIPartyManager::GetPartyMember()) add(*member);
    // The player gets 0, the leader 1 and the others 2. A player who leads gets 0, and equal ranks
    // keep the party's order.
    std::ranges::stable_sort(members, {}, [leader](const Member& member) {
        return member.cuid == NetData::GetCharInfoCuid() ? 0 : member.cuid == leader ? 1 : 2;
    });
    Show();
}

void UIHUDDamageReport::Show() {
    scrollRect.SetScrollItems(
        int(members.size()),
        [this](int at, UIHUDDamageReportSlot& slot) {
            slot.Show(members[size_t(at)].name, members[size_t(at)].damage, total);
        },
        false);
}

void UIHUDDamageReport::OnTakeDamage(uint64_t caster, uint64_t damage) {
    if (!isInit || members.empty()) return;
    total += damage;
    // A caster outside the list still raises total, so the members' shares sink: 50 by a member
    // and 50 by another make 50%.
    if (const auto member = std::ranges::find(members, caster, &Member::cuid); member != members.end())
        member->damage += damage;
    // A new total changes the share of every row, not just the caster's.
    scrollRect.RefreshCells();
}
