#pragma once
#include <cstdint>
#include <string>

#include "platform/base/Bound.h"

enum class eCountryType : uint8_t { Korea, Tw };
enum class ePlatformType : uint8_t { android, ios, windows };
enum class eMaketType : uint8_t { playstore, onestore, appstore, windows };
enum class eLocaleLanguage : uint8_t { KR, US, TW };

const char* Name(ePlatformType platform);
const char* Name(eMaketType store);

// What one build is: its edition, platform and store, where its content lies, and its debug switches. The fields hold
// the defaults; the program sets them before start-up.
class GameCoreSetting {
public:
    static GameCoreSetting* instance();
    static void Drop();  // back to the defaults, for tests

    // The codes of the start-up groups. The hundreds digit names the group.
    enum class eGameCoreErrorCode : uint16_t {
        AllDone = 0,
        GameCoreAuth_Done = 100,
        GameCoreAuth_Error_111 = 111,
        GameCoreAuth_Error_112 = 112,
        GameCoreAuth_Error_113 = 113,
        GameCoreJson_Done = 200,
        GameCoreJson_Download = 201,
        GameCoreJson_Load = 202,
        GameCoreJson_Error_211 = 211,
        GameCoreJson_Error_212 = 212,
        GameCoreAssetbundleDone = 300,
        GameCoreAssetbundleDownload = 301,
        GameCoreAssetbundleDownloadCheck = 302,
        GameCoreAssetbundleDownloadDone = 303,
        GameCoreAssetbundle_Error_311 = 311,
        GameCoreLowDataDone = 400,
        GameCoreLowDataLoading = 411,
        GameCoreLowData_Error_412 = 412,
    };

    static constexpr const char* ApplicationVersion = "1.0.0";
    std::string BuildVersion = "010301";
    bool LowDataBinaryLoad = false;
    bool TestMode = true;
    bool FULL_BUILD = false;  // the program brings its own bundles, used where they match the server's
    bool IsLocaleCheckMode = false;
    bool IsTalbleCheckMode = false;
    bool NeedServerCommnicationLoging = false;
    bool MoveSimulation = true;
    bool IsRedDotDebug = false;
    bool IsUnitTestCreate = false;  // start-up leads into a scene for testers, not into the lobby
    std::string UnitTestScene = "TestPerformanceScene";
    bool IsPhotoMode = false;
    bool IntroVideoSkip = false;
    eLocaleLanguage LocaleLanguage = eLocaleLanguage::KR;
    eCountryType CountryType = eCountryType::Korea;
    eMaketType AndroidMaketType = eMaketType::playstore;

    ePlatformType PlatformType = ePlatformType::android;
    eMaketType MaketType = eMaketType::playstore;
    std::string ApkDownUrl;  // the store page, from the version configuration
    std::string CustomMsg;   // the operator's message, from the version configuration

    std::string ContentServer;             // the address before "/Vosk/Auth/auth.json"
    std::string BundleFolder = "Android";  // the platform's folder of bundles, and the name of their manifest
    std::string PackageFolder = "assets/AssetBundles/";  // the bundles that a full build brings, a folder a platform
    std::string JsonDeckey;  // 32 printable characters for the cached JSON tables; empty: made at the first start
    std::string LoginServerKey = "Tb3vJmW9pLq2cXs7eRn5hGk8aZd4uYf6wQt1oMi0VbE=";
    std::string TradeServerKey = "pX4nKd8sVq1zRf6hYw3tMb7cJg9eLu2aQk5oNi0SxTA=";
    std::string NetworkKey;         // 32 digits for the game connection; the game server has the same
    std::string CertificationKey;   // the publisher's, for this build
    int64_t PlayerId = 1;           // who signs in when there is no publisher
    std::string TableUploadServer;  // where the table converter sends what it packed; empty: nowhere
    std::string AuthUrl() const;

    // Text keys of the start-up messages.
    static constexpr const char* JsonDownLoadMsg = "Bu_CommonUI_0872";
    static constexpr const char* JsonLoadMsg = "Bu_CommonUI_0873";
    static constexpr const char* AssetBundleUpdateName = "Bu_CommonUI_0874";
    static constexpr const char* AssetBundleDownLoadName = "Bu_CommonUI_0872";
    static constexpr const char* AssetBundleDownLoadCntName = "Bu_CommonUI_0875";
    static constexpr const char* AssetBundleLoadUpdateName = "Bu_CommonUI_0876";
    static constexpr const char* LowDataUpdatename = "Bu_CommonUI_0877";

    static constexpr const char* FileListName = "file_list.json";
    static constexpr const char* AssetBundleSizeJsonName = "AssetBundleSize.json";
};

// How a start-up group reports: a code, its progress from 0 to 1, and a text for the loading panel.
using GameCoreProgress = platform::Bound<void(GameCoreSetting::eGameCoreErrorCode, float, std::string_view)>;
