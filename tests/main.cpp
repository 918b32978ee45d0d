// The main of every test program: a logged error fails the test that is running (support/expected_error.h).

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "engine/log.h"
#include "engine/values/system_time.h"
#include "support/expected_error.h"

namespace {

void FailOnError(const engine::LogEntry& entry) {
  if (entry.type == engine::LogType::Log || entry.type == engine::LogType::Warning) return;
  if (support::ExpectedError::Accept(entry.text) || engine::LogCapture::IsAnyActive()) return;
  if (entry.text.starts_with("[Collection]")) return;  // statistics, such as a slow load on a busy machine
  ADD_FAILURE() << "An error was logged: " << entry.text << "\nIf that is intended, use support::ExpectedError.";
}

// Many tests run at once, each in a process of its own: none should start threads for every core.
void LimitThreads() {
  setenv("LP_NUM_THREADS", "1", 0);          // Mesa's rasteriser
  setenv("GRPC_DNS_RESOLVER", "native", 0);  // c-ares also leaks
}

// The game's calendar, its rounds and the kept saves refer to dates: each test begins at noon on a Wednesday.
void SetDate() {
  using namespace std::chrono;
  engine::SetSystemNow(sys_days(2026y / December / 2) + 3h);
}

}  // namespace

// A large quarantine, long call stacks and many old stack frames double a journey test's time.
extern "C" const char* __asan_default_options() {
  return "quarantine_size_mb=8:malloc_context_size=5:max_uar_stack_size_log=16";
}
// What third-party libraries never free. Naming it makes each run that leaks it slow.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }

int main(int argc, char** argv) {
  if (!std::filesystem::exists("tests/support")) {
    std::cerr << "Start this program in the top folder of the project, where tests find their data.\n";
    return 1;
  }
  LimitThreads();
  SetDate();
  setenv("FONTCONFIG_FILE", std::filesystem::absolute("tests/support/fonts.conf").c_str(), 0);
  testing::InitGoogleMock(&argc, argv);
  const engine::LogListener errors(FailOnError);
  return RUN_ALL_TESTS();
}
