#pragma once
#include <memory>
#include <string>
#include <vector>

#include "libs/common/QVMultipleKeyDictionary.h"
#include "platform/ui/Node.h"

// A view with a place in a logical tree beside the one on the screen: found by its kind or id, ordered among its
// siblings by depth, and telling others by two keys what happens to it.
class QVUIFrame : public ui::View {
public:
    QVUIFrame(Node* parent, const char* name);
    ~QVUIFrame() override;

    void SetFrameKind(uint32_t kind) { frameKind = kind; }
    uint32_t FrameKind() const { return frameKind; }
    const std::string& FrameUID() const { return frameUID; }  // unlike any other's

    // Higher ones lie above. Equal depths keep their order and move apart.
    void SetDepthIndex(int32_t depth, bool rebuild = true);
    int32_t DepthIndex() const { return depthIndex; }
    QVUIFrame* ParentFrame() const { return parentFrame; }
    const std::vector<QVUIFrame*>& ChildFrames() const { return childFrames; }

    void AttachChildFrame(QVUIFrame* child);
    // Leaves the tree and hangs in the screen under `detachRoot`. None when it isn't a child.
    QVUIFrame* DetachChildFrame(QVUIFrame* child, Node* detachRoot);

    std::vector<QVUIFrame*> FindFrameByKind(uint32_t kind) const;  // among its children
    QVUIFrame* FindFrameByUID(std::string_view uid, bool recursive);

    using Action = platform::Callback<void(const std::string& parameters)>;
    void AddEventAction(uint32_t majorKey, uint32_t minorKey, Action action);
    void OnNotifyEventAction(uint32_t majorKey, uint32_t minorKey, const std::string& parameters);
    void ClearEventActions() { eventRegistry.Clear(); }

protected:
    virtual void OnAttachedChild(QVUIFrame* added) {}
    virtual void OnDettachedChild(QVUIFrame* removed) {}

private:
    void AdjustChildFrameOrder();

    QVMultipleKeyDictionary<uint32_t, uint32_t, std::vector<std::shared_ptr<Action>>> eventRegistry;
    std::vector<QVUIFrame*> childFrames;
    QVUIFrame* parentFrame = nullptr;
    std::string frameUID;
    uint32_t frameKind = 0;
    int32_t depthIndex = 0;
};

namespace QVUIFrameHelper {
// Attaches the frames that lie directly under a frame, in their order, and with `recursive` theirs in turn.
void BuildFrameTrees(QVUIFrame& root, bool recursive);
}  // namespace QVUIFrameHelper
