/*
 * Follows the main player's automatic walk to a point and finishes it on arrival. LateInit starts
 * the Watch routine, which updates the texts, asks for the move again when the player stands idle,
 * and calls Arrive within two metres. Arrive closes the panel, ends the walk and starts the talk.
 */
#include "hud/quests/UIBossAutoMovePanel.h"

#include "client/model/contents/Quests.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "startup/reconnect/Ports.h"
#include "ui/actions/QuestActions.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

// Beside the chat, whose lines may be many.
static const ui::LayoutFile layout{"UIBossAutoMovePanel", R"(
    bottom-left  750,246  row 6  txtMessage txtDistance
)"};

static PanelFactory<UIBossAutoMovePanel> factory;

void UIBossAutoMovePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = isMutePrevButton = true;
}

void UIBossAutoMovePanel::LateInit(platform::Vector3 to) {
    // A new target replaces the old watch; two at once would send the player to different points.
    StopRoutine("Watch");
    Run(Watch(to), "Watch");
}

Routine UIBossAutoMovePanel::Watch(platform::Vector3 to) {
    constexpr float kArrived = 2, kNear = 10;
    // The first repeated request waits a second, and each later one waits a second after the last.
    double asksAt = platform::Clock::Time() + 1;
    // A cuid of 0 means there is no main player; the loop then ends and the panel closes without
    // Arrive.
    for (ports::MainPlayer player; (player = ports::GetMainPlayer()).cuid;) {
        using enum eQuestAutoType;
        const eQuestAutoType type = NetData::QuestAutoType;
        txtMessage.SetKey(type == AutoMove || type == AutoAttackMove ? "CommonUI_1561" : "CommonUI_1562");
        // What can't be measured now leaves the last distance.
        const std::optional<float> distance = ports::WalkingDistance(to);
        if (distance) txtDistance.Set(platform::Format("({0:N0}m)", *distance));
        if (distance && *distance < kArrived) {
            Arrive();
            co_return;
        }
        // A skill on the way halted it.
        if (player.isUsable && player.state == eUnitState::Idle && platform::Clock::Time() >= asksAt) {
            asksAt = platform::Clock::Time() + 1;
            MClient::ReqSetMovePosition(to);
            NetData::QuestAutoType = type;  // it still is the quest's way
        }
        // Looks more often near the target: at 8 m every 0.1 s, at 50 m or with no distance every
        // 0.3 s.
        co_await platform::Seconds(distance && *distance < kNear ? 0.1 : 0.3);
    }
    Close();
}

void UIBossAutoMovePanel::Arrive() {
    if (NetData::QuestAutoType == eQuestAutoType::AutoAttackMove) ::Tell(ports::SetAutoMode, true);
    const uint32_t npcTid = NetData::AutoMoveQuestTalkNpcTid;
    // Cleared once copied, so a later walk doesn't start this talk again.
    NetData::AutoMoveQuestTalkNpcTid = 0;
    Close();
    ports::FinishAutoMove();
    UIQuestHelper::TalkOnArrival(npcTid);
}

void UIBossAutoMovePanel::Close(float delayTime) {
    StopRoutine("Watch");
    UIBasePanel::Close(delayTime);
}
