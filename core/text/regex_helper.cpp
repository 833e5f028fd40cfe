/*
 * Defines the shared patterns as functions that each own one compiled expression, and the helpers
 * that read parts of names and paths with them. The helpers mostly take the last group of a match,
 * so adding a group at the end of a pattern changes what they return.
 */
#include "core/text/regex_helper.h"

#include <charconv>

#include "engine/base/format.h"

namespace Velmora {

// The local static is built once, even when threads race for the first call, and the reference
// stays valid afterwards. Commas in a pattern don't split the macro's arguments, as a literal is a
// single token.
#define PATTERN(name, text)             \
    const Regex& RegexHelper::name() {  \
        static const Regex regex(text); \
        return regex;                   \
    }

// A tag has to begin with a letter: House_01 gives only House, while House01 stays whole.
PATTERN(UniqueIdTag, R"((?:^|_)([A-Za-z][A-Za-z0-9]*)+)")
PATTERN(MeshAsset, R"(^([A-Za-z][A-Za-z0-9_]+[A-Za-z]))")
PATTERN(LodDetect, R"(^([a-zA-Z0-9_]+)_(?:[Ll][Oo][Dd])([0-9]+))")
PATTERN(AssetTag, R"((?:^|_|0-9)([A-Za-z]+)+)")
PATTERN(AddressTag, R"((?:\/|_|0-9)([A-Za-z]+)+)")
PATTERN(PrefixDetect, R"(^([A-Za-z]+)_)")
PATTERN(EngineImportRegex, R"(([ _][0-9]+)$)")
PATTERN(FolderSplit, R"(([^\/]+)(?:\/)+)")

PATTERN(NonWord, R"(\W+)")
PATTERN(NameDetect, R"(([A-Z][a-z]+))")
PATTERN(NumberStart, R"(^([0-9]+_*))")
PATTERN(NameSurrounded, R"(_*([A-Za-z]+)_*)")
PATTERN(UpperCase, R"(([A-Z]+))")
PATTERN(Version, R"(([0-9]+\.[0-9]+))")
PATTERN(UnformattedNumber, R"((?<![A-Fa-f#=<0-9])\d{3,}(?![A-Fa-f$#=>0-9]))")
PATTERN(PlayerNameValidationRegex, R"(^[a-zA-Z0-9_]+$)")
PATTERN(LogTags, R"(<[a-zA-Z]+>)")

PATTERN(SpaceWithExclamationMark, R"( \!)")
PATTERN(SpaceWithQuestionMark, R"( \?)")
PATTERN(SpaceWithPercentSign, R"( \%)")
PATTERN(SpaceWithColonSign, " :")
PATTERN(SpaceWithSemicolonSign, " ;")
PATTERN(SpaceWithOpenQuotationAngledBracket, "\uFFFD ")
PATTERN(SpaceWithClosedQuotationBracket, " \uFFFD")
PATTERN(SpaceWithDoubleOpenAngledBrackets, "<< ")
PATTERN(SpaceWithDoubleClosedAngledBrackets, " >>")

PATTERN(XmlComment, "\\/\\/\\/([a-zA-Z0-9_\\- .:;,?!/(){}'\"]*)(?:[$\r\n])")
PATTERN(ProtocolMessage,
        R"((?:[^\r\n\s]*)message\s+([a-zA-Z0-9_]*)(?:[\r\n]*){([a-zA-Z0-9_\s=;.<>,]*)(?:[\r\n]*)})")
PATTERN(ProtocolField,
        R"(([a-zA-Z_]+)*\s*([a-zA-Z_][a-zA-Z_0-9]+|[a-zA-Z_][a-zA-Z_0-9]+<[a-zA-Z_0-9,\s]+>)\s+)"
        R"(([a-zA-Z_][a-zA-Z_0-9]+)\s*=\s*(?:[0-9]+)\s*;)")
PATTERN(ProtocolNamespace, R"-(option\s*csharp_namespace\s*=\s*"([a-zA-Z.]+)";)-")

#undef PATTERN

bool RegexHelper::TryFetchingMatches(std::string_view text, const Regex& regex,
                                     std::vector<std::string>& matches) {
    // The result speaks of this text alone, even if matches already held entries from an earlier
    // call.
    const auto found = regex.Matches(text);
    for (const RegexMatch& match : found) matches.emplace_back(match.LastGroup());
    return !found.empty();
}

std::string PathRegex::DetectFolderAfterRoot(std::string_view root, std::string_view path) {
    // Compiled on each call, since the root is part of it. The slashes on both sides keep Art from
    // matching Arts, and also need a slash before the root.
    const auto match = Regex(Format(R"(\/{0}\/([a-zA-Z]+))", root)).Match(path);
    return match ? std::string(match->groups[1]) : std::string();
}

int MeshRegex::GetLODIndex(std::string_view name) {
    // The first group is greedy, so the last level in a name counts: A_LOD1_LOD2 gives 2.
    const auto match = RegexHelper::LodDetect().Match(name);
    int index = -1;
    // A number too large for an int leaves index untouched, so the result is still -1.
    if (match) std::from_chars(match->LastGroup().begin(), match->LastGroup().end(), index);
    return index;
}

}  // namespace Velmora
