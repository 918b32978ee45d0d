#include "engine/log.h"

#include <gtest/gtest.h>

#include <atomic>
#include <optional>
#include <thread>

#include "engine/errors.h"

namespace engine {

TEST(Log, CancellationsArentLogged) {
  const LogCapture log;
  LogException(std::make_exception_ptr(Cancelled()));
  LogException(std::make_exception_ptr(ArgumentNull("source")));

  ASSERT_EQ(log.Entries().size(), 1u);
  EXPECT_EQ(log.Entries()[0].type, LogType::Exception);
  EXPECT_TRUE(log.Contains("'source'"));
}

TEST(Log, SaysWhereAnErrorWasThrown) {
  const LogCapture log;
  LogException(std::make_exception_ptr(Error("a failure")));
  EXPECT_TRUE(log.Contains("thrown at 0x"));
}

TEST(Log, DestroyedListenerIsntCalled) {
  std::atomic<bool> isHearing = false, isOver = false, wasLate = false;
  std::optional<LogListener> listener([&](const LogEntry&) {
    isHearing = true;
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    wasLate = isOver.load();
  });
  std::thread other([] { LogInfo("from another thread"); });
  while (!isHearing) std::this_thread::yield();
  listener.reset();
  isOver = true;
  other.join();
  EXPECT_FALSE(wasLate);
}

TEST(Log, ListenerMayLogAndDestroyItself) {
  std::optional<LogListener> listener([&](const LogEntry& entry) {
    if (entry.text == "inner") return;
    LogInfo("inner");
    listener.reset();
  });
  LogInfo("outer");
  EXPECT_FALSE(listener);
}

}  // namespace engine
