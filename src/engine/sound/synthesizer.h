// Synthesised instruments: a plucked tone for interface sounds, an orchestra, and sung vowels.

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

// In milliseconds. A small file can ask for any length.
inline constexpr double kLongestSound = 10 * 60 * 1000;
// Never returns more samples than the longest sound has.
size_t SamplesIn(double milliseconds);

// Renders notes to samples. With a `period` in milliseconds, the result has that length and loops: notes that exceed
// its end continue at its start. Unknown instruments sound plucked.
Samples Synthesize(const std::vector<Note>& notes, double period = 0);

}  // namespace engine
