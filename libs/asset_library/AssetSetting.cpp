/*
 * Works on the names of assets: finds the type that an asset can be taken as by its ending, the
 * kind of a bundle by its prefix, and whether two settings mean the same asset. An ending leads
 * through kKinds to a Kind, which is the position of the type in Types(). The lookups hand out
 * references and pointers into that one static list, so they stay valid and can be compared as
 * pointers.
 */
#include "libs/asset_library/AssetSetting.h"

#include <algorithm>
#include <filesystem>
#include <span>

#include "libs/asset_library/Constants.h"
#include "libs/asset_library/Messages.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/base/TypeName.h"
#include "platform/text/Text.h"

using namespace CommonRuntimeConstants;
using namespace platform;

namespace {

template <class T>
AssetType TypeOf() {
    // The lambda captures nothing, which lets it become the plain function pointer in AssetType.
    // The cast gives null for an asset of another class.
    return {TypeName<T>(), [](const AssetRef<>& asset) -> AssetRef<> {
                if constexpr (std::is_same_v<T, ObjectTemplate>)
                    return ObjectTemplate::AsTemplate(asset);
                else
                    return std::dynamic_pointer_cast<const T>(asset);
            }};
}

// Each value is an index into Types(), from Any at 0 to Template at 4, so both must keep the same
// order.
enum Kind : uint8_t { Any, Text, Sound, Picture, Template };
const std::vector<AssetType>& Types() {
    static const std::vector<AssetType> types{TypeOf<Asset>(), TypeOf<TextAsset>(), TypeOf<SoundAsset>(),
                                              TypeOf<PictureAsset>(), TypeOf<ObjectTemplate>()};
    return types;
}

constexpr std::pair<std::string_view, Kind> kKinds[] = {
    {TTFExtension, Text},    {Mp3Extension, Sound},     {OggExtension, Sound},          {PsdExtension, Picture},
    {PNGExtension, Picture}, {TagaExtension, Picture},  {PrefabExtension, Template},    {FBXExtension, Template},
    {ExrExtension, Picture}, {AssetExtension, Text},    {ShaderVariantExtension, Text}, {JsonExtension, Text},
    {ShaderExtension, Text}, {MaterialExtension, Text}, {ControllerExtension, Text}};
// Counts the rows from TTFExtension to FBXExtension, so a row put in among them pushes the last
// one out. PNGExtension means a picture in both lookups, ExrExtension only in
// GetTypeWithExtension.
constexpr int kKindsOfSettings = 8;  // a setting leaves the later ones open

const AssetType* Find(std::span<const std::pair<std::string_view, Kind>> kinds, std::string_view extension) {
    const auto found = std::ranges::find(kinds, extension, &std::pair<std::string_view, Kind>::first);
    return found == kinds.end() ? nullptr : &Types()[found->second];
}

}  // namespace

const AssetType& AssetType::GetTypeWithExtension(std::string_view extension) {
    const AssetType* found = Find(kKinds, extension);
    if (!found && !extension.empty()) Refuse(kUnknownType, extension);
    return found ? *found : Types()[Any];
}

const AssetType* AssetType::Named(std::string_view name) {
    const auto found = std::ranges::find(Types(), name, &AssetType::name);
    return found == Types().end() ? nullptr : &*found;
}

// An empty name leaves the old one standing: with no bundle and Bear, Monsters/Wolf becomes
// Monsters/Bear. Extension, path and type stay as they were.
void AssetSetting::Set(std::string_view bundleName, std::string_view assetName) {
    if (bundleName.empty()) Refuse(kNoBundleNameToSet);
    if (assetName.empty()) Refuse(kNoAssetNameToSet);
    if (!bundleName.empty()) AssetBundleName = bundleName;
    if (!assetName.empty()) AssetName = assetName;
}

std::string AssetSetting::AssetNameWithoutExtension() const {
    if (AssetName.empty()) return {};
    return std::filesystem::path(AssetName).parent_path().string() + "/" + AssetNameForShortcut();
}
std::string AssetSetting::AssetNameForShortcut() const { return std::filesystem::path(AssetName).stem(); }

std::string AssetSetting::InternalType() const {
    if (!TypeString.empty()) return TypeString;
    const AssetType* found = Find(std::span(kKinds).first(kKindsOfSettings), AssetExtension);
    return found ? found->name : Types()[Any].name;
}
// Keeps the result in TypeString, which InternalType prefers from then on, so a later change of
// the extension no longer counts.
const AssetType* AssetSetting::Type() { return AssetType::Named(TypeString = InternalType()); }

std::string AssetSetting::ToText() const {
    return Format("[AssetSettings: BundleName={0}, AssetName={1}, Extension={2} Path={3}, Type={4}]", AssetBundleName,
                  AssetName, AssetExtension, AssetFullPath, TypeString);
}

AssetBundleType AssetSetting::GetAssetType(std::string_view bundleName) {
    constexpr std::pair<std::string_view, AssetBundleType> kPrefixes[] = {
        {MapPrefix, AssetBundleType::MAP},         {CharacterPrefix, AssetBundleType::CHARACTER},
        {SoundPrefix, AssetBundleType::SOUND},     {EffectPrefix, AssetBundleType::EFFECT},
        {TexturePrefix, AssetBundleType::TEXTURE}, {LevelPrefix, AssetBundleType::LEVEL},
        {FontPrefix, AssetBundleType::FONT},       {GUIPrefix, AssetBundleType::GUI},
        {MixedPrefix, AssetBundleType::MIXED}};
    // Takes all up to the last underscore: ch_wolf_grey gives ch_wolf_, which is no known prefix.
    // Without an underscore rfind gives npos, npos + 1 wraps to 0, and the prefix is empty.
    const std::string prefix = LowerCase(bundleName.substr(0, bundleName.rfind('_') + 1));
    for (const auto& [known, type] : kPrefixes)
        if (prefix == known) return type;
    return AssetBundleType::NONE;
}

// Spaces at either end don't count; extension, path and type aren't compared.
bool AssetSetting::operator==(const AssetSetting& other) const {
    const auto same = [](std::string_view a, std::string_view b) {
        return LowerCase(Trimmed(a)) == LowerCase(Trimmed(b));
    };
    return same(AssetBundleName, other.AssetBundleName) && same(AssetName, other.AssetName);
}

AssetSetting ResourceHelper::FixNaming(const AssetSetting& setting) {
    AssetSetting fixed{LowerCase(setting.AssetBundleName), LowerCase(setting.AssetName)};
    // The name is in small letters by now, so its own ending needs no lowering. Path and type
    // aren't taken over.
    fixed.AssetExtension = setting.AssetExtension.empty() ? std::filesystem::path(fixed.AssetName).extension().string()
                                                          : LowerCase(setting.AssetExtension);
    return fixed;
}

void TransformOffsetSetting::Attach(const Object& parent, Object* child) const {
    if (!child) return void(Refuse(kNoChildToAttach));
    child->SetPosition(parent.Position() + LocalPosition);
    child->SetRotation(LocalRotation());
    child->SetScale(LocalScale);
}
