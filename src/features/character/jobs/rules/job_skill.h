// One node of a job's skill board. It is learned with job points, then enhanced level by level.

#pragma once

#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

#include "assets/loaders/asset_path.h"

namespace pmaster {
class JobSkill;
class JobSkillLv;
}  // namespace pmaster
namespace puser {
class JobSkill;
}  // namespace puser

namespace character {

class PlayerJob;

// The marker on a passive node that works only for some jobs.
struct RestrictJobIcon {
  // `flag` is a passive skill's job mask. The board's own job is preferred to the first other one.
  static RestrictJobIcon Create(uint32_t flag, uint32_t learnJob);

  bool IsNone() const { return job == 0; }
  bool operator==(const RestrictJobIcon&) const = default;

  uint32_t job = 0;
  bool isPlus = false;  // further jobs may use it too
};

// The icon of what a node's level grants.
assets::AssetPath JobSkillIcon(const pmaster::JobSkillLv& level);

class JobSkill {
 public:
  JobSkill(const pmaster::JobSkill& master, const pmaster::JobSkillLv& firstLevel)
      : master(&master), defaultSkillLv(&firstLevel) {}

  const pmaster::JobSkill& Master() const { return *master; }
  uint32_t Id() const;
  const std::string& Name() const;
  assets::AssetPath AssetPath() const { return JobSkillIcon(*defaultSkillLv); }
  RestrictJobIcon JobIcon() const;
  uint32_t Rank() const;  // 0: none is shown
  uint32_t IconType() const;
  glm::vec2 TreePos() const;
  uint32_t LearnPoint() const;
  uint32_t MaxLevel() const;
  bool IsActive() const;  // whether it grants an active skill

  const std::vector<const JobSkill*>& Prev() const { return prev; }  // its prerequisites
  const std::vector<const JobSkill*>& Next() const { return next; }

  bool HasLearned() const;
  uint32_t Level() const;  // 1 before it is learned
  bool IsMaxLevel() const { return Level() == MaxLevel(); }

  void AddPrerequisite(JobSkill& prerequisite);
  void Update(std::shared_ptr<const puser::JobSkill> record) { data = std::move(record); }  // null: untouched

 private:
  const pmaster::JobSkill* master;
  const pmaster::JobSkillLv* defaultSkillLv;
  std::shared_ptr<const puser::JobSkill> data;
  std::vector<const JobSkill*> prev, next;
};

struct JobSkillUtil {
  // `data` is null for a node that the player never touched.
  static bool HasLearned(const puser::JobSkill* data);
  static uint32_t Level(const puser::JobSkill* data);

  // Checks only the prerequisites: one must be learned, or for the first node the job itself.
  static bool CanLearn(const JobSkill& skill, const PlayerJob& job);
  // Whether the skill isn't learned, meets its prerequisites and is affordable.
  static bool CanLearnNow(const JobSkill& skill, const PlayerJob& job);
  static bool CanEnhance(const JobSkill& skill) { return skill.HasLearned() && !skill.IsMaxLevel(); }

  // ---- how the player left the board
  static float GetLocalSaveBoardScale();  // 0 when none is saved
  static void SetLocalSaveBoardScale(float scale);
  static uint32_t GetLocalSaveBoardSelectSkill(uint32_t jobId, uint32_t otherwise);
  static void SetLocalSaveBoardSelectSkill(uint32_t jobId, uint32_t skillId);
  static void DelLocalSaveBoardSelectSkill(uint32_t jobId);
};

}  // namespace character
