#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

// What the player can give away for something else, such as a make or a collection: pieces that are neither locked nor
// in a preset, in the bag or in the storage, and what stacks.
//
//     const SpareItems spare;  // as things are now
//     for (const SpareItems::Piece& piece : spare.Pieces(tid, 3)) ...
class SpareItems {
public:
    struct Piece {
        uint32_t tid = 0, grade = 0;
        bool isStored = false;
        uint64_t gsn = 0;
        uint32_t powerId = 0;
        std::optional<int64_t> combatPower;  // once somebody has asked for pieces like it
    };

    SpareItems();
    // Equipment of exactly that grade, or unique items: those in the bag stand first, the weakest before the others.
    std::span<const Piece> Pieces(uint32_t tid, uint32_t grade) const;
    std::span<const Piece> PiecesBelow(uint32_t tid, uint32_t grade) const;
    // How many pieces, or how much of what stacks.
    uint64_t Count(uint32_t tid, uint32_t grade) const;

private:
    std::span<Piece> Find(uint32_t tid, uint32_t grade) const;

    mutable std::vector<Piece> pieces;
};
