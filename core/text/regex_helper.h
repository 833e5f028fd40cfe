#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/regex.h"

namespace Velmora {

// The regular expressions that the game shares, each compiled at its first use.
class RegexHelper {
public:
    // Names of content and assets
    static const Regex& UniqueIdTag();
    static const Regex& MeshAsset();
    static const Regex& LodDetect();
    static const Regex& AssetTag();
    static const Regex& AddressTag();
    static const Regex& PrefixDetect();
    static const Regex& EngineImportRegex();
    static const Regex& FolderSplit();  // only names that a slash follows

    // Words, numbers and what players type
    static const Regex& NonWord();
    static const Regex& NameDetect();
    static const Regex& NumberStart();
    static const Regex& NameSurrounded();
    static const Regex& UpperCase();
    static const Regex& Version();
    static const Regex& UnformattedNumber();  // not inside a colour or an attribute of rich text
    static const Regex& PlayerNameValidationRegex();
    static const Regex& LogTags();

    // Spaces that typography sets otherwise
    static const Regex& SpaceWithExclamationMark();
    static const Regex& SpaceWithQuestionMark();
    static const Regex& SpaceWithPercentSign();
    static const Regex& SpaceWithColonSign();
    static const Regex& SpaceWithSemicolonSign();
    static const Regex& SpaceWithOpenQuotationAngledBracket();
    static const Regex& SpaceWithClosedQuotationBracket();
    static const Regex& SpaceWithDoubleOpenAngledBrackets();
    static const Regex& SpaceWithDoubleClosedAngledBrackets();

    // Source texts, with the numbers of their groups
    static const Regex& XmlComment();
    static const Regex& ProtocolMessage();
    static const Regex& ProtocolField();
    static const Regex& ProtocolNamespace();
    static constexpr int ProtocolMessageName = 1, ProtocolMessageBody = 2;
    static constexpr int ProtocolFieldPrefix = 1, ProtocolFieldType = 2, ProtocolFieldName = 3;

    // Appends the last group of every match; false when there is none.
    static bool TryFetchingMatches(std::string_view text, const Regex& regex,
                                   std::vector<std::string>& matches);
};

class PathRegex {
public:
    // The folder right below the root in a path: Buildings for the root Art in
    // Assets/Art/Buildings/House.fbx. Empty when there is none. The root is itself a pattern.
    static std::string DetectFolderAfterRoot(std::string_view root, std::string_view path);
};

class MeshRegex {
public:
    // The level of detail in the name of a mesh, 2 for Tree_LOD2, or -1.
    static int GetLODIndex(std::string_view name);
};

}  // namespace Velmora
