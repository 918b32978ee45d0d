// Learning and changing jobs, and their skill boards.

#include "master/queries/jobs.h"

#include "engine/random/random.h"
#include "features/character/jobs/rules/job_info.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/jobs/rules/skill_enhancement.h"
#include "master/master_cache.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "proto/enum_item.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/routes.h"

namespace world {
namespace {

puser::Job& NamedJob(Request& request) { return Owned(*request.Data().mutable_job(), request.Number("job_id")); }

puser::JobSkill* FindLearnedSkill(Request& request, uint32_t skillId) {
  for (auto& [id, skill] : *request.Data().mutable_job_skill()->mutable_list()) {
    if (skill.skill_id() == skillId && character::JobSkillUtil::HasLearned(&skill)) return &skill;
  }
  return nullptr;
}

// A new job starts with the front and rear of the current deck's first line that has a front: a deck without one can't
// fight.
void AddFirstDeck(Request& request, uint32_t jobId) {
  const puser::Job& current = Owned(*request.Data().mutable_job(), request.Player().job_id());
  auto& decks = *request.Data().mutable_job_deck()->mutable_list();
  puser::JobDeck first;
  for (const auto& [id, deck] : decks) {
    if (deck.job_id() != current.job_id() || deck.idx() != current.job_deck_idx()) continue;
    const std::pair<uint64_t, uint64_t> lines[] = {{deck.line1_main_front(), deck.line1_main_rear()},
                                                   {deck.line2_main_front(), deck.line2_main_rear()},
                                                   {deck.line3_main_front(), deck.line3_main_rear()}};
    const auto* const line = std::ranges::find_if(lines, [](const auto& each) { return each.first != 0; });
    if (line == std::end(lines)) continue;
    first.set_line1_main_front(line->first);
    first.set_line1_main_rear(line->second);
    first.set_hp_use_at(deck.hp_use_at());
    first.set_hp_use_order(deck.hp_use_order());
  }
  first.set_id(request.NewId());
  first.set_job_id(jobId);
  first.set_idx(1);
  decks[first.id()] = first;
}

void AddJob(Request& request) {
  const character::PlayerJob job(Existing(character::JobInfo::Get(request.Number("job_id"))));
  auto& jobs = *request.Data().mutable_job();
  Require(!jobs.list().contains(job.JobId()), "the job is learned already");
  for (const auto& [jobId, level] : job.UnlockCriterias())
    Require(Owned(jobs, jobId).level() >= level, "the job is locked");
  puser::Job& added = (*jobs.mutable_list())[job.JobId()];
  added.set_job_id(job.JobId());
  added.set_level(1);
  added.set_job_deck_idx(1);
  AddFirstDeck(request, job.JobId());
}

void ChangeJob(Request& request) { request.Player().set_job_id(NamedJob(request).job_id()); }

int64_t RemainingJobPoints(Request& request, const puser::Job& job, const character::JobSkills& board) {
  int64_t points = character::PlayerJob::FromJob(job.job_id()).JobPointsAt(job.level());
  for (const auto* skill : board.Values()) {
    if (FindLearnedSkill(request, skill->Id())) points -= skill->LearnPoint();
  }
  return points;
}

void LearnJobSkill(Request& request) {
  const puser::Job& job = NamedJob(request);
  const character::JobSkills board(job.job_id());
  const auto& skill = Existing(board.TryGetValue(request.Number("job_skill_id")));
  const auto isLearned = [&](const character::JobSkill* node) { return FindLearnedSkill(request, node->Id()); };
  Require(!isLearned(&skill), "the skill is learned already");
  Require(skill.Prev().empty() || std::ranges::any_of(skill.Prev(), isLearned), "no prerequisite is learned");
  Require(RemainingJobPoints(request, job, board) >= skill.LearnPoint(), "not enough job points");

  puser::JobSkill& record = (*request.Data().mutable_job_skill()->mutable_list())[skill.Id()];
  record.set_id(skill.Id());
  record.set_job_id(job.job_id());
  record.set_skill_id(skill.Id());
  record.set_level(std::max(record.level(), 1u));
  record.set_status(1);
  CountCondition(request, proto::ConditionTypeID::JobSkillLearn);
}

void EnhanceJobSkill(Request& request) {
  const puser::Job& job = NamedJob(request);
  puser::JobSkill* const skill = FindLearnedSkill(request, request.Number("job_skill_id"));
  Require(skill && skill->job_id() == job.job_id(), "the skill isn't learned");
  Require(skill->level() < master::MasterCache::GetJobSkillMaxLevel(skill->skill_id()), "the skill is at its maximum");
  const auto& level = Existing(master::MasterCache::GetJobSkillLv(skill->skill_id(), skill->level()));
  const auto& price = Existing(master::JobSkillMaster::LvGroup(level));
  puser::Player& player = request.Player();
  Require(character::CanPayEnhancement(price, player, job.level()), "points, coins or job levels are lacking");

  player.set_red_skill_point(player.red_skill_point() - price.red_skill_point());
  player.set_blue_skill_point(player.blue_skill_point() - price.blue_skill_point());
  Pay(request, app::Currency::Dodo, price.required_dodo());
  if (request.Random().Range(0.f, 1.f) <= price.success_rate()) skill->set_level(skill->level() + 1);
}

// Reset skills keep their levels, which return when they are learned again.
void ResetJobSkills(Request& request) {
  const uint32_t jobId = NamedJob(request).job_id();
  const auto items = master::ItemMaster::FindAllByType(proto::ItemCategory::JobSkillReset);
  Require(!items.empty(), "there is no item that resets skills");
  TakeItem(request, items.front()->id(), 1);
  for (auto& [id, skill] : *request.Data().mutable_job_skill()->mutable_list()) {
    if (skill.job_id() == jobId) skill.set_status(0);
  }
}

const Routes jobRoutes = {
    {"/job/add", AddJob},
    {"/player/change/job", ChangeJob},
    {"/job/skill/learn", LearnJobSkill},
    {"/job/skill/enhance", EnhanceJobSkill},
    {"/job/skill/reset", ResetJobSkills},
};

}  // namespace
}  // namespace world
