#pragma once
#include "startup/content/VersionConfiguration.h"
#include "startup/core/GameCoreGroupBase.h"

// The first group: asks the content server whether this version may play, and where everything else lies. Asks again
// every two minutes for as long as the client runs.
class GameCoreGroupAuth final : public GameCoreGroupBase {
public:
    enum class ASSETS : uint8_t { assetbundle, json };

    static inline std::string Version = "9.9.9";  // of the program, as the platform reports it

    const std::string& GetAssetUrl(ASSETS kind) const { return AuthPathDic[int(kind)]; }
    std::string ActionUrl() const;  // the login server with its port
    std::string TradeUrl() const;

private:
    platform::Task<GameCoreOutcome> DoWork() override;
    platform::Task<GameCoreOutcome> Decide(const VersionConfiguration& configuration);
    platform::Routine AuthUpdate();
    void Take(const VersionConfiguration::Entry& entry);
    static void SetCustomValue(const VersionConfiguration::Entry& entry);

    std::string GameServerUrl, TradeServerUrl;
    uint16_t GameServerPort = 0, TradeServerPort = 0;
    std::string AuthPathDic[2];
};
