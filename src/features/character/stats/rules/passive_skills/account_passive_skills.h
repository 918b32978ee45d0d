// The passive skills that the account grants every character. A record without its master row grants nothing.

#pragma once

#include <optional>

#include "features/character/stats/rules/passive_skills/passive_skill_table.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class AchievementRank;
class AnimaPageLevel;
class ArenaRank;
class Title;
}  // namespace pmaster
namespace proto {
class GuildFacilityList;
}

namespace character {

struct AchievementPassiveSkill {
  // None when the player's rank has no row.
  static std::optional<PassiveSkillTable> CreateTable(const app::StoredContext& stored);
  static PassiveSkillTable CreateTable(const pmaster::AchievementRank& rank);
};

struct AchievementEquipmentPassiveSkill {
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
};

struct TitlePassiveSkill {
  // Every owned title counts, not only the displayed one.
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
  static PassiveSkillTable CreateTable(const pmaster::Title& title);
};

struct AnimaPassiveSkill {
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
  static PassiveSkillTable CreateTable(const pmaster::AnimaPageLevel& level);
};

struct ElixirPassiveSkill {
  // A skill stacks once for each level, those of finished ranks included.
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
};

struct ArenaPassiveSkill {
  // None without an arena record or without ranks.
  static std::optional<PassiveSkillTable> CreateTable(const app::StoredContext& stored);
  static PassiveSkillTable CreateTable(const pmaster::ArenaRank& rank);
};

// The visitor rewards of the player's room that have been received.
struct RorizPassiveSkill {
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
};

struct GuildFacilityPassiveSkill {
  static PassiveSkillTable CreateTable(const proto::GuildFacilityList& list);
};

struct JobSkillPassiveSkill {
  // The learned skills of all jobs; JobFilter picks those that apply.
  static PassiveSkillTable CreateTable(const app::StoredContext& stored);
};

// All of the above together. `guildFacilities` may be null.
PassiveSkillTable CreateAccountPassiveSkillTable(const app::StoredContext& stored,
                                                 const proto::GuildFacilityList* guildFacilities);

}  // namespace character
