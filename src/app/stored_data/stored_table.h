// What the client holds of a table such as proto::StoredEquipment: its records by id. Records never change; a newer one
// takes the place of the old, which lives on with whoever kept it.

#pragma once

#include <map>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/checked.h"

namespace app {

// A record that may be missing.
template <class Record>
using RecordPtr = engine::CheckedShared<const Record>;

// Records of the schema that carry a table: the whole `list`, or what to `add` and `del`.
template <class T>
concept StoredContainer = requires(const T& t) { t.list(), t.add(), t.del(); };

template <StoredContainer T>
using StoredList = std::decay_t<decltype(std::declval<const T&>().list())>;

template <StoredContainer T>
using StoredTable =
    std::map<typename StoredList<T>::key_type, std::shared_ptr<const typename StoredList<T>::mapped_type>>;

// The record under that id, null when there is none: FindRecord(stored.Get<proto::StoredJob>(), player.job_id()).
template <class Key, class Record>
RecordPtr<Record> FindRecord(const std::map<Key, std::shared_ptr<const Record>>& table,
                             const std::type_identity_t<Key>& id) {
  const auto found = table.find(id);
  return found == table.end() ? nullptr : found->second;
}
// The first record, in the order of the ids, that `accept` takes; null when there is none.
template <class Key, class Record, class Accept>
RecordPtr<Record> FindRecordIf(const std::map<Key, std::shared_ptr<const Record>>& table, Accept accept) {
  for (const auto& [id, record] : table)
    if (accept(*record)) return record;
  return nullptr;
}

}  // namespace app
