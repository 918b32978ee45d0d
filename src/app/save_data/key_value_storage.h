// A small table of numbers under one key of the save data.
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

  static Table Load(SaveDataKey key);  // a damaged text reads as nothing saved
  static void Save(SaveDataKey key, const Table& table);
};

}  // namespace app
