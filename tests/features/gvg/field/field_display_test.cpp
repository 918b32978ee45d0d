#include "features/gvg/field/rules/facility_timers.h"
#include "features/gvg/field/rules/field_effects.h"
#include "features/gvg/field/rules/sector.h"
#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

using testing::UnorderedElementsAre;

TEST(Sector, LabelsCountFromOwnEnd) {
  const struct {
    Pos pos;
    eTeam team;
    const char* label;
  } cases[] = {
      {{0, 0}, eTeam::Red, "A 9"},        {{2999, 2999}, eTeam::Red, "I 1"}, {{0, 0}, eTeam::Blue, "I 1"},
      {{2999, 2999}, eTeam::Blue, "A 9"}, {{334, 0}, eTeam::Red, "B 9"},     {{333, 334}, eTeam::Red, "A 8"},
      {{3000, 3000}, eTeam::Red, "I 1"},
  };
  for (const auto& c : cases) EXPECT_EQ(SectorLabel(c.pos, c.team), c.label) << c.pos.ToString();
}

TEST(FieldEffects, ScaleWithBuilding) {
  const struct {
    const char* name;
    int trigger;
    eMapObjType type;
    float scale, height;
  } cases[] = {
      {kGvGEffect01Id, 3, eMapObjType::Castle, 3, 0},      {kGvGEffect01Id, 13, eMapObjType::BrokeStone, 2.8f, 0},
      {kGvGEffect01Id, 6, eMapObjType::Shrine, 1, 0},      {kGvGEffect01Id, 5, eMapObjType::Fortress, 1, 0},
      {kGvGEffect02Id, 3, eMapObjType::WatchTower, 4, 25}, {kGvGEffect02Id, 3, eMapObjType::Artillery, 3, 12.5f},
      {kGvGEffect02Id, 1, eMapObjType::WatchTower, 1, 0},
  };
  for (const auto& c : cases) {
    const auto [scale, height] = GvGEffectSettings::GetSetting(c.name, c.trigger, c.type);
    EXPECT_EQ(scale, c.scale) << c.name << " " << c.trigger;
    EXPECT_EQ(height, c.height) << c.name << " " << c.trigger;
  }
}

struct FieldDisplayTest : WarTest {
  std::vector<int> Triggers(eTeam side = eTeam::Red) {
    std::vector<int> triggers;
    for (const auto& effect : LastingEffects(war, side)) triggers.push_back(effect.key.trigger);
    return triggers;
  }
};

TEST_F(FieldDisplayTest, EffectsLastAsLongAsTheirCause) {
  Player &own = Add(eTeam::Red), &enemy = Add(eTeam::Blue);
  Place(own, GetPosFromCellId(kOpenGround));
  Place(enemy, own.nowPos + Pos{20, 0});
  EXPECT_THAT(Triggers(), testing::IsEmpty());

  war.AddPlayerBattle(1, room, own.playerNo, own.nowPos, enemy.playerNo, enemy.nowPos);
  EXPECT_THAT(Triggers(), UnorderedElementsAre(11, 12, 12));
  war.BattleEnd(1);
  own.ExitBattle();
  enemy.ExitBattle();
  enemy.stunPenaltySec = 5;
  EXPECT_THAT(Triggers(), UnorderedElementsAre(10));
  Place(enemy, own.nowPos + Pos{1000, 0});
  EXPECT_THAT(Triggers(), testing::IsEmpty()) << "nobody sees the enemy";
}

TEST_F(FieldDisplayTest, DamagedBuildingsSmokeAndBurn) {
  Facility& castle = Construct(eMapObjType::Castle, eTeam::Red, kOpenGround);
  castle.maxHp = 100;
  const std::pair<int, std::vector<int>> cases[] = {{50, {}}, {49, {7}}, {20, {7}}, {19, {7, 8}}};
  for (const auto& [hp, triggers] : cases) {
    castle.hp = hp;
    EXPECT_EQ(Triggers(), triggers) << hp;
    EXPECT_THAT(Triggers(eTeam::Blue), testing::IsEmpty());
  }
}

TEST_F(FieldDisplayTest, ArtilleryShowsCooldown) {
  Facility& artillery = Construct(eMapObjType::Artillery, eTeam::Red, kOpenGround);
  const std::tuple<int, int, int> cases[] = {{0, 11, 17}, {499, 1, 17}, {500, 0, 18}, {900, 0, 18}};  // 10 seconds
  for (const auto& [counter, seconds, trigger] : cases) {
    artillery.autoShootingCounter = counter;
    EXPECT_EQ(ArtilleryCooldown(war, artillery), seconds) << counter;
    EXPECT_EQ(Triggers(), std::vector{trigger}) << counter;
  }
}

TEST_F(FieldDisplayTest, HeldShrineIsInvincibleThenBecomesNeutral) {
  Facility& shrine = Find(eMapObjType::Shrine);
  EXPECT_FALSE(RunningTime(war, shrine));
  war.AddFacilityBattle(1, room, shrine.facilityId, Add(eTeam::Red).playerNo);
  war.BeatFacility(shrine.facilityId, eTeam::Red);
  Pass(7.5);  // of 15 seconds
  EXPECT_TRUE(RunningTime(war, shrine)->isInvincible);
  EXPECT_NEAR(RunningTime(war, shrine)->passed, 0.5f, 0.01f);
  Pass(7.5 + 9);  // of 45 seconds
  EXPECT_FALSE(RunningTime(war, shrine)->isInvincible);
  EXPECT_NEAR(RunningTime(war, shrine)->passed, 0.2f, 0.01f);
}

}  // namespace
}  // namespace gvg
