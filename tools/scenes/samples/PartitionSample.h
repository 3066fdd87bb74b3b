#pragma once
#include "libs/partition/Trees.h"
#include "platform/scene/Object.h"

// Random points in a tree, of boxes or on the ground, and a cube that asks for those near it: all that lie in the boxes
// that it touches are marked.
class QVPartitionTest final : public platform::Component {
public:
    enum class PartitionType : int32_t { Type_QuadTree, Type_OcTree };
    explicit QVPartitionTest(PartitionType initType) : initType(initType) {}

    void Plant(PartitionType type);  // a new tree
    int Found() const { return int(found.size()); }

    platform::Ref<platform::Object> overappedBound;  // the cube, in metres by its scale

private:
    void OnEnable() override;
    void OnFrame() override;
    template <class Tree>
    void Ask(const Tree& tree);

    PartitionType initType;
    std::vector<QVPartition::QVIPartitionTreeItem> items;
    std::unique_ptr<QVPartition::QVQuadTree> quadTree;
    std::unique_ptr<QVPartition::QVOcTree> ocTree;
    std::vector<QVPartition::QVIPartitionTreeItem*> found;
};
