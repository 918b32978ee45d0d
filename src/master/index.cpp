/*
 * Groups the rows of a table by key, so that a lookup yields a contiguous span. The constructor
 * does all the sorting; afterwards only the warning flag changes.
 */
#include "master/index.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <numeric>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace master {

Index::Index(AnyRows table, KeyOf keyOf) : rows(table.begin(), table.end()) {
  std::vector<uint64_t> keys;
  keys.reserve(table.size());
  for (const void* row : table) keys.push_back(keyOf(row));

  if (!std::ranges::is_sorted(keys)) {
    std::vector<uint32_t> order(keys.size());
    std::iota(order.begin(), order.end(), 0);
    // Stable, so rows with equal keys keep the table's order and the first one stays first. Keys
    // 5, 3, 5 give the order 1, 0, 2.
    std::ranges::stable_sort(order, {}, [&](uint32_t place) { return keys[place]; });
    std::ranges::transform(order, rows.begin(), [&](uint32_t place) { return table[place]; });
    std::ranges::sort(keys);
  }

  groups.reserve(keys.size());
  for (uint32_t place = 0; place < keys.size(); ++place) {
    // For the sorted keys 3, 5, 5 this makes the groups {0, 1} and {1, 2}, and `duplicate` becomes
    // 5.
    const auto [group, isNew] = groups.try_emplace(keys[place], Group{place, 0});
    ++group->second.count;
    if (!isNew) duplicate = keys[place];
  }
}

std::string Index::DuplicateText(uint64_t key) const {
  // The key must exist, since the first row found supplies the table's name.
  const auto row = static_cast<const google::protobuf::Message*>(Find(key).front());
  return engine::Format("Master `{0}` has several rows with the key {1}.", row->GetDescriptor()->name(), key);
}

void Index::RequireUnique() const {
  if (duplicate) throw engine::ArgumentError(DuplicateText(*duplicate), "key");
}

void Index::WarnOfDuplicate(uint64_t key) const {
  // Warns once for the whole index, not for each key.
  if (!hasWarned.test_and_set()) engine::LogWarning(DuplicateText(key) + " The first one holds.");
}

}  // namespace master
