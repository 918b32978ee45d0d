// A small table of numbers, saved under a single key:
//
//   auto seen = KeyValueStorage::Load(SaveDataKey::SubDeckLastLevel);
//   seen[jobId] = level;
//   KeyValueStorage::Save(SaveDataKey::SubDeckLastLevel, seen);

#pragma once

#include <cstdint>
#include <map>

#include "app/save_data/save_data_key.h"

namespace app {

struct KeyValueStorage {
  using Table = std::map<uint32_t, uint64_t>;

  static Table Load(SaveDataKey key);  // empty if the text is invalid
  static void Save(SaveDataKey key, const Table& table);
};

}  // namespace app
