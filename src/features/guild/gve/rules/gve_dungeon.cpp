/*
 * Builds the contest's area, its stages and its opening times. A stage looks up its boss in the
 * master data while it is constructed and passes it to the base class; the start cost, the boss's
 * row and the guests are derived on request. MakeGvEArea only orders the stages it is given.
 * GvEBattleTerms creates and updates a schedule of its own, so its caller needs none.
 */
#include "features/guild/gve/rules/gve_dungeon.h"

#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "master/queries/stages.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/stage.pb.h"

namespace guild {

using namespace dungeons;

namespace {

// The first monster with a boss type wins, in the order of the sequences and their waves. The
// result is 0 if the stage has none.
uint32_t BossOf(const pmaster::Stage& stage) {
  for (const auto* sequence : master::StageSequences(stage)) {
    for (const auto* monster : master::WaveMonsterList(*sequence)) {
      if (monster->boss_type() != 0) return monster->monster_id();
    }
  }
  return 0;
}

DungeonStage::Parts WithBoss(DungeonStage::Parts parts, uint32_t monsterId) {
  parts.bossMonsterId = monsterId;
  return parts;
}

// The character's id is the second to fifth digit of the guest's id.
uint32_t CharacterIdOf(uint32_t npcId) {
  std::string digits = std::to_string(npcId);
  // Short ids are padded so that four digits follow the first one: 42 becomes 00042 and gives 42,
  // while 1234567 gives 2345.
  if (digits.size() < 5) digits.insert(0, 5 - digits.size(), '0');
  return static_cast<uint32_t>(std::stoul(digits.substr(1, 4)));
}

}  // namespace

// The boss has to be in the parts before the base class is built, so it is looked up in the
// initializer.
DungeonGvEStage::DungeonGvEStage(const pmaster::Stage& row, Parts parts)
    : DungeonStage(row, WithBoss(std::move(parts), BossOf(row))) {}

const DungeonBattleStartCost& DungeonGvEStage::BattleStartCost() const {
  return *BattleStartCheck()->ChallengeRights()->GetStartCost();
}

master::RowPtr<pmaster::Monster> DungeonGvEStage::Boss() const {
  const auto& monsters = AppearanceMonsters()->Monsters();
  const auto boss = std::ranges::find_if(monsters, [this](auto* each) { return AppearanceMonsters()->IsBoss(*each); });
  return boss == monsters.end() ? nullptr : *boss;
}

std::vector<uint32_t> DungeonGvEStage::CharacterIds() const {
  std::vector<uint32_t> ids;
  for (const uint32_t npcId : {StageMaster().npc_id_1(), StageMaster().npc_id_2(), StageMaster().npc_id_3()}) {
    // A slot with 0 has no guest, so the result holds up to three ids in the order of the slots.
    if (npcId != 0) ids.push_back(CharacterIdOf(npcId));
  }
  return ids;
}

AreaPtr MakeGvEArea(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access) {
  // False sorts before true, so stages with a count left come first, and the id decides within
  // each group. Ids 1, 2 and 3 with counts 0, 2 and 1 end up as 2, 3, 1.
  std::ranges::sort(stages, {}, [](const StagePtr& stage) {
    return std::pair(stage->BattleStartCheck()->ChallengeRights()->CurrentCount() <= 0, stage->Id());
  });
  return std::make_shared<DungeonArea>(row, std::move(stages), access);
}

bool IsMultiArea(const DungeonArea& area) { return std::ranges::any_of(area.Stages(), &DungeonStage::IsMulti); }

DungeonTimer GvEBattleTerms() {
  GvESchedule schedule;
  schedule.Update();
  std::vector<TimeWindow> rounds;
  // Without a contest the count is 0 and the timer gets an empty list. Rounds are numbered from 1,
  // so the loop includes the count itself.
  const int count = schedule.GetMaster() ? int(schedule.GetMaster()->total_round()) : 0;
  for (int round = 1; round <= count; ++round)
    rounds.push_back({schedule.GetDateRoundStart(round), schedule.GetDateRoundEnd(round)});
  return DungeonTimer(std::move(rounds));
}

}  // namespace guild
