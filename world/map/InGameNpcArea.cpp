/*
 * Ties a person on the map to the player who comes near it. Init places the zone once at the
 * person's position and sets its reach; then either the player stepping in or out opens and closes
 * what a coachman offers, or an event starts the talk. A talk starts only if the asked id is that
 * of this area's person, because the events reach each enabled area.
 */
#include "world/map/InGameNpcArea.h"

#include "client/Notices.h"
#include "client/model/contents/Quests.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "platform/scene/Object.h"
#include "startup/core/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/map/InGameMapMgr.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitBase.h"

static constexpr uint32_t kCoachman = 5;  // a kind of person who needs no word to open what it offers

void InGameNpcArea::Init(UnitBase& person) {
    unit = &person;
    Owner()->SetName("InGameNpcArea_" + std::to_string(person.GetNpcData()->TID));
    Owner()->SetPosition(person.Position());
    // unit must be set before this, since OpensByItself reads it: a coachman gets a radius of 1,
    // other people 5.
    SetRadius(OpensByItself() ? 1 : 5);
    if (GameInfoBase::InGameActive()) TalkAfterTeleport();  // most people come after the start
}

bool InGameNpcArea::OpensByItself() const { return unit && unit->GetNpcData()->NpcType == kCoachman; }

void InGameNpcArea::OnEnable() {
    EventListner::RegisterListner(events::OnNpcTalkStartQuestEvent, {this, [this](uint32_t npcTid) {
                                                                         // Needs the player inside as well as the matching
                                                                         // id, which TalkIf checks.
                                                                         if (HasPlayer()) TalkIf(npcTid);
                                                                     }});
    EventListner::RegisterListner(events::OnNpcCreateTalkEvent, {this, [this] { TalkAfterTeleport(); }});
}

void InGameNpcArea::OnDisable() {
    Zone::OnDisable();
    EventListner::RemoveEvent(events::OnNpcTalkStartQuestEvent, this);
    EventListner::RemoveEvent(events::OnNpcCreateTalkEvent, this);
}

void InGameNpcArea::OnPlayerEnter() {
    if (OpensByItself()) unit->ActivateNpcEvent(eNpcUnitEventType::OpenPanel);
}

void InGameNpcArea::OnPlayerLeave() {
    if (OpensByItself()) ports::ClosePanel("UIPopUpMoneyPanel");
}

void InGameNpcArea::TalkIf(uint32_t npcTid) {
    if (unit && unit->GetNpcData()->TID == npcTid) unit->ActivateNpcEvent(eNpcUnitEventType::Talk);
}

// Who was sent to a person for a quest talks to it as soon as the stage has started.
void InGameNpcArea::TalkAfterTeleport() {
    // An area whose person is not the one sought leaves the id alone, so that the right area can
    // still take it.
    if (!unit || NetData::TeleportQuestTalkNpcTid != unit->GetNpcData()->TID) return;
    if (ports::IsLoadingPanelOpen() || !UIMgr::GetFullPanelActiveCheck()) TalkIf(NetData::TeleportQuestTalkNpcTid);
    // Used up even if an open full panel kept the talk from starting, so it cannot start later by
    // surprise.
    NetData::TeleportQuestTalkNpcTid = 0;
}
