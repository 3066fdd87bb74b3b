// Experience and levels.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Contents.h"
#include "hud/character/UIHUDCharacterInfo.h"
#include "hud/menu/UIHudMenu.h"
#include "platform/text/Format.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/actions/OpenContent.h"
#include "ui/doors/Levelup.h"
#include "ui/doors/Progress.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/UIMgr.h"

using namespace projectvosk_messages;

namespace {

// A notice carries only what has changed. Each value is tested first, so one that was left out
// keeps what is stored instead of being overwritten.
RecvHandler::On<NotiCharacterExpsSet> gained{[](NotiCharacterExpsSet& notice) {
    if (notice.HunterPoint.Specified()) NetData::SetCharInfoHunterPoint(notice.HunterPoint);
    if (notice.WarPoint.Specified()) NetData::SetCharInfoWarPoint(notice.WarPoint);
    if (notice.Exp.Specified()) {
        NetData::SetCharInfoExp(notice.Exp);
        Tell(events::UpdateExp);
    }
    if (notice.Tendency.Specified()) {
        NetData::SetCharTendency(notice.Tendency);
        Tell(events::UpdateTendency, notice.Tendency);
    }
}};

// The panel opens only when the queue of messages gets to it, so the closure holds its own copy of
// the level's data.
void ShowLevel(const LevelUpPanelData& level) {
    Record_MessageInfo message(eMessageTypeNew::LevelUp);
    message.openView = [level] {
        auto view = UIMgr::OpenPanelUnder<UILevelUpPanel>(UIMgr::GetUIMessageFrameParent(), level);
        // The part is missing where another HUD is shown, and then only the panel appears.
        if (auto* character = FindHudPart<UIHUDCharacterInfo>()) character->ShowHudLevelUpAnimation();
        return view.Base();
    };
    UIUpdate::instance()->AddMessage(std::move(message), eMsgPriority::LastIndex);
}

// What the levels after `before` have opened, as far as it leads anywhere.
void ShowNewContents(uint32_t before, uint32_t now) {
    // Goes through each level in between, since one notice can skip some: from 1 to 3 it looks at
    // 2 and 3. When `now` is not above `before`, nothing is found. A type that several levels name
    // is listed once.
    std::vector<eContentsType> opened;
    for (uint32_t level = before + 1; level <= now; ++level)
        for (const eContentsType type : GameCoreGroupLowData::GetContentsOpenTypeListByOpenConditionTypeNValue(
                 eOpenConditionType::CharacterLv, level))
            if (GameCoreGroupLowData::GetContentsIsOpenByContentsType(type) &&
                (UILogic::HasContent(type) || UIHudMenu::LeadsTo(type)) &&
                std::ranges::find(opened, type) == opened.end())
                opened.push_back(type);
    // Without this a message with an empty list would be queued.
    if (opened.empty()) return;
    Record_MessageInfo message(eMessageTypeNew::ContentsOpen);
    message.openConditionType = eOpenConditionType::CharacterLv;
    message.openView = [opened] { return UIMgr::OpenPanel<UIContentsOpenPanel>(opened).Base(); };
    UIUpdate::instance()->AddMessage(std::move(message), eMsgPriority::LastIndex);
}

RecvHandler::On<NotiLevelUp> levelUp{[](NotiLevelUp& notice) {
    // Both are read before the setters below overwrite them. The panel needs the difference, so 12
    // points that become 16 are told as 4, and ShowNewContents needs the old level.
    const uint32_t before = NetData::GetCharInfoMaxAchieveLevel(), points = NetData::GetCharInfoStatPoint();
    NetData::SetCharInfoStatPoint(notice.StatPoint);
    // One that is won back may be below others that were reached.
    NetData::SetCharInfoMaxAchieveLevel(notice.IsRestore ? std::max(before, uint32_t(notice.Level)) : notice.Level);
    NetData::SetCharInfoExp(notice.exp);
    ShowLevel({int32_t(notice.Level), int32_t(notice.StatPoint - points), notice.IsRestore, int32_t(before)});

    // The events come after all values are stored, so that listeners read the new ones.
    Tell(events::UpdateExp);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::LevelUpByRedDot, notice.Level);
    Tell(events::OnNotiLevelUp);
    Tell(events::LevelUp);
    // Queued after the level's own message with the same priority. For a level won back, say 48
    // after 50 was reached, it starts at 51 and adds nothing.
    ShowNewContents(before, notice.Level);
    GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(platform::Format("lv{0:00}", notice.Level));
}};

}  // namespace
