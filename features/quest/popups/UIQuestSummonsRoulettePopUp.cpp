/*
 * Runs a prize wheel for two sources, an item that is used up or a quest that is completed.
 * LateInit looks up the prizes and starts Idle, which moves the light slowly until the confirm
 * button replaces it with Draw. Draw asks the server first, through AskForPrize, and then plays an
 * animation that ends on the prize it was given, so the random jumps have no influence on the
 * result. The flag isDrawing spans the whole draw and blocks a second press as well as closing.
 */
#include "features/quest/popups/UIQuestSummonsRoulettePopUp.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/requests/Contents.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Roulet_InfoTable.h"
#include "platform/math/Random.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "startup/core/GameCoreManager.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIQuestSummonsRoulettePopUp> factory;

// The slots lie on a circle of radius 132, numbered in order around it in steps of 45 degrees. The
// diagonal ones use 132 * 0.707, about 93, for both coordinates.
static const ui::LayoutFile layout{"UIQuestSummonsRoulettePopUp.wheel", R"(
    size    0x344+
    centre  0,0       -=gift@96~emblem
    centre  0,-132    UIItemRouletteSlotArr:0@76
    centre  93,-93    UIItemRouletteSlotArr:1@76
    centre  132,0     UIItemRouletteSlotArr:2@76
    centre  93,93     UIItemRouletteSlotArr:3@76
    centre  0,132     UIItemRouletteSlotArr:4@76
    centre  -93,93    UIItemRouletteSlotArr:5@76
    centre  -132,0    UIItemRouletteSlotArr:6@76
    centre  -93,-93   UIItemRouletteSlotArr:7@76
)"};

UIItemRouletteSlot::UIItemRouletteSlot(ui::Node* parent, const char* name)
    : Item(parent, name), winEffect(Add<ui::Effect>("winEffect")) {
    winEffect->SetLook(ui::look::kMarked);
    winEffect->Fill();
    Reset();
}
void UIItemRouletteSlot::Reset() {
    // The endless leap has to stop before the scale is set, or it would go on changing it.
    leap.Stop();
    SetScale(1);
    SetAlpha(1);
    SetChosen(false);
    winEffect->SetActive(false);
}
void UIItemRouletteSlot::OnInit(const Gacha_ResultTable& prize) {
    Reset();
    Set(ui::FaceOfItem(prize.RewardID, prize.RewardCount));
}
// The look stays as it is until OnInit resets the slot, which Draw brings about through ShowPrizes
// before the next round.
void UIItemRouletteSlot::ShowResult(bool isWon) {
    SetChosen(isWon);
    winEffect->SetActive(isWon);
    if (isWon)
        leap = ui::ScaleTo(this, {1.15f, 1.15f}, 0.35).PingPong();
    else
        SetAlpha(0.3f);
}

// Finds the wheel's row in the tables: the first function value of an item, or RouletReward of a
// quest that ends with a wheel. It gives 0 when the row is missing or has no wheel.
static uint32_t RouletteOf(eQuestRouletteType type, uint32_t tid) {
    if (type == eQuestRouletteType::UseItem) {
        const Item_NormalTable* item = GetItemNormalByTid(tid);
        return item ? item->ItemFunctionValue.Get(0) : 0;
    }
    const Quest_InfoTable* quest = GetQuestInfo(tid);
    return quest && UIQuestHelper::EndsWithWheel(*quest) ? quest->RouletReward : 0;
}

void UIQuestSummonsRoulettePopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    Title.SetRole(Role::Title);
    CloseButton.OnClick(ui::Sound::Close, [this] { Close(); });
    ConfirmButton.OnClick(ui::Sound::Press, [this] {
        if (isDrawing) return;
        if (!IsPossible()) return UIMgr::Refuse("CommonSMG_0067");
        // Idle and Draw both move the light, so Idle must stop before Draw starts.
        StopRoutine("Idle");
        Run(Draw(), "Draw");
    });
}

void UIQuestSummonsRoulettePopUp::LateInit(eQuestRouletteType kind, uint32_t id) {
    isMutePrevButton = true;  // all close but this one
    UIMgr::PanelsAllCloseExceptionMutePrev();
    isMutePrevButton = false;
    type = kind;
    tid = id;
    const Roulet_InfoTable* roulette = GetRouletInfoByTid(RouletteOf(type, tid));
    prizes.clear();
    if (roulette)
        for (const Gacha_ResultTable* prize : GetGachaResultListByGroup(roulette->RouletReward))
            prizes.push_back(prize);
    Title.SetKey(roulette && roulette->RouletType == 2 ? "CommonUI_1133" : "CommonUI_1132");
    // Prizes beyond the eight slots would have to share them, so such a list is dropped whole. The
    // wheel then stays empty, Idle ends at once and IsPossible refuses the draw.
    if (prizes.size() > kSlots) prizes.clear();
    for (auto& slot : UIItemRouletteSlotArr) slot.SetActive(false);
    for (size_t at = 0; at < prizes.size(); ++at) SlotOf(at).SetActive(true);
    ShowPrizes();
    Refresh();
    Run(Idle(), "Idle");
}

void UIQuestSummonsRoulettePopUp::Refresh() {
    ConfirmButton.Set(type == eQuestRouletteType::UseItem
                          ? GetLocaleFormatByTid("CommonUI_1131", NetData::GetStackableItemCount(tid))
                          : GetLocaleFormatByTid("CommonUI_1130", int(IsPossible()), 1));
}

bool UIQuestSummonsRoulettePopUp::IsPossible() const {
    return !prizes.empty() && (type == eQuestRouletteType::UseItem ? NetData::GetStackableItemCount(tid) > 0
                                                                   : UIQuestHelper::isQuestRouletteFreePossible(tid));
}

// Spreads the prizes evenly: three of them take slots 0, 2 and 5, four take 0, 2, 4 and 6. With at
// most kSlots prizes no two share a slot. The list must not be empty, since its size is the
// divisor.
UIItemRouletteSlot& UIQuestSummonsRoulettePopUp::SlotOf(size_t prize) {
    return UIItemRouletteSlotArr[int(prize * kSlots / prizes.size())];
}
void UIQuestSummonsRoulettePopUp::ShowPrizes() {
    for (size_t at = 0; at < prizes.size(); ++at) SlotOf(at).OnInit(*prizes[at]);
}
void UIQuestSummonsRoulettePopUp::Light(int index) {
    for (size_t at = 0; at < prizes.size(); ++at) SlotOf(at).OnEnableSelect(int(at) == index);
}

Routine UIQuestSummonsRoulettePopUp::Idle() {
    // Goes round until the routine is stopped, and ends at once without prizes, which also keeps
    // the modulo from dividing by zero.
    for (size_t at = 0; !prizes.empty(); ++at) {
        Light(int(at % prizes.size()));
        co_await platform::Seconds(0.6);
    }
}

platform::Task<uint32_t> UIQuestSummonsRoulettePopUp::AskForPrize() {
    // For a quest, the request that completes it also brings the prize. The event is sent only
    // after a reply, and a missing reply gives 0.
    if (type == eQuestRouletteType::SummonQuestClear) {
        const auto reply = co_await MClient::QuestComplete(tid);
        if (const Quest_InfoTable* quest = reply ? GetQuestInfo(tid) : nullptr)
            ::Tell(events::QuestFreeRouletteUseEventUpdate, eQuestType(quest->QuestType));
        co_return reply ? uint32_t(reply->gacha_reulst_tid) : 0;
    }
    GameCoreManager::instance()->AddCoolTimeLock(tid, true);  // nothing else uses it meanwhile
    const auto reply = co_await MClient::OnReqUseStackableItem(tid, 1, ports::GetMainPlayer().actorId, true);
    // Released whether or not a reply came, or the item would stay locked after a failure.
    GameCoreManager::instance()->AddCoolTimeLock(tid, false);
    co_return reply && !reply->gacha_result_tid_list.empty() ? reply->gacha_result_tid_list[0] : 0;
}

Routine UIQuestSummonsRoulettePopUp::Draw() {
    constexpr double kSpins = 4;
    isDrawing = true;
    ShowPrizes();
    const uint32_t prizeTid = co_await AskForPrize();
    // The reply may have changed the item count or used up the free turn, so the button is brought
    // up to date before the animation.
    Refresh();
    // Without a prize the wheel goes back to idling, and the player may close it or try again.
    if (!prizeTid) {
        isDrawing = false;
        Run(Idle(), "Idle");
        co_return;
    }
    // It jumps slower and slower.
    size_t at = 0;
    for (double passed = 0; passed < kSpins;) {
        const size_t others = prizes.size() - 1;
        // Steps ahead by 1 to others places, so the light never stays where it was. With five
        // prizes the step is 1 to 4. A single prize leaves no other place, and the check avoids a
        // modulo by zero.
        if (others) at = (at + 1 + platform::Random::Bits() % others) % prizes.size();
        Light(int(at));
        // The pause grows by 0.02 every half second, from 0.04 at the start to 0.18 in the last
        // half of the four seconds.
        const double pause = 0.04 + 0.02 * int(passed / 0.5);
        passed += pause;
        co_await platform::Seconds(pause);
    }
    // If the prize isn't among those shown, find gives the end, the index equals the size and no
    // slot is lit.
    Light(int(std::ranges::find(prizes, prizeTid, &Gacha_ResultTable::TID) - prizes.begin()));
    co_await platform::Seconds(1);
    for (size_t each = 0; each < prizes.size(); ++each) SlotOf(each).ShowResult(prizes[each]->TID == prizeTid);
    UIMgr::Say("CommonUI_1134");
    isDrawing = false;
}

void UIQuestSummonsRoulettePopUp::Close(float delayTime) {
    if (isDrawing) return UIMgr::Refuse("CommonUI_1135");
    UIBasePanel::Close(delayTime);
}
