// Reports changes of a stored table record by record, for models that would otherwise have to read the whole table
// after each merge.

#pragma once

#include <algorithm>
#include <vector>

#include "app/stored_data/stored_context.h"

namespace app {

// To apply a change: clear if `replacesAll`, erase `removed`, then insert or replace `put`.
template <StoredContainer T>
struct TableChange {
  using Table = StoredTable<T>;

  bool replacesAll = false;
  std::vector<typename Table::key_type> removed;
  std::vector<typename Table::mapped_type> put;  // new and updated records in the order of their ids

  static TableChange Whole(const Table& table) {
    TableChange change{.replacesAll = true};
    for (const auto& [id, record] : table) change.put.push_back(record);
    return change;
  }

  // Requires that `merged` already includes the delta.
  static TableChange Of(const T& delta, const Table& merged) {
    if (!delta.list().empty()) return Whole(merged);
    std::vector<typename Table::key_type> ids;
    for (const auto& [id, record] : delta.add()) ids.push_back(id);
    std::ranges::sort(ids);

    TableChange change{.removed = {delta.del().begin(), delta.del().end()}};
    for (const auto id : ids) change.put.push_back(merged.at(id));
    return change;
  }
};

// Emits the whole table at once, then each delta.
template <StoredContainer T>
rx::Observable<TableChange<T>> ObserveTableChanges(const StoredContext& stored) {
  using Change = TableChange<T>;
  return rx::Observable<Change>([&stored](rx::Observer<Change> observer) {
    const auto& table = stored.Get<T>();
    return stored.ObserveChangedStoredDataDelta<T>()
        .Select([&table](const auto& delta) { return Change::Of(*delta, table); })
        .StartWith(Change::Whole(table))
        .Subscribe(std::move(observer));
  });
}

}  // namespace app
