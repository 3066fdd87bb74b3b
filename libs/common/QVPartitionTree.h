#pragma once

// What all trees that divide space have in common.
template <class T>
class QVPartitionTree {
public:
    virtual ~QVPartitionTree() = default;
};
