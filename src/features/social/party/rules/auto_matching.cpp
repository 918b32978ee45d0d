#include "features/social/party/rules/auto_matching.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"

namespace social::party {
namespace {

bool Mismatch(const std::string& message) {
  engine::LogError(message);
  return false;
}

bool StageNotFound(uint32_t stageId) { return Mismatch(engine::Format("Stage not found. stageId:{0}.", stageId)); }

}  // namespace

engine::TimeSpan AutoMatching::ElapsedTime(int64_t startAt) {
  const std::chrono::duration<double> now = engine::FrameLoop::Current().Now().time_since_epoch();
  return engine::TimeSpan::FromSeconds(now.count() - static_cast<double>(startAt));
}

int64_t AutoMatching::GetOldestStartAt() const {
  if (stages.empty()) return 0;
  return std::ranges::min_element(stages, {}, [](const auto& stage) { return stage.second; })->second;
}

rx::Guard AutoMatching::Prepare(uint32_t stageId) {
  prepareStageId = stageId;
  return rx::Guard([this] { prepareStageId = 0; });
}

bool AutoMatching::Start(uint32_t stageId, int64_t startAt) {
  return stages.emplace(stageId, startAt).second ||
         Mismatch(engine::Format("Stage already added. stageId:{0}.", stageId));
}

bool AutoMatching::Cancel(uint32_t stageId) {
  if (stages.erase(stageId) == 0) return StageNotFound(stageId);
  if (stages.empty()) isRunning = false;
  return true;
}

bool AutoMatching::Success(uint32_t stageId) {
  const bool fits = FitsMatch(stageId);
  Clear();
  return fits;
}

void AutoMatching::Clear() {
  stages.clear();
  isRunning = false;
}

bool AutoMatching::FitsMatch(uint32_t stageId) const {
  if (!isRunning) return true;
  if (prepareStageId == 0) return HasStage(stageId) || StageNotFound(stageId);
  const bool isPrepared =
      stageId == prepareStageId ||
      Mismatch(engine::Format("Auto maching stage does not match. stageId:{0} != {1}", prepareStageId, stageId));
  if (HasStage(stageId)) return Mismatch(engine::Format("Auto matching already started. stageId:{0}", stageId));
  return isPrepared;
}

}  // namespace social::party
