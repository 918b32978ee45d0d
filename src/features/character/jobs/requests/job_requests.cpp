#include "features/character/jobs/requests/job_requests.h"

#include "net/api/job_api.h"
#include "proto/nocontent.pb.h"

namespace character {

engine::Task<bool> LearnJob(PlayerJob job) {
  if (!job.CanLearn()) co_return false;
  co_await net::JobApi::AddJob(job.JobId());
  co_return true;
}

engine::Task<bool> ChangeJob(PlayerJob job) {
  if (!job.HasLearned()) co_return false;
  co_await net::JobApi::ChangeJob(job.JobId());
  co_return true;
}

engine::Task<> ResetSkill(PlayerJob job) { co_await net::JobApi::ResetSkill(job.JobId()); }

}  // namespace character
