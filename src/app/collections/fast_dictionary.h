// A hash map whose keys and values also stand side by side in two lists, in the order in which they came: quick to look
// up and to walk by index. Removing costs time for each later entry.

#pragma once

#include <functional>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/errors.h"

namespace app {

template <class K, class V, class Hash = std::hash<K>>
class FastDictionary {
 public:
  size_t Count() const { return keys.size(); }
  bool ContainsKey(const K& key) const { return places.contains(key); }

  // None when the key is missing.
  const V* Find(const K& key) const {
    const auto found = places.find(key);
    return found == places.end() ? nullptr : &values[found->second];
  }
  const V& Get(const K& key) const {
    if (const V* value = Find(key)) return *value;
    throw engine::KeyNotFound("The dictionary has no such key.");
  }

  void Add(const K& key, V value) {
    if (!places.emplace(key, keys.size()).second)
      throw engine::ArgumentError("The dictionary has this key already.", "key");
    keys.push_back(key);
    values.push_back(std::move(value));
  }

  // A new value keeps the place of the old one.
  void Set(const K& key, V value) {
    const auto found = places.find(key);
    if (found == places.end())
      Add(key, std::move(value));
    else
      values[found->second] = std::move(value);
  }

  bool Remove(const K& key) {
    const auto found = places.find(key);
    if (found == places.end()) return false;
    const size_t place = found->second;
    places.erase(found);
    keys.erase(keys.begin() + place);
    values.erase(values.begin() + place);
    for (size_t i = place; i < keys.size(); ++i) places[keys[i]] = i;
    return true;
  }

  void Clear() {
    places.clear();
    keys.clear();
    values.clear();
  }

  // Always show the current entries; the key of a value stands at the same index.
  const std::vector<K>& Keys() const { return keys; }
  const std::vector<V>& Values() const { return values; }

 private:
  std::unordered_map<K, size_t, Hash> places;
  std::vector<K> keys;
  std::vector<V> values;
};

template <class T>
T AddWrapping(T a, T b) {
  if constexpr (std::is_integral_v<T>)
    return static_cast<T>(std::make_unsigned_t<T>(a) + std::make_unsigned_t<T>(b));
  else
    return a + b;
}

// Integers wrap around. Absent numbers are passed over; the sum of nothing but them is absent itself.
template <class V, class Selector = std::identity>
auto Sum(const std::vector<V>& source, Selector select = {}) {
  using Number = std::remove_cvref_t<std::invoke_result_t<Selector, const V&>>;
  Number sum{};
  for (const auto& element : source) {
    const Number number = select(element);
    if constexpr (requires { number.has_value(); }) {
      if (number) sum = sum ? AddWrapping(*sum, *number) : number;
    } else {
      sum = AddWrapping(sum, number);
    }
  }
  return sum;
}

}  // namespace app
