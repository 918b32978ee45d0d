// A table of the player's data, such as proto::StoredEquipment: immutable records by id. An update replaces the record;
// code that holds the old one can still use it.

#pragma once

#include <map>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/checked.h"

namespace app {

// A shared record that may be null.
template <class Record>
using RecordPtr = engine::CheckedShared<const Record>;

// Record types that transmit a table: as the whole `list`, or as records to `add` and ids to `del`.
template <class T>
concept StoredContainer = requires(const T& t) { t.list(), t.add(), t.del(); };

template <StoredContainer T>
using StoredList = std::decay_t<decltype(std::declval<const T&>().list())>;

template <StoredContainer T>
using StoredTable =
    std::map<typename StoredList<T>::key_type, std::shared_ptr<const typename StoredList<T>::mapped_type>>;

// Finds a record by id; null if there is none: FindRecord(stored.Get<proto::StoredJob>(), player.job_id()).
// The server may number decks, elixirs and stamps as it likes; FindRecordIf() finds them by their own fields.
template <class Key, class Record>
RecordPtr<Record> FindRecord(const std::map<Key, std::shared_ptr<const Record>>& table,
                             const std::type_identity_t<Key>& id) {
  const auto found = table.find(id);
  return found == table.end() ? nullptr : found->second;
}
// The first record in the order of the ids for which `accept` is true; null if there is none.
template <class Key, class Record, class Accept>
RecordPtr<Record> FindRecordIf(const std::map<Key, std::shared_ptr<const Record>>& table, Accept accept) {
  for (const auto& [id, record] : table)
    if (accept(*record)) return record;
  return nullptr;
}

}  // namespace app
