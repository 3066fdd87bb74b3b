/*
 * Declares the look-ups for recipes, materials and failed items. Pointers stand for single rows
 * and can be null; Rows stand for sets. Reading a row's fields takes its own header, since the
 * types are only forward-declared here.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct MakeItem_FailedItemTable;
struct MakeItem_InfoTable;
struct MakeItem_MaterialTable;

namespace GameCoreGroupLowData {

const MakeItem_InfoTable* GetMakeItemInfoByTid(uint32_t tid);
Rows<MakeItem_InfoTable> GetMakeItemInfoByMainCategoryName(std::string_view mainCategoryName);
Rows<MakeItem_InfoTable> GetMakeItemInfoBySubCategoryName(std::string_view subCategoryName);
Rows<MakeItem_InfoTable> GetMakeItemInfoList();
const MakeItem_MaterialTable* GetMakeItemMaterialByTid(uint32_t tid);
Rows<MakeItem_MaterialTable> GetMakeItemMaterialBySubstitutionMaterial(uint32_t substitutionMaterial);
Rows<MakeItem_MaterialTable> GetMakeItemMaterialList();
const MakeItem_FailedItemTable* GetMakeItemFailedItemInfoByTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
