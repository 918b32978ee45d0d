/*
 * Works through the stats of single pieces of equipment and the bonuses that depend on several
 * pieces together. Base values grow with level, enhancement and awakening, then options, runes and
 * liberation add passive skills, and power weighs the result. Master rows shared by these tests
 * come from the base fixture, with extra rows loaded where a case needs them. In that data skill 1
 * adds 100 HP and skill 2 raises HP by 50%, which explains most of the expected numbers.
 */
#include "engine/log.h"
#include "features/character/stats/rules/parameter_cache.h"
#include "features/character/stats/stats_test.h"
#include "pmaster/passive_skill.pb.h"

namespace character {
namespace {

class EquipmentStats : public StatsTest {
 protected:
  // Valid until the next call.
  EquipmentSpan Pieces(const std::string& field, const std::vector<uint32_t>& values) {
    records.clear();
    pointers.clear();
    for (const uint32_t value : values)
      records.push_back(Record<puser::Equipment>(engine::Format("{0}: {1}", field, value)));
    // Pointers are taken only once all records are in place, because a growing vector moves its
    // elements and would leave earlier pointers dangling.
    for (const auto& record : records) pointers.push_back(&record);
    return pointers;
  }

 private:
  std::vector<puser::Equipment> records;
  std::vector<const puser::Equipment*> pointers;
};

TEST_F(EquipmentStats, GrowWithLevelEnhancementAndAwakening) {
  // Attack rises by 10 a level up to level 30 and by 20 beyond it; level 0 lies one step below the
  // start. Enhancement 1 adds 50 and awakening 1 adds 7. Enhancement 2 and awakening 2 have no
  // effect here.
  const std::pair<std::string, double> cases[] = {{"level: 0", 90},
                                                  {"level: 1", 100},
                                                  {"level: 30", 390},
                                                  {"level: 31", 410},
                                                  {"level: 1 enhancement: 1", 150},
                                                  {"level: 1 enhancement: 1 awakening: 1", 157},
                                                  {"level: 1 enhancement: 2 awakening: 2", 100}};
  for (const auto& [fields, attack] : cases) {
    const auto stats =
        ParameterFactory::CreateBaseParameterByEquipment(Record<puser::Equipment>("equipment_id: 10 " + fields));
    EXPECT_EQ(stats.Get(Parameter::PhyAtk), attack) << fields;
  }
}

TEST_F(EquipmentStats, SubEquipmentGivesAShareOfBaseKindsAndLiberation) {
  Load(R"(equipment_liberation { equipment_id: 10 rarity: 7 seq_id: 1 passive_skill_id_1: 1 passive_skill_id_2: 2 }
          equipment_liberation { equipment_id: 10 rarity: 7 seq_id: 2 passive_skill_id_1: 1 }
          equipment_liberation { equipment_id: 10 rarity: 6 seq_id: 1 passive_skill_id_1: 1 })");
  // The record's key is the id of the piece, and only sequence 1 is marked. The row for sequence 2
  // and the one for another rarity therefore give nothing; either would push HP above 100.
  Put("equipment_liberation", 5, "lr_seq_id1: true");
  const auto piece = Record<puser::Equipment>("id: 5 equipment_id: 10 level: 1 awakening: 1");

  const auto main = EquipmentParameter::CalcMainParameter(std::array{&piece}, stored);
  // Skill 2 is a rate and leaves this flat figure alone.
  EXPECT_EQ(main.Get(Parameter::Hp), 100);
  EXPECT_EQ(main.Get(Parameter::FireAtk), 0.25);
  EXPECT_EQ(main.Get(Parameter::DevilAtk), 0.5);
  const auto sub = EquipmentParameter::CalcSubParameter(std::array{&piece}, stored);
  // Sub equipment passes on half: 50 of the 100 HP from liberation and 53.5 of the attack of 100 +
  // 7. The fire and devil values are no base kinds and are missing from the 11 entries.
  EXPECT_EQ(sub.Get(Parameter::Hp), 50);
  EXPECT_EQ(sub.Get(Parameter::PhyAtk), 53.5);
  EXPECT_EQ(sub.size(), 11);

  // It counts for the player who has liberated the piece.
  const app::StoredContext another;
  EXPECT_EQ(ParameterFactory::CreateByEquipment(piece, stored).Parameter().Get(Parameter::Hp), 100);
  EXPECT_EQ(ParameterFactory::CreateByEquipment(piece, another).Parameter().Get(Parameter::Hp), 0);
}

TEST_F(EquipmentStats, EnhancementRankIsTheLowestOfTheBestPieces) {
  // Only the best two pieces matter, and the lower one sets the rank: 11, 15 and 12 give 12. With
  // 15 and 9 the lower piece is under the minimum of 10, which leaves rank 0.
  const std::pair<std::vector<uint32_t>, uint32_t> cases[] = {
      {{}, 0}, {{15, 9}, 0}, {{10, 15}, 10}, {{11, 15, 12}, 12}};
  for (const auto& [ranks, expected] : cases)
    EXPECT_EQ(EquipmentParameter::CalcEnhancementBonusEffectRank(Pieces("enhancement", ranks)), expected);
  EXPECT_EQ(EquipmentParameter::GetEnhancementBonusEffectRate(9), 0) << "below the minimum, though it has a row";
  EXPECT_EQ(EquipmentParameter::GetEnhancementBonusEffectRate(10), 0.25);
}

TEST_F(EquipmentStats, RaceBonusFollowsTheMostCommonRace) {
  Load(
      "special_effect_race_bonus { special_effect_race: 5 equipment_count: 1 } special_effect_race_bonus { "
      "special_effect_race: 6 equipment_count: 2 }");
  // Two pieces of equipment 10 match the row for race 3, but three match none, so the count has to
  // be exact. When no row fits, an empty one comes back and its race reads 0.
  const std::pair<std::vector<uint32_t>, uint32_t> cases[] = {
      {{10, 20, 10}, 3}, {{20, 10}, 5}, {{30, 30}, 0}, {{10, 10, 10}, 0}, {{}, 0}};
  for (const auto& [ids, race] : cases)
    EXPECT_EQ(EquipmentParameter::GetSpecialEffectRaceBonus(Pieces("equipment_id", ids)).special_effect_race(), race);
}

TEST_F(EquipmentStats, OnePieceCountsItsOptionsAndRunes) {
  Load("rune_passive_skill { rune_id: 8 min_lv: 2 passive_skill_id_1: 1 }");
  Put("rune", 3, "id: 3 rune_id: 8 level: 2");
  Own(1, 20, "param_option1: 12 param_option2: 77 param_option3: 11 rune1: 404 rune_ex: 3");
  // HP 200 gains 50% from option 12, then 100 each from option 11 and the rune, and power counts
  // HP 1.5 times. Option 77 and rune 404 do not exist and are passed over. The rune is at level 2,
  // just enough for its row.
  EXPECT_EQ(ParameterFactory::CreateByEquipment(1).Power(), (200 * 1.5 + 100 + 100) * 1.5);

  const auto options = GetOptionSkills(*stored.Get<proto::StoredEquipment>().at(1));
  ASSERT_EQ(options.size(), 2);
  // Skills keep the order of the option slots, so option 12 comes first with skill 2; the unknown
  // option leaves no gap.
  EXPECT_EQ(options[0]->id(), 2);
}

TEST_F(EquipmentStats, LevelPreviewKeepsTheAwakening) {
  const auto piece = Record<puser::Equipment>("equipment_id: 10 level: 1 awakening: 1");
  // Level 2 gives 100 + 10, and the awakening's 7 stays. Replacing the enhancement, by contrast,
  // resets the awakening.
  EXPECT_EQ(ParameterFactory::CreateByEquipment(piece, 2).Parameter().Get(Parameter::PhyAtk), 117);
  EXPECT_EQ(EquipmentParameter::ReplaceEquipmentEnhancement(piece, 0).awakening(), 0);
}

TEST_F(EquipmentStats, StylishPowerEndsAtItsJobLevelAndFollowsNewMasterData) {
  const auto piece = Record<puser::Equipment>("equipment_id: 30 level: 1");
  Load("equipment_special_effect_enhance_group { equipment_id: 30 lv: 1 passive_skill_id_1: 1 limit_job_lv: 50 }");
  // The skill's 100 HP weighs 150. The limit is inclusive: job level 50 still counts, 51 does not.
  EXPECT_EQ(ParameterMasterCache::Instance().GetEquipmentPower(piece, 50), 150);
  EXPECT_EQ(ParameterMasterCache::Instance().GetEquipmentPower(piece, 51), 0);
  Load("equipment_special_effect_enhance_group { equipment_id: 30 lv: 1 passive_skill_id_1: 1 }");
  // The same piece and job level gave 0 a moment ago, so loading master data must discard cached
  // powers.
  EXPECT_EQ(ParameterMasterCache::Instance().GetEquipmentPower(piece, 51), 150);
}

}  // namespace
}  // namespace character
