#pragma once

#include <chrono>

namespace engine {

// The machine's date and time, which everything that depends on the date takes from here.
std::chrono::system_clock::time_point SystemNow();

// Lets this process continue from another moment, so that its tests pass on any day.
void SetSystemNow(std::chrono::system_clock::time_point now);

}  // namespace engine
