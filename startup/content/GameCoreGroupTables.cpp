#include "startup/content/GameCoreGroupTables.h"

#include <optional>

#include "gamedata/loading/Loading.h"
#include "platform/scene/Object.h"
#include "startup/content/GameCoreGroupJson.h"

platform::Task<GameCoreOutcome> GameCoreGroupTables::DoWork() {
    std::optional<GameCoreOutcome> outcome;
    GameCoreGroupLowData::Init({this, [&](Code code, float value, std::string_view text) {
                                    if (code == Code::GameCoreJson_Load)
                                        progress(code, value, text);
                                    else
                                        outcome = {code, std::string(text)};
                                }});
    co_await platform::Until([&] { return outcome.has_value(); });
    if (outcome->code != Code::GameCoreLowDataDone)
        if (auto* files = Owner()->Get<GameCoreGroupJson>()) files->ForgetCache();
    co_return *outcome;
}
