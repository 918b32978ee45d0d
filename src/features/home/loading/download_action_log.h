// Reports the first large download of an installation to the server: its progress, its duration, and where players stop
// it. Later downloads aren't reported.

#pragma once

#include <chrono>
#include <string_view>

#include "proto/enum_system.pb.h"

namespace home {

class DownloadActionLog {
 public:
  DownloadActionLog();

  void SendStep(proto::ActionlogTutorialStep::Enum step);
  // `presentBytes` is the size of the files that were downloaded before.
  void Start(uint64_t missingBytes, uint64_t presentBytes);
  void Update();  // call it in each frame of the download
  void End();
  void Suspend(std::string_view reason);  // `reason` is "pause", "resume" or "quit"

 private:
  void Report(std::string_view reason) const;

  const bool isFirst;
  bool isStarted = false;
  std::chrono::system_clock::time_point startedAt;
  uint64_t downloadedSize = 0, downloadSize = 0;
  double secondsToReport = 5;
};

}  // namespace home
