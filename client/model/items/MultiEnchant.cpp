/*
 * Loads and saves the settings under a key that ends in the character's Cuid, so each character
 * has its own; both ways use the same Key, or saved settings would not be found again.
 */
#include "client/model/items/MultiEnchant.h"

#include "client/model/character/CharInfo.h"
#include "core/PlayerPrefsData.h"

static std::string Key() {
    return PlayerPrefsData::MakePrefebsKeyword("MultiAutoEnrollMentSetting_" +
                                               std::to_string(NetData::GetCharInfoCuid()));
}

MultiEnchantAutoSettingData MultiEnchantDataSet::GetSettingData() {
    MultiEnchantAutoSettingData setting;
    PlayerPrefsData::GetPrefabUtilityData(Key(), setting);
    return setting;
}
void MultiEnchantDataSet::SaveData(const MultiEnchantAutoSettingData& setting) {
    PlayerPrefsData::SetPrefabUtilityData(Key(), setting);
    platform::StoredSettings::Save();
}
