/*
 * Three small pieces about order: removal by place from an ordered map, depths made distinct, and
 * cards sorted among their siblings. The first two run in WakeUp and log what came out. The cards
 * are sorted when their holder's Order is called, by the depth that each got when it was made.
 */
#include "tools/scenes/samples/OrderSamples.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/text/Format.h"

using platform::Format;
using platform::Log;

void Script_OrderedDictionary::WakeUp() {
    // The count is read before the key goes in, so the values run from 0 for abc to 4 for mno.
    for (const char* key : {"abc", "def", "ghi", "jkl", "mno"}) orderedDictionary.Set(key, {orderedDictionary.Count()});
    // Looked up anew at each call: first it gives jkl, and once that is removed, mno. It needs at
    // least four entries.
    const auto fourth = [this] { return std::next(orderedDictionary.begin(), 3)->first; };
    const std::string removed = fourth();
    orderedDictionary.Remove(removed);
    Log::Info("Samples", "after {} comes {}", removed, fourth());
}

std::vector<ScriptTest::CheckClass> ScriptTest::Renumbered(std::vector<CheckClass> checks) {
    std::ranges::stable_sort(checks, {}, &CheckClass::depthIndex);
    // The depths 0, 1, 1, 1, 3, 6 become 0, 1, 2, 3, 4, 6: each is raised just enough to pass the
    // one before it, and the gap before 6 stays. An empty list skips the loop.
    for (size_t at = 1; at < checks.size(); ++at)
        checks[at].depthIndex = std::max(checks[at].depthIndex, checks[at - 1].depthIndex + 1);
    return checks;
}

void ScriptTest::WakeUp() {
    std::string text;
    for (const CheckClass& each : Renumbered({{1, "4_0"}, {1, "4_1"}, {0, "a_0"}, {6, "1_0"}, {3, "0_0"}, {1, "4_2"}}))
        text += Format("{0}{1} {2}", text.empty() ? "" : ", ", each.checkName, each.depthIndex);
    Log::Info("Samples", "{}", text);
}

UIFrame_Cache::UIFrame_Cache(Node* parent, const char* name, int depth) : View(parent, name), depthIndex(depth) {
    depthText.SetLook("hud.text");
    depthText.Fill(10);
    depthText.Set(std::to_string(depth));
}

void UIFrame_Sibling::Order() {
    std::vector<UIFrame_Cache*> cards;
    std::vector<int> places;
    for (Node* child : Children())
        if (auto* card = dynamic_cast<UIFrame_Cache*>(child)) {
            cards.push_back(card);
            places.push_back(card->SiblingIndex());
        }
    // The places were gathered in rising order and stay as they are, so the card with the lowest
    // depth goes to the first of them. Cards of equal depth keep their order.
    std::ranges::stable_sort(cards, {}, &UIFrame_Cache::depthIndex);
    for (size_t at = 0; at < cards.size(); ++at) {
        // The two change places, so that nothing between them moves.
        Node* there = Children()[size_t(places[at])];
        // Read only now, as an earlier exchange may have moved this card.
        const int from = cards[at]->SiblingIndex();
        cards[at]->SetSiblingIndex(places[at]);
        if (there != cards[at]) there->SetSiblingIndex(from);
    }
}
