// The main menu's badge for jobs: on while some skill could be learned.

#pragma once

#include "engine/rx/property.h"
#include "features/character/jobs/rules/job_skill_repository.h"

namespace character {

class JobSimpleBadgeRepository {
 public:
  explicit JobSimpleBadgeRepository(const app::StoredContext& stored);

  rx::Observable<bool> ObserveChanged() const { return badge; }

 private:
  bool CanKeepCandidate() const;
  bool TrySetCandidate();

  JobSkillRepository boards;
  const JobSkill* candidate = nullptr;  // a skill that can be learned; while it stays so, deltas need no search
  rx::ReactiveProperty<bool> badge;
  rx::CompositeDisposable subscriptions;
};

}  // namespace character
