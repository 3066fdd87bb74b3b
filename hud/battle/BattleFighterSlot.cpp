/*
 * Fills one fighter's slot in the battle HUD from what its callers pass in. Show sets who it is,
 * with side, turn, rank and round results, while the other methods each update one changing part
 * such as health, hits or the ready mark. Show and ShowHealth both set the opacity, so the later
 * call wins: for a dead fighter ShowHealth has to come after Show.
 */
#include "hud/battle/BattleFighterSlot.h"

#include "client/model/pvp/BattleState.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"
#include "ui/theme/Colours.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static const ui::LayoutFile layout{"BattleFighterSlot", R"(
    size          264x80
    fill          0,0     targetBtn~plate
    fill          0,0     side~none
    top-left      8,8     classImage@30~medal
    top-left      46,5    row 4  crown@14 nameText~text.line
    top-right     8,6     row 6  rankText~text.muted hpText~text.value
    top-left      46,27   row 6  guildMark@14 severText~text.small guildNameText~text.small
    bottom-left   46,22   hpBar 210x9
    bottom-left   46,16   mpBar~gauge.thin 210x4
    bottom-left   46,0    row 6  OrderText~text.small roundsText~text.small attackTargetInfoName~text.small
    bottom-right  8,0     row 4  hitText~text.small target=crosshairs@14 leaderTarget=flag@14 eye@14 ready=check-circle@14
    right         8,-4    emoticon@36
    bottom-left   8,6     power@1
    bottom-left   8,6     battlePowerText~text.small 1x1
)"};

BattleFighterSlot::BattleFighterSlot(ui::Node* parent, const char* name) : FighterFace(parent, name) {
    // These marks stay hidden until something switches them on. The casts give the different
    // widget types one pointer type for the list.
    for (ui::Node* mark :
         {static_cast<ui::Node*>(&targetObj), static_cast<ui::Node*>(&leaderTargetObj),
          static_cast<ui::Node*>(&WatchImage), static_cast<ui::Node*>(&readyIcon), static_cast<ui::Node*>(&emoticon),
          static_cast<ui::Node*>(&powerIcon), static_cast<ui::Node*>(&battlePowerText)})
        mark->SetActive(false);
}

void BattleFighterSlot::Show(const NetData::BattleCharacterInfoData& who, const Place& place) {
    cuid = who.cuid;
    isOwnSide = place.isOwnSide;
    ShowFighter(FighterOf(who));
    nameText.SetColor(isOwnSide ? ui::colour::kTeam : ui::colour::kOpponent);
    Icon_Leader.SetActive(place.isLeader);
    rankText.Set(who.Rank ? Format("#{0}", who.Rank) : std::string("-"));
    constexpr const char* kTurns[] = {"CommonUI_0303", "CommonUI_0304", "CommonUI_0305"};
    // Only turns 0 to 2 have a label; -1, where all fight at once, and anything from 3 on hide the
    // text.
    OrderText.SetActive(place.turn >= 0 && place.turn < int(std::size(kTurns)));
    if (OrderText.IsSwitchedOn()) OrderText.SetKey(kTurns[place.turn]);
    std::string rounds;
    if (const auto* results = NetData::GetAddBattleModePlayerResult(cuid))
        for (const int32_t result : results->result)
            if (result)
                rounds += (rounds.empty() ? "" : " ") +
                          std::string(GetLocaleByTid(result == 1 ? "CommonUI_0317" : "CommonUI_0318"));
    roundsText.Set(rounds);
    SetAlpha(place.waits ? 0.6f : 1);
}

void BattleFighterSlot::ShowHealth(uint32_t now, uint32_t maxHp, uint32_t mp, uint32_t maxMp) {
    // IsAlive reads this, so a slot counts as dead until the first call with health above zero.
    hp = now;
    hpBar.Set(now, maxHp);
    mpBar.Set(mp, maxMp);
    // Widened to 64 bits, since 50,000,000 * 100 wouldn't fit in 32. The division rounds down, so
    // 1 of 300 shows 0% though the fighter lives; a maximum of 0 gives 0% too.
    hpText.Set(Format("{0}%", maxHp ? uint64_t(now) * 100 / maxHp : 0));
    // Living fighters keep the opacity that Show gave them. For the dead, the marks, aim and hits
    // are cleared, as no later notice need do so.
    if (hp) return;
    SetAlpha(0.45f);
    targetObj.SetActive(false);
    WatchImage.SetActive(false);
    ShowAim("");
    ShowHits(0);
}

void BattleFighterSlot::ShowReady(bool isShown, bool isReady) {
    readyIcon.SetActive(isShown);
    readyIcon.SetColor(isReady ? ui::colour::kGood : ui::colour::kMute);
}
void BattleFighterSlot::ShowHits(int attackers) {
    hitText.SetActive(attackers);
    hitText.Set(Format("x{0}", attackers));
}
void BattleFighterSlot::ShowEmoticon(std::string_view sprite) {
    emoticon.SetActive(!sprite.empty());
    emoticon.SetSprite(sprite);
}
