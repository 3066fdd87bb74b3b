#pragma once
#include <span>

#include "ui/message/UIUpdate.h"

// One kind of message: what it waits for, and its view.
struct MessageKind {
    eMessageTypeNew type;
    // Kinds that go before it, shown or still waiting.
    std::span<const eMessageTypeNew> after;
    bool (*mayShow)() = nullptr;
    // Opens and fills the kind's view. May change how long it stays.
    UIBasePanel* (*open)(Record_MessageInfo& record) = nullptr;
    bool closesItself = false;  // and not by the queue
    bool keepsTexts = false;    // a text that shows or waits already isn't added again
    bool yields = false;        // may have to wait for long: goes before others only once it may show
};

std::span<const MessageKind> MessageKinds();  // in the order in which they are looked at
const MessageKind* FindMessageKind(eMessageTypeNew type);
