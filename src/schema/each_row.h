// Loops over the server's records that skip a record which this client can't read. Servers are updated before clients,
// and a record may refer to one that is missing: the player must not lose the other records for it.

#pragma once

#include <google/protobuf/message.h>

#include <iterator>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/errors.h"

namespace schema {

// Logs why a record is skipped, once for each table and id. Call it in a catch clause.
void LogLeftOut(const google::protobuf::Message* row);

namespace each_row {

// Returns the record behind a list element: the element itself, or the record that it points to. Null for other types.
template <class Row>
const google::protobuf::Message* RecordOf(const Row& row) {
  if constexpr (std::is_base_of_v<google::protobuf::Message, Row>) {
    return &row;
  } else if constexpr (requires { static_cast<const google::protobuf::Message*>(&*row); }) {
    return row ? &*row : nullptr;
  } else {
    return nullptr;
  }
}

}  // namespace each_row

// Calls `use` with each record. A record for which it throws is logged and skipped.
template <class Rows, class Use>
void UseEach(const Rows& rows, Use use) {
  for (const auto& row : rows) {
    try {
      use(row);
    } catch (const engine::Cancelled&) {
      throw;
    } catch (...) {
      LogLeftOut(each_row::RecordOf(row));
    }
  }
}

// Collects the results of `make` for each record. A record for which it throws is logged and skipped.
template <class Rows, class Make>
auto MakeEach(const Rows& rows, Make make) {
  std::vector<std::decay_t<decltype(make(*std::begin(rows)))>> made;
  UseEach(rows, [&](const auto& row) { made.push_back(make(row)); });
  return made;
}

}  // namespace schema
