// Finds rows by a key without walking their table. look_up.h has one for each question that is asked.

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
// The last two count with 16 bits, enough for ranks, rarities and levels.
constexpr uint64_t IndexKey(uint32_t a, uint32_t b, uint32_t c) {
  return app::Pack::ToULong(a, static_cast<uint16_t>(b), static_cast<uint16_t>(c));
}

class Index {
 public:
  using KeyOf = uint64_t (*)(const void* row);
  Index(AnyRows table, KeyOf keyOf);

  // In the order of the table; none when no row has the key.
  AnyRows Find(uint64_t key) const {
    const auto group = groups.find(key);
    return group == groups.end() ? AnyRows() : AnyRows(rows).subspan(group->second.first, group->second.count);
  }
  // The row or null, where each key belongs to one row. Of two that share a key the first holds, and the log says so.
  const void* FindOnly(uint64_t key) const {
    const auto found = Find(key);
    if (found.size() > 1) WarnOfDuplicate(key);
    return found.empty() ? nullptr : found.front();
  }
  // ArgumentError when two rows share a key.
  void RequireUnique() const;

 private:
  std::string DuplicateText(uint64_t key) const;
  void WarnOfDuplicate(uint64_t key) const;

  struct Group {
    uint32_t first, count;
  };
  std::vector<const void*> rows;  // those of a key side by side
  std::unordered_map<uint64_t, Group> groups;
  std::optional<uint64_t> duplicate;
  mutable std::atomic_flag hasWarned;
};

// One question, and where each load keeps its index for it.
struct IndexKind {
  IndexKind(const google::protobuf::Descriptor* (*type)(), Index::KeyOf keyOf)
      : slot(MasterData::slotCount++), type(type), keyOf(keyOf) {}

  size_t slot;
  const google::protobuf::Descriptor* (*type)();
  Index::KeyOf keyOf;
};

}  // namespace master
