// The entry points of a fuzzer. Its source file includes this header and defines the two functions below.

#pragma once

#include <google/protobuf/stubs/logging.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <iostream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/errors.h"
#include "engine/log.h"

namespace fuzz {

// Returns valid inputs, from which the fuzzer makes others.
std::vector<std::string> Seeds();
// Tests one input. It may throw an engine::Error; any other exception and a crash are faults.
void Feed(std::string_view input);

inline void Require(bool holds, const char* what) {
  if (holds) return;
  std::cerr << what << '\n';
  std::abort();
}

// Separates the frames of an input that consists of several.
inline constexpr std::string_view kSeparator = "\xfe|\xfe";
inline std::string Join(const std::vector<std::string>& frames) {
  std::string input;
  for (const auto& frame : frames) input.append(frame).append(kSeparator);
  return input;
}
inline std::vector<std::string> Split(std::string_view input) {
  std::vector<std::string> frames;
  while (!input.empty()) {
    const size_t end = std::min(input.find(kSeparator), input.size());
    frames.emplace_back(input.substr(0, end));
    input.remove_prefix(std::min(input.size(), end + kSeparator.size()));
  }
  return frames;
}

}  // namespace fuzz

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t capacity);

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const google::protobuf::LogSilencer silence;
  const engine::LogCapture log;
  try {
    fuzz::Feed({reinterpret_cast<const char*>(data), size});
  } catch (const engine::Error&) {
  }
  return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t capacity, unsigned random) {
  static const std::vector<std::string> seeds = fuzz::Seeds();
  constexpr unsigned kEvery = 16;
  const std::string& seed = seeds[random / kEvery % seeds.size()];
  if (random % kEvery == 0 && seed.size() <= capacity) {
    std::ranges::copy(seed, data);
    size = seed.size();
  }
  return LLVMFuzzerMutate(data, size, capacity);
}
