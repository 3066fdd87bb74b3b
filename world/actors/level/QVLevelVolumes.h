#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "libs/common/QVFactoryMethod.h"
#include "platform/math/Vector.h"

enum class QVLevelVolumeType : int32_t {
    Type_None,
    Type_SectionArea,
    Type_DistributionArea,
    Type_SpawnSpot,
    Type_TeleportSpot
};

struct QVLevelVolumeShape : platform::Placement {
    enum class ShapeType : int32_t { Type_Point, Type_Cube, Type_Sphere, Type_Convex };
    ShapeType shapeType = ShapeType::Type_Point;
};

// A named area or spot of a level, as its data has it.
struct QVLevelVolumeAttribute {
    QVLevelVolumeType type;
    std::string volumeName{}, volumeGroup{};
    QVLevelVolumeShape volumeShape{};
    std::string volumeClasses{};  // what it becomes; empty: as its type has it
};

// What it is while the level runs. Kinds that do something derive from it and register themselves with VolumeClasses.
class QVLevelVolume {
public:
    explicit QVLevelVolume(const QVLevelVolumeAttribute& attribute) : attribute(attribute) {}
    virtual ~QVLevelVolume() = default;
    const QVLevelVolumeAttribute attribute;
};
// As long as they are only named, those of a type do nothing.
struct QVLevelVolumeAreaSection : QVLevelVolume {
    using QVLevelVolume::QVLevelVolume;
};
struct QVLevelVolumeAreaDistribution : QVLevelVolume {
    using QVLevelVolume::QVLevelVolume;
};
struct QVLevelVolumeSpotSpawn : QVLevelVolume {
    using QVLevelVolume::QVLevelVolume;
};
struct QVLevelVolumeSpotTeleport : QVLevelVolume {
    using QVLevelVolume::QVLevelVolume;
};
using VolumeClasses = QVFactoryMethod<std::unique_ptr<QVLevelVolume>(const QVLevelVolumeAttribute&)>;

// All that a level has of one type, each name once.
class QVLevelVolumeData {
public:
    explicit QVLevelVolumeData(QVLevelVolumeType type) : type(type) {}
    QVLevelVolumeType type;
    bool drawGizmo = true;

    void AddAttribute(QVLevelVolumeAttribute attribute);  // one of another type, or whose name is taken, is left out
    void RemoveAttribute(std::string_view volumeName);
    const QVLevelVolumeAttribute* GetAttribute(std::string_view volumeName) const;  // can be none
    const std::vector<QVLevelVolumeAttribute>& GetAttributes() const { return attributes; }

private:
    std::vector<QVLevelVolumeAttribute> attributes;
};

class QVLevelVolumeAgent {
public:
    std::map<QVLevelVolumeType, std::vector<std::unique_ptr<QVLevelVolume>>> volumes;

    void SetVolumeData(QVLevelVolumeData volumeData) {  // in place of the one of its type
        volumeDatas.insert_or_assign(volumeData.type, std::move(volumeData));
    }
    const QVLevelVolumeData* GetVolumeData(QVLevelVolumeType volumeType) const;  // can be none
    void RemoveVolumeData(QVLevelVolumeType volumeType) { volumeDatas.erase(volumeType); }
    void ClearVolumeData() { volumeDatas.clear(); }

private:
    std::map<QVLevelVolumeType, QVLevelVolumeData> volumeDatas;
};
