/*
 * Keeps plain pointers to handlers it doesn't own, so a handler must be removed before it is
 * destroyed. One added twice hears each broadcast twice and needs two removals.
 */
#include "core/EventChannel.h"

bool EventChannel::Contains(const IEventHandler* handler) const {
    return std::ranges::find(handlerList, handler) != handlerList.end();
}

IEventHandler* EventChannel::AddHandler(IEventHandler* handler) {
    handlerList.push_back(handler);
    handler->IsEnabled = true;
    return handler;
}

void EventChannel::RemoveHandler(const IEventHandler* handler) {
    auto found = std::ranges::find(handlerList, handler);
    if (found != handlerList.end()) handlerList.erase(found);
}

void EventChannel::Reset() { handlerList.clear(); }

void EventChannel::Send(IEventHandler* to, IBaseEvent& evt) const {
    if (to->IsEnabled) to->OnEvent(evt);
}

void EventChannel::Broadcast(IBaseEvent& evt) const {
    // A copy, because OnEvent may change handlerList and so invalidate a loop over it.
    const auto present = handlerList;
    for (IEventHandler* handler : present)
        if (Contains(handler)) Send(handler, evt);
}
