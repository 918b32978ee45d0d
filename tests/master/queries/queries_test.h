// The fixture for queries. The current time is noon of 2024-01-12, "65A0AB30" in the tables' dates.

#pragma once

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "app/singleton.h"
#include "support/master.h"

namespace master {

struct QueriesTest : testing::Test {
  QueriesTest() { app::AppDateTime::SyncServerTime(engine::DateTime(2024, 1, 12, 12)); }
  ~QueriesTest() override { app::Hanger::ResetProcessState(); }
};

// Lists the rows' ids, or another field: "1 5 7".
template <class Range, class Field>
std::string Listed(const Range& rows, Field field) {
  std::string text;
  for (const auto* row : rows) text += (text.empty() ? "" : " ") + std::to_string((row->*field)());
  return text;
}

}  // namespace master
