#pragma once
#include "platform/text/Format.h"

// What the library logs when it doesn't do something, word for word: whoever searches its logs knows these texts.
struct Refusal {
    enum Channel : uint8_t { Error, Warning, EngineError, EngineInfo };
    const char* text;
    Channel channel = Error;
};

// Logs it, and stands for whatever means nothing: `return Refuse(kNoCallback);`
struct Refused {
    template <class T>
    operator T() const {
        return T();
    }
};
Refused RefuseWith(const Refusal& refusal, const std::string& text);
template <class... V>
Refused Refuse(const Refusal& refusal, const V&... values) {
    return RefuseWith(refusal, platform::Format(refusal.text, values...));
}

constexpr Refusal kNoBundleNameToSet{"[AssetSettings::Set] AssetBundleName is null or empty."};
constexpr Refusal kNoAssetNameToSet{"[AssetSettings::Set] AssetName is null or empty."};
constexpr Refusal kNoChildToAttach{"[TransformOffsetSetting::Attach] Child transform is null."};

constexpr Refusal kNoFolderForNames{"[IOHelper::FindFileNamesWithExtension] Directory to try to search is not found."};
constexpr Refusal kNoFolderForPaths{
    "[IOHelper::FindFilePathWithExtension] Directory to try to search is not found.({0})"};
constexpr Refusal kNoFolderForTree{"[IOHelper::FindAllFilesWithExtension] Directory to try to search is not found.",
                                   Refusal::Warning};
constexpr Refusal kNoFileNamed{"[IOHelper::DeleteFile] filePath is null or empty."};
constexpr Refusal kNoFile{"[IOHelper::DeleteFile] File is not found({0})", Refusal::Warning};
constexpr Refusal kNoFolderNamed{"[IOHelper::DeleteFile] directoryPath is null or empty."};
constexpr Refusal kNoFolderToEmpty{"[IOHelper::DeleteFile] Directory is not found({0})", Refusal::Warning};
constexpr Refusal kNoFolderToDelete{"[IOHelper::DeleteDirectory] Directory is not found({0})", Refusal::Warning};
constexpr Refusal kFolderIsThere{"Failed to delete directory because destination directory has been existed."};

constexpr Refusal kUnknownType{"[BaseResourceHandler::GetTypeWithExtension] Type is not found.({0})", Refusal::Warning};
constexpr Refusal kNoMainLoop{
    "[BaseResourceHandler::TryToLoadAssetAsync] The MainLoop that the coroutine will be attached is null."};
constexpr Refusal kNoNameToIncrease{"[BaseResourceHandler::IncreaseRefCount] The assetName is null or empty({0})"};
constexpr Refusal kNoNameToDecrease{"[BaseResourceHandler::DecreaseRefCount] The assetName is null or empty({0})"};
constexpr Refusal kNoNameToCount{"[BaseResourceHandler::GetRefCount] The assetName is null or empty({0})"};
constexpr Refusal kNoNameToFind{"[BaseAssetHandler::IsAssetLoaded] assetName is null or empty({0})"};
constexpr Refusal kNothingCame{"[BaseAssetHandler::UpdateAsync] LoadedAsset is null({0}, {1})"};
constexpr Refusal kNoBundleForPath{"[AssetBundleHandler::GetAssetBundlePath] The assetBundleName is null or empty."};
constexpr Refusal kNoBundleToLoadAll{"[AssetBundleHandler::LoadAllAssets] AssetBundle is null."};
constexpr Refusal kNoBundleToSet{"[AssetBundleHandler::SetAssetBundle] AssetBundle is NULL({0})"};
constexpr Refusal kNoBundleForScenes{"[AssetBundleHandler::GetAllScenePaths] AssetBundle is null({0})"};
constexpr Refusal kNoBundleToUnload{"[AssetBundleHandler::UnloadAll] There is no loaded AssetBundle({0})",
                                    Refusal::EngineInfo};

constexpr Refusal kNoBundleToHandle{"[UniversalAssetManager::InitializeHandler] Assetbundle is null"};
constexpr Refusal kNoNameToHandle{"[UniversalAssetManager::InitializeHandler] Assetbundle name is null or empty"};
constexpr Refusal kNoBundleHandler{
    "[UniversalAssetManager::InitializeHandler] Failed to create AssetBundleHalder named {0}"};
constexpr Refusal kNoNameToKeep{"[UniversalAssetManager::SetPersistentHandler] handlerName is null or empty"};
constexpr Refusal kNoHandlerToKeep{"[SetPersistentHandler] Handler is null:{0}"};
constexpr Refusal kNoResourcePath{"[UniversalAssetManager::SplitResourcePath] Wrong Resource Path({0})"};
constexpr Refusal kNoNameToAskFor{"[UniversalAssetManager::IsAssetBundleLoaded] assetBundleName is null or empty."};
constexpr Refusal kNoAsset{"[UniversalAssetManager::GetAsset] Failed to load an asset({0}, {1})"};
constexpr Refusal kNoHandlerToUnload{"[UniveralAssetManager::Unload] AssetHandler is not found({0})"};
constexpr Refusal kNoNameToLoadAll{"[ResourceManager::LoadAllAssets] bundleName is null or empty."};
constexpr Refusal kNoNameToGetAll{"[UniversalAssetManager::GetAllAssets] bundleName is null or empty."};

constexpr Refusal kDownloadFailed{"[UniversalAssetManager::LoadAssetBundleAsync] {0}({1}, {2})"};
constexpr Refusal kNoBundleCame{"[UniversalAssetManager::LoadAssetBundleAsync] Failed to load AssetBundle({0}({1}))",
                                Refusal::EngineError};
constexpr Refusal kFetchingForHandler{">>>>>>>>>>>>>>> NOT Assetbundle Async Load 11 {0}", Refusal::EngineInfo};
constexpr Refusal kFetchingForScenes{">>>>>>>>>>>>>>> NOT Assetbundle Async Load 22 {0}", Refusal::EngineInfo};
constexpr Refusal kNoScene{">>>>>>>>>>>>>>> NOT ASSET BUNDLE {0} , {1}", Refusal::EngineError};

constexpr Refusal kNoBundleNameToList{"[CustomMsg] [AssetResourceLibrary::Add] AssetBundle Name is null or empty.",
                                      Refusal::EngineError};
constexpr Refusal kNoAssetNameToList{"[CustomMsg] [AssetResourceLibrary::Add] Asset Name is null or empty.",
                                     Refusal::EngineError};
constexpr Refusal kNothingToPool{"[CustomMsg] [SimpleAssetPool::LoadAsset] Failed to load a asset({0}, {1})",
                                 Refusal::EngineError};

// Of what each handler can't do.
struct HandlerRefusals {
    Refusal noCallback, noName, notLoaded, notFound;
};
constexpr HandlerRefusals kOfBundles{
    {"[AssetBundleHandler::LoadAssetAsync] callback is null."},
    {"[AssetBundleHandler::LoadAssetAsync] assetName is null or empty."},
    {"[CustomMsg] [AssetBundleHandler::LoadAssetWithExtension] AssetBundle is not loaded yet({0})",
     Refusal::EngineError},
    {"[CustomMsg] [AssetBundleHandler::LoadAssetWithExtension] Failed to load Asset({0}, {1})", Refusal::EngineError}};
constexpr HandlerRefusals kOfResources{{"[InternalResourceHandler::LoadAssetAsync] callback is null."},
                                       {"[InternalResourceHandler::LoadAssetAsync] assetName is null or empty."},
                                       {"[SystemResourceHandler::LoadAsset] Failed to load a asset({1})"},
                                       {"[SystemResourceHandler::LoadAsset] Failed to load a asset({1})"}};
constexpr HandlerRefusals kOfDatabase{
    {"[AssetDatabaseHandler::LoadAssetAsync] callback is null."},
    {"[AssetDatabaseHandler::LoadAssetAsync] assetName is null or empty."},
    {"[CustomMsg] [AssetDatabaseHandler::LoadAsset] Failed to load a asset({1})", Refusal::EngineError},
    {"[CustomMsg] [AssetDatabaseHandler::LoadAsset] Failed to load a asset({1})", Refusal::EngineError}};

// Of what the manager is asked to do with one asset.
struct AssetRefusals {
    Refusal noBundleName, noAssetName, noHandler;
};
constexpr AssetRefusals kGetAsset{{"[UniversalAssetManager::GetAsset] bundleName is null or empty"},
                                  {"[UniversalAssetManager::GetAsset] assetName is null or empty(bundleName:{0})"},
                                  {"[UniversalAssetManager::GetAsset] resourceHandler is null{0}{1})"}};
constexpr AssetRefusals kGetAssetAsync{
    {"[UniversalAssetManager::GetAssetAsync] bundleName is null or empty"},
    {"[UniversalAssetManager::GetAssetAsync] assetName is null or empty(bundleName:{0})"},
    {"[UniversalAssetManager::GetAssetAsync] There is no asset handler({0})"}};
constexpr AssetRefusals kReleaseAsset{
    {"[UniversalAssetManager::ReleaseAsset] The bundleName is null or empty."},
    {"[UniversalAssetManager::ReleaseAsset] The assetName is null or empty."},
    {"[UniversalAssetManager::ReleaseAsset] The resource handler is not found({0}, {1})"}};
constexpr AssetRefusals kHasAsset{{"[UniversalAssetManager::HasAsset] AssetBundleName is null or empty"},
                                  {"[UniversalAssetManager::HasAsset] assetName is null or empty({0})"},
                                  {"[UniversalAssetManager::HasAsset] There is no asset handler({0})"}};
constexpr AssetRefusals kGetRefCount{{"[UniversalAssetManager::GetRefCount] AssetBundleName is null or empty"},
                                     {"[UniversalAssetManager::GetRefCount] assetName is null or empty({0})"},
                                     {"[UniversalAssetManager::GetRefCount] There is no asset handler({0})"}};
constexpr AssetRefusals kAddAssetPathToLoad{
    {"[UniversalAssetManager::AddAssetPathToLoad] assetBundleName is null or empty."},
    {"[UniversalAssetManager::AddAssetPathToLoad] assetName is null or empty."},
    {"[UniversalAssetManager::AddResourcePathToLoad] AssetBundle is not found({0})"}};
constexpr Refusal kNoCallback{"[UniversalAssetManager::GetAssetAsync] callback is null"};
constexpr Refusal kNoPriority{"[UniversalAssetManager::GetAssetAsync] There is no priority {0}"};
