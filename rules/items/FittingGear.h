#pragma once
#include <array>
#include <vector>

#include "protocol/enum.h"

struct Item_InfoTable;

// Where something is worn. All but runes and crests have a single place for each type.
struct WornPlace {
    projectvosk_enum::eEquipSlotType type{};
    uint32_t index = 0;
    auto operator<=>(const WornPlace&) const = default;
};

// Who fits this slot: what the player owns, has in the bag, may wear now and can fight with, by its place.
//
//     for (const auto& piece : FittingGear().Of({eEquipSlotType::EquipSlotType_Helmet})) ...
class FittingGear {
public:
    struct Piece {
        uint64_t gsn = 0;
        const Item_InfoTable* item = nullptr;
    };

    FittingGear();  // as things are now
    const std::vector<Piece>& Of(WornPlace place) const;

    // Those who ask one after the other, while nothing changes, share one look at the bag:
    //
    //     const FittingGear::Sharing sharing;
    //     ... FittingGear::Shared().Of(place) ...
    struct Sharing {
        Sharing();
        ~Sharing();
    };
    static const FittingGear& Shared();

    // The place that an item goes into; type None for what isn't worn. Crests stand under index 0 of their own type.
    static WornPlace PlaceOf(uint32_t itemTid);

private:
    static constexpr size_t kPlaces = 27;  // one for each type, and one for each kind of rune
    static size_t Number(WornPlace place);

    std::array<std::vector<Piece>, kPlaces> pieces;
};
