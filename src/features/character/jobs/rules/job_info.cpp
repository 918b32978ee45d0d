#include "features/character/jobs/rules/job_info.h"

#include "master/look_up.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"

namespace character {
namespace {

bool IsOpen(const pmaster::Job& job) { return app::AppDateTime::IsAfterEq(app::AppDateTime::Now(), job.open_date()); }

}  // namespace

master::List<pmaster::Job> JobInfo::Jobs() { return master::Where(master::JobMaster::All(), IsOpen); }

engine::Checked<const pmaster::Job> JobInfo::Get(uint32_t jobId) {
  const auto job = master::Find<pmaster::Job>(jobId);
  return job && IsOpen(*job) ? &*job : nullptr;
}

}  // namespace character
