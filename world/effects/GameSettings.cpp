/*
 * Reads the settings for lighting up and melting from a JSON text asset. Load parses the text,
 * from_json fills the fields by name, and the serializer above it turns colour strings into
 * colours. An error at any of these stages is thrown up to Load, which logs it and returns null.
 */
#include "world/effects/GameSettings.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "platform/assets/Assets.h"
#include "platform/base/Log.h"

using nlohmann::json;

// "#FFA03C"
template <>
struct nlohmann::adl_serializer<platform::Color> {
    static void from_json(const json& from, platform::Color& to) {
        const auto& text = from.get_ref<const std::string&>();
        uint32_t rgb = 0;
        const char* end = text.data() + text.size();
        // One '#' and six hex digits. Comparing with `end` also refuses a text that stops being
        // hex halfway: in "#FFA03G" the parse halts at the G.
        if (text.size() != 7 || text[0] != '#' || std::from_chars(text.data() + 1, end, rgb, 16).ptr != end)
            throw std::invalid_argument(text + " is no colour");
        to = platform::Color::Hex(rgb);
    }
};

static void from_json(const json& nlohmann_json_j, GameSettings& nlohmann_json_t) {
    // The macros expect these very variable names. A key that the file lacks takes its value from
    // this default object, without an error.
    const GameSettings nlohmann_json_default_obj;
    NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(
        NLOHMANN_JSON_FROM_WITH_DEFAULT, TransformFresnelColor, TransformStrength, TransformFresnelStartIntensity,
        TransformFresnelEndIntensity, TransformFresnelDuration, TransformFresnelDelay, HitFresnelColor, HitStrength,
        HitFresnelStartIntensity, HitFresnelEndIntensity, HitFresnelDuration, HitFresnelDelay, DeathDissolveColor,
        DeathDissolveStrength, DeathDissolveDuration, DeathDissolveDelay))
}

std::shared_ptr<const GameSettings> GameSettings::Load() {
    auto file = platform::Assets::Load<platform::TextAsset>("Internal/GameSettings");
    if (!file) return nullptr;
    // Covers broken JSON, a wrong type and a bad colour alike; a single one discards the whole
    // file.
    try {
        return std::make_shared<GameSettings>(json::parse(file->text).get<GameSettings>());
    } catch (const std::exception& error) {
        platform::Log::Error("GameSettings", "{}: {}", file->name, error.what());
        return nullptr;
    }
}
