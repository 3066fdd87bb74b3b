/*
 * Finds a sprite by name: looks up its atlas, loads that atlas on first use, and gives back a
 * texture with the sprite's place on it. GetResourceSprite keeps the loaded atlases; LoadAtlas
 * finds the atlas text under a path or in a bundle, and Read turns the text into sprites, with the
 * sheets loaded from the same folder or bundle. The textures belong to the main renderer, so
 * without one nothing is looked up, and a change of renderer empties the cache.
 */
#include "startup/content/SpriteAtlases.h"

#include <map>

#include "gamedata/lookups/MapData.h"
#include "platform/assets/Assets.h"
#include "platform/base/Log.h"
#include "platform/render/Renderer.h"
#include "platform/text/Number.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

using platform::Assets;
using platform::Log;
using platform::NamedPicture;
using platform::PictureAsset;
using platform::Rect;
using platform::Renderer;
using platform::TextAsset;

namespace {

using Atlas = std::map<std::string, NamedPicture, std::less<>>;

// Finds an asset beside the atlas.
template <class T>
using Load = std::function<platform::AssetRef<T>(std::string_view name)>;

std::optional<Rect> PlaceOf(const std::vector<std::string_view>& words) {
    float numbers[4];
    for (size_t i = 0; i < 4; ++i) {
        // The size is tested before the index is used. The line "coin 4 0 4 4" gives x 4, y 0,
        // width 4 and height 4; another number of words or an unreadable number gives nothing.
        const auto number = words.size() == 5 ? platform::ReadNumber<uint16_t>(words[i + 1]) : std::nullopt;
        if (!number) return {};
        numbers[i] = *number;
    }
    return Rect{numbers[0], numbers[1], numbers[2], numbers[3]};
}

Atlas Read(std::string_view name, std::string_view text, const Load<PictureAsset>& load) {
    Atlas atlas;
    platform::AssetRef<PictureAsset> sheet;
    uint32_t texture = 0;
    for (const std::string_view line : platform::Split(text, "\n", true)) {
        const auto words = platform::Split(platform::Trimmed(line), " ", true);
        if (words.empty()) continue;
        if (words.size() == 2 && words[0] == "picture") {
            // A sheet serves the lines below it until the next picture line. If it can't be
            // loaded, those lines are logged and left out.
            sheet = load(words[1]);
            texture = sheet ? Renderer::Main()->AddTexture(sheet->image) : 0;
        } else if (const auto place = PlaceOf(words); place && sheet) {
            // Pixels become fractions of the sheet: on a sheet of 8 by 4, the place 4 0 4 4
            // becomes 0.5, 0, 0.5, 1.
            const float width = float(sheet->image.width), height = float(sheet->image.height);
            atlas[std::string(words[0])] = {
                texture, {place->x / width, place->y / height, place->width / width, place->height / height}};
        } else
            Log::Error("Assets", "atlas {}: can't read \"{}\"", name, line);
    }
    return atlas;
}

Atlas LoadAtlas(std::string_view name, const std::string& path) {
    if (!path.empty())
        if (const auto text = Assets::Load<TextAsset>(path)) {
            // Keeps the slash; a path without one gives npos + 1 = 0 and so an empty folder.
            const std::string folder = path.substr(0, path.rfind('/') + 1);
            return Read(name, text->text, [&](std::string_view picture) {
                return Assets::Load<PictureAsset>(folder + std::string(picture));
            });
        }
    const std::string bundle = "ui_atlas/" + platform::LowerCase(name);
    auto* bundles = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
    const auto text = bundles ? bundles->AssetBundleLoad<TextAsset>(name, bundle) : nullptr;
    if (!text) {
        Log::Error("Assets", "there is no atlas {}", name);
        return {};
    }
    return Read(name, text->text,
                [&](std::string_view picture) { return bundles->AssetBundleLoad<PictureAsset>(picture, bundle); });
}

platform::Bind pictures{platform::FindPicture, ResourcesLoader::GetResourceSprite};

}  // namespace

NamedPicture ResourcesLoader::GetResourceSprite(std::string_view name) {
    const std::string_view atlasName = GameCoreGroupLowData::GetAtlasName(name);
    Renderer* renderer = Renderer::Main();
    if (atlasName.empty() || !renderer) return {};
    static std::map<std::string, Atlas, std::less<>> atlases;  // on the renderer that they were made for
    static const Renderer* home = nullptr;
    if (std::exchange(home, renderer) != renderer) atlases.clear();
    auto atlas = atlases.find(atlasName);
    // A failed load is stored as an empty atlas, so it isn't tried again for the next sprite.
    if (atlas == atlases.end())
        atlas = atlases.emplace(atlasName, LoadAtlas(atlasName, std::string(GameCoreGroupLowData::GetAtlasPath(name))))
                    .first;
    auto sprite = atlas->second.find(name);
    if (sprite == atlas->second.end()) {
        Log::Error("Assets", "the atlas {} has no sprite {}", atlasName, name);
        sprite = atlas->second.emplace(name, NamedPicture()).first;  // said once
    }
    return sprite->second;
}
