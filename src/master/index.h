// Indexes that find rows of a table by a key. look_up.h creates one for each combination of fields.

#pragma once

#include <atomic>
#include <cstdint>
#include <optional>
#include <string>

#include "app/collections/keys.h"
#include "master/master_data.h"

namespace master {

constexpr uint64_t IndexKey(uint32_t a) { return a; }
constexpr uint64_t IndexKey(uint32_t a, uint32_t b) { return app::Pack::ToULong(a, b); }
// `b` and `c` are limited to 16 bits, which is enough for ranks, rarities and levels.
constexpr uint64_t IndexKey(uint32_t a, uint32_t b, uint32_t c) {
  return app::Pack::ToULong(a, static_cast<uint16_t>(b), static_cast<uint16_t>(c));
}

class Index {
 public:
  using KeyOf = uint64_t (*)(const void* row);
  Index(AnyRows table, KeyOf keyOf);

  // Returns the rows with that key in the order of the table; empty if there are none.
  AnyRows Find(uint64_t key) const {
    const auto group = groups.find(key);
    return group == groups.end() ? AnyRows() : AnyRows(rows).subspan(group->second.first, group->second.count);
  }
  // Returns the row for a unique key, or null. If two rows share the key, the first one is used and the log reports it.
  const void* FindOnly(uint64_t key) const {
    const auto found = Find(key);
    if (found.size() > 1) WarnOfDuplicate(key);
    return found.empty() ? nullptr : found.front();
  }
  // Throws ArgumentError if two rows share a key.
  void RequireUnique() const;

 private:
  std::string DuplicateText(uint64_t key) const;
  void WarnOfDuplicate(uint64_t key) const;

  struct Group {
    uint32_t first, count;
  };
  std::vector<const void*> rows;  // grouped by key
  std::unordered_map<uint64_t, Group> groups;
  std::optional<uint64_t> duplicate;
  mutable std::atomic_flag hasWarned;
};

// A kind of index. Each MasterData keeps its own instance of it.
struct IndexKind {
  IndexKind(const google::protobuf::Descriptor* (*type)(), Index::KeyOf keyOf)
      : slot(MasterData::slotCount++), type(type), keyOf(keyOf) {}

  size_t slot;
  const google::protobuf::Descriptor* (*type)();
  Index::KeyOf keyOf;
};

}  // namespace master
