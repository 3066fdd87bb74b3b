#include "libs/asset_library/Messages.h"

#include "libs/common/Logger.h"

Refused RefuseWith(const Refusal& refusal, const std::string& text) {
    switch (refusal.channel) {
        case Refusal::Error:
            Logger::Error(text);
            break;
        case Refusal::Warning:
            Logger::Warning(text);
            break;
        case Refusal::EngineError:
            platform::Log::Error("Assets", "{}", text);
            break;
        case Refusal::EngineInfo:
            platform::Log::Info("Assets", "{}", text);
    }
    return {};
}
