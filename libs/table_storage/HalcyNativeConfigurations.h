/*
 * Holds string constants for the file endings, classes, methods, parameters and enums of the table
 * code, with no logic or state. Two of them shape file names at run time: HalcyRepository appends
 * the binary ending to a table's name, and TableRevision appends it to the version table's name.
 * Others repeat identifiers declared in HalcyTableStorage.h. A string isn't tied to the identifier
 * it spells, so renaming one side leaves the other as it was.
 */
#pragma once

// The names that table files and the code made for them go by.
namespace HalcyNativeConfigurations {
// Being inline constexpr, a constant here is one object for the whole program, however many
// sources include the header.
inline constexpr const char* nameSpace_Container = "HalcyAssistance.TableStorage";
inline constexpr const char* outputFile_Ext_Source = ".h";
// Brings its own dot, so it goes straight after a name: Config becomes Config.tsf.
inline constexpr const char* outputFile_Ext_Binary = ".tsf";
// With the binary ending this makes VersionData.tsf, the name that TableRevision hands to
// FolderRevision.
inline constexpr const char* className_VersionTable = "VersionData";
inline constexpr const char* className_Repository = "HalcyTableCollector";
// The class in HalcyTableStorage.h bears this name, not the one above.
inline constexpr const char* className_NestRepository = "HalcyRepository";
inline constexpr const char* className_BytesRegistry = "HalcyByteRegistry";
inline constexpr const char* className_Table = "HalcyTable";
inline constexpr const char* className_Sheet = "HalcySheet";
inline constexpr const char* className_Segment = "HalcySegment";
inline constexpr const char* className_NestSegment = "DataSegment";
inline constexpr const char* className_AssetBuilder = "TableAssetBuilder";
inline constexpr const char* className_AssetContext_Table = "HalcyBuildConext_Table";
inline constexpr const char* className_AssetContext_Sheet = "HalcyBuildConext_Sheet";
inline constexpr const char* classPrefix_NestContext_Table = "AssetConext_";
inline constexpr const char* classPrefix_NestContext_Sheet = "SheetConext_";
inline constexpr const char* methodName_Table_OnLoaded = "OnTableLoaded";
inline constexpr const char* methodName_Sheet_OnLoaded = "OnSheetLoaded";
inline constexpr const char* methodName_Segment_GetAt = "GetSegment";
inline constexpr const char* methodName_Segment_GetList = "GetSegmentList";
inline constexpr const char* methodName_NestSegment_GetAt = "GetNestSegment";
inline constexpr const char* methodName_NestSegment_GetList = "GetNestSegmentList";
inline constexpr const char* methodParamName_Segment_GetAt_Index = "index";
inline constexpr const char* methodParamName_Segment_SearchKey = "searchKey";
inline constexpr const char* methodName_Sheet_GetList = "GetSheetList";
inline constexpr const char* methodName_Table_LoadTableFromPath = "LoadTableFromPath";
inline constexpr const char* methodName_Table_LoadTableFromDesc = "LoadTableFromDesc";
// Spells both lookups of HalcyRepository, the one by TableType and the one by name.
inline constexpr const char* methodName_Table_GetTableByType = "GetTable";
inline constexpr const char* methodName_Table_Add = "AddTable";
inline constexpr const char* methodName_AssetContent_MarkEndTable = "MarkEndTable";
inline constexpr const char* methodName_AssetContent_MarkEndSheet = "MarkEndSheet";
inline constexpr const char* methodName_AssetContent_MarkEndSegment = "MarkEndSegment";
inline constexpr const char* methodName_AssetContent_RegisterSheetContext = "RegisterSheetContext";
inline constexpr const char* methodName_AssetContent_AddSheetContext = "AddSheetContext";
// The value leaves out the word Table that the constant's name has, and so does the next one.
inline constexpr const char* methodName_AssetContent_RegisterTableContexts = "RegisterContexts";
inline constexpr const char* methodName_AssetContent_AddTableContexts = "AddContext";
inline constexpr const char* methodName_AssetContent_BuildAssets = "BuildAssets";
inline constexpr const char* methodParamName_FlatBuffer_Builder = "builder";
inline constexpr const char* methodParamName_Table_Type = "tableType";
inline constexpr const char* methodParamName_Sheet_Type = "sheetType";
inline constexpr const char* enumName_TableType = "TableType";
inline constexpr const char* enumName_SheetType = "SheetType";
inline constexpr const char* enumName_LocaleType = "Locale";
// Spells the private map of HalcyRepository, which is keyed by table name.
inline constexpr const char* memberName_RepoTables = "dicTableRegistry";
}  // namespace HalcyNativeConfigurations
