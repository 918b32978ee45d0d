// Finds an element of a record's list by its key, and adds it if it is missing.

#pragma once

#include <google/protobuf/repeated_ptr_field.h>

#include <algorithm>
#include <type_traits>

namespace world {

//   auto& guild = FindOrAdd(guilds, guildId, &pmisc::Guild::id, &pmisc::Guild::set_id);
template <class T, class Key>
T& FindOrAdd(google::protobuf::RepeatedPtrField<T>& list, std::type_identity_t<Key> key, Key (T::*get)() const,
             void (T::*set)(Key)) {
  const auto known = std::ranges::find(list, key, get);
  if (known != list.end()) return *known;
  T& added = *list.Add();
  (added.*set)(key);
  return added;
}

}  // namespace world
