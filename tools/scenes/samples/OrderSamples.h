#pragma once
#include <string>

#include "platform/base/OrderedMap.h"
#include "platform/scene/Component.h"
#include "platform/ui/Text.h"
#include "ui/kit/older/QVUIFrame.h"

// Reads and removes by place what stands in the order in which it came.
struct Script_OrderedDictionary final : platform::Component {
    struct Container {
        int innerValue = 0;
    };
    void WakeUp() override;
    platform::OrderedMap<std::string, Container> orderedDictionary;
};

// Gives each a depth of its own, as near as possible to the one that it had.
struct ScriptTest final : platform::Component {
    struct CheckClass {
        int depthIndex;
        std::string checkName;
    };
    void WakeUp() override;
    static std::vector<CheckClass> Renumbered(std::vector<CheckClass> checks);
};

// A card that says how high it lies among the others.
struct UIFrame_Cache : ui::View {
    UIFrame_Cache(Node* parent, const char* name, int depth);
    const int depthIndex;
    ui::Text depthText{this, "depthText"};
};

struct UIFrame_Sample : QVUIFrame {
    using QVUIFrame::QVUIFrame;
    void OnAttachedChild(QVUIFrame*) override {}
    void OnDettachedChild(QVUIFrame*) override {}
};

// Its cards come to stand in the order of their depths; whatever else is in it keeps its place.
struct UIFrame_Sibling : UIFrame_Sample {
    using UIFrame_Sample::UIFrame_Sample;
    void Order();
};
