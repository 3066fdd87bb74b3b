/*
 * Lets tests play with a full bag: they press cells and buttons on the screen and read what the
 * client then holds. SetUp has to reach the town first. Known and Real bring the client's and the
 * server's things into the same form, so that Agree can tell whether both sides have settled and
 * ExpectAgreement can check them.
 */
#pragma once
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/settings/StoredSets.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/message/HudNotices.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIBasePanel.h"
#include "ui/panel/UIMgr.h"

inline constexpr uint32_t kPotion = 220101, kMana = 221101, kHelmet = 201001, kSword = 101001, kRareSword = 101002,
                          kRune = 501004, kBox = 310101, kChoiceBox = 320001, kPiece = 711001, kGemPiece = 712001,
                          kCrest = 601001;

// Plays with what is in the bag.
struct BagPlay : PlayTest, platform::Entity {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        InGameHelper::DisassembleSettintDataSet::SetData({});
    }
    static uint64_t Owned(uint32_t tid) { return NetData::GetStackableItemCount(tid); }

    // The first press explains, the second takes.
    void Pick(uint32_t tid) {
        PressCell(tid);
        Wait();
        PressCell(tid);
        Wait();
    }
    // The first button of that name or caption, where several are alike.
    static ui::Node* First(std::string_view what, ui::Node& within) {
        // A node that is switched off hides its whole branch, so nothing below it is searched.
        if (!within.IsSwitchedOn()) return nullptr;
        // Children come before the node itself, in their order. A button that is covered or can't
        // be pressed gives null, and the search goes on with its siblings.
        for (ui::Node* child : within.Children())
            if (ui::Node* found = First(what, *child)) return found;
        auto* button = dynamic_cast<ui::Button*>(&within);
        const bool isIt = button && (button->Value() == what || button->Name() == what) && button->IsInteractable();
        return isIt && ui::test::CoverOf(within).empty() ? button : nullptr;
    }
    void PressFirst(std::string_view what) {
        ui::test::Press(Await(what, [=] { return First(what, *ui::Screen::Main()); }));
    }
    static const NetData::EquipmentData& Helmet() {
        for (const auto& item : NetData::GetEquipmentInfos())
            if (item->Tid == kHelmet) return *item;
        throw std::runtime_error("no helmet");
    }
    static StatGains::value_type Gain(int32_t stat, float by) {
        StatGains::value_type gain(new projectvosk_messages::NotiActorStatSet::AddStatMapEntry);
        gain->key = stat;
        gain->value = by;
        return gain;
    }
    static bool HasBadge(uint32_t tid) {
        return std::ranges::any_of(CellOf(tid)->Children(), [](const ui::Node* child) {
            return std::string_view(child->Name()) == "ReddotObject" && child->IsSwitchedOn();
        });
    }
    static size_t CountOf(uint32_t equipmentTid) {
        return size_t(std::ranges::count_if(NetData::GetEquipmentInfos(),
                                            [=](const auto& item) { return item->Tid == equipmentTid; }));
    }
    // What both sides know to be there: serials, or the id and count of stacks.
    using Things = std::set<std::pair<uint64_t, uint64_t>>;
    // Three potions become {220101, 3}, a helmet with serial 57 becomes {57, 1}. Empty stacks are
    // left out, so it makes no difference if only one side still lists them. Being a set, it
    // doesn't depend on the order of the lists.
    static Things ThingsOf(const auto& stacks, const auto&... withSerials) {
        Things things;
        for (const auto& item : stacks)
            if (item->Cnt) things.emplace(item->Tid, item->Cnt);
        const auto add = [&](const auto& all) {
            for (const auto& item : all) things.emplace(item->Gsn, 1);
        };
        (add(withSerials), ...);
        return things;
    }
    static Things Known() {
        return ThingsOf(NetData::GetItemDatas(), NetData::GetEquipmentInfos(), NetData::GetAccessoryInfos(),
                        NetData::GetRuneInfoList(), NetData::GetCrestInfos());
    }
    Things Real() {
        const auto& state = Mine().state;
        return ThingsOf(state.StackableItemInfos, state.EquipmentInfos, state.listAccessoryInfo, state.listRuneInfo,
                        state.listCrestInfo);
    }
    // And nothing is under way any more. How much the player can carry is told last.
    bool Agree() {
        // A panel that is null is passed over, one that blocks its back button means that
        // something is still under way.
        for (const UIBasePanel* panel :
             {UIMgr::GetPanel<DisassemblePanelNew>().Base(), UIMgr::GetPanel<ItemDeletePanelNew>().Base(),
              UIMgr::GetPanel<UIPeaceComposePopup>().Base()})
            if (panel && panel->isBlockPrevBtn) return false;
        // The order counts: the main player is only asked for once the game is active, and the two
        // sets are built only when the quick checks hold.
        return ports::IsInGameActive() && ports::GetMainPlayer().isUsable && NetData::InvenTotalWeight() > 0 &&
               Known() == Real() && !GameCoreManager::instance()->IsReconnecting();
    }
    // Compares the sets themselves, so a failure prints what each side has, where Agree would only
    // say no.
    void ExpectAgreement() { EXPECT_EQ(Known(), Real()); }
};
