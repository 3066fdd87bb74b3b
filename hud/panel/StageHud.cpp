// What the world tells the HUD.
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Party.h"
#include "hud/panel/UIHUDPanel.h"
#include "rules/dungeons/TimeDungeon.h"
#include "ui/doors/DungeonClocks.h"
#include "ui/doors/Social.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"

class UIMinimapPanel;

namespace {

// The time left in a dungeon, or how far a tower has been climbed.
void ShowDungeonTime() {
    const uint32_t dungeon = NetData::m_CurrentDungeonSubTid, mode = uint32_t(*NetData::gameModeType);
    if (UILogic::CheckTimeDungeonPlaying()) {
        UIMgr::OpenPanel<UIMinimapDungeonTime>(dungeon ? dungeon : uint32_t(NetData::m_CurrentStageTid));
    } else if (mode == uint32_t(::eContentsType::TowerOfProof)) {
        UIMgr::OpenPanel<UIDungeonHUDTime>();
        UIMgr::OpenPanel<UIProveHUD>();
    } else if (mode == uint32_t(::eContentsType::InfiniteTower)) {
        UIMgr::OpenPanel<UIProveHUD>();
    } else if (mode == uint32_t(::eContentsType::GuildRaid) && dungeon) {
        UIMgr::OpenPanel<UIMinimapDungeonTime>(dungeon);
    }
}

// The HUD stays from stage to stage; each arrival draws it anew, below all other panels.
void SetUpStageHud() {
    if (NetData::isPVPMode()) return;
    if (UIBasePanel* before = UIMgr::GetPanel<UIHUDPanel>().Base()) before->Refresh();
    if (UIBasePanel* hud = UIMgr::OpenPanel<UIHUDPanel>().Base()) hud->SetFirstSibling();
    if (!NetData::isTowerMode())
        if (UIBasePanel* map = UIMgr::OpenPanel<UIMinimapPanel>().Base()) map->SetFirstSibling();
    if (NetData::GetPartyInfoOwnerCuid() || NetData::HaveGuildRaidPary()) {
        UIMgr::OpenPanel<UIPartyPanel>();
    } else {
        EventListner::TriggerEvent(events::UpdateParty, ePartyEvent::OnNotiDestroyParty);
        UIMgr::Close<UIPartyPanel>();
    }
    ShowDungeonTime();
}

platform::Bind bindings[] = {
    {ports::SetUpStageHud, SetUpStageHud},
};

}  // namespace
