/*
 * Turns plain names into folder paths and asset group names, one result per name in the same
 * order, so an empty span gives an empty vector.
 */
#include "core/constants/consts.h"

namespace Velmora::ConstsFolders {

std::vector<std::string> ToFolders(std::span<const std::string> names) {
    std::vector<std::string> folders;
    for (const std::string& name : names) folders.push_back(name + "/");
    return folders;
}

std::vector<std::string> ToAddressedAssetCoreGroup(std::span<const std::string> names) {
    std::vector<std::string> groups;
    for (const std::string& name : names) groups.push_back("Core_" + name);
    return groups;
}

}  // namespace Velmora::ConstsFolders
