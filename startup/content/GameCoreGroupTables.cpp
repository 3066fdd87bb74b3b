/*
 * Turns the callback of GameCoreGroupLowData::Init into a result that DoWork can await:
 * GameCoreJson_Load is passed on as progress, and any other code ends the wait.
 */
#include "startup/content/GameCoreGroupTables.h"

#include "gamedata/loading/Loading.h"
#include "platform/scene/Answer.h"
#include "startup/content/GameCoreGroupJson.h"
#include "startup/core/GameCoreManager.h"

platform::Task<GameCoreOutcome> GameCoreGroupTables::DoWork() {
    platform::Answer<GameCoreOutcome> outcome;
    GameCoreGroupLowData::Init({this, [this, outcome](Code code, float value, std::string_view text) {
                                    if (code == Code::GameCoreJson_Load)
                                        progress(code, value, text);
                                    else
                                        outcome.Give({code, std::string(text)});
                                }});
    GameCoreOutcome ended = *co_await outcome.Wait(platform::Until::kForever);
    // Any end but GameCoreLowDataDone drops the cached files, so that the next start doesn't read
    // the same tables again.
    if (ended.code != Code::GameCoreLowDataDone) GameCoreManager::instance()->GetGameCoreGroupJson()->ForgetCache();
    co_return ended;
}
