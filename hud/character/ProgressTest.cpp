/*
 * Sends the server's notices through a test server and checks what they leave in the character's
 * data, which events are told, and which messages wait in the queue. The data and the queue are
 * global, so the fixture empties both after each test. No HUD is built here, and the handlers have
 * to work without one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/presets/Presets.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_character.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"
#include "ui/doors/Levelup.h"
#include "ui/message/UIUpdate.h"

using namespace projectvosk_messages;
using testing::ElementsAre;

namespace {

struct ProgressTest : testing::Test {
    ~ProgressTest() override {
        UIUpdate::instance()->OnCharactorLogout();
        NetData::DestroyGameObject();
    }
    // Points are the same at each level and experience is ten times the level, so level 3 comes
    // with 30.
    void ReachLevel(uint32_t level) {
        NotiLevelUp notice;
        notice.Level = level;
        notice.StatPoint = 4;
        notice.exp = 10 * level;
        server.Send(notice);
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
    Heard heard;
};

}  // namespace

// In matches there is another HUD.
TEST_F(ProgressTest, KnowsWhatWasGainedWithoutTheFieldsHud) {
    heard.Event(events::UpdateExp);
    NotiCharacterExpsSet notice;
    // Hunter points and tendency stay unset, as in a notice that leaves them out.
    notice.Exp = 70;
    notice.WarPoint = 2;
    server.Send(notice);
    EXPECT_EQ(NetData::GetCharInfoExp(), 70);
    EXPECT_EQ(NetData::GetCharInfoWarPoint(), 2);
    EXPECT_THAT(heard.Take(), ElementsAre("UpdateExp"));
}

TEST_F(ProgressTest, TellsOfContentsThatASkippedLevelOpened) {
    using enum eMessageTypeNew;
    // The content opens at level 2, which the jump from 1 to 3 below passes over.
    tables.Set("ContentsMenuOpen",
               R"([{"TID": 1, "ContentsType": 253, "OpenCoditionType": 1, "OpenCoditionValue": 2}])");
    tables.Set("Level",
               R"([{"TID": 1, "Level": 1, "NeedExp": 20}, {"TID": 2, "Level": 2, "TotalExp": 20, "NeedExp": 90}])");
    heard.Event(events::OnNotiLevelUp).Event(events::LevelUp);
    // The handler takes this as the level before, so it looks for contents from 2 on.
    NetData::SetCharInfoMaxAchieveLevel(1);
    ReachLevel(3);
    EXPECT_THAT(heard.Take(), ElementsAre("OnNotiLevelUp", "LevelUp"));
    EXPECT_TRUE(UIUpdate::instance()->IsWaiting(LevelUp));
    EXPECT_TRUE(UIUpdate::instance()->IsWaiting(ContentsOpen));
    // Empties the queue, so that the last check sees only what level 4 adds. By then 3 is the
    // highest level reached, and nothing opens at 4.
    UIUpdate::instance()->OnCharactorLogout();
    ReachLevel(4);
    EXPECT_FALSE(UIUpdate::instance()->IsWaiting(ContentsOpen));
}

TEST_F(ProgressTest, RemembersWhatALevelDidToTheStats) {
    using enum projectvosk_enum::eActorTotalStat;
    NotiTotalStatSet notice;
    const auto set = [&](auto type, int32_t value) {
        auto& total = protocol::Add(notice.Stats);
        total.StatType = type;
        total.Stat = value;
    };
    set(TotalSTR, 10);
    set(TotalMoveSpeed, 500);
    // Without a reason that names a level, the values are only stored. They become the "before" of
    // the next notice.
    server.Send(notice);
    EXPECT_TRUE(levelUpStats->empty());
    // Only the first stat changes, from 10 to 12. The second is sent again as it was and must not
    // get into the list.
    notice.Stats[0]->Stat = 12;
    notice.Reason = projectvosk_enum::eCalcStatReason::CalcStatReason_Level;
    server.Send(notice);
    ASSERT_EQ(levelUpStats->size(), 1) << "the sheet of a new level has no walking speed";
    EXPECT_EQ((*levelUpStats)[0].beforStat, 10);
    EXPECT_EQ((*levelUpStats)[0].afterStat, 12);
}

TEST_F(ProgressTest, RedrawsEverySlotOfAnotherPreset) {
    heard.Event(events::OnSlotTypeUpdate).Event(events::ChangePreset).Event(events::PresetEvent);
    ResChangePresetIndex answer;
    answer.PresetIndex = 2;
    answer.PresetInfo.Ensure().CrestCurrentIndex = 1;
    server.Send(answer);
    EXPECT_EQ(NetData::GetPresetIndex(), 2);
    EXPECT_EQ(NetData::GetCrestPresetIndex(), 1);
    const auto told = heard.Take();
    // The slots are told before the two events that close the change, and the end of the list
    // below fixes that order.
    EXPECT_EQ(told.size(), 20 + 6 + 2);
    EXPECT_THAT(std::vector(told.end() - 3, told.end()),
                ElementsAre("OnSlotTypeUpdate 21 5", "ChangePreset", "PresetEvent 4"));
}
