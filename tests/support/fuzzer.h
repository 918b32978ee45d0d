// The entry points of a fuzzer. Its source file includes this header and defines the two functions below.

#pragma once

#include <google/protobuf/stubs/logging.h>
#include <sys/resource.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <ctime>
#include <iostream>
#include <string>
#include <string_view>
#include <utility>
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

// For readers of downloaded files: an input that takes more than a second or 512 MB, while this object exists, is a
// fault. The first input may, as it also initialises libraries.
class Limits {
 public:
  ~Limits() {
    static bool isFirst = true;
    if (std::exchange(isFirst, false)) return;
    Require(std::clock() - start < CLOCKS_PER_SEC, "This input takes longer than a second.");
    Require(PeakMegabytes() - memory < 512, "This input takes more than 512 MB.");
  }

 private:
  static long PeakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss / 1024;
  }

  const std::clock_t start = std::clock();  // processor time, as the machine may be busy
  const long memory = PeakMegabytes();
};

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

// Fontconfig never frees its list, and SDL's rasteriser some bytes of damaged gradients.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libSDL2-2.0"; }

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

inline const std::vector<std::string>& KnownSeeds() {
  static const std::vector<std::string> seeds = fuzz::Seeds();
  return seeds;
}

// By default, inputs have at most 4096 bytes, and longer seeds would never be used. What the first input starts or
// reads for all others, such as the tables, doesn't count as its own time.
extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
  LLVMFuzzerTestOneInput(nullptr, 0);
  size_t longest = 4096;
  for (const std::string& seed : KnownSeeds()) longest = std::max(longest, seed.size() * 5 / 4);
  static std::string limit = "-max_len=" + std::to_string(longest);
  static std::vector<char*> all(*arguments, *arguments + *count);
  all.insert(all.begin() + 1, limit.data());
  *count = int(all.size());
  all.push_back(nullptr);
  *arguments = all.data();
  return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t capacity, unsigned random) {
  const std::vector<std::string>& seeds = KnownSeeds();
  constexpr unsigned kEvery = 16;
  const std::string& seed = seeds[random / kEvery % seeds.size()];
  if (random % kEvery == 0 && seed.size() <= capacity) {
    std::ranges::copy(seed, data);
    size = seed.size();
  }
  return LLVMFuzzerMutate(data, size, capacity);
}
