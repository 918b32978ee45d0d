#include "features/gvg/field/rules/battle_entry.h"

#include <gmock/gmock.h>

#include <set>

#include "features/battle/flow/stage/support_skill_play_data.h"
#include "features/battle/state/rules/stage/wave_enemy_position.h"
#include "features/gvg/war/war_test.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"

namespace gvg {
namespace {

using realtime::messages::GvgBattleType;
using testing::ElementsAre;

using BattleEntryTest = WarTest;

TEST_F(BattleEntryTest, OpponentsDependOnHolderOfBuilding) {
  Player& attacker = Add(eTeam::Red);
  Facility& mill = Find(eMapObjType::Lumber);
  mill.raidId = 7;
  const auto battle = war.AddFacilityBattle(1, room, mill.facilityId, attacker.playerNo);
  const std::vector<ConstPlayerPtr> fighters{war.GetPlayer(attacker.playerNo)};

  const auto neutral = MakeBattleEntry(war, *battle, fighters).request;
  EXPECT_EQ(neutral.gvgBattleType, GvgBattleType::PvM_Neutral);
  EXPECT_EQ(neutral.rankingEntryName, war.TeamOf(eTeam::Red).guildInfo.name);
  EXPECT_EQ(neutral.raidId, 7u);
  EXPECT_GT(neutral.gvgWaveId, 0u);
  EXPECT_GT(neutral.stageId, 0u);

  mill.occupiedTeam = eTeam::Blue;
  const auto held = MakeBattleEntry(war, *battle, fighters).request;
  EXPECT_EQ(held.gvgBattleType, GvgBattleType::PvM_Defense);
  EXPECT_EQ(held.rankingEntryName, "");
  EXPECT_FALSE(held.teams[0].withinVisibilityBuilding);
  EXPECT_TRUE(held.teams[1].withinVisibilityBuilding);
}

TEST_F(BattleEntryTest, AttackerStrikesFirstUnlessEnemyHasForestall) {
  Player &attacker = Add(eTeam::Blue), &enemy = Add(eTeam::Red);
  const auto battle = war.AddPlayerBattle(1, room, attacker.playerNo, {}, enemy.playerNo, {});
  const auto enter = [&] {
    return MakeBattleEntry(war, *battle, {war.GetPlayer(attacker.playerNo), war.GetPlayer(enemy.playerNo)});
  };
  EXPECT_EQ(enter().request.firstAttackPlayeId, attacker.playerId);
  EXPECT_EQ(enter().option.requiredPlayerCount, 2);
  EXPECT_THAT(*enter().option.requiredPlayerIds, ElementsAre(attacker.playerId, enemy.playerId));
  enemy.skillType = eJobSkillType::FirstAttackCancel;
  EXPECT_EQ(enter().request.firstAttackPlayeId, 0u);
}

TEST_F(BattleEntryTest, DefendersHavePlaceBesideMonstersInEveryBuilding) {
  for (const auto* building : master::MasterRepository::Get<pmaster::GvgBuilding>()) {
    const auto wave = master::Find<pmaster::Wave>(building->defense_wave_id());
    const auto monsters = std::ssize(master::AllWith<&pmaster::WaveMonster::wave_id>(wave->id()));
    const int places = battle::WaveEnemyPositionDataTranslator::Translate(wave->enemy_pattern_num(), 0).EnemyNum();
    EXPECT_GE(places, monsters + kBattleJoinMax) << building->id();
  }
}

TEST_F(BattleEntryTest, CheersAndArtilleryShotsReachBattle) {
  std::set<uint32_t> skills;
  for (const auto* row : master::MasterRepository::Get<pmaster::GvgCheering>()) skills.insert(row->active_skill_id_1());
  for (const auto* row : master::MasterRepository::Get<pmaster::GvgFacilityBonusArtillery>())
    skills.insert(row->active_skill_id());
  for (const uint32_t id : skills) {
    const auto group =
        master::Find<pmaster::ActiveSkillGroup>(master::Find<pmaster::ActiveSkill>(id)->active_skill_group_id());
    const auto state = static_cast<battle::SupportSkillState>(group->state_num());
    EXPECT_GE(battle::SupportSkillPlayData::Settings().GetStateToIndex(state), 0) << id;
  }
}

}  // namespace
}  // namespace gvg
