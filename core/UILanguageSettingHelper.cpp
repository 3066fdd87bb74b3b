/*
 * Keeps the current text language and a table of the texts shipped for it. At start the stored
 * number picks the language, Choose writes it both here and into GameCoreSetting, and the table is
 * then loaded from the matching asset. Lookups read that table alone. A later change of language
 * leaves the loaded texts as they are until LoadResourcesLowData runs again.
 */
#include "core/UILanguageSettingHelper.h"

#include <map>
#include <nlohmann/json.hpp>

#include "platform/assets/Assets.h"
#include "platform/base/Log.h"
#include "platform/storage/StoredSettings.h"

namespace {

// The stored numbers aren't those of the enumeration.
constexpr const char* kChoice = "CurrentLocaleLanguage";
constexpr int kKorean = 1, kTaiwanese = 2;

eLocaleLanguage selectLanguage = eLocaleLanguage::KR;
std::map<std::string, std::string, std::less<>> resourcesLocaleTableInfoDic;

void Choose(eLocaleLanguage language) {
    selectLanguage = language;
    GameCoreSetting::instance()->LocaleLanguage = language;
}

std::string WithLineBreaks(std::string text) {
    // The step goes past the newline just written: in "a/nb" the match at 1 shrinks to one
    // character, and the search goes on at 2, on the b.
    for (size_t at = 0; (at = text.find("/n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text;
}

}  // namespace

void UILanguageSettingHelper::InitLanguageSetting() {
    const bool isTaiwanese = GameCoreSetting::instance()->CountryType == eCountryType::Tw;
    const int chosen = platform::StoredSettings::GetInt(kChoice, isTaiwanese ? kTaiwanese : kKorean);
    Choose(chosen == kTaiwanese ? eLocaleLanguage::TW : eLocaleLanguage::KR);
    LoadResourcesLowData();
}

void UILanguageSettingHelper::LoadResourcesLowData() {
    resourcesLocaleTableInfoDic.clear();
    if (selectLanguage == eLocaleLanguage::US) return;
    const char* path = selectLanguage == eLocaleLanguage::TW ? "JsonData/Resources_Locale_TW_ResourcesLocaleTable"
                                                             : "JsonData/Resources_Locale_ResourcesLocaleTable";
    const auto asset = platform::Assets::Load<platform::TextAsset>(path);
    // With exceptions off, broken JSON gives a discarded value instead of a throw. That is no
    // array, so it ends in the warning below with the table left empty.
    const auto rows = nlohmann::json::parse(asset ? asset->text : "", nullptr, false);
    if (!rows.is_array()) return platform::Log::Warning("Language", "No built-in texts in {}", path);
    for (const auto& row : rows) {
        if (!row.is_object()) continue;
        auto tid = row.find("TID"), text = row.find("Text");
        if (tid == row.end() || text == row.end() || !tid->is_string() || !text->is_string()) continue;
        // emplace doesn't overwrite, so the first row with a TID wins and a later one is only
        // reported.
        if (!resourcesLocaleTableInfoDic.emplace(*tid, WithLineBreaks(*text)).second)
            platform::Log::Warning("Language", "{} stands twice in {}", tid->get_ref<const std::string&>(), path);
    }
}

std::string_view UILanguageSettingHelper::GetResourcesLocale(std::string_view tid) {
    auto found = resourcesLocaleTableInfoDic.find(tid);
    return found == resourcesLocaleTableInfoDic.end() ? std::string_view() : found->second;
}

eLocaleLanguage UILanguageSettingHelper::GetCurrentLocaleLanguage() { return selectLanguage; }

void UILanguageSettingHelper::SetLocaleLanguage(eLocaleLanguage language) {
    Choose(language);
    // There is no stored number for this one: it holds for the current run, and the next start
    // goes by what was stored before.
    if (language == eLocaleLanguage::US) return;
    platform::StoredSettings::SetInt(kChoice, language == eLocaleLanguage::TW ? kTaiwanese : kKorean);
    platform::StoredSettings::Save();
}
