#include <gmock/gmock.h>

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Growth.h"
#include "features/restoration/UIDeathPanel.h"
#include "features/restoration/UIRestorationPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/panel/UIMgr.h"

using namespace practice;

namespace {

// Out in the meadows, where death costs something.
class RestoringTest : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        GiveExp(Me(), 1000);
        Travel(Me(), 101, {80, 0, 20});
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()) && ports::IsInGameActive(); }));
    }
    Player& Me() { return *practice.server->game.Players().at(0); }
    void Fall() {
        Actor& actor = *ActorOf(Me());
        Stage& stage = *StageOf(Me());
        uint64_t wolf = 0;
        for (const auto& [id, other] : stage.All())
            if (other->Is(eActorType::Monster) && !other->IsDead()) wolf = id;
        ChangeHealth(stage, actor, -1'000'000, 0, wolf);
    }
    void Look(const char* name) {
        practice.Until([n = 0]() mutable { return ++n > 20; });
        ui::test::SavePicture(*ui::Screen::Main(), name);
    }
};

}  // namespace

TEST_F(RestoringTest, RisesAndGetsBackWhatWasLost) {
    const uint64_t before = NetData::GetCharInfoExp();
    Fall();
    Await("okBtn");
    Look("death");
    const uint64_t lost = before - NetData::GetCharInfoExp();
    EXPECT_GT(lost, 0u);
    Press("okBtn");
    ASSERT_TRUE(practice.Until([this] { return !UIMgr::isOpenPanel<UIDeathPanel>() && ActorOf(Me()) && !ActorOf(Me())->IsDead(); }));
    ASSERT_TRUE(practice.Until([] { return Reach("menuListBtn"); }, kFrame));

    UIMgr::OpenPanel<UIRestorationPanel>();
    Press("slotSelectBtn");
    Look("restoration");
    Press("freeBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(practice.Until([&] { return NetData::GetCharInfoExp() == before; }, kFrame));
    EXPECT_TRUE(practice.Until([] { return Reach("emptyText"); }, kFrame));
    EXPECT_FALSE(NetData::GetRestorationData().HasRestorationData());
}

TEST_F(RestoringTest, WearsAgainWhatItBuysBack) {
    const auto isWorn = [](uint64_t gsn) { return !NetData::GetPresetInfosByGsn(gsn).empty(); };
    auto& state = Mine().state;
    const auto worn = state.Preset->Equips.back();
    const auto item = *std::ranges::find_if(state.EquipmentInfos, [&](const auto& each) { return each->Gsn == worn->Gsn; });
    projectvosk_messages::NotiDeathPenalty notice;
    notice.Exp = NetData::GetCharInfoExp();
    auto& loss = protocol::Add(state.listRestoreEquipInfo);
    loss.SlotId = 1;
    loss.EquipmentGsn = uint32_t(item->Gsn);
    loss.PresetIndex = worn->PresetIndex;
    loss.SlotType = worn->SlotType;
    loss.SlotIndex = worn->SlotIndex;
    loss.DeathDT = platform::Format("{0:yyyy-MM-dd HH:mm:ss}", platform::DateTime::FromUnixMilliseconds(Accounts::Now()));
    notice.AddRestoreEquipInfo = state.listRestoreEquipInfo;
    item->ItemPosition = projectvosk_enum::eItemPosition::ItemPosition_Restore;
    notice.listEquipmentInfo.push_back(item);
    state.Preset->Equips.pop_back();
    GiveStack(Me(), 2, 10'000);
    Me().Send(std::move(notice));
    ASSERT_TRUE(practice.Until([&] { return !isWorn(item->Gsn); }));

    MClient::OnReqRestoreEquipment(1);
    EXPECT_TRUE(practice.Until([&] { return isWorn(item->Gsn); }));
}
