#pragma once
#include <string>
#include <vector>

// Folders and files for the tools that make assets. What the disk refuses is a std::filesystem::filesystem_error.
struct IOHelper {
    using Names = std::vector<std::string>;

    static std::string GetParentPath(std::string_view path);
    static std::string GetLastDirectoryName(const std::string& directoryPath);
    static std::string ConvertRelativePath(std::string_view absolutePath);  // from "Assets" on

    // In the folder itself. The extension is written with its dot.
    static Names GetDirectoryNames(const std::string& path);
    static Names FindFileNamesWithExtension(const std::string& path, std::string_view extension);
    static Names FindFilePathWithExtension(const std::string& path, std::string_view extension);
    // And below it, without the files that describe others (".meta"). Names and extensions may have * and ? in them.
    static Names FindAllFilesWithExtension(const std::string& pathToFind, std::string_view extension);  // sorted
    static Names FindFiles(const std::string& pathToFind, std::string_view matchName);  // without their folders
    static Names FindFilePath(const std::string& pathToFind, std::string_view matchName);

    // Each with the file that describes it.
    static void DeleteFile(const std::string& filePath);
    static void DeleteAllFiles(const std::string& directoryPath);
    static void DeleteDirectory(const std::string& path);
    static void RenameDirectory(const std::string& path, const std::string& srcName, const std::string& dstName);
    // A file that is there already ends it.
    static void CopyDirectory(const std::string& sourceDirName, const std::string& destDirName, bool copySubDirs);
};
