// A logged error or exception fails the test that is running, unless the test expects it:
//
//   const support::ExpectedError error("has several rows");

#pragma once

#include <gtest/gtest.h>

#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace support {

// While it exists, errors that contain the text are allowed. The test fails if none was logged.
class ExpectedError {
 public:
  enum Need { Must, May };  // May: for errors that depend on chance
  explicit ExpectedError(std::string text, Need need = Must) : text(std::move(text)), need(need) {
    const std::lock_guard lock(mutex);
    all.push_back(this);
  }
  ~ExpectedError() {
    const std::lock_guard lock(mutex);
    std::erase(all, this);
    if (count == 0 && need == Must) ADD_FAILURE() << "No error was logged that contains: " << text;
  }
  ExpectedError(const ExpectedError&) = delete;
  ExpectedError& operator=(const ExpectedError&) = delete;

  int Count() const {
    const std::lock_guard lock(mutex);
    return count;
  }

  // Returns whether an error is expected. The tests' main function calls it, on any thread.
  static bool Accept(std::string_view error) {
    const std::lock_guard lock(mutex);
    bool isExpected = false;
    for (const ExpectedError* const expected : all) {
      if (error.find(expected->text) == std::string_view::npos) continue;
      ++expected->count;
      isExpected = true;
    }
    return isExpected;
  }

 private:
  static inline std::mutex mutex;
  static inline std::vector<const ExpectedError*> all;

  const std::string text;
  const Need need;
  mutable int count = 0;
};

}  // namespace support
