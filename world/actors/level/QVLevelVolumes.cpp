#include "world/actors/level/QVLevelVolumes.h"

#include <algorithm>

static const bool known = VolumeClasses::RegisterClasses<QVLevelVolume>(
    [](const QVLevelVolumeAttribute& attribute) { return std::make_unique<QVLevelVolume>(attribute); });

void QVLevelVolumeData::AddAttribute(QVLevelVolumeAttribute attribute) {
    if (attribute.type == type && !GetAttribute(attribute.volumeName)) attributes.push_back(std::move(attribute));
}
void QVLevelVolumeData::RemoveAttribute(std::string_view volumeName) {
    std::erase_if(attributes, [&](const QVLevelVolumeAttribute& each) { return each.volumeName == volumeName; });
}
const QVLevelVolumeAttribute* QVLevelVolumeData::GetAttribute(std::string_view volumeName) const {
    const auto found = std::ranges::find(attributes, volumeName, &QVLevelVolumeAttribute::volumeName);
    return found == attributes.end() ? nullptr : &*found;
}

const QVLevelVolumeData* QVLevelVolumeAgent::GetVolumeData(QVLevelVolumeType volumeType) const {
    const auto found = volumeDatas.find(volumeType);
    return found == volumeDatas.end() ? nullptr : &found->second;
}
