/*
 * Works out, after each of the listed events, which spare pieces would fit an open place, and
 * hands their serials to the badge system. While the content is still locked the list stays empty,
 * so no badge arises from it.
 */
#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/CollectionPieces.h"

using enum eEventType;

// The serials of what could be given away now.
static ReddotMgr::Rule fitting{
    eReddotContentsType::ItemCollection,
    {EquipAdd, EquipUpdate, EquipDelete, LevelUp, ItemCollectionUpdate, PositionChangeEquipAdd,
     PositionChangeEquipRemove, PresetChange, CharacterEquipUpdate},
    [] {
        ReddotMgr::Values values;
        if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(eContentsType::ItemCollection)) return values;
        const CollectionPieces pieces;
        for (const auto& category : GameCoreGroupLowData::GetDicItemCollectionSlotData())
            for (const auto& collection : category)
                if (!collection->IsComplete() && !collection->IsOver())
                    for (const auto& place : collection->itemIconData)
                        for (const SpareItems::Piece& piece : pieces.For(*place)) values.main.push_back(piece.gsn);
        // One piece may fit several places. Serials 7, 3, 7 become 3, 7, 7 here and then 3, 7,
        // since unique only drops equal neighbours.
        std::ranges::sort(values.main);
        const auto twice = std::ranges::unique(values.main);
        values.main.erase(twice.begin(), twice.end());
        return values;
    }};
