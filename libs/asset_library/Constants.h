#pragma once
#include <string_view>

// Names and endings that assets go by.
namespace CommonRuntimeConstants {
constexpr std::string_view FBXExtension = ".fbx", FileExtension = ".bmf", PrefabExtension = ".recipe",
                           SceneExtension = ".stage", AssetExtension = ".asset", MaterialExtension = ".mat",
                           AssetBundleExtension = ".bundle", PNGExtension = ".png", TagaExtension = ".tga",
                           PsdExtension = ".psd", ExrExtension = ".exr", MetaExtension = ".meta",
                           AniClipExtension = ".anim", Mp3Extension = ".mp3", OggExtension = ".ogg",
                           WavExtension = ".wav", TextExtension = ".txt", XmlExtension = ".xml", TTFExtension = ".ttf",
                           BytesExtension = ".bytes", ZipExtension = ".zip", JsonExtension = ".json",
                           ControllerExtension = ".controller", OverrideControllerExtension = ".overrideController",
                           PackageExtension = ".package", ShaderExtension = ".shader",
                           ShaderVariantExtension = ".shadervariants";
constexpr std::string_view DirectionalLightName = "Directional light", MainCameraName = "Main Camera";
constexpr std::string_view DirSeparator = "/";
constexpr std::string_view WebPlayerPlatformName = "WebPlayer", AndroidPlatformName = "Android",
                           iOSPlatformName = "iOS";
constexpr std::string_view AssetsDirectoryName = "Assets", ResourcesDirectoryName = "Resources",
                           ScenesDirectoryName = "Scenes", AssetBundleDirectoryName = "AssetBundle",
                           FrameworkDirectoryName = "Framework", ImageDirectoryName = "Image";
constexpr std::string_view ResourcePath = "Assets/Resources", ScenesPath = "Assets/Scenes",
                           FrameworkPath = "Assets/Framework", SystemImagePath = "Assets/Framework/Image";
constexpr std::string_view CharacterPrefix = "ch_", MapPrefix = "map_", EffectPrefix = "fx_", SoundPrefix = "snd_",
                           TexturePrefix = "tex_", LevelPrefix = "lvl_", FontPrefix = "fnt_", GUIPrefix = "gui_",
                           MixedPrefix = "mix_", InternalPrefix = "resources";
}  // namespace CommonRuntimeConstants

namespace CommonEditorConstants {
constexpr std::string_view InternalDirectoryName = "Internal", RuntimeDirectoryName = "Runtime",
                           ImagesDirectoryName = "Images";
}
