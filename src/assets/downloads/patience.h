// How long the client goes on trying what fails: for a while, and a few times at least.

#pragma once

#include <chrono>

namespace assets {

class Patience {
 public:
  // Begins now. The master data says how long, once it is loaded.
  Patience();

  // How long a silent connection is listened to.
  std::chrono::seconds Silence() const;
  bool IsOver(int retryCount) const;

 private:
  double start;
  float seconds = 30;  // 0: for ever
  int minimumRetryNum = 10;
};

}  // namespace assets
