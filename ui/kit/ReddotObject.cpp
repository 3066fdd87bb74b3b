/*
 * Shows a dot while something watched has news. A badge keeps its contents and values, and Refresh
 * asks the HasReddotValue port about them, both when they are set and when a ReddotUpdate event
 * names one of the contents. The UIMgr functions keep one badge to a target by looking among its
 * children before they add one.
 */
#include "ui/kit/ReddotObject.h"

#include <algorithm>

#include "client/reddot/ReddotState.h"
#include "ui/theme/Looks.h"

ReddotObject::ReddotObject(Node* parent, const char* name) : Node(parent, name) {
    SetLook(ui::look::kDot);
    SetWish({.ignored = true});
    SetActive(false);
    EventListner::RegisterListner(events::ReddotUpdate, {Life(), [this](eReddotContentsType content) {
                                                             if (std::ranges::find(contents, content) != contents.end())
                                                                 Refresh();
                                                         }});
}

void ReddotObject::Init(std::vector<eReddotContentsType> watched, std::vector<uint64_t> of, eCheckValueType how) {
    contents = std::move(watched);
    check = how;
    SetContenstValue(std::move(of));
}

void ReddotObject::SetContenstValue(std::vector<uint64_t> to) {
    values = std::move(to);
    // True for an empty list as well, so a badge without values lights up for anything.
    isForAny = std::ranges::all_of(values, [](uint64_t value) { return value == 0; });
    Refresh();
}

// Without contents no event matches any more, so the badge stays dark until the next Init.
void ReddotObject::Clear() {
    contents.clear();
    values.clear();
    isForAny = true;
    SetActive(false);
}

bool ReddotObject::HasNews(eReddotContentsType content, uint64_t value) const {
    return (check != eCheckValueType::SubValue && ports::HasReddotValue(content, value, false)) ||
           (check != eCheckValueType::MainValue && ports::HasReddotValue(content, value, true));
}

void ReddotObject::Refresh() {
    bool dark = contents.empty() || contents[0] == eReddotContentsType::None;
    SetActive(!dark && std::ranges::any_of(contents, [this](eReddotContentsType content) {
        // Beside other values a 0 is skipped: {0, 7} looks for 7 only.
        return isForAny ? HasNews(content, 0)
                        : std::ranges::any_of(values, [&](uint64_t value) { return value && HasNews(content, value); });
    }));
}

void ReddotObject::ReddotDataClear() {
    if (!IsSwitchedOn()) return;
    // Loops over copies, so that it stays valid if a removal leads to a change of the badge's own
    // lists.
    for (eReddotContentsType content : std::vector(contents))
        for (uint64_t value : std::vector(values)) ports::RemoveReddotContentsValue(content, value);
}

static ReddotObject* Find(ui::Node* target) {
    for (ui::Node* child : target->Children())
        if (auto* badge = dynamic_cast<ReddotObject*>(child)) return badge;
    return nullptr;
}
static ReddotObject* FindOrMake(ui::Node* target) {
    ReddotObject* badge = Find(target);
    return badge ? badge : target->Add<ReddotObject>("ReddotObject");
}

void UIMgr::ClearReddotObject(ui::Node* target) {
    if (ReddotObject* badge = Find(target)) badge->Clear();
}

ReddotObject* UIMgr::CreateReddotObject(ui::Node* target, std::vector<eReddotContentsType> contents,
                                        std::vector<uint64_t> values) {
    if (!target) return nullptr;
    ReddotObject* badge = FindOrMake(target);
    badge->Init(std::move(contents), std::move(values));
    return badge;
}

ReddotObject* UIMgr::CreateRedDotObjectsSub(ui::Node* target, std::vector<eReddotContentsType> contents,
                                            std::vector<uint64_t> values) {
    if (!target) return nullptr;
    // Here no values means no dot, whereas CreateReddotObject would take it as anything.
    if (values.empty()) {
        ClearReddotObject(target);  // tabs and rows serve again for something else
        return FindOrMake(target);
    }
    return CreateReddotObject(target, std::move(contents), std::move(values));
}
