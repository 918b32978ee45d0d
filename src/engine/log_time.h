// The time stamp of log lines, in the same format for the client and its servers.

#pragma once

#include <cstdint>
#include <string>

namespace engine {

// Formats the UTC time and the frame number: "2026-01-12 12:00:00.250 731". The number is 0 in programs without frames.
std::string LogTime();

// Called by the frame loop at the start of each frame, on any thread.
void SetLoggedFrame(uint64_t frame);

}  // namespace engine
