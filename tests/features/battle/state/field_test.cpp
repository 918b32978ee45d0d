/*
 * Checks the data that a battle is built from and the rules of its movement: the field and its
 * waves, enemy placing, contact points, cancelled moves, dialogue texts and decks. Server messages
 * hold ids and current values, and the master data supplied by each test as text holds what these
 * ids mean. The creators join the two, and the tests show which gaps are filled with a fallback
 * and which end in an exception. Random placing is checked through its seed, since clients must
 * agree without exchanging positions.
 */
#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/text/localization.h"
#include "features/battle/sample_field.h"
#include "features/battle/state/rules/movement/ally_contact_position_data.h"
#include "features/battle/state/rules/movement/move_state.h"
#include "features/battle/state/rules/movement/wave_move_setting_data.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "features/battle/state/rules/stage/battle_adv_data.h"
#include "features/battle/state/rules/stage/wave_enemy_position.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "realtime/messages/battle_enter_response.h"
#include "support/expected_error.h"
#include "support/master.h"

namespace battle {
namespace {

TEST(BattleFieldData, ReturnsNullForUnknownIds) {
  SampleField sample;
  EXPECT_EQ(sample.field.FindCharacter(1002, 1), sample.boss->characters[1]);
  // An index beyond the deck gives null, like an unknown deck id, and doesn't throw.
  EXPECT_EQ(sample.field.FindCharacter(1002, 2), nullptr);
  for (const int16_t id : std::vector<int16_t>{0, 3, 2001, 4001, -1001}) EXPECT_EQ(sample.field.FindDeck(id), nullptr);
}

TEST(BattleFieldData, IsBuiltFromTheEnterResponse) {
  // Wave 20 has a row in the stage's sequence and a camera, while wave 30 has neither and shows
  // the fallbacks.
  const support::MasterInTest master(R"(
      stage { id: 5 map_id: 3 }
      stage_sequence { id: 51 stage_id: 5 wave_id: 10 position_no: 1 }
      stage_sequence { id: 52 stage_id: 5 wave_id: 20 position_no: 2 }
      wave { id: 20 sub_id: 1 camera_id: 101 }
      wave { id: 30 sub_id: 2 })");
  realtime::messages::BattleEnterResponse response;
  response.startWave = 1;
  response.waves = {{20, 1}, {30, 2}};
  const auto field = BattleFieldData::Create(response, StageData::Create(5, 0), TeamData::EnemyTeam);

  // Sides are relative to the client's own team: for a member of EnemyTeam the opponent is
  // AllyTeam.
  EXPECT_EQ(field->EnemyTeam().teamNr, TeamData::AllyTeam);
  // Wave 20 is the first in the response but second in the stage's sequence, so a lookup by
  // position would give 51.
  EXPECT_EQ(field->CurrentWave().stageSequenceId, 52u);  // by its wave id
  EXPECT_EQ(field->CurrentWave().cameraType, figures::CameraType::Boss);
  field->AdvanceWave(2);
  // The failed advance must leave the field in wave 2, which the checks after it still read.
  EXPECT_THROW(field->AdvanceWave(3), engine::ArgumentError);
  EXPECT_TRUE(field->IsLastWave());
  EXPECT_EQ(field->CurrentWave().positionNo, 2);  // by its index
  EXPECT_EQ(field->CurrentWave().cameraType, figures::CameraType::Dynamic1);
  EXPECT_THROW(StageData::Create(6, 0), engine::ArgumentError);
}

TEST(WaveEnemyPosition, DependsOnThePatternNumberOrTheSizes) {
  using Translator = WaveEnemyPositionDataTranslator;
  using enum CharacterSize;
  // In these numbers the tens digit is the count of enemies: 23 places two of them and 81 eight.
  EXPECT_THAT(Translator::Translate(23, 0).patternList, testing::ElementsAre(8, 2));
  EXPECT_EQ(Translator::Translate(81, 0).EnemyNum(), 8);
  for (const int undefined : {27, 20, 91, 5}) EXPECT_THROW(Translator::Translate(undefined, 0), engine::Error);

  engine::SeededRandom random(1);
  EXPECT_THAT(Translator::Translate({XL, XL}, random, 0).patternList, testing::ElementsAre(8, 9));
  // Three enemies of size M and six of size S have no places of their own, so the strict
  // translation throws.
  EXPECT_THROW(Translator::Translate({M, M, M}, random, 0), engine::InvalidOperation);
  EXPECT_THROW(Translator::Translate(std::vector(6, S), random, 0), engine::InvalidOperation);

  // The wave can be fought in any case.
  const std::pair<int, std::vector<CharacterSize>> waves[] = {
      {0, {M, M, M}}, {0, std::vector(6, S)}, {99, {S}}, {11, {S, S}}};
  // Fit never refuses these waves. It has to cope with sizes that have no places, with the
  // undefined pattern 99 and with pattern 11, which has one place for two enemies. There must be
  // one point for each enemy.
  for (const auto& [pattern, sizes] : waves)
    EXPECT_EQ(Translator::Fit(pattern, sizes, random, 0).patternList.size(), sizes.size()) << pattern;
}

TEST(WaveEnemyPosition, IsEqualForClientsWithTheSameSeed) {
  const std::vector sizes(4, CharacterSize::S);
  std::set<std::vector<int>> drawn;
  for (int seed = 0; seed < 40; ++seed) {
    // Two generators with equal seeds stand for two clients. Placing must draw from nothing else,
    // or they would show the enemies in different places.
    engine::SeededRandom here(seed), there(seed);
    const auto points = WaveEnemyPositionDataTranslator::Translate(sizes, here, 0).patternList;
    EXPECT_EQ(points, WaveEnemyPositionDataTranslator::Translate(sizes, there, 0).patternList);
    drawn.insert(points);
  }
  // Equal results alone would also pass if the seed were ignored. Over the 40 fixed seeds, four
  // small enemies get exactly three different arrangements.
  EXPECT_EQ(drawn.size(), 3u);
}

TEST(AllyContactPositionData, AttackersGetDifferentPoints) {
  const glm::vec3 near(1, 0, 0), far(5, 0, 0), origin(0);
  // Only the addresses matter, as keys that tell the attackers apart.
  const int attackers[3] = {};
  AllyContactPositionData points;
  points.Initialize({far, near});
  // Both points are 2 units from (3, 0, 0), and near is chosen although far comes first in the
  // list.
  EXPECT_EQ(points.ReservePosition(&attackers[0], near, {3, 0, 0}), near);
  EXPECT_EQ(points.ReservePosition(&attackers[1], near, near), far);
  // With both points taken, the third attacker gets the zero vector instead of sharing one. After
  // the release it can ask again and receives the freed point.
  EXPECT_EQ(points.ReservePosition(&attackers[2], near, near), origin);
  points.ReleasePosition(&attackers[1]);
  EXPECT_EQ(points.ReservePosition(&attackers[2], near, near), far);
}

TEST(MoveState, CancelCallsItsCallbackOnce) {
  // Declared before move, whose callbacks refer to it.
  std::string seen;
  MoveState move;
  move.moveDisposer = rx::Disposable([&] { seen += "stopped "; });
  move.cancelAction = [&] { seen += "landed "; };
  move.Cancel();
  move.Cancel();
  // The callback runs before the movement is disposed of, and the second Cancel finds nothing left
  // to do.
  EXPECT_EQ(seen, "landed stopped ");
}

TEST(WaveMoveSettingData, HasACameraForEachPhase) {
  const auto& settings = WaveMoveSettingData::Get();
  EXPECT_NO_THROW(settings.GetCameraData(AirDashPhase::End));
  EXPECT_NE(settings.GetCameraData(AirDashPhase::Dash).targetOffset.Get(),
            settings.GetCameraData({}).targetOffset.Get());
}

TEST(BattleAdvData, ContainsThePlayersName) {
  const support::MasterInTest master(R"(
      text_lang { id: 1 text: '<nickname>! Run, <nickname>!' }
      popup_scenario { id: 1 popup_scenario_group_id: 4 text_word: 1 voice_id: '0' }
      popup_scenario { id: 2 popup_scenario_group_id: 5 text_word: 1 })");
  // The name itself contains the placeholder. Both places in the text must be replaced in a single
  // pass, because searching the inserted name again would find another placeholder each time.
  const BattleAdvData group(Record<pmaster::PopupScenarioGroup>("id: 4"), "<nickname>2");
  // The scenario of group 5 is left out. The voice id '0' stands for no voice and becomes an empty
  // text.
  ASSERT_EQ(group.battleAdvDialogueDatas.size(), 1u);
  EXPECT_EQ(group.battleAdvDialogueDatas[0].word, "<nickname>2! Run, <nickname>2!");
  EXPECT_EQ(group.battleAdvDialogueDatas[0].voiceId, "");
}

// Prepares a valid deck with an avatar and a monster, together with the master data its ids refer
// to. Tests change single entries of the response before creating the deck, so that a difference
// in the result has one cause.
struct DeckDataCreatorTest : testing::Test {
  DeckDataCreatorTest() {
    response.id = 1;
    response.potions = {{32, 6}};
    response.characters.resize(2);
    auto& avatar = response.characters[0];
    avatar.name = "Mira";
    avatar.jobId = 1;
    // The weapon 10 is in the first place and 11 in the last. Their effect types differ, so the
    // result shows which one is used.
    avatar.avatar.equipmentIds = {10, 0, 0, 0, 11};
    avatar.normalActiveSkillId = 1;
    avatar.activeSkills = {{2, 4, 1, 0, 0}};
    auto& monster = response.characters[1];
    monster.index = 1;
    monster.type = 2;
    monster.dataId = 7;
    monster.form = 2;
    monster.normalActiveSkillId = 1;
  }

  const engine::TextsInTest texts;
  const support::MasterInTest master{R"(
      text_lang { id: 1 text: 'Wolf' } text_lang { id: 2 text: 'Slash' }
      constant { key: 'potion_cool_time' value: '12.5' }
      job { id: 1 text_name: 2 }
      equipment { id: 10 equipment_category: 1 equipment_character_id: 10 weapon_effect_type: 3 bg_rgb: 'ff0000' }
      equipment { id: 11 equipment_category: 1 weapon_effect_type: 4 }
      equipment { id: 20 equipment_category: 2 }
      equipment_character { id: 10 weapon_type: 1 move_type: 1 }
      monster { id: 7 text_name: 1 character_type: 3 model_id: 1300010 size: 4 hp_split: 3 }
      monster_model_variation {}
      active_skill { id: 1 active_skill_group_id: 1 } active_skill { id: 2 active_skill_group_id: 2 }
      active_skill_group { id: 1 text_name: 2 state_num: 13 }
      active_skill_group { id: 2 text_name: 2 skill_type: 1 state_num: 1 resource_id: 1203 }
      active_skill { id: 4 active_skill_group_id: 4 }
      active_skill_group { id: 4 text_name: 2 skill_type: 99 resource_id: 1204 }
      skill_module { id: 1 active_skill_id: 2 effect_target: 1 effect_range: 3 atk_times: 1 }
      skill_module { id: 2 active_skill_id: 2 effect_target: 2 effect_range: 1 atk_times: 1 }
      skill_module { id: 3 active_skill_id: 2 effect_target: 3 effect_range: 2 atk_times: 3 }
      item { id: 31 type: 13 sub_category: 1 rank: 1 text_name: 2 }
      item { id: 32 type: 13 sub_category: 1 rank: 2 text_name: 2 })"};
  realtime::messages::DeckResponse response;
};

TEST_F(DeckDataCreatorTest, CombinesRecordAndMasterData) {
  const auto deck = DeckDataCreator::Create(response, true, false, false);
  const auto& avatar = deck->FindCharacter(0);
  // The effect type comes from equipment 11, while the air dash comes from equipment 10, the only
  // one with a character row.
  EXPECT_EQ(avatar.weapon.useWeaponEffectType, app::Weapon::Spear);  // the stylish weapon's
  EXPECT_TRUE(avatar.weapon.isAirDash);
  // The normal attack is put before the one active skill of the response.
  ASSERT_EQ(avatar.skills.size(), 2u);
  EXPECT_TRUE(avatar.skills[0].normal);
  const auto& skill = avatar.skills[1];
  EXPECT_EQ(skill.iconName, "1203");
  // One entry for each module of skill 2, in the order of their ids, taken from atk_times.
  EXPECT_THAT(skill.hits, testing::ElementsAre(1, 1, 3));
  EXPECT_EQ(skill.effectRangeAlly, EffectRange::Random);
  EXPECT_EQ(skill.effectRangeEnemy, EffectRange::All);

  const auto& monster = deck->FindCharacter(1);
  EXPECT_EQ(monster.characterName, "Wolf");
  EXPECT_EQ(monster.characterSize, CharacterSize::L);
  EXPECT_EQ(monster.weapon.type, app::Weapon::None);
  EXPECT_EQ(monster.form, 2);

  // Potion 31 is missing from the response but exists in the master data, so it is listed with a
  // stock of 0.
  EXPECT_EQ(deck->FindPotion(31)->num, 0);
  EXPECT_EQ(deck->FindPotionCommand(PotionType::Hp)->Current().data.coolTime, 12.5f);
  EXPECT_TRUE(deck->isAI.Value());
}

TEST_F(DeckDataCreatorTest, UnknownSkillLooksLikeTheNormalAttack) {
  // The missing skill is reported and the deck is still created. Both guards must live until the
  // end of the test.
  const support::ExpectedError error("The master data has no active skill 9."),
      newKind("SkillType has no member 99", support::ExpectedError::May);
  // Skill 9 has no row, skill 2 is complete, and skill 4 has a row but a kind that isn't known.
  response.characters[0].activeSkills = {{9, 4, 1, 0, 0}, {2, 4, 2, 0, 0}, {4, 4, 3, 0, 0}};
  const auto deck = DeckDataCreator::Create(response, true, false, false);
  const auto& skills = deck->FindCharacter(0).skills;
  ASSERT_EQ(skills.size(), 4u);
  EXPECT_EQ(skills[1].id, 9);
  // The id and number come from the response and are kept, so the button stays in its place. Only
  // the animation state is borrowed from the normal attack.
  EXPECT_EQ(skills[1].number, 1);
  EXPECT_FALSE(skills[1].normal);
  EXPECT_EQ(skills[1].stateName, skills[0].stateName);
  EXPECT_EQ(skills[2].id, 2);
  // Just the state is replaced here: the icon is still the skill's own, as its row was found.
  EXPECT_EQ(skills[3].iconName, "1204") << "of an unknown kind";
  EXPECT_EQ(skills[3].stateName, skills[0].stateName);
}

TEST_F(DeckDataCreatorTest, ThrowsForInvalidRecords) {
  using Deck = realtime::messages::DeckResponse;
  const support::ExpectedError error("Equipment is not weapon. category:2."),
      newKind("CharacterSource has no member 3", support::ExpectedError::May);
  // Each function spoils a single value of a valid deck. Index 2 is past two characters, equipment
  // 20 is of another category, and monster 8 has no row. Skill 3 has none either, but as a normal
  // attack it has nothing to fall back on and therefore throws, unlike an ordinary skill.
  const std::function<void(Deck&)> faults[] = {
      [](Deck& deck) { deck.characters.clear(); },
      [](Deck& deck) { deck.activeIndex = 2; },
      [](Deck& deck) { deck.characters[0].type = 3; },
      [](Deck& deck) { deck.characters[0].currentHp = -1; },
      [](Deck& deck) { deck.characters[0].avatar.equipmentIds = {20}; },
      [](Deck& deck) { deck.characters[1].dataId = 8; },
      [](Deck& deck) { deck.characters[1].normalActiveSkillId = 3; },
  };
  for (const auto& fault : faults) {
    // A fresh copy for each fault, so that an earlier one can't cause the exception. The
    // difference of addresses prints the index of the fault that failed.
    auto deck = response;
    fault(deck);
    EXPECT_THROW(DeckDataCreator::Create(deck, true, false, false), engine::ArgumentError) << &fault - faults;
  }
}

}  // namespace

}  // namespace battle
