// Lists, texts and maps as the game's records use them: a list or text that the server did not send differs from
// an empty one, an index outside a list throws, and maps keep the order in which their keys came.
#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

// A bool that a list can hand out by reference.
struct Flag {
    bool value = false;
    Flag() = default;
    Flag(bool value) : value(value) {}
    operator bool() const { return value; }
};

template <class T>
using ListElement = std::conditional_t<std::is_same_v<T, bool>, Flag, T>;

template <class T>
class List : public std::vector<ListElement<T>> {
public:
    using Base = std::vector<ListElement<T>>;
    using Base::Base;

    ListElement<T>& operator[](size_t index) { return this->at(index); }
    const ListElement<T>& operator[](size_t index) const { return this->at(index); }
    int Count() const { return static_cast<int>(this->size()); }

    bool Contains(const T& value) const { return std::find(this->begin(), this->end(), value) != this->end(); }
    // Takes the first equal one out; false when there is none.
    bool Remove(const T& value) {
        auto found = std::find(this->begin(), this->end(), value);
        if (found == this->end()) return false;
        this->erase(found);
        return true;
    }
    void RemoveAt(size_t index) {
        if (index >= this->size()) throw std::out_of_range("List::RemoveAt");
        this->erase(this->begin() + static_cast<std::ptrdiff_t>(index));
    }

    // True when the server sent no such list (and nobody has filled it since).
    bool Absent() const { return !sent && this->empty(); }
    void MarkSent() { sent = true; }

private:
    bool sent = false;
};

// A text from the server: an ordinary string that also knows whether it was sent.
class Text : public std::string {
public:
    using std::string::string;
    Text() = default;
    Text(const std::string& other) : std::string(other), sent(true) {}
    Text(std::string&& other) : std::string(std::move(other)), sent(true) {}

    bool Absent() const { return !sent && empty(); }
    void MarkSent() { sent = true; }

private:
    bool sent = false;
};

// A map that is walked in the order in which its keys were added.
template <class K, class V>
class OrderedMap {
public:
    using Entry = std::pair<K, V>;

    V& operator[](const K& key) {
        auto [found, added] = places.try_emplace(key, entries.size());
        if (added) entries.emplace_back(key, V{});
        return entries[found->second].second;
    }
    V* Find(const K& key) {
        auto found = places.find(key);
        return found == places.end() ? nullptr : &entries[found->second].second;
    }
    const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    const V& At(const K& key) const {
        if (const V* found = Find(key)) return *found;
        throw std::out_of_range("OrderedMap::At");
    }
    V& At(const K& key) { return const_cast<V&>(std::as_const(*this).At(key)); }
    bool Contains(const K& key) const { return places.contains(key); }
    bool Remove(const K& key) {
        auto found = places.find(key);
        if (found == places.end()) return false;
        const size_t place = found->second;
        places.erase(found);
        entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(place));
        for (auto& [_, other] : places) other -= other > place;
        return true;
    }
    void Clear() {
        places.clear();
        entries.clear();
    }
    size_t Size() const { return entries.size(); }
    bool Empty() const { return entries.empty(); }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    std::vector<Entry> entries;
    std::unordered_map<K, size_t> places;
};
