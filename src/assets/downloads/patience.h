// Limits the repetitions of a failing request, by a time and a minimum number of attempts.

#pragma once

#include <chrono>

namespace assets {

class Patience {
 public:
  // Starts the time now. The limits come from the master data, once it is loaded.
  Patience();

  // How long a transfer may stall.
  std::chrono::seconds Silence() const;
  bool IsOver(int retryCount) const;

 private:
  double start;
  float seconds = 30;  // 0 means no limit
  int minimumRetryNum = 10;
};

}  // namespace assets
