/*
 * Fills the card lists from the tables, taking only rows that are open. Each card is set whole
 * with a count of 0, so running this again wipes the counts.
 */
#include "client/model/creatures/CardLists.h"

#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"

void PolymorphDataCollection::InitSetCardList() {
    for (const Polymorph_InfoTable* row : GameCoreGroupLowData::GetPolymorphInfoList())
        if (row->OpenFlag && row->Grade)
            OnSetInfo(row->TID, {.sort = row->SortNum,
                                 .tid = row->TID,
                                 .grade = row->Grade,
                                 .type = row->PolymorphType,
                                 .kind = row->PolymorphKind});
}
// Unlike polymorphs, pets of grade 0 are listed too; type and kind keep their defaults.
void PetDataCollection::InitSetCardList() {
    for (const Pet_InfoTable* row : GameCoreGroupLowData::GetPetInfoList())
        if (row->OpenFlag) OnSetInfo(row->TID, {.sort = row->SortNum, .tid = row->TID, .grade = row->Grade});
}
