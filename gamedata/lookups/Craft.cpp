/*
 * Finds the rows for making items: the recipes, their materials and the items for a failed
 * attempt. A TID leads to one row through Find, a category name or a substitute leads to a set
 * through Group, and All gives a whole table. The functions only pass the table's answer on, so a
 * caller has to deal with a null pointer or an empty set itself.
 */
#include "gamedata/lookups/Craft.h"

#include "gamedata/rows/MakeItem_FailedItemTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const MakeItem_InfoTable* GetMakeItemInfoByTid(uint32_t tid) { return Find<MakeItem_InfoTable>(tid); }
Rows<MakeItem_InfoTable> GetMakeItemInfoByMainCategoryName(std::string_view mainCategoryName) {
    return Group<&MakeItem_InfoTable::MainCategoryName>(mainCategoryName);
}
Rows<MakeItem_InfoTable> GetMakeItemInfoBySubCategoryName(std::string_view subCategoryName) {
    return Group<&MakeItem_InfoTable::SubCategoryName>(subCategoryName);
}
Rows<MakeItem_InfoTable> GetMakeItemInfoList() { return All<MakeItem_InfoTable>(); }
const MakeItem_MaterialTable* GetMakeItemMaterialByTid(uint32_t tid) { return Find<MakeItem_MaterialTable>(tid); }
// Searches by the substitute, not by the material's own TID, and so leads back to the materials
// that name it.
Rows<MakeItem_MaterialTable> GetMakeItemMaterialBySubstitutionMaterial(uint32_t substitutionMaterial) {
    return Group<&MakeItem_MaterialTable::SubstitutionMaterial>(substitutionMaterial);
}
Rows<MakeItem_MaterialTable> GetMakeItemMaterialList() { return All<MakeItem_MaterialTable>(); }
const MakeItem_FailedItemTable* GetMakeItemFailedItemInfoByTid(uint32_t tid) {
    return Find<MakeItem_FailedItemTable>(tid);
}

}  // namespace GameCoreGroupLowData
