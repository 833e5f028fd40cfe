/*
 * Keeps entries in a linked list for their order and finds them through a hash set of list
 * iterators, so the index holds no second copy of a key. Append adds an entry at the end and then
 * indexes it; removal takes it out of the index first and the list second. List and index must
 * hold the same entries, and a key must not change while indexed, as its hash is read from the
 * entry. Adding b and a, then removing b and adding it again, gives the order a, b.
 */
#pragma once

#include <functional>
#include <list>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>

namespace Velmora::Detail {

// What OrderedMap and OrderedSet share: the entries in a list, in the order in which they came, and an index
// of their places. Entries never move, so references and iterators hold until their own entry is removed.
template <class Key, class Entry, class KeyOf>
class OrderedTable {
    using List = std::list<Entry>;

public:
    // Text keys are looked up by any kind of text, without a copy.
    using LookUpKey = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;
    using key_type = Key;
    using value_type = Entry;
    using size_type = std::size_t;
    using const_iterator = typename List::const_iterator;
    using iterator = std::conditional_t<std::is_same_v<Key, Entry>, const_iterator, typename List::iterator>;

    OrderedTable() = default;
    // The other's index points into the other's list, so only the entries are copied and the index
    // is built anew.
    OrderedTable(const OrderedTable& other) : entries(other.entries) { IndexAll(); }
    // Swapping lists keeps iterators to their elements valid, so the index still fits; the other
    // table is left empty.
    OrderedTable(OrderedTable&& other) noexcept { swap(other); }
    // The parameter is already a copy or a moved table, so a copy that throws leaves this one
    // untouched, and assigning a table to itself works.
    OrderedTable& operator=(OrderedTable other) noexcept {
        swap(other);
        return *this;
    }

    // Where the entry is the key itself, as in a set, iterator is the const one, so a walk can't
    // change a key behind the index.
    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }
    auto rbegin() const { return entries.rbegin(); }
    auto rend() const { return entries.rend(); }
    // The oldest and the newest entry; there must be one.
    const Entry& front() const { return entries.front(); }
    const Entry& back() const { return entries.back(); }

    std::size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear() {
        index.clear();
        entries.clear();
    }
    void swap(OrderedTable& other) noexcept {
        entries.swap(other.entries);
        index.swap(other.index);
    }

    bool contains(LookUpKey key) const { return index.find(key) != index.end(); }
    std::size_t count(LookUpKey key) const { return contains(key) ? 1 : 0; }
    const_iterator find(LookUpKey key) const {
        const auto found = index.find(key);
        return found == index.end() ? entries.end() : const_iterator(*found);
    }
    iterator find(LookUpKey key) {
        const auto found = index.find(key);
        return found == index.end() ? iterator(entries.end()) : iterator(*found);
    }

    std::size_t erase(LookUpKey key) {
        const auto found = index.find(key);
        if (found == index.end()) return 0;
        const auto place = *found;
        // The index goes first: hashing or comparing a place reads the key from its entry, which
        // must still exist.
        index.erase(found);
        entries.erase(place);
        return 1;
    }
    // Returns the entry after the removed one.
    iterator erase(const_iterator place) {
        index.erase(index.find(KeyOf::Get(*place)));
        return entries.erase(place);
    }

    template <class Condition>
    friend std::size_t erase_if(OrderedTable& table, Condition condition) {
        const std::size_t before = table.size();
        for (auto place = table.begin(); place != table.end();) {
            place = condition(*place) ? table.erase(place) : std::next(place);
        }
        return before - table.size();
    }

    // Equal with the same entries in the same order.
    friend bool operator==(const OrderedTable& a, const OrderedTable& b) { return a.entries == b.entries; }

protected:
    template <class... Arguments>
    std::pair<iterator, bool> Append(LookUpKey key, Arguments&&... arguments) {
        // Looked up before anything is built, because a caller may pass a key and move the same
        // object into the arguments. For a key already present the arguments stay unused.
        if (const auto found = index.find(key); found != index.end()) return {iterator(*found), false};
        const auto place = entries.emplace(entries.end(), std::forward<Arguments>(arguments)...);
        // Indexing can run out of memory; if the entry stayed, the list would hold one that no
        // lookup finds.
        try {
            index.insert(place);
        } catch (...) {
            entries.erase(place);
            throw;
        }
        return {iterator(place), true};
    }

private:
    using Place = typename List::iterator;
    using Plain = std::remove_cvref_t<LookUpKey>;

    // A key and a place with an equal key must hash alike, so the second form goes through the
    // first. With is_transparent here and in Same, find takes a bare key.
    struct Hash {
        using is_transparent = void;
        std::size_t operator()(const Plain& key) const { return std::hash<Plain>()(key); }
        std::size_t operator()(const Place& place) const { return (*this)(KeyOf::Get(*place)); }
    };
    struct Same {
        using is_transparent = void;
        bool operator()(const Place& a, const Place& b) const {
            return a == b || KeyOf::Get(*a) == KeyOf::Get(*b);
        }
        bool operator()(const Plain& a, const Place& b) const { return a == KeyOf::Get(*b); }
        bool operator()(const Place& a, const Plain& b) const { return KeyOf::Get(*a) == b; }
    };

    void IndexAll() {
        index.reserve(entries.size());
        for (auto place = entries.begin(); place != entries.end(); ++place) index.insert(place);
    }

    List entries;
    std::unordered_set<Place, Hash, Same> index;
};

}  // namespace Velmora::Detail
