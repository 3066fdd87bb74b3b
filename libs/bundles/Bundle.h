#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/assets/Assets.h"

// A package of assets: a zip file. An asset is asked for by its file name without folder and extension; "scenes/" holds
// the scenes. Any thread may read from it.
class Bundle final : public platform::AssetSource {
public:
    // Null when the file is no readable bundle.
    static std::shared_ptr<const Bundle> Open(const std::string& path);
    ~Bundle() override;

    std::string_view Find(std::string_view asset) const override;
    std::optional<std::string> Read(std::string_view asset) const override;  // none for a damaged one too
    // As Find takes them, sorted, without the scenes.
    std::vector<std::string_view> AssetNames() const;
    // In the order of the package.
    const std::vector<std::string>& ScenePaths() const { return scenePaths; }

    // The same content gives the same bytes, whatever the clock says. Throws std::runtime_error.
    static void Write(const std::string& path, const std::vector<std::pair<std::string, std::string>>& entries);

private:
    struct Archive;
    explicit Bundle(std::unique_ptr<Archive> archive);
    std::unique_ptr<Archive> archive;
    std::map<std::string, std::string, std::less<>> places;
    std::vector<std::string> scenePaths;
};
