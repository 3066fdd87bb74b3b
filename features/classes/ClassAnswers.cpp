// The character has another class.
#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "client/model/items/ItemEvents.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "protocol/message_character.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Classes.h"
#include "ui/panel/UIMgr.h"

using projectvosk_messages::ResCharacterClassChange;

// Takes the server's answer to a class change and brings the client up to date. It looks up the
// old class, clears the skill traits unless that was a first-grade class, stores the new class and
// then tells the quickslots, the listeners and the skill badge. The old row has to be looked up
// before SetCharInfoClassChange, which stores the answer.
static RecvHandler::On<ResCharacterClassChange> changed{[](ResCharacterClassChange& answer) {
    constexpr uint32_t kFirstGrade = 1;
    const CharacterTable* before = GameCoreGroupLowData::GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    if (before && before->ClassGrade != kFirstGrade) NetData::SkillTraitClear();
    NetData::SetCharInfoClassChange(answer);
    Tell(events::RefreshQuickslots);
    Tell(events::NotiCharacterClassChange);
    ReddotMgr::SendEvent(eReddotContentsType::Skill, {eEventType::Callback});
    // The new body shows first.
    GameCoreManager::instance()->After(1, "SetOpenClassChangeComplete", [characterTid = uint32_t(answer.CharacterTid)] {
        // The tid was copied into the lambda, as answer is a reference that may not outlive this
        // handler.
        UIMgr::OpenPanel<UIClassChangeComplete>(characterTid);
    });
}};
