#include "features/character/stats/rules/job_parameter.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/values/rounding.h"
#include "features/character/stats/rules/calculator.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "proto/battle_result.pb.h"

namespace character {
namespace {

using JobBand = pmaster::JobParameter;
using proto::BaseParameter;

struct JobStatFields {
  Parameter kind;
  uint32_t (JobBand::*min)() const;
  uint32_t (JobBand::*max)() const;
  void (BaseParameter::*write)(uint32_t);
};
constexpr JobStatFields kJobStatFields[] = {
    {Parameter::Hp, &JobBand::hp_min, &JobBand::hp_max, &BaseParameter::set_hp},
    {Parameter::Mp, &JobBand::mp_min, &JobBand::mp_max, &BaseParameter::set_mp},
    {Parameter::PhyAtk, &JobBand::phy_atk_min, &JobBand::phy_atk_max, &BaseParameter::set_phy_atk},
    {Parameter::MagAtk, &JobBand::mag_atk_min, &JobBand::mag_atk_max, &BaseParameter::set_mag_atk},
    {Parameter::Heal, &JobBand::heal_min, &JobBand::heal_max, &BaseParameter::set_heal},
    {Parameter::PhyDef, &JobBand::phy_def_min, &JobBand::phy_def_max, &BaseParameter::set_phy_def},
    {Parameter::MagDef, &JobBand::mag_def_min, &JobBand::mag_def_max, &BaseParameter::set_mag_def},
    {Parameter::Accuracy, &JobBand::accuracy_min, &JobBand::accuracy_max, &BaseParameter::set_accuracy},
    {Parameter::Dodge, &JobBand::dodge_min, &JobBand::dodge_max, &BaseParameter::set_dodge},
    {Parameter::Critical, &JobBand::critical_min, &JobBand::critical_max, &BaseParameter::set_critical},
    {Parameter::Agility, &JobBand::agility_min, &JobBand::agility_max, &BaseParameter::set_agility},
};

}  // namespace

const JobBand* JobParameter::FindBand(uint32_t jobId, uint32_t level) {
  return master::First(master::MasterCache::GetJobParameters(jobId),
                       [=](const JobBand& band) { return band.min_lv() <= level && level <= band.max_lv(); });
}

ParameterSet JobParameter::CalcBaseParameter(const JobBand& band, uint32_t level) {
  ParameterSet result;
  for (const auto& stat : kJobStatFields)
    result[stat.kind] =
        GrowthCurve((band.*stat.min)(), (band.*stat.max)(), band.min_lv(), band.max_lv()).ValueAt(level);
  return result;
}

ParameterSet JobParameter::CalcBaseParameter(uint32_t jobId, uint32_t level) {
  const auto* band = FindBand(jobId, level);
  if (!band) throw engine::ArgumentNull("master");
  return CalcBaseParameter(*band, level);
}

ParameterSet JobParameter::FindBaseParameter(uint32_t jobId, uint32_t level) {
  if (const auto* band = FindBand(jobId, level)) return CalcBaseParameter(*band, level);
  engine::LogError(engine::Format("Master job_parameter(job_id={0}) has no row for level {1}.", jobId, level));
  return {};
}

BaseParameter JobParameter::CalcProtoBaseParameter(uint32_t jobId, uint32_t level) {
  const auto values = FindBaseParameter(jobId, level);
  BaseParameter record;
  for (const auto& stat : kJobStatFields) (record.*stat.write)(engine::TruncateTo<uint32_t>(values.Get(stat.kind)));
  return record;
}

proto::BattleClearParam JobParameter::CalcBattleClearParam(const app::StoredContext& stored, uint32_t jobId) {
  const auto job = app::FindRecord(stored.Get<proto::StoredJob>(), jobId);
  if (!job) throw engine::ArgumentError("The player doesn't have this job.", "jobId");

  proto::BattleClearParam summary;
  summary.set_job_level(job->level());
  summary.set_job_total_exp(job->exp());
  *summary.mutable_job_parameter() = CalcProtoBaseParameter(jobId, job->level());
  for (const auto* row : master::SortedBy<&pmaster::JobLvGroup::lv>(master::JobLvGroupMaster::FindAllByJobId(jobId))) {
    if (row->lv() > job->level()) break;
    summary.set_job_point(summary.job_point() + row->jp());
    summary.set_job_level_exp(job->exp() - std::min(job->exp(), summary.job_total_exp_max()));
    summary.set_job_level_exp_max(row->required_exp());
    summary.set_job_total_exp_max(summary.job_total_exp_max() + row->required_exp());
  }
  return summary;
}

proto::BattleClearParam JobParameter::CalcBattleClearParam(const app::StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  return CalcBattleClearParam(stored, player ? player->job_id() : 0);
}

}  // namespace character
