/*
 * Links all model parts into one list so that they can be dropped together, and gathers the kinds
 * of change until the frame's late phase, when each is told to its listeners once. The queue of
 * kinds is itself a model part, so dropping the model also discards what was not yet told.
 */
#include "client/model/Model.h"

#include <algorithm>
#include <exception>
#include <vector>

#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"

// Null before any constructor runs, so parts in other source files can link themselves in,
// whatever order the globals are set up in.
static ModelPartBase* parts = nullptr;

ModelPartBase::ModelPartBase() : next(parts) { parts = this; }

void DropModelParts() {
    for (ModelPartBase* part = parts; part; part = part->next) part->Drop();
}

namespace {

// Kinds without an event are queued and forgotten.
const Event<>* const kChangeEvents[int(GlobalEventType::Max)] = {
    &NetData::InventoryChangeEvent,
    &NetData::GoodsChangeEvent,
    &NetData::PetsChangeEvent,
    &NetData::PetsStandbyChangeEvent,
    &NetData::PolymorphsChangeEvent,
    &NetData::PolymorphsStandbyChangeEvent,
    &NetData::ExchangeMaketBookMarkChangeEvent,
    &NetData::GuildChangeEvent,
    &NetData::GuildStorageChangeEvent,
    &NetData::RankingChangeEvent,
    &NetData::PartyChangeEvent,
    nullptr,
};

ModelPart<std::vector<GlobalEventType>> eventQueue;

platform::FrameHook flush{platform::Phase::Late, "NetData", NetData::FlushChangeEvents};

}  // namespace

// Call it only from within a catch block: the bare throw raises the current exception again to
// find its type, and with none in flight it would end the program.
void detail::LogFailedListener(const char* name) {
    try {
        throw;
    } catch (const std::exception& error) {
        platform::Log::Error(name, "{}", error.what());
    } catch (...) {
        platform::Log::Error(name, "failed");
    }
}

void NetData::DestroyGameObject() { DropModelParts(); }

void NetData::TriggerGlobalEvent(GlobalEventType kind) {
    if (std::ranges::find(*eventQueue, kind) == eventQueue->end()) eventQueue->push_back(kind);
}

void NetData::FlushChangeEvents() {
    if (eventQueue->empty()) return;
    std::vector<GlobalEventType> changed;
    changed.swap(*eventQueue);  // what listeners change is told in the next frame
    for (GlobalEventType kind : changed) {
        if (const Event<>* event = kChangeEvents[int(kind)]) Tell(*event);
    }
}

void NetData::ClearAllHandlers() {
    for (const Event<>* event : kChangeEvents)
        if (event) EventListner::RemoveAll(*event);
    EventListner::RemoveAll(PVPDetailEvent);
}
