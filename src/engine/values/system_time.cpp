#include "engine/values/system_time.h"

#include <atomic>

namespace engine {
namespace {

using std::chrono::system_clock;

std::atomic<system_clock::duration> ahead{};

}  // namespace

system_clock::time_point SystemNow() { return system_clock::now() + ahead.load(); }

void SetSystemNow(system_clock::time_point now) { ahead = now - system_clock::now(); }

}  // namespace engine
