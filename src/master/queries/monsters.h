// Queries on monsters, allied NPCs and their characters.

#pragma once

#include <string>

#include "master/master_data.h"

namespace pmaster {
class Monster;
class Npc;
class NpcLv;
}  // namespace pmaster

namespace master {

struct NpcLvMaster {
  static RowPtr<pmaster::NpcLv> FindByIdAndLv(uint32_t npcId, uint32_t lv);
};
const std::string& Name(const pmaster::Monster& monster);
const std::string& Name(const pmaster::Npc& npc);
std::vector<uint32_t> SkillIds(const pmaster::Monster& monster);
std::vector<uint32_t> SkillIds(const pmaster::NpcLv& npc);
// Selects one of the model's sets of skill motions.
uint32_t FindVariation(const pmaster::Monster& monster);

}  // namespace master
