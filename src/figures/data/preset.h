// Loads tuning values from JSON files under data/resources, once each.

#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "figures/data/data_fields.h"

namespace figures {

// Calls `read` with the resource. Returns false and logs an error if it is missing or `read` throws FormatError.
bool TryReadResource(const std::string& path, const std::function<void(const engine::Layout&)>& read);

// Returns T's defaults if the resource is missing or invalid.
template <class T>
T LoadPreset(const std::string& path) {
  T preset;
  return TryReadResource(path, [&](const engine::Layout& layout) { layout.Read(preset); }) ? preset : T();
}

// Returns the first entry whose member `key` equals `value`, or null.
template <class Entry, class Key, class Value>
const Entry* FindEntry(const std::vector<Entry>& entries, Key Entry::* key, const Value& value) {
  const auto found = std::ranges::find_if(entries, [&](const Entry& entry) { return entry.*key == value; });
  return found == entries.end() ? nullptr : &*found;
}

}  // namespace figures
