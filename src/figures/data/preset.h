// Tuning assets: JSON files under data/resources that are read once and kept.

#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "figures/data/data_fields.h"

namespace figures {

// Runs `read` on the resource. False, and an error in the log, if it is missing or `read` throws a FormatError.
bool TryReadResource(const std::string& path, const std::function<void(const engine::Layout&)>& read);

// A missing or broken resource gives the defaults of T.
template <class T>
T LoadPreset(const std::string& path) {
  T preset;
  return TryReadResource(path, [&](const engine::Layout& layout) { layout.Read(preset); }) ? preset : T();
}

// The first entry whose `key` member equals `value`, or null.
template <class Entry, class Key, class Value>
const Entry* FindEntry(const std::vector<Entry>& entries, Key Entry::* key, const Value& value) {
  const auto found = std::ranges::find_if(entries, [&](const Entry& entry) { return entry.*key == value; });
  return found == entries.end() ? nullptr : &*found;
}

}  // namespace figures
