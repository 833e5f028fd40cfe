/*
 * Holds the parts of the fixed-capacity lists that don't depend on the element type: throwing
 * their errors and laying out their text.
 */
#include "core/containers/static_list.h"

#include <map>

#include "engine/base/error.h"

namespace Velmora::Detail {

void ThrowListIndexError(int index, int count) {
    throw IndexError(Format("RANGE ERROR: i={0} >= 0 && i={1} < {2}", index, index, count));
}

void ThrowListFullError(int count, int size) {
    throw IndexError(Format("COUNT ERROR: {0} < {1}", count, size));
}

void ThrowListEmptyError(int count) {
    throw IndexError(Format("COUNT ERROR: {0} > 0", count));
}

// A copy of 3 elements to place 2 of a destination of 4 reports "4 - 2 < 3".
void ThrowListCopyError(std::size_t length, int index, int count) {
    throw IndexError(Format("COPY LENGTH ERROR: {0} - {1} < {2}", length, index, count));
}

std::string ListText(int size, int count, std::string_view elementType, const std::string& elements) {
    static const std::map<std::string_view, std::string_view> names = {
        {"double", "Double"}, {"float", "Single"}, {"int", "Int32"}, {"bool", "Boolean"}};
    // Types outside the table keep their own name.
    if (const auto name = names.find(elementType); name != names.end()) elementType = name->second;
    // The ints 3 and 4 give "{3, 4}(StaticList5<2xInt32>)" here, but "StaticList10<Int32> 2/10 {3,
    // 4}" in a list of ten.
    if (size == 5) return Format("{{{0}}}(StaticList5<{1}x{2}>)", elements, count, elementType);
    return Format("StaticList{0}<{1}> {2}/{0} {{{3}}}", size, elementType, count, elements);
}

}  // namespace Velmora::Detail
