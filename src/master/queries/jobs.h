// Queries on jobs, their levels and their skills.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class ActiveSkill;
class Job;
class JobLvGroup;
class JobSkillLv;
class JobSkillLvGroup;
class MaxJobLv;
class PassiveSkill;
class SkillModule;
}  // namespace pmaster

namespace master {

struct JobMaster {
  static Rows<pmaster::Job> All();
  static uint32_t MaxLevel(const pmaster::Job& job);
};

struct JobLvGroupMaster {
  static Rows<pmaster::JobLvGroup> FindAllById(uint32_t id);
  static Rows<pmaster::JobLvGroup> FindAllByJobId(uint32_t id);
};

// The effects of one level of a job skill.
struct JobSkillMaster {
  static RowPtr<pmaster::JobSkillLvGroup> LvGroup(const pmaster::JobSkillLv& skill);
  static RowPtr<pmaster::ActiveSkill> ActiveSkill(const pmaster::JobSkillLv& skill);
  static Rows<pmaster::SkillModule> SkillModule(const pmaster::JobSkillLv& skill);
  static RowPtr<pmaster::PassiveSkill> PassiveSkill(const pmaster::JobSkillLv& skill);
};

struct MaxJobLvMaster {
  static Rows<pmaster::MaxJobLv> All();
};

// Tells whether a player whose highest job level is `maxJobLevel` counts as a beginner.
bool IsBeginner(uint32_t maxJobLevel);

}  // namespace master
