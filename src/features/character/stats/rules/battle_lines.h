// The stats that a deck fights with. Screens show those of ParameterFactory, without what only a battle adds.

#pragma once

#include <functional>
#include <vector>

#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/passive_skills/passive_skill_table.h"

namespace app {
class StoredContext;
}
namespace proto {
class GuildFacilityList;
}

namespace character {

// `moreSkills` are those that a line has besides, such as an area's boosts.
std::vector<ParameterEntity> CreateBattleLines(const app::StoredContext& stored,
                                               const proto::GuildFacilityList& guildFacilities,
                                               const std::function<PassiveSkillTable(size_t line)>& moreSkills);

}  // namespace character
