#include "engine/log.h"

#include <gtest/gtest.h>

#include "engine/errors.h"

namespace engine {

TEST(Log, FailuresAreLoggedButCancellationsAreNot) {
  const LogCapture log;
  LogException(std::make_exception_ptr(Cancelled()));
  LogException(std::make_exception_ptr(ArgumentNull("source")));

  ASSERT_EQ(log.Entries().size(), 1u);
  EXPECT_EQ(log.Entries()[0].type, LogType::Exception);
  EXPECT_TRUE(log.Contains("'source'"));
}

}  // namespace engine
