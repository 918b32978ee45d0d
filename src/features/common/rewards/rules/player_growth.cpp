/*
 * Turns the stored job data into a stream of growth values. Each emission of the stored jobs only
 * serves as a signal: the current job is read afresh, and a result equal to the last one is
 * dropped.
 */
#include "features/common/rewards/rules/player_growth.h"

#include "app/stored_data/stored_context.h"
#include "features/character/jobs/rules/player_job.h"
#include "proto/stored_data.pb.h"

namespace common {

float Growth::Progress() const {
  if (isMaxLevel) return 1;
  if (nextLevelRequiredExp == 0) return 0;
  // Whole-number division cuts instead of rounding: 1999 of 3000 gives 6663, so 0.6663.
  const uint64_t tenThousandths = currentLevelExp * 10000 / nextLevelRequiredExp;
  return static_cast<float>(tenThousandths) * 0.0001f;
}

rx::Observable<Growth> PlayerGrowth::ObserveGrowth() {
  return app::StoredContext::Instance()
      .ObserveStoredData<proto::StoredJob>()
      .Select([](const auto&) {
        const auto job = character::PlayerJob::CurrentJob();
        return Growth{job.Level(), static_cast<uint64_t>(job.CurrentLevelExp()), job.NextLevelRequiredExp(),
                      job.IsMaxLevel()};
      })
      .DistinctUntilChanged();
}

}  // namespace common
