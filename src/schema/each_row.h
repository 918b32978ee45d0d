// Loops over rows of the server, of which this client may not understand every one: servers are updated first, and a
// row can refer to another that is lost. One such row must not cost the player the others.

#pragma once

#include <google/protobuf/message.h>

#include <iterator>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/errors.h"

namespace schema {

// Logs why a row is left out, once for each, with its table and id. For a catch clause.
void LogLeftOut(const google::protobuf::Message* row);

namespace each_row {

// The record behind an element: itself, or what it points to. Null for elements of other kinds.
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

// Calls `use` with each row. One for which it throws is logged and left out.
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

// What `make` returns for each row. One for which it throws is logged and left out.
template <class Rows, class Make>
auto MakeEach(const Rows& rows, Make make) {
  std::vector<std::decay_t<decltype(make(*std::begin(rows)))>> made;
  UseEach(rows, [&](const auto& row) { made.push_back(make(row)); });
  return made;
}

}  // namespace schema
