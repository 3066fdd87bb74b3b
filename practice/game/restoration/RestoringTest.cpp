/*
 * Lets a character die in the field, or writes a loss by hand, and then gets it back through the
 * restoration panel or a direct request. The fixture leads the player out of town, and its helpers
 * cause a death or take away a worn item just as the server would record it. The tests look at
 * both the client's data and the character's state, because an answer may be late, lost or
 * doubled. Waiting for the client to learn of a loss comes before trying to restore it.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Growth.h"
#include "features/restoration/UIDeathPanel.h"
#include "features/restoration/UIRestorationPanel.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Format.h"
#include "platform/time/DateTime.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "ui/doors/Levelup.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"

using namespace practice;

namespace {

// Out in the meadows, where death costs something.
class RestoringTest : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        // Gives the character experience to lose; the tests expect a death to take some of it.
        GiveExp(Me(), 1000);
        Travel(Me(), 101, {80, 0, 20});
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()) && ports::IsInGameActive(); }));
    }
    // The list of players is asked first, because during a lost connection it may be empty and
    // there would be no player for Me() to give.
    bool IsHere() { return !practice.server->game.Players().empty() && ActorOf(Me()) && ports::IsInGameActive(); }
    void Fall() {
        Actor& actor = *ActorOf(Me());
        Stage& stage = *StageOf(Me());
        uint64_t wolf = 0;
        // Settles on the last living monster found; without one the id stays 0. The damage is far
        // more than a character's health, so one blow is enough.
        for (const auto& [id, other] : stage.All())
            if (other->Is(eActorType::Monster) && !other->IsDead()) wolf = id;
        ChangeHealth(stage, actor, -1'000'000, 0, wolf);
    }
    // Something that is worn, as a death would take it; answers its serial.
    uint64_t LoseGear() {
        auto& state = Mine().state;
        // Needs at least one worn item. The copied pointer keeps the entry alive after it is
        // popped from the preset below.
        const auto worn = state.Preset->Equips.back();
        const auto item =
            *std::ranges::find_if(state.EquipmentInfos, [&](const auto& each) { return each->Gsn == worn->Gsn; });
        projectvosk_messages::NotiDeathPenalty notice;
        notice.Exp = Mine().Info().Exp;
        auto& loss = protocol::Add(state.listRestoreEquipInfo);
        // The slot by which the server finds the loss, and the one WearsAgainWhatItBuysBack asks
        // for.
        loss.SlotId = 1;
        loss.EquipmentGsn = uint32_t(item->Gsn);
        loss.PresetIndex = worn->PresetIndex;
        loss.SlotType = worn->SlotType;
        loss.SlotIndex = worn->SlotIndex;
        // The same format as the server's own, which compares these dates as text.
        loss.DeathDT =
            platform::Format("{0:yyyy-MM-dd HH:mm:ss}", platform::DateTime::FromUnixMilliseconds(Accounts::Now()));
        notice.AddRestoreEquipInfo = state.listRestoreEquipInfo;
        item->ItemPosition = projectvosk_enum::eItemPosition::ItemPosition_Restore;
        notice.listEquipmentInfo.push_back(item);
        // Frees the place, so that the server can put the item on again when it is restored.
        state.Preset->Equips.pop_back();
        Me().Send(std::move(notice));
        return item->Gsn;
    }
};

}  // namespace

TEST_F(RestoringTest, ClaimsNothingOfTheLossesAfterALostLine) {
    Fall();
    Await("lostItemZeroText");
    practice.server->game.CutConnections();
    // The old panel has to be gone first, or its okBtn would satisfy the next wait. The panel that
    // opens after the reconnection no longer knows the losses and must not claim that there were
    // none.
    ASSERT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIDeathPanel>(); }, kFrame));
    Await("okBtn");
    EXPECT_FALSE(Reach("lostItemZeroText"));
    EXPECT_FALSE(Reach("lossTitleText"));
    Press("okBtn");
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIDeathPanel>(); }, kFrame));
}

TEST_F(RestoringTest, RisesAndGetsBackWhatWasLost) {
    const uint64_t before = NetData::GetCharInfoExp();
    Fall();
    Await("okBtn");
    Look("death");
    const uint64_t lost = before - NetData::GetCharInfoExp();
    EXPECT_GT(lost, 0u);
    Press("okBtn");
    ASSERT_TRUE(practice.Until(
        [this] { return !UIMgr::isOpenPanel<UIDeathPanel>() && ActorOf(Me()) && !ActorOf(Me())->IsDead(); }));
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }, kFrame));

    UIMgr::OpenPanel<UIRestorationPanel>();
    Press("slotSelectBtn");
    Look("restoration");
    Press("freeBtn");
    Press("twoBtnYesComp");
    // Full equality means that the free rate at this level returns the whole loss, with nothing
    // rounded away.
    EXPECT_TRUE(practice.Until([&] { return NetData::GetCharInfoExp() == before; }, kFrame));
    EXPECT_TRUE(practice.Until([] { return Reach("emptyText"); }, kFrame));
    EXPECT_FALSE(NetData::GetRestorationData().HasRestorationData());
}

TEST_F(RestoringTest, ShowsALevelThatWasWonBack) {
    const uint32_t highest = NetData::GetCharInfoMaxAchieveLevel();
    // Moves the experience exactly to the threshold of the highest level reached, so that the loss
    // at death drops the character below it.
    GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(highest)->TotalExp) - int64_t(Mine().Info().Exp));
    // With full mana at the higher level, the client has to lower the current value along with the
    // maximum when the level falls.
    Mine().health.CurMp = Mine().health.MaxMp;
    Fall();
    Await("okBtn");
    ASSERT_LT(NetData::GetCharInfoCurrentLevel(), highest);
    EXPECT_TRUE(practice.Until([] { return MyUnit().GetCurrentMp() <= MyUnit().GetCurrentMaxMp(); }, kFrame));
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }, kFrame));
    UIMgr::OpenPanel<UIRestorationPanel>();
    Press("slotSelectBtn");
    Press("freeBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UILevelUpPanel>(); }, kFrame));
    Look("level-restored");
    // Winning a level back shows the level-up panel but must not raise the highest level.
    EXPECT_EQ(NetData::GetCharInfoMaxAchieveLevel(), highest);
}

TEST_F(RestoringTest, RisesWhateverGoesWrong) {
    ForEachFault({"res_Resurrect"}, [&] {
        ASSERT_TRUE(practice.Until([this] { return IsHere(); }));
        Fall();
        Await("okBtn");
        // One press may not be enough when the answer is lost, so okBtn is pressed for as long as
        // it is there. The end needs a living actor in the game as well as a client that has
        // closed the panel and can act again.
        PressWhatUntil([] { return Reach("okBtn"); },
                       [this] {
                           return IsHere() && !ActorOf(Me())->IsDead() && !UIMgr::isOpenPanel<UIDeathPanel>() &&
                                  ports::GetMainPlayer().isUsable && Reach("menuListBtn");
                       });
    });
}

TEST_F(RestoringTest, WearsAgainWhatItBuysBack) {
    const auto isWorn = [](uint64_t gsn) { return !NetData::GetPresetInfosByGsn(gsn).empty(); };
    GiveStack(Me(), 2, 10'000);
    const uint64_t item = LoseGear();
    // Until the client has seen the item go, the last check could pass on the old state.
    ASSERT_TRUE(practice.Until([&] { return !isWorn(item); }));

    MClient::OnReqRestoreEquipment(1);
    EXPECT_TRUE(practice.Until([&] { return isWorn(item); }));
}

TEST_F(RestoringTest, ListsOnlyWhatCanStillBeHadBack) {
    constexpr uint32_t kSeconds = 2401;
    const int64_t whole = GameCoreGroupLowData::GetConfigValue1_Tid(kSeconds) * int64_t(1000);
    auto loss = protocol::New<razevazurov_urediv::RestoreExpInfo>();
    loss->SlotId = 1;
    loss->DeathLevel = 3;
    loss->ullLossExp = 50;
    // Dated so that five seconds of the limit remain: with a limit of 3600 seconds, the death was
    // 3595 seconds ago. The loss is thus listed at first and runs out while the panel is open.
    loss->DeathDT = platform::Format("{0:yyyy-MM-dd HH:mm:ss}",
                                     platform::DateTime::FromUnixMilliseconds(Accounts::Now() - whole + 5000));
    // Given to the client alone, so the entry has to disappear by the client's own clock.
    NetData::GetRestorationData().SetRestoreExpSlotInfo(loss);
    UIMgr::OpenPanel<UIRestorationPanel>();
    Press("slotSelectBtn");
    Await("freeBtn");
    Await("emptyText");  // its time ran out while one looked
    EXPECT_FALSE(Reach("freeBtn"));
    UIMgr::Close<UIRestorationPanel>();
    Await("menuListBtn");
    EXPECT_TRUE(practice.Until([] { return !Reach("restoreBtn"); }, kFrame)) << "nor does the HUD lead there any more";
}

// What was lost comes back once, and is paid once.
TEST_F(RestoringTest, GetsItBackOnceWhateverGoesWrong) {
    constexpr uint32_t kGold = 2;
    GiveStack(Me(), kGold, 100'000);
    // Tells the client the same amount that the character holds, as the walk ends only when both
    // counts match.
    NetData::AddItemData(kGold, CountOf(Mine(), kGold), false);
    // Chooses the next press from what is open, because a fault can throw the player back to any
    // step. A null means that there is nothing to press this time, for instance just after the
    // panel was opened.
    const auto walk = [this](bool isGear) {
        PressWhatUntil(
            [isGear]() -> ui::Node* {
                if (UIMgr::isOpenPanel<UIDeathPanel>()) UIMgr::Close<UIDeathPanel>();
                if (!UIMgr::isOpenPanel<UIRestorationPanel>()) {
                    if (Reach("menuListBtn")) UIMgr::OpenPanel<UIRestorationPanel>();
                    return nullptr;
                }
                auto panel = UIMgr::GetPanel<UIRestorationPanel>();
                // The second tab holds the gear, and no loss can be picked there before it is
                // selected.
                if (isGear && !panel->tabGroup.Selected()) return &panel->tabGroup[1];
                // The free button goes before the one for gold, and a button that is hidden or
                // disabled is passed over. If neither can be used, a slot has to be selected
                // first.
                for (ui::Button* button : {&panel->restoreBtn_Free, &panel->restoreBtn_Gold})
                    if (button->IsSwitchedOn() && button->IsInteractable()) return Reach(button->Name());
                return Reach("slotSelectBtn");
            },
            [this] {
                const Character& mine = Mine();
                // Both sides must have forgotten the loss and agree on experience and gold.
                // Stopping at the server's state alone would miss a client that never got the
                // answer.
                return ports::IsInGameActive() && mine.state.listRestoreExpInfo.empty() &&
                       mine.state.listRestoreEquipInfo.empty() && !NetData::GetRestorationData().HasRestorationData() &&
                       NetData::GetCharInfoExp() == Mine().Info().Exp &&
                       NetData::GetStackableItemCount(kGold) == CountOf(mine, kGold);
            });
    };
    ForEachFault({"res_RestoreExp"}, [&] {
        ASSERT_TRUE(practice.Until([this] { return IsHere(); }));
        const uint64_t exp = Mine().Info().Exp;
        // Applies the penalty without a death, so there is no resurrection to wait for in each
        // round.
        Punish(Me(), nullptr);
        ASSERT_TRUE(practice.Until([] { return NetData::GetRestorationData().HasRestorationData(); }));
        walk(false);
        EXPECT_EQ(Mine().Info().Exp, exp);
    });
    ForEachFault({"res_RestoreEquipment"}, [&] {
        ASSERT_TRUE(practice.Until([this] { return IsHere(); }));
        const uint64_t gold = CountOf(Mine(), kGold);
        LoseGear();
        ASSERT_TRUE(practice.Until([] { return NetData::GetRestorationData().HasRestorationData(); }));
        walk(true);
        EXPECT_LT(CountOf(Mine(), kGold), gold);
        // Bounds the price instead of naming it: at most half of the gold held at the start of the
        // round may be gone, so from 100'000 at least 50'000 must be left.
        EXPECT_GE(2 * CountOf(Mine(), kGold), gold);
    });
}
