/*
 * Registers the four kinds of volume with their factory, and keeps a level's attributes sorted by
 * type. An attribute that names no class gets one from its type before it is stored. Lookups give
 * pointers into the containers, or null.
 */
#include "world/actors/level/QVLevelVolumes.h"

#include <algorithm>

template <class T>
static const bool known =
    VolumeClasses::RegisterClasses<T>([](const QVLevelVolumeAttribute& attribute) -> std::unique_ptr<QVLevelVolume> {
        return std::make_unique<T>(attribute);
    });
// Nothing else uses known<T>, so without these lines it would not be instantiated and its class
// would stay unregistered.
template const bool known<QVLevelVolumeAreaSection>;
template const bool known<QVLevelVolumeAreaDistribution>;
template const bool known<QVLevelVolumeSpotSpawn>;
template const bool known<QVLevelVolumeSpotTeleport>;

static const char* ClassOf(QVLevelVolumeType type) {
    static constexpr const char* kClasses[] = {"", "QVLevelVolumeAreaSection", "QVLevelVolumeAreaDistribution",
                                               "QVLevelVolumeSpotSpawn", "QVLevelVolumeSpotTeleport"};
    // Indexed by the enum's value, so both must keep the same order: Type_SpawnSpot is 3 and takes
    // the fourth entry.
    return kClasses[size_t(type)];
}

void QVLevelVolumeData::AddAttribute(QVLevelVolumeAttribute attribute) {
    if (attribute.volumeClasses.empty()) attribute.volumeClasses = ClassOf(attribute.type);
    if (attribute.type == type && !GetAttribute(attribute.volumeName)) attributes.push_back(std::move(attribute));
}
void QVLevelVolumeData::RemoveAttribute(std::string_view volumeName) {
    std::erase_if(attributes, [&](const QVLevelVolumeAttribute& each) { return each.volumeName == volumeName; });
}
const QVLevelVolumeAttribute* QVLevelVolumeData::GetAttribute(std::string_view volumeName) const {
    // The pointer holds until the vector changes: adding may move the elements, removing shifts
    // those that follow.
    const auto found = std::ranges::find(attributes, volumeName, &QVLevelVolumeAttribute::volumeName);
    return found == attributes.end() ? nullptr : &*found;
}

const QVLevelVolumeData* QVLevelVolumeAgent::GetVolumeData(QVLevelVolumeType volumeType) const {
    const auto found = volumeDatas.find(volumeType);
    return found == volumeDatas.end() ? nullptr : &found->second;
}
