/*
 * Sorts a collection into a tree of folding categories and draws the entries of those that are
 * open. Draw refills the sorted copy when the size differs, reads the search, rebuilds the tree if
 * either step marked it stale, and then walks it. The tree consists of pointers into the sorted
 * copy and the bucket map, so it has to be rebuilt after the copy changes and before anything is
 * drawn. Derived classes supply the id and the drawing of an entry, and may replace the text that
 * is searched.
 */
#pragma once

#include <algorithm>
#include <map>

#include "core/debug/debug_menu_page.h"
#include "core/ids/unique_id.h"
#include "engine/base/format.h"

namespace Velmora {

// Shows many things that go by an id on a page, in folders made of the first tags of their ids, and finds
// them by words. Keep one in the page and call Draw with the whole collection:
//
//   class TokenDrawer : public UniqueIdEntryDrawer<UniqueId> {
//       UniqueId GetUniqueId(const UniqueId& entry) const override { return entry; }
//       void DrawEntry(DebugMenuContext& context, const UniqueId& entry) override { ... }
//   };
//
// It looks at the collection again when its size has changed.
template <class T>
class UniqueIdEntryDrawer {
public:
    virtual ~UniqueIdEntryDrawer() = default;

    template <class Entries>
    void Draw(DebugMenuContext& context, const Entries& entries) {
        // The address keeps the keys of two drawers on one page apart. It also means that folders
        // stay open only while the drawer stays at the same place in memory.
        const std::string hash = Format("{0}", reinterpret_cast<std::uintptr_t>(this));
        if (HasOptions()) {
            if (const auto options = context.AddCategory(hash + "-OPTIONS", "Options")) DrawOptions(context);
        }
        if (sortedEntries.size() != entries.size()) {
            sortedEntries.assign(entries.begin(), entries.end());
            // Place appends in this order, so the sort decides the order of both folders and
            // entries on the page.
            std::ranges::stable_sort(sortedEntries, {},
                                     [this](const T& entry) { return GetUniqueId(entry).RawValue(); });
            isStale = true;
        }
        ReadSearch(context, hash + "-SEARCH");
        // Comes after ReadSearch, so that new words take effect in the same frame.
        if (std::exchange(isStale, false)) Rebuild();
        for (const DrawBucket* bucket : topBuckets) DrawBucketOf(context, *bucket, hash);
    }

protected:
    virtual UniqueId GetUniqueId(const T& entry) const = 0;
    virtual void DrawEntry(DebugMenuContext& context, const T& entry) = 0;
    virtual std::string GetFilter(const T& entry) const { return GetUniqueId(entry).RawValue(); }
    virtual bool HasOptions() const { return false; }
    virtual void DrawOptions(DebugMenuContext& context) {}

    int maxTagLayer = 2;   // how many tags make folders
    int maxTagFilter = 2;  // the same for what was found

private:
    // A folder. It owns neither list's targets: the children live in buckets, a map whose elements
    // stay put when others are added, and the entries in sortedEntries.
    struct DrawBucket {
        std::string name;
        std::vector<const DrawBucket*> children;
        std::vector<const T*> entries;
    };

    void ReadSearch(DebugMenuContext& context, const std::string& key) {
        const auto search = context.AddCategory(key, "Search");
        // Opening or closing the search changes the filter and the depth of folders, so the tree
        // is stale even if the words are the same.
        if (useSearch != search.ShowContent()) isStale = true;
        useSearch = search.ShowContent();
        if (!search) return;
        SearchWords words(context.AddInput(key + "-INPUT"));
        if (words == searchWords) return;
        searchWords = std::move(words);
        isStale = true;
    }

    void Rebuild() {
        buckets.clear();
        topBuckets.clear();
        for (const T& entry : sortedEntries) {
            if (!useSearch || searchWords.AreIn(GetFilter(entry))) Place(entry);
        }
    }

    void Place(const T& entry) {
        const auto& tags = GetUniqueId(entry).GetTagContainer().Tags();
        // At least 1, so that every entry gets a bucket and parent is set when the entry is added
        // below.
        const int depth = std::max(useSearch ? maxTagFilter : maxTagLayer, 1);
        UniqueId layer;
        DrawBucket* parent = nullptr;
        // With a depth of 2, an id with the tags Building and Residential passes through the
        // buckets Building and Building_Residential and lands in the second. An id without tags
        // takes one round and lands in the bucket withoutTags.
        for (int i = 0; i < std::clamp(tags.Count(), 1, depth); ++i) {
            if (tags.Count() > 0) layer.AddTag(tags[i]);
            const std::string& name = tags.Count() == 0 ? withoutTags : layer.RawValue();
            const auto [bucket, isNew] = buckets.try_emplace(name, DrawBucket{name, {}, {}});
            // A name holds the whole path of tags, so a bucket has one parent and is linked only
            // when it is new.
            if (isNew) (parent ? parent->children : topBuckets).push_back(&bucket->second);
            parent = &bucket->second;
        }
        parent->entries.push_back(&entry);
    }

    void DrawBucketOf(DebugMenuContext& context, const DrawBucket& bucket, const std::string& hash) {
        const std::string key = hash + "-" + bucket.name;
        const auto category = context.AddCategory(key, bucket.name);
        if (!category) return;
        for (const DrawBucket* child : bucket.children) DrawBucketOf(context, *child, hash);
        // A folder without folders in it shows its entries directly. Otherwise they go into a
        // further one, apart from the child folders.
        if (bucket.children.empty()) return DrawEntries(context, bucket);
        if (bucket.entries.empty()) return;
        if (const auto entries = context.AddCategory(key + "-ENTRIES", "Entries"))
            DrawEntries(context, bucket);
    }
    void DrawEntries(DebugMenuContext& context, const DrawBucket& bucket) {
        for (const T* entry : bucket.entries) DrawEntry(context, *entry);
    }

    inline static const std::string withoutTags = "DrawerTag";
    std::vector<T> sortedEntries;
    std::map<std::string, DrawBucket> buckets;
    std::vector<const DrawBucket*> topBuckets;
    SearchWords searchWords;
    bool useSearch = false;
    bool isStale = true;
};

}  // namespace Velmora
