/*
 * Reports how the tutorial's download goes, through action logs sent to the server. Whether the
 * download step is still open is read once, at construction, and decides whether anything is sent
 * at all. Start sets the sizes and the time against which later reports are measured, Update
 * counts down to the periodic ones, and End sends the last.
 */
#include "features/home/loading/download_action_log.h"

#include "assets/downloads/downloads.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "net/api/app_api.h"
#include "scene/action_logs/action_log.h"
#include "scene/action_logs/tutorial_step_action_log.h"

namespace home {

using Step = proto::ActionlogTutorialStep;

DownloadActionLog::DownloadActionLog() : isFirst(!scene::TutorialStepActionLog::IsDone(Step::Download)) {}

void DownloadActionLog::SendStep(Step::Enum step) {
  if (isFirst) scene::TutorialStepActionLog::Send(step);
}

void DownloadActionLog::Start(uint64_t missingBytes, uint64_t presentBytes) {
  isStarted = isFirst;
  startedAt = engine::FrameLoop::Current().Now();
  downloadSize = missingBytes;
  downloadedSize = presentBytes;
}

void DownloadActionLog::Update() {
  constexpr double kPeriod = 20;
  // The countdown starts at 5 seconds and then restarts at 20, so reports come after about 5, 25
  // and 45 seconds. It also runs before Start; if it has run out by then, the first Update after
  // Start reports at once.
  secondsToReport -= engine::FrameLoop::Current().Time().delta;
  if (!isStarted || secondsToReport >= 0) return;
  secondsToReport = kPeriod;
  Report("progress");
}

void DownloadActionLog::End() {
  // Clearing the flag while testing it means that a second End sends nothing.
  if (std::exchange(isStarted, false)) Report("completed");
}

void DownloadActionLog::Suspend(std::string_view reason) {
  if (isStarted) Report(reason);
}

void DownloadActionLog::Report(std::string_view reason) const {
  const auto& device = *engine::AppServices().device;
  const uint64_t now = downloadedSize + assets::Downloads::Instance().GetCurrentDownloadSize();
  const uint64_t total = downloadedSize + downloadSize;
  // Files from before count as done: with 300 MB present, 700 MB missing and 200 MB fetched,
  // progress is 500 / 1000 = 0.5. An empty download counts as complete, which avoids dividing by
  // zero.
  const double progress = total == 0 ? 1 : static_cast<double>(now) / static_cast<double>(total);
  const auto seconds = floor<std::chrono::seconds>(engine::FrameLoop::Current().Now() - startedAt);
  const bool isLocal = device.Reachability() == engine::Reachability::LocalNetwork;

  proto::ActionLogList logs;
  *logs.add_list() = scene::ActionLog::CreateDownloadProgress({.size = static_cast<int64_t>(now),
                                                               .totalSize = static_cast<int64_t>(total),
                                                               .progress = static_cast<float>(progress),
                                                               .elapsedSeconds = seconds.count(),
                                                               .reason = std::string(reason),
                                                               .os = engine::PlatformName,
                                                               .deviceName = device.Name(),
                                                               .connectionType = isLocal ? "wifi" : "mobile"});
  net::ActionLogApi::SendTutorialActionLog(logs).Forget();
}

}  // namespace home
