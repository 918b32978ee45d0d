// The stages for which the party service looks for members.

#pragma once

#include <cstdint>
#include <map>

#include "engine/rx/disposable.h"
#include "engine/values/time_span.h"

namespace social::party {

class AutoMatching {
 public:
  static engine::TimeSpan ElapsedTime(int64_t startAt);  // uses the device's clock, so the result may be negative

  bool IsRunning() const { return isRunning; }  // also true before the first stage has started
  bool IsExists() const { return !stages.empty(); }
  bool HasStage(uint32_t stageId) const { return stages.contains(stageId); }
  const std::map<uint32_t, int64_t>& GetStages() const { return stages; }  // start times in Unix seconds by stage id
  int64_t GetOldestStartAt() const;                                        // 0 without stages

  // Called by the party system. Functions that return false have logged the reason.
  void SetRunning() { isRunning = true; }
  rx::Guard Prepare(uint32_t stageId);  // hold the result while the start request runs
  bool Start(uint32_t stageId, int64_t startAt);
  bool Cancel(uint32_t stageId);
  bool Success(uint32_t stageId);  // ends all matching, whatever it returns
  void Clear();

 private:
  bool FitsMatch(uint32_t stageId) const;

  bool isRunning = false;
  std::map<uint32_t, int64_t> stages;
  uint32_t prepareStageId = 0;
};

}  // namespace social::party
