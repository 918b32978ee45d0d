// A map that is iterated in the order of insertion. A new entry reuses the position that was freed last. References to
// values are valid until their entry is removed, and entries may be added and removed during an iteration.

#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <unordered_map>
#include <vector>

namespace engine {

template <class K, class V, class Hash = std::hash<K>>
class OrderedMap {
 public:
  struct Entry {
    const K key;
    V value;
  };

  OrderedMap() = default;
  OrderedMap(const OrderedMap&) = default;
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap other) {
    places.swap(other.places);
    freed.swap(other.freed);
    index.swap(other.index);
    return *this;
  }

  size_t Size() const { return index.size(); }
  bool IsEmpty() const { return index.empty(); }
  bool Contains(const K& key) const { return index.contains(key); }

  // Null if the key is missing.
  V* Find(const K& key) {
    const auto found = index.find(key);
    return found == index.end() ? nullptr : &places[found->second]->value;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  // Inserts a default value if the key is missing.
  V& operator[](const K& key) {
    V* const found = Find(key);
    return found ? *found : Insert(key, V());
  }

  // Inserts or replaces the value.
  V& Set(const K& key, V value) {
    V* const found = Find(key);
    return found ? *found = std::move(value) : Insert(key, std::move(value));
  }

  // Returns false if the key is missing.
  bool Remove(const K& key) {
    const auto found = index.find(key);
    if (found == index.end()) return false;
    const size_t place = found->second;
    index.erase(found);
    freed.push_back(place);
    places[place].reset();
    return true;
  }

  void Clear() { *this = OrderedMap(); }

 private:
  using Places = std::deque<std::optional<Entry>>;

  template <class Map, class Result>
  class Walk {
   public:
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;

    Walk() = default;
    Walk(Map* map, size_t place) : map(map), place(place) { SkipFreed(); }
    Result& operator*() const { return *map->places[place]; }
    Result* operator->() const { return &**this; }
    Walk& operator++() {
      ++place;
      SkipFreed();
      return *this;
    }
    Walk operator++(int) {
      Walk before = *this;
      ++*this;
      return before;
    }
    bool operator==(const Walk& other) const {
      return IsAtEnd() == other.IsAtEnd() && (IsAtEnd() || place == other.place);
    }

   private:
    bool IsAtEnd() const { return !map || place >= map->places.size(); }
    void SkipFreed() {
      while (!IsAtEnd() && !map->places[place]) ++place;
    }
    Map* map = nullptr;
    size_t place = 0;
  };

 public:
  auto begin() { return Walk<OrderedMap, Entry>(this, 0); }
  auto end() { return Walk<OrderedMap, Entry>(); }
  auto begin() const { return Walk<const OrderedMap, const Entry>(this, 0); }
  auto end() const { return Walk<const OrderedMap, const Entry>(); }

 private:
  V& Insert(const K& key, V value) {
    size_t place = places.size();
    if (freed.empty()) {
      places.emplace_back();
    } else {
      place = freed.back();
      freed.pop_back();
    }
    index.emplace(key, place);
    return places[place].emplace(Entry{key, std::move(value)}).value;
  }

  Places places;
  std::vector<size_t> freed;
  std::unordered_map<K, size_t, Hash> index;
};

}  // namespace engine
