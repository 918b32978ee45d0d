// The stages for which the party service is looking for partners.

#pragma once

#include <cstdint>
#include <map>

#include "engine/rx/disposable.h"
#include "engine/values/time_span.h"

namespace social::party {

class AutoMatching {
 public:
  static engine::TimeSpan ElapsedTime(int64_t startAt);  // by the device's clock, so it may be negative

  bool IsRunning() const { return isRunning; }  // already before the first stage has started
  bool IsExists() const { return !stages.empty(); }
  bool HasStage(uint32_t stageId) const { return stages.contains(stageId); }
  const std::map<uint32_t, int64_t>& GetStages() const { return stages; }  // their starts in Unix seconds, by id
  int64_t GetOldestStartAt() const;                                        // 0 without stages

  // For the party system. Those that return false have logged what didn't fit.
  void SetRunning() { isRunning = true; }
  rx::Guard Prepare(uint32_t stageId);  // while its start request is under way
  bool Start(uint32_t stageId, int64_t startAt);
  bool Cancel(uint32_t stageId);
  bool Success(uint32_t stageId);  // ends all matching either way
  void Clear();

 private:
  bool FitsMatch(uint32_t stageId) const;

  bool isRunning = false;
  std::map<uint32_t, int64_t> stages;
  uint32_t prepareStageId = 0;
};

}  // namespace social::party
