#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace Velmora::PathHelper {

// With its parents. What goes wrong is logged.
void EnsureFolderExists(const std::string& path);

// Deletes folders of older versions, a list like "Saves;LocalData", with all they hold. They lie below the
// root; or, with a newFolder, where the root does if that part of its path is replaced.
void DeleteOldFolders(const std::string& rootPath, std::string_view oldFolders);
void DeleteOldFolders(const std::string& rootPath, std::string_view newFolder, std::string_view oldFolders);

// Resolves "../" in a text: "/a/b/../c" is "/a/c". What would lead above the start is dropped.
std::string Simplify(std::string_view path);
std::string RemoveLeadingAndTrailingSlashes(std::string_view path);  // one at each end

// Whether the path lies in a folder of that name, or is it: "Cache", or "Database/Cache" for one inside the
// other.
bool HasFolderAsParent(const std::string& path, std::string_view parent);

// The part of the path below the first of the folders that holds it, and where that folder is. The path
// itself when none does.
std::string GetRelativePath(const std::string& path, std::initializer_list<std::string_view> potentialParents,
                            std::string* rootFolder = nullptr);

}  // namespace Velmora::PathHelper
