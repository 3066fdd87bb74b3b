/*
 * Keeps a tree of frames beside the widget tree; parentFrame and childFrames mirror each other, so
 * a change must update both. Attaching links a frame, sorts the siblings by depth, carries that
 * order over to the screen and then calls the hook. The tree holds bare pointers, which the
 * destructor unlinks. Events run separately, through actions kept under two keys.
 */
#include "ui/kit/older/QVUIFrame.h"

#include <algorithm>

#include "libs/common/QVUIDUtility.h"

QVUIFrame::QVUIFrame(Node* parent, const char* name) : View(parent, name), frameUID(QVUIDUtility::Generate()) {}

QVUIFrame::~QVUIFrame() {
    if (parentFrame) std::erase(parentFrame->childFrames, this);
    for (QVUIFrame* child : childFrames) child->parentFrame = nullptr;
}

// Without rebuild the new depth takes effect at the next sort, such as the one in
// AttachChildFrame.
void QVUIFrame::SetDepthIndex(int32_t depth, bool rebuild) {
    depthIndex = depth;
    if (rebuild && parentFrame) parentFrame->AdjustChildFrameOrder();
}

void QVUIFrame::AttachChildFrame(QVUIFrame* child) {
    // Also covers a frame that is attached here already, which would otherwise be listed twice.
    if (child->parentFrame) std::erase(child->parentFrame->childFrames, child);
    child->parentFrame = this;
    childFrames.push_back(child);
    AdjustChildFrameOrder();
    OnAttachedChild(child);
}

QVUIFrame* QVUIFrame::DetachChildFrame(QVUIFrame* child, Node* detachRoot) {
    if (!std::erase(childFrames, child)) return nullptr;
    child->parentFrame = nullptr;
    child->SetParent(detachRoot);
    OnDettachedChild(child);
    return child;
}

void QVUIFrame::AdjustChildFrameOrder() {
    std::ranges::stable_sort(childFrames, {}, &QVUIFrame::depthIndex);
    int32_t previous = -1;
    std::vector<int> places;  // on the screen, for those that lie directly under this one
    for (QVUIFrame* child : childFrames) {
        // Each depth ends at least one above the last, so 0, 0, 5 become 0, 1, 5.
        previous = child->depthIndex = std::max(child->depthIndex, previous + 1);
        if (child->Parent() == this) places.push_back(child->SiblingIndex());
    }
    // The frames share out the places they hold already, now in order of depth.
    std::ranges::sort(places);
    auto place = places.begin();
    for (QVUIFrame* child : childFrames)
        if (child->Parent() == this) child->SetSiblingIndex(*place++);
}

std::vector<QVUIFrame*> QVUIFrame::FindFrameByKind(uint32_t kind) const {
    std::vector<QVUIFrame*> found;
    std::ranges::copy_if(childFrames, std::back_inserter(found),
                         [kind](const QVUIFrame* child) { return child->frameKind == kind; });
    return found;
}

QVUIFrame* QVUIFrame::FindFrameByUID(std::string_view uid, bool recursive) {
    if (frameUID == uid) return this;
    for (QVUIFrame* child : childFrames) {
        if (child->frameUID == uid) return child;
        if (QVUIFrame* found = recursive ? child->FindFrameByUID(uid, true) : nullptr) return found;
    }
    return nullptr;
}

void QVUIFrame::AddEventAction(uint32_t majorKey, uint32_t minorKey, Action action) {
    eventRegistry.Add(majorKey, minorKey, {});
    eventRegistry.At(majorKey, minorKey).push_back(std::make_shared<Action>(std::move(action)));
}

void QVUIFrame::OnNotifyEventAction(uint32_t majorKey, uint32_t minorKey, const std::string& parameters) {
    // Runs over a copy, since an action may add or clear actions; the shared pointers keep each
    // one alive during its call.
    if (auto* actions = eventRegistry.Find(majorKey, minorKey))
        for (const auto& action : std::vector(*actions)) (*action)(parameters);
}

void QVUIFrameHelper::BuildFrameTrees(QVUIFrame& root, bool recursive) {
    // Copied because attaching reorders the very children that are walked here.
    std::vector<ui::Node*> children(root.Children().begin(), root.Children().end());
    for (ui::Node* child : children)
        if (auto* frame = dynamic_cast<QVUIFrame*>(child)) {
            root.AttachChildFrame(frame);
            if (recursive) BuildFrameTrees(*frame, true);
        }
}
