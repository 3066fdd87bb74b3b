/*
 * Times ServerCommunicationLogger::Logging on a login answer that carries twenty items.
 */
#include <benchmark/benchmark.h>

#include "core/GameCoreSetting.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "protocol/message_character.h"
#include "protocol/message_type.h"
#include "protocol/record_item.h"
#include "tools/diagnostics/ServerCommunicationLogger.h"

// What one message costs the main thread: at a thousand a second, 20 microseconds are two percent of its time.
static void LogOneMessage(benchmark::State& state) {
    platform::TestWorld world;
    platform::TemporaryFolders folders;
    // Has to be on before the logger starts, since its Init reads it. Logging also returns at once
    // while it is off, and the loop would time nothing.
    GameCoreSetting::instance()->NeedServerCommnicationLoging = true;
    auto* logger = ServerCommunicationLogger::instance();
    projectvosk_messages::ResCharacterLogin message;
    for (uint32_t tid = 1; tid <= 20; ++tid) {
        auto& item = protocol::Add(message.StackableItemInfos);
        item.Tid = tid;
        item.Cnt = 1000 * tid;
    }
    for (auto _ : state) logger->Logging(Vud::MessageType::res_CharacterLogin, message);
    // The logger goes first, while the setting it reads and the temporary folders are still there.
    ServerCommunicationLogger::Drop();
    GameCoreSetting::Drop();
}
BENCHMARK(LogOneMessage);
