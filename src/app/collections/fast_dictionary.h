// A hash map that also keeps its keys and values in two lists, in the order of insertion: fast look-ups and fast
// iteration by index. Removing an entry moves all later ones.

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

  // Null if the key is missing.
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

  // Replacing a value keeps its index.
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

  // The keys and values, with a value at the same index as its key.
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

// Sums up the values. Integers wrap around; absent optional values are skipped, and the sum is absent if all are.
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
