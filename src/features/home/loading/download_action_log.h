// Tells the server how the first bulk download of an installation goes: how far it is, how long it takes, and where
// players stop it. Later ones tell nothing.

#pragma once

#include <chrono>
#include <string_view>

#include "proto/enum_system.pb.h"

namespace home {

class DownloadActionLog {
 public:
  DownloadActionLog();

  void SendStep(proto::ActionlogTutorialStep::Enum step);
  // `presentBytes` are on the device already.
  void Start(uint64_t missingBytes, uint64_t presentBytes);
  void Update();  // in each frame of the download
  void End();
  void Suspend(std::string_view reason);  // "pause", "resume", "quit"

 private:
  void Report(std::string_view reason) const;

  const bool isFirst;
  bool isStarted = false;
  std::chrono::system_clock::time_point startedAt;
  uint64_t downloadedSize = 0, downloadSize = 0;
  double secondsToReport = 5;
};

}  // namespace home
