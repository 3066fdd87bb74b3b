/*
 * Turns the lists of languages and tables into names, and from these builds the paths that a
 * language's repository is loaded from. A local load reads the files at once and returns the
 * repository, while a load from a server hands the work to HalcyVersionControl and answers through
 * callbacks. Both replace the entry for the language in one shared map, so a pointer got earlier
 * for that language is no longer valid.
 */
#include "libs/table_storage/HalcyTableStorage.h"

#include <filesystem>

#include "libs/table_storage/HalcyNativeConfigurations.h"
#include "libs/table_storage/HalcyVersionControl.h"
#include "platform/text/Text.h"

// Takes any number of arguments because the list, once expanded, has commas of its own.
// HALCY_NAMES lets the list expand before it becomes text: KO, EN, CH, JA, None is then split at
// each comma and space into five names.
#define HALCY_TEXT(...) #__VA_ARGS__
#define HALCY_NAMES(list) platform::Split(HALCY_TEXT(list), ", ")

static const std::vector<std::string_view>& TableNames() {
    static const std::vector<std::string_view> names = HALCY_NAMES(HALCY_TABLES);
    return names;
}

static std::string FolderOf(const std::string& root, HalcyRepository::Locale locale) {
    static const std::vector<std::string_view> names = HALCY_NAMES(HALCY_LOCALES);
    return root + "/" + std::string(names.at(size_t(locale)));
}

void HalcyRepository::LoadTableFromPath(const std::string& loadRootPath) {
    HalcyByteRegistry files;
    for (std::string_view name : TableNames())
        files.AddBytesFromFile(
            name, loadRootPath + "/" + std::string(name) + HalcyNativeConfigurations::outputFile_Ext_Binary);
    LoadTableFromDesc(files);
}

void HalcyRepository::LoadTableFromDesc(const HalcyByteRegistry&) { RemoveTables(); }

const HalcyTable* HalcyRepository::GetTable(TableType tableType) const {
    // The enum and the names come from the same list, so the value is the index: NameFilter is 1
    // and finds "NameFilter". A value outside the list makes at() throw.
    return GetTable(TableNames().at(size_t(tableType)));
}

HalcyRepository* HalcyTableStorage::LoadRepository(const std::string& loadRootPath, Locale locale) {
    std::error_code unreadable;
    // Tested before Remove, so that a wrong path doesn't cost the former repository. The error
    // code keeps an unreadable path from throwing.
    if (!std::filesystem::is_directory(loadRootPath, unreadable)) return nullptr;
    repositories.Remove(locale);
    HalcyRepository& repository = repositories[locale];
    repository.LoadTableFromPath(FolderOf(loadRootPath, locale));
    return &repository;
}

void HalcyTableStorage::LoadRevisionRepository(const std::string& remoteURL, Locale locale, bool writeToCache,
                                               Callback_LoadTable_Progress callbackProgress,
                                               Callback_LoadTable_Finished callbackFinished) {
    // Neither callback is called for an empty address, and the former repository stays.
    if (remoteURL.empty()) return;
    repositories.Remove(locale);
    HalcyVersionControl::ProcessRevision(
        FolderOf(remoteURL, locale), writeToCache,
        {this, [progress = std::move(callbackProgress)](std::string_view, float ratio) { progress(ratio); }},
        {this, [this, locale, finished = std::move(callbackFinished)](HalcyByteRegistry& tables, bool retError) {
             HalcyRepository* repository = nullptr;
             // Tables may arrive along with an error; they are then left unused and the caller
             // gets a null repository.
             if (!retError && tables.dataCount() > 0) {
                 repository = &repositories[locale];
                 repository->LoadTableFromDesc(tables);
             }
             finished(repository, retError);
         }});
}
