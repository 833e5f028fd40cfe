#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/util/int_range.h"
#include "engine/base/error.h"
#include "engine/base/format.h"
#include "engine/base/type.h"

namespace Velmora {

// A run of known entries of a long list, from an absolute index on. A section class derives from it and may
// decide which of two sections knows better:
//
//   struct RankPage : PartialSection<RankPage, Rank> { ... };
//   PartialList<RankPage, Rank> ranks;
template <class Section, class Entry>
class PartialSection {
public:
    PartialSection() = default;
    explicit PartialSection(int start) : range{start, 0} {}
    PartialSection(int start, std::vector<Entry> entries)
        : range{start, static_cast<int>(entries.size())}, entries(std::move(entries)) {}
    virtual ~PartialSection() = default;

    const IntRange& Range() const { return range; }
    const std::vector<Entry>& Entries() const { return entries; }
    // By absolute index; the type's default outside.
    Entry operator[](int index) const { return Contains(index) ? entries[index - range.start] : Entry(); }
    bool Contains(int index) const { return range.Contains(index); }
    bool Overlaps(const IntRange& other) const { return range.Overlaps(other); }
    bool Overlaps(const PartialSection& other) const { return range.Overlaps(other.range); }

    void Add(Entry entry) {
        entries.push_back(std::move(entry));
        range.length = static_cast<int>(entries.size());
    }

    // A new section with the entries of both. They must overlap or touch.
    Section Merge(const Section& other) const {
        const Section& own = static_cast<const Section&>(*this);
        const IntRange both = range.Encapsulate(other.range);
        Section merged = GetNewSection(both.start);
        for (int index = both.start; index < both.End(); index++) {
            const Section* chosen = GetStrongest(index, other, own);
            if (!chosen || !chosen->Contains(index)) chosen = chosen == &other ? &own : &other;
            merged.Add((*chosen)[index]);
        }
        return merged;
    }

    // Which of two sections supplies the entry at an index: the stronger one, if it has it.
    virtual const Section* GetStrongest(int index, const Section& strongest, const Section& weakest) const {
        if (strongest.Contains(index)) return &strongest;
        return weakest.Contains(index) ? &weakest : nullptr;
    }

    virtual Section GetNewSection(int start) const {
        Section section;
        section.range = {start, 0};
        return section;
    }

    std::string DebuggerDisplay() const {
        return Format("[{0}, {1}] {2} entries", range.start, range.End(), entries.size());
    }
    virtual std::string ToString() const { return TypeNameOf(*this) + ":" + DebuggerDisplay(); }

private:
    IntRange range;
    std::vector<Entry> entries;
};

// A long list of which only some sections are known, such as the ranks of a leaderboard that come page by
// page. Sections stay in order, and those that overlap or touch become one.
template <class Section, class Entry>
class PartialList {
public:
    virtual ~PartialList() = default;

    const IntRange& Range() const { return range; }  // from the first known entry to the last
    bool IsValid(int index) const { return FindSection(index) != nullptr; }
    Entry operator[](int index) const {
        const Section* section = FindSection(index);
        if (!section) throw IndexError(Format("The entry {0} isn't known", index));
        return (*section)[index];
    }

    // The section that holds an index, and the first that begins after it; an empty range when there is none.
    IntRange GetRangeAt(int index) const {
        const Section* section = FindSection(index);
        return section ? section->Range() : IntRange();
    }
    IntRange GetRangeAfter(int startIndex) const {
        for (const Section& section : sections) {
            if (section.Range().start > startIndex) return section.Range();
        }
        return {};
    }

    bool Overlaps(const IntRange& other) const {
        OverlapStatus status;
        return Overlaps(other, status);
    }
    // Complete when one section holds the whole range.
    bool Overlaps(const IntRange& other, OverlapStatus& status) const {
        status = OverlapStatus::Nothing;
        return std::any_of(sections.begin(), sections.end(),
                           [&](const Section& section) { return section.Range().Overlaps(other, status); });
    }

    // These add to the given ranges, and answer whether it holds any.
    bool GetAllRanges(std::vector<IntRange>& ranges) const {
        for (const Section& section : sections) ranges.push_back(section.Range());
        return !ranges.empty();
    }
    // The known parts of a range.
    bool GetIntersectingRanges(const IntRange& other, std::vector<IntRange>& ranges) const {
        for (const Section& section : sections) {
            if (section.Overlaps(other)) ranges.push_back(section.Range().Intersect(other));
        }
        return !ranges.empty();
    }
    // The unknown parts of a range.
    bool GetNonIntersectingRanges(const IntRange& other, std::vector<IntRange>& ranges) const {
        IntRange remaining = other;
        for (const Section& section : sections) {
            if (!section.Overlaps(remaining)) continue;
            IntRange left, right;
            remaining.Substract(section.Range(), left, right);
            if (left.length >= 1) ranges.push_back(left);
            remaining = right;
            if (remaining.length == 0) return !ranges.empty();
        }
        ranges.push_back(remaining);
        return true;
    }

    // Takes a section in. Where it overlaps known ones, GetStrongest decides between their entries.
    void Add(Section added) {
        range = sections.empty() ? added.Range() : range.Encapsulate(added.Range());
        std::size_t place = 0;
        while (place < sections.size() && sections[place].Range().End() < added.Range().start) place++;
        while (place < sections.size() && sections[place].Overlaps(added.Range())) {
            added = sections[place].Merge(added);
            sections.erase(sections.begin() + static_cast<std::ptrdiff_t>(place));
        }
        sections.insert(sections.begin() + static_cast<std::ptrdiff_t>(place), std::move(added));
    }

    std::string DebuggerDisplay() const {
        std::string list;
        for (const Section& section : sections) {
            list +=
                Format("{0}{1}-{2}", list.empty() ? "" : ", ", section.Range().start, section.Range().End());
        }
        if (!sections.empty()) list = Format("{0}sct [{1}]", sections.size(), list);
        return Format("[{0}, {1}] {2}", range.start, range.End(), list);
    }
    virtual std::string ToString() const { return TypeNameOf(*this) + ":" + DebuggerDisplay(); }

private:
    const Section* FindSection(int index) const {
        for (const Section& section : sections) {
            if (section.Contains(index)) return &section;
        }
        return nullptr;
    }

    IntRange range;
    std::vector<Section> sections;
};

}  // namespace Velmora
