#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/error.h"

namespace Velmora {

// Joining with "/" gives the second part alone when that is absolute.
using Path = std::filesystem::path;

enum class FileProblem { Denied, PathTooLong, FolderMissing, FileMissing, Other };

struct FileError : Error {
    FileError(FileProblem problem, const std::string& text) : Error(text), problem(problem) {}
    FileProblem problem;
};

bool FileExists(const Path& path);
bool FolderExists(const Path& path);

// The rest throws FileError when it can't be done.

std::string ReadFile(const Path& path);
// Whoever reads the file sees the old content or the new one, never a part. The folder must be there.
void WriteFile(const Path& path, std::string_view content);
void CopyFile(const Path& from, const Path& to);  // replaces what is there
void DeleteFile(const Path& path);                // fine when there is none

void CreateFolder(const Path& path);  // with its parents; fine when it exists
void CopyFolder(const Path& from, const Path& to);
void DeleteFolder(const Path& path);  // with all it holds; fine when there is none
// For files and folders. Nothing may stand at the target.
void Move(const Path& from, const Path& to);

// Returns once the folder's files, and all names in it, would survive a power cut. May take long.
void FlushFolder(const Path& path);

// In order of their names. A pattern knows * and ?, as in "*.save".
enum class Search { ThisFolder, AllBelow };
std::vector<Path> ListFiles(const Path& folder, std::string_view pattern = "*",
                            Search search = Search::ThisFolder);
std::vector<Path> ListFolders(const Path& folder, std::string_view pattern = "*",
                              Search search = Search::ThisFolder);

}  // namespace Velmora
