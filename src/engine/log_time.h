// When a line of the log was written, the same for the client and the servers it talks to.

#pragma once

#include <cstdint>
#include <string>

namespace engine {

// "2026-01-12 12:00:00.250 731": UTC, and the frame; 0 in a program without frames.
std::string LogTime();

// The frame loop says which frame begins. From any thread.
void SetLoggedFrame(uint64_t frame);

}  // namespace engine
