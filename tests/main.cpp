// The main of every test program: a logged error fails the test that is running (support/expected_error.h).

#include <gmock/gmock.h>

#include "engine/log.h"
#include "support/expected_error.h"

namespace {

void FailOnError(const engine::LogEntry& entry) {
  if (entry.type == engine::LogType::Log || entry.type == engine::LogType::Warning) return;
  if (support::ExpectedError::Accept(entry.text) || engine::LogCapture::IsAnyActive()) return;
  if (entry.text.starts_with("[Collection]")) return;  // statistics, such as a slow load on a busy machine
  ADD_FAILURE() << "An error was logged: " << entry.text << "\nIf that is intended, use support::ExpectedError.";
}

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  const engine::LogListener errors(FailOnError);
  return RUN_ALL_TESTS();
}
