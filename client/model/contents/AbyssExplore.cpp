/*
 * Keeps expeditions by id and tells the badge of single changes, but not when the whole list is
 * cleared. It also looks up how the character revives in its current stage.
 */
#include "client/model/contents/AbyssExplore.h"

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"

using enum eRedDotContentsUpdateType;

static ModelPart<Records<&NetData::AbyssExploreData::AbyssExploreId>> model;

void NetData::AddAbyssExploreData(const protocol::Shared<AbyssExploreData>& record) {
    if (record) Tell(events::AbyssUpdateByRedDot, model->Keep(record).isNew ? Add : Update, record->AbyssExploreId);
}
void NetData::RemoveAbyssExploreData(uint32_t id) {
    model->Remove(id);
    // Told even if the id wasn't held.
    Tell(events::AbyssUpdateByRedDot, Delete, id);
}
void NetData::AbyssExploreDataClear() { model->Clear(); }
int NetData::GetAbyssExploreDatasCount() { return model->Count(); }
RecordList<NetData::AbyssExploreData> NetData::GetAbyssExploreDatas() {
    // Only listed expeditions are answered, so this can be shorter than GetAbyssExploreDatasCount
    // says.
    return model->Where([](auto& one) { return one.ListActiveType == 1; });
}
bool NetData::IsAbyssExploring() {
    return model->Any([](auto& one) { return one.ListActiveType == 1 && one.ExploreStateType == 1; });
}

uint32_t NetData::GetCurrentStageRevivalType() {
    using namespace GameCoreGroupLowData;
    // Goes from the stage to its sub group and from there to the dungeon. If either row is
    // missing, as for a stage outside the dungeon tables, the type is 1.
    const Stage_DungeonSubTable* stage = GetStageDungeonSubInfoByDungeonStage(m_CurrentStageTid);
    const Stage_DungeonTable* dungeon = stage ? GetStageDungeonInfoByDungeonSubGruop(stage->DungeonSubGroup) : nullptr;
    return dungeon ? dungeon->RevivalType : 1;
}
