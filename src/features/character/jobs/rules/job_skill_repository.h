// The skill boards of the jobs, built on first use and kept in step with the stored data.

#pragma once

#include <map>

#include "engine/collections/ordered_map.h"
#include "engine/rx/subject.h"
#include "features/character/jobs/rules/job_skill.h"

namespace app {
class StoredContext;
}  // namespace app

namespace character {

// One job's board. Nodes without a first level and links to unknown nodes are logged and left out. A job that was
// opened before its nodes has an empty board.
class JobSkills {
 public:
  explicit JobSkills(uint32_t jobId);
  JobSkills(const JobSkills&) = delete;
  JobSkills& operator=(const JobSkills&) = delete;

  const JobSkill& Find(uint32_t id) const;  // throws InvalidOperation for another job's node
  const JobSkill* TryGetValue(uint32_t id) const { return skills.Find(id); }
  std::vector<const JobSkill*> Values() const;
  uint32_t BeginId() const { return beginId; }  // the node without prerequisites; 0 when there is none

  // Whether some node is within reach and affordable: the job's badge.
  bool HasLearnableSkill() const { return FindLearnableSkill() != nullptr; }
  const JobSkill* FindLearnableSkill() const;

  // Takes the player's records from the stored data. True when any differs from before.
  bool Refresh(const app::StoredContext& stored);

 private:
  void Link(JobSkill& skill);

  uint32_t jobId;
  engine::OrderedMap<uint32_t, JobSkill> skills;
  std::map<uint32_t, std::shared_ptr<const puser::JobSkill>> records;  // by node
  uint32_t beginId = 0;
};

class JobSkillRepository {
 public:
  explicit JobSkillRepository(const app::StoredContext& stored);

  const JobSkills& Find(uint32_t jobId);
  // After each delta of job skills: the built boards that it changed, which may be none.
  rx::Observable<std::vector<uint32_t>> ObserveChanged() const { return changed; }

 private:
  const app::StoredContext& stored;
  std::map<uint32_t, JobSkills> boards;
  rx::Subject<std::vector<uint32_t>> changed;
  rx::CompositeDisposable subscriptions;
};

}  // namespace character
