// Queries on the tables. Each uses an index that is created at its first use:
//
//   Find<pmaster::Item>(id)                                         // the row with that id, or null
//   FirstWith<&pmaster::Stage::previous_stage_id>(id)               // the first such row, or null
//   AllWith<&pmaster::Wave::id, &pmaster::Wave::sub_id>(id, subId)  // all, in the order of the table
//   SortedBy<&pmaster::RuneLv::lv>(AllWith<&pmaster::RuneLv::rarity>(rarity))
//   InPeriod(AllWith<&pmaster::Stage::area_id>(areaId))

#pragma once

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "master/index.h"
#include "master/master_repository.h"

namespace master {

template <class Value, class Row>
Row RecordOf(Value (Row::*field)() const, ...);  // declared only, to deduce the type
// The record type that has these fields.
template <auto... Fields>
using RowOf = decltype(RecordOf(Fields...));

// The index by these fields.
template <auto... Fields>
inline const IndexKind IndexBy(&RowOf<Fields...>::descriptor, [](const void* row) {
  return IndexKey((static_cast<const RowOf<Fields...>*>(row)->*Fields)()...);
});

template <auto... Fields, class... Values>
Rows<RowOf<Fields...>> AllWith(Values... values) {
  return Typed<RowOf<Fields...>>(MasterRepository::Data().IndexBy(IndexBy<Fields...>).Find(IndexKey(values...)));
}

template <auto... Fields, class... Values>
RowPtr<RowOf<Fields...>> FirstWith(Values... values) {
  const auto rows = AllWith<Fields...>(values...);
  return rows.empty() ? nullptr : rows.front();
}

// For unique keys. If two rows share a key, the first one is used and the log reports it.
template <auto... Fields, class... Values>
RowPtr<RowOf<Fields...>> OnlyWith(Values... values) {
  return static_cast<const RowOf<Fields...>*>(
      MasterRepository::Data().IndexBy(IndexBy<Fields...>).FindOnly(IndexKey(values...)));
}
// Returns the row with that id, or null.
template <class Row>
RowPtr<Row> Find(uint32_t id) {
  return OnlyWith<&Row::id>(id);
}

template <class Row, class Test>
List<Row> Where(Rows<Row> rows, Test test) {
  List<Row> passed;
  for (const auto* row : rows)
    if (test(*row)) passed.push_back(row);
  return passed;
}

template <class Row, class Test>
RowPtr<Row> First(Rows<Row> rows, Test test) {
  for (const auto* row : rows)
    if (test(*row)) return row;
  return nullptr;
}

// Sorts by the field in ascending order; equal rows keep their order.
template <auto Field>
List<RowOf<Field>> SortedBy(Rows<RowOf<Field>> rows) {
  List<RowOf<Field>> sorted(rows.begin(), rows.end());
  std::ranges::stable_sort(sorted, {}, [](const auto* row) { return (row->*Field)(); });
  return sorted;
}

// The highest value of the field; 0 without rows.
template <auto Field>
uint32_t Largest(Rows<RowOf<Field>> rows) {
  uint32_t largest = 0;
  for (const auto* row : rows) largest = std::max(largest, (row->*Field)());
  return largest;
}

// Rows whose period contains the current time, including both ends. An unreadable date is logged, and its row is left
// out.
template <class Row>
bool IsInPeriod(const Row& row, engine::DateTime now = app::AppDateTime::Now()) {
  return app::AppDateTime::IsInRange(now, row.open_date(), row.close_date());
}
template <class Row>
List<Row> InPeriod(Rows<Row> rows, engine::DateTime now = app::AppDateTime::Now()) {
  return Where(rows, [now](const Row& row) { return IsInPeriod(row, now); });
}

}  // namespace master
