/*
 * Reads monster and NPC rows: finds the row of one NPC level, resolves names through the text
 * table and gathers the numbered skill columns into one list. Both SkillIds overloads pass their
 * columns through WithoutZeros, so callers get only the columns in use.
 */
#include "master/queries/monsters.h"

#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"

namespace master {

using namespace pmaster;

namespace {

// Keeps the order of the remaining ids but closes the gaps, so a position in the result doesn't
// tell the column number: 50, 0, 70 becomes 50, 70.
std::vector<uint32_t> WithoutZeros(std::vector<uint32_t> ids) {
  std::erase(ids, 0);
  return ids;
}

}  // namespace

RowPtr<NpcLv> NpcLvMaster::FindByIdAndLv(uint32_t npcId, uint32_t lv) {
  return FirstWith<&NpcLv::npc_id, &NpcLv::lv>(npcId, lv);
}

const std::string& Name(const Monster& monster) { return MasterUtil::GetText(monster.text_name()); }
const std::string& Name(const Npc& npc) { return MasterUtil::GetText(npc.text_name()); }

std::vector<uint32_t> SkillIds(const Monster& monster) {
  return WithoutZeros({monster.skill_id_1(),  monster.skill_id_2(),  monster.skill_id_3(),  monster.skill_id_4(),
                       monster.skill_id_5(),  monster.skill_id_6(),  monster.skill_id_7(),  monster.skill_id_8(),
                       monster.skill_id_9(),  monster.skill_id_10(), monster.skill_id_11(), monster.skill_id_12(),
                       monster.skill_id_13(), monster.skill_id_14(), monster.skill_id_15(), monster.skill_id_16(),
                       monster.skill_id_17(), monster.skill_id_18(), monster.skill_id_19(), monster.skill_id_20()});
}
std::vector<uint32_t> SkillIds(const NpcLv& npc) {
  return WithoutZeros({npc.active_skill_id_1(), npc.active_skill_id_2(), npc.active_skill_id_3(),
                       npc.active_skill_id_4(), npc.active_skill_id_5(), npc.active_skill_id_6(),
                       npc.active_skill_id_7(), npc.active_skill_id_8(), npc.active_skill_id_9(),
                       npc.active_skill_id_10(), npc.active_skill_id_11(), npc.active_skill_id_12()});
}

// A model without a row in the variation table gets 1, so callers needn't handle a missing row.
uint32_t FindVariation(const Monster& monster) {
  const auto model = FirstWith<&MonsterModelVariation::model_id>(monster.model_id());
  return model ? model->variation() : 1;
}

}  // namespace master
