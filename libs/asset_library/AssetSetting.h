#pragma once
#include "platform/assets/Asset.h"
#include "platform/math/Vector.h"

// The kind of a bundle, by what its name begins with.
enum class AssetBundleType : int32_t {
    NONE,
    MAP,
    CHARACTER,
    SOUND,
    EFFECT,
    TEXTURE,
    LEVEL,
    FONT,
    GUI,
    MIXED,
    INTERNAL,
    ETC
};

// What an asset can be taken as.
struct AssetType {
    std::string name;
    platform::AssetRef<> (*as)(const platform::AssetRef<>&);  // none for one that is something else

    // Anything at all for an ending that nobody knows.
    static const AssetType& GetTypeWithExtension(std::string_view extension);
    static const AssetType* Named(std::string_view name);
};

// Names one asset: AssetSetting{"monsters", "wolf"}. Two are the same when both names are, in any case.
struct AssetSetting {
    std::string AssetBundleName, AssetName, AssetExtension{};  // the extension has its dot, or is missing
    std::string AssetFullPath{}, TypeString{};

    void Set(std::string_view bundleName, std::string_view assetName);
    void Clear() { AssetName = AssetBundleName = AssetFullPath = TypeString = {}; }
    bool IsOk() const { return !AssetBundleName.empty() && !AssetName.empty(); }
    std::string GetPath() const { return AssetBundleName + "/" + AssetName; }
    std::string AssetNameWithoutExtension() const;
    std::string AssetNameForShortcut() const;  // without its folders, too
    std::string InternalType() const;
    const AssetType* Type();  // none when the type's text names none
    std::string ToText() const;

    static AssetBundleType GetAssetType(std::string_view bundleName);
    bool operator==(const AssetSetting& other) const;
};

struct ResourceHelper {
    // In small letters, with the extension that its name has when it says none.
    static AssetSetting FixNaming(const AssetSetting& setting);
};

// Where something stands from something else.
struct TransformOffsetSetting {
    platform::Vector3 LocalPosition, LocalEuler, LocalScale;

    platform::Quaternion LocalRotation() const { return platform::Quaternion::Euler(LocalEuler); }
    // The child only takes its place: neither does the parent's turn count, nor does the child hang on it.
    void Attach(const platform::Object& parent, platform::Object* child) const;
};
