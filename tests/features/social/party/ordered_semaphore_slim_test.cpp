#include "features/social/party/rules/ordered_semaphore_slim.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"

namespace social {
namespace {

engine::Task<> Enter(OrderedSemaphoreSlim& semaphore, char name, std::string& entered) {
  co_await semaphore.WaitAsync();
  entered += name;
}

TEST(OrderedSemaphoreSlim, AdmitsWaitersInOrder) {
  engine::FrameLoop loop;
  OrderedSemaphoreSlim semaphore;
  EXPECT_THROW(semaphore.Release(), engine::InvalidOperation);
  std::string entered;
  std::vector<engine::Task<>> waiting;
  for (const char name : {'a', 'b', 'c'}) waiting.push_back(Enter(semaphore, name, entered));
  for (const char* expected : {"a", "ab", "abc"}) {
    loop.Step();
    EXPECT_EQ(entered, expected);
    EXPECT_EQ(semaphore.CurrentCount(), 0);
    semaphore.Release();
  }
  EXPECT_EQ(semaphore.CurrentCount(), 1);
}

}  // namespace
}  // namespace social
