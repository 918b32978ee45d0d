// The instruments that play notes: a plucked tone for the sounds of the interface, an orchestra, and sung vowels.

#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

struct Note;

inline constexpr int kSampleRate = 44100;
using StereoSample = std::array<int16_t, 2>;
using Samples = std::vector<StereoSample>;

size_t SamplesIn(double milliseconds);

// With a `period`, in milliseconds, the result is as long, and what sounds at its end goes on at its beginning. An
// instrument that isn't known is plucked.
Samples Synthesize(const std::vector<Note>& notes, double period = 0);

}  // namespace engine
