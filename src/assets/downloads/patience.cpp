/*
 * Decides how long a download may go on failing, by limits from the master data once that is
 * loaded and by the defaults before.
 */
#include "assets/downloads/patience.h"

#include "engine/loop/frame_loop.h"
#include "engine/values/rounding.h"
#include "master/master_cacher.h"
#include "master/master_util.h"

namespace assets {

Patience::Patience() : start(engine::FrameLoop::Current().Time().unscaled) {
  if (!master::MasterCacher::Initialized()) return;
  seconds = master::MasterUtil::GetConstantValue<float>("loading_timeout", seconds);
  minimumRetryNum = master::MasterUtil::GetConstantValue<int32_t>("minimum_retry_num", minimumRetryNum);
}

std::chrono::seconds Patience::Silence() const {
  // Truncates and adds 1, so both 20 and 20.5 give 21 seconds, always more than the limit itself.
  return std::chrono::seconds(seconds > 0 ? engine::TruncateTo<int>(seconds) + 1 : 60);
}

bool Patience::IsOver(int retryCount) const {
  const double passed = engine::FrameLoop::Current().Time().unscaled - start;
  // Both the time and the retries must be used up; a limit of 0 or less never ends.
  return seconds > 0 && passed >= seconds && retryCount >= minimumRetryNum;
}

}  // namespace assets
