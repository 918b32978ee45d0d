/*
 * Runs a function over rows of which some fail, and checks that the others still give their
 * results in order. Cancellation is the exception: it has to reach the caller.
 */
#include "schema/each_row.h"

#include <gtest/gtest.h>

#include <memory>

#include "engine/log.h"
#include "pmaster/area.pb.h"
#include "support/record.h"

namespace schema {
namespace {

TEST(EachRow, FailingRowsAreSkippedAndLoggedOnce) {
  // The second row and the empty pointer make idOf throw, so 1 and 3 remain.
  const auto rows = {std::make_shared<const pmaster::Area>(Record<pmaster::Area>("id: 1")),
                     std::make_shared<const pmaster::Area>(Record<pmaster::Area>("id: 2")),
                     std::shared_ptr<const pmaster::Area>(),
                     std::make_shared<const pmaster::Area>(Record<pmaster::Area>("id: 3"))};
  const auto idOf = [](const std::shared_ptr<const pmaster::Area>& row) {
    if (!row) throw engine::NullReference("There is no row.");
    if (row->id() == 2) throw engine::KeyNotFound("Its stage is unknown.");
    return row->id();
  };

  const engine::LogCapture log;
  for (int visit = 0; visit < 2; ++visit) EXPECT_EQ(MakeEach(rows, idOf), (std::vector<uint32_t>{1, 3}));
  // Two failing rows in two visits make four failures, but each is logged once.
  EXPECT_EQ(log.Entries().size(), 2u);
  EXPECT_TRUE(log.Contains("pmaster.Area (id: 2) can't be used and is left out: Its stage is unknown."));
}

TEST(EachRow, CancellationIsRethrown) {
  const auto rows = {Record<pmaster::Area>("id: 1")};
  EXPECT_THROW(UseEach(rows, [](const auto&) { throw engine::Cancelled(); }), engine::Cancelled);
}

}  // namespace
}  // namespace schema
