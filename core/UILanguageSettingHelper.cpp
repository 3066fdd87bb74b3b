#include "core/UILanguageSettingHelper.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#include "platform/base/Log.h"

namespace {

eLocaleLanguage selectLanguage = eLocaleLanguage::KR;
std::map<std::string, std::string, std::less<>> resourcesLocaleTableInfoDic;

void Choose(eLocaleLanguage language) {
    selectLanguage = language;
    GameCoreSetting::instance()->LocaleLanguage = language;
}

std::string WithLineBreaks(std::string text) {
    for (size_t at = 0; (at = text.find("/n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text;
}

}  // namespace

void UILanguageSettingHelper::InitLanguageSetting() {
    Choose(GameCoreSetting::instance()->CountryType == eCountryType::Tw ? eLocaleLanguage::TW : eLocaleLanguage::KR);
    LoadResourcesLowData();
}

void UILanguageSettingHelper::LoadResourcesLowData() {
    resourcesLocaleTableInfoDic.clear();
    if (selectLanguage == eLocaleLanguage::US) return;
    const char* path = selectLanguage == eLocaleLanguage::TW ? "JsonData/Resources_Locale_TW_ResourcesLocaleTable"
                                                             : "JsonData/Resources_Locale_ResourcesLocaleTable";
    std::ifstream file(std::string("assets/") + path + ".json");
    const auto rows = nlohmann::json::parse(file, nullptr, false);
    if (!rows.is_array()) return platform::Log::Warning("Language", "No built-in texts in {}", path);
    for (const auto& row : rows) {
        if (!row.is_object()) continue;
        auto tid = row.find("TID"), text = row.find("Text");
        if (tid == row.end() || text == row.end() || !tid->is_string() || !text->is_string()) continue;
        if (!resourcesLocaleTableInfoDic.emplace(*tid, WithLineBreaks(*text)).second)
            platform::Log::Warning("Language", "{} stands twice in {}", tid->get_ref<const std::string&>(), path);
    }
}

std::string_view UILanguageSettingHelper::GetResourcesLocale(std::string_view tid) {
    auto found = resourcesLocaleTableInfoDic.find(tid);
    return found == resourcesLocaleTableInfoDic.end() ? std::string_view() : found->second;
}

eLocaleLanguage UILanguageSettingHelper::GetCurrentLocaleLanguage() {
    return selectLanguage;
}

void UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage language) {
    Choose(language);
}
