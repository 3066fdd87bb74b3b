/*
 * Puts the player's arrow, the gates and the other units on a MapView. Each class owns its icons
 * and the map only holds them as children, so dropping an icon is how it leaves the map.
 * MapMarkers is filled by Rebuild, after which Update and Move follow single records by their key.
 */
#include "views/map/MapMarkers.h"

#include <cmath>

#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "ui/theme/Colours.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

namespace {

constexpr float kArrowSize = 30, kMarkSize = 20;

bool IsMember(eMinimapObjectType type) {
    using enum eMinimapObjectType;
    return type == GuildRaid || type == GuildParty || type == NormalParty;
}

}  // namespace

MapArrow::MapArrow() : Icon(nullptr, "player") {
    SetSprite("player");
    SetColor(ui::colour::kGlow);
    SetSizeDelta({kArrowSize, kArrowSize});
}
// Turns the forward axis by the player's rotation and measures its angle from z. Looking along z
// gives 0 and along x gives 90; the factor turns radians into degrees.
std::optional<MapArrow::Pose> MapArrow::PoseOfMainPlayer() {
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!player) return std::nullopt;
    const platform::Vector3 ahead = player->Owner()->Rotation() * platform::Vector3{0, 0, 1};
    return Pose{player->Position(), std::atan2(ahead.x, ahead.z) * 57.29578f};
}
void MapArrow::Follow(MapView& map, bool isOwnStage) {
    const auto pose = isOwnStage ? PoseOfMainPlayer() : std::nullopt;
    SetActive(bool(pose));
    if (!pose) return;
    // The yaw grows clockwise, hence the minus for the widget's rotation.
    SetRotation(-pose->yaw);
    map.Put(*this, pose->place);
}

MapIcon::MapIcon() : Icon(nullptr, "mapIcon") { SetSizeDelta({kMarkSize, kMarkSize}); }
void MapIcon::SetKind(eMinimapObjectType type, std::string_view ownPicture) {
    // Indexed by the enum's value, so the order must follow eMinimapObjectType, and a new type
    // needs a look here.
    static constexpr std::pair<const char*, ui::Color> kLooks[] = {
        {"player", ui::colour::kGlow},    {"person", ui::colour::kText}, {"boss", ui::colour::kBad},
        {"portal", ui::colour::kDiamond}, {"raid", ui::colour::kWarn},   {"guild", ui::colour::kGood},
        {"party", ui::colour::kMana}};
    const auto& [sprite, color] = kLooks[size_t(type)];
    // An empty name and "0" both mean that the record brings no picture. Members keep the sprite
    // of their group even if one is given.
    const bool hasOwn = !IsMember(type) && !ownPicture.empty() && ownPicture != "0";
    SetSprite(hasOwn ? ownPicture : std::string_view(sprite));
    SetColor(color);
}

void MapPortals::Show(MapView& map, const gamedata::List<uint32_t>& points) {
    icons.clear();
    for (const uint32_t tid : points) {
        const Teleport_PointTable* point = GameCoreGroupLowData::GetTeleportPointByTid(tid);
        if (!point) continue;
        // Held by pointer, because the map keeps the icon as a child and its address must survive
        // the vector's growth.
        auto& icon = icons.emplace_back(std::make_unique<MapIcon>());
        icon->SetKind(eMinimapObjectType::Portal, point->PortalImage);
        map.Put(*icon, GameCoreGroupLowData::GetTeleportPointPosByTid(tid));
    }
}

void MapMarkers::Clear() { icons.clear(); }

// Remembers whether marks are wanted here, so that a later Update for another stage adds nothing.
void MapMarkers::Rebuild(bool isOwnStage) {
    Clear();
    isShown = isOwnStage;
    if (!isShown) return;
    for (const auto& [key, record] : CharacterMgr::MapItemDic()) Show(record);
}
void MapMarkers::Update(uint64_t key) {
    // A record that is gone and a map that shows none both give null, and the icon is then erased.
    // Erasing an unknown key does nothing.
    const Record_MiniMapInfo* record = isShown ? CharacterMgr::GetMapMark(key) : nullptr;
    if (record)
        Show(*record);
    else
        icons.erase(key);
}
// Moves only what is already shown; a record that was filtered out stays out.
void MapMarkers::Move(const Record_MiniMapInfo& record) {
    if (const auto icon = icons.find(record.UniqueKey); icon != icons.end()) map.Put(*icon->second, record.Position);
}
void MapMarkers::Show(const Record_MiniMapInfo& record) {
    if (record.type == eMinimapObjectType::MainPlayer || (onlyMembers && !IsMember(record.type))) return;
    // Makes an entry if the key is new and otherwise reuses its icon, so a changed record never
    // gets a second one.
    auto& icon = icons[record.UniqueKey];
    if (!icon) icon = std::make_unique<MapIcon>();
    icon->SetKind(record.type, record.spriteName);
    map.Put(*icon, record.Position);
}
