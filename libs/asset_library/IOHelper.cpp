#include "libs/asset_library/IOHelper.h"

#include <fnmatch.h>

#include <algorithm>
#include <filesystem>

#include "libs/asset_library/Constants.h"
#include "libs/asset_library/Messages.h"
#include "platform/text/Text.h"

namespace files = std::filesystem;
using Names = IOHelper::Names;

namespace {

const std::string kMeta(CommonRuntimeConstants::MetaExtension);

template <class Take>
Names FilesOf(const std::string& path, std::string_view extension, Take take) {
    Names found;
    for (const auto& file : files::directory_iterator(path))
        if (file.is_regular_file() && file.path().extension() == extension) found.push_back(take(file.path()));
    return found;
}

Names FilesBelow(const std::string& path, const std::string& pattern) {
    Names found;
    for (const auto& file : files::recursive_directory_iterator(path))
        if (file.is_regular_file() && file.path().extension() != kMeta &&
            (pattern == "*.*" || fnmatch(pattern.c_str(), file.path().filename().c_str(), 0) == 0))
            found.push_back(file.path());
    return found;
}

}  // namespace

std::string IOHelper::GetParentPath(std::string_view path) {
    const size_t slash = path.rfind('/');
    return std::string(path.substr(0, slash == path.npos ? 0 : slash));
}

std::string IOHelper::GetLastDirectoryName(const std::string& directoryPath) {
    return files::path(files::is_directory(directoryPath) ? directoryPath : GetParentPath(directoryPath)).stem();
}

std::string IOHelper::ConvertRelativePath(std::string_view absolutePath) {
    const size_t found = absolutePath.find(CommonRuntimeConstants::AssetsDirectoryName);
    return found == absolutePath.npos ? std::string() : std::string(absolutePath.substr(found));
}

Names IOHelper::GetDirectoryNames(const std::string& path) {
    Names found;
    if (files::is_directory(path))
        for (const auto& folder : files::directory_iterator(path))
            if (folder.is_directory()) found.push_back(folder.path().filename());
    return found;
}

Names IOHelper::FindFileNamesWithExtension(const std::string& path, std::string_view extension) {
    if (!files::is_directory(path)) return Refuse(kNoFolderForNames);
    return FilesOf(path, extension, [](const files::path& file) { return file.stem().string(); });
}

Names IOHelper::FindFilePathWithExtension(const std::string& path, std::string_view extension) {
    if (!files::is_directory(path)) return Refuse(kNoFolderForPaths, path);
    return FilesOf(path, extension, [](const files::path& file) { return file.string(); });
}

Names IOHelper::FindAllFilesWithExtension(const std::string& pathToFind, std::string_view extension) {
    if (!files::is_directory(pathToFind)) return Refuse(kNoFolderForTree);
    Names found = FilesBelow(pathToFind, "*" + std::string(extension));
    std::ranges::sort(found, [](const auto& a, const auto& b) { return platform::CompareForReaders(a, b) < 0; });
    return found;
}

Names IOHelper::FindFilePath(const std::string& pathToFind, std::string_view matchName) {
    return FilesBelow(pathToFind, std::string(matchName) + ".*");
}

Names IOHelper::FindFiles(const std::string& pathToFind, std::string_view matchName) {
    Names found = FindFilePath(pathToFind, matchName);
    for (std::string& file : found) file = files::path(file).filename();
    return found;
}

void IOHelper::DeleteFile(const std::string& filePath) {
    if (filePath.empty()) return void(Refuse(kNoFileNamed));
    if (!files::is_regular_file(filePath)) return void(Refuse(kNoFile, filePath));
    files::remove(filePath);
    files::remove(filePath + kMeta);
}

void IOHelper::DeleteAllFiles(const std::string& directoryPath) {
    if (directoryPath.empty()) return void(Refuse(kNoFolderNamed));
    if (!files::is_directory(directoryPath)) return void(Refuse(kNoFolderToEmpty, directoryPath));
    for (const std::string& file : FindAllFilesWithExtension(directoryPath, ".*")) DeleteFile(file);
}

void IOHelper::DeleteDirectory(const std::string& path) {
    if (!files::is_directory(path)) return void(Refuse(kNoFolderToDelete, path));
    files::remove_all(path);
    files::remove(path + kMeta);
}

void IOHelper::RenameDirectory(const std::string& path, const std::string& srcName, const std::string& dstName) {
    const std::string source = path + "/" + srcName, target = path + "/" + dstName;
    if (!files::is_directory(source)) return;
    if (files::exists(target)) return void(Refuse(kFolderIsThere));
    files::rename(source, target);
}

void IOHelper::CopyDirectory(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs) {
    if (!files::is_directory(sourceDirName))
        throw files::filesystem_error("Source directory does not exist or could not be found: " + sourceDirName,
                                      std::make_error_code(std::errc::no_such_file_or_directory));
    const Names folders = GetDirectoryNames(sourceDirName);  // before the target, which may lie among them
    files::create_directories(destDirName);
    for (const auto& file : files::directory_iterator(sourceDirName))
        if (file.is_regular_file()) files::copy_file(file.path(), destDirName / file.path().filename());
    for (const std::string& folder : folders)
        if (copySubDirs) CopyDirectory(sourceDirName + "/" + folder, destDirName + "/" + folder, true);
}
