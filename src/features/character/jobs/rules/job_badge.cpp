#include "features/character/jobs/rules/job_badge.h"

#include "app/stored_data/stored_context.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "pmaster/job.pb.h"
#include "proto/stored_data.pb.h"

namespace character {

JobSimpleBadgeRepository::JobSimpleBadgeRepository(const app::StoredContext& stored) : boards(stored) {
  // The progress in the story may lift the lock.
  const auto changes = boards.ObserveChanged()
                           .AsUnit()
                           .Merge(stored.ObserveChangedStoredDataDelta<proto::StoredJob>().AsUnit())
                           .Merge(stored.ObserveChangedStoredDataDelta<proto::StoredContents>().AsUnit());
  subscriptions << changes.Subscribe([this](auto) { badge = CanKeepCandidate() || TrySetCandidate(); });
  badge = TrySetCandidate();
}

bool JobSimpleBadgeRepository::CanKeepCandidate() const {
  return candidate && JobSkillUtil::CanLearnNow(*candidate, PlayerJob::FromJob(candidate->Master().job_id()));
}

bool JobSimpleBadgeRepository::TrySetCandidate() {
  candidate = nullptr;
  if (common::ContentLock::IsLock(common::ContentType::Class)) return false;
  for (const PlayerJob& job : PlayerJob::GetAllJobs()) {
    if (!job.HasLearned()) continue;
    candidate = boards.Find(job.JobId()).FindLearnableSkill();
    if (candidate) return true;
  }
  return false;
}

}  // namespace character
