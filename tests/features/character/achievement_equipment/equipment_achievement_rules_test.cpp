#include "engine/text/localization.h"
#include "features/character/achievement_equipment/rules/equipment_achievements.h"
#include "pmaster/achievement.pb.h"
#include "support/player_data.h"

namespace character {
namespace {

using enum ReceiveStatus;
using support::Add;
using support::Merge;
using support::Set;
using testing::ElementsAre;

struct EquipmentAchievementRules : support::PlayerDataTest {
  EquipmentAchievementRules() { app::AppDateTime::SyncServerTime(now); }

  static support::Delta Progress(uint32_t value,
                                 const std::string& of = "type: 1 equipment_part: 1 category: 2 category_value: '1'") {
    return Set("achievement_equipment", engine::Format("add {{ key: 'a' value {{ {0} value: {1} }} }}", of, value));
  }
  static support::Delta Receive(uint32_t id, uint32_t seq) {
    return Set("achievement_equipment_receive",
               engine::Format("add {{ key: '{0}_{1}' value {{ achievement_equipment_id: {0} seq: {1} }} }}", id, seq));
  }
  std::vector<AchievementsOfPosition> Find() const { return FindEquipmentAchievements(stored, now); }

  const engine::DateTime now{2024, 5, 10, 12, 0, 0};
  // Steps at 10, 20 and 30 of one achievement, and what opens tomorrow.
  const std::string ladder = R"(
      achievement_equipment { id: 1 seq: 1 type: 1 type_value: 10 target_equipment_part: 1 category: 2 category_value: '1' stamp_point: 1 }
      achievement_equipment { id: 1 seq: 2 type: 1 type_value: 20 target_equipment_part: 1 category: 2 category_value: '1' stamp_point: 2 }
      achievement_equipment { id: 1 seq: 3 type: 1 type_value: 30 target_equipment_part: 1 category: 2 category_value: '1' stamp_point: 3 }
      achievement_equipment { id: 1 seq: 4 type: 1 type_value: 1 target_equipment_part: 1 category: 2 category_value: '1' open_date: ')" +
                             app::AppDateTime::GetUtcHexText(now.AddHours(24)) + "' } ";
};

TEST_F(EquipmentAchievementRules, ReachedStepsAreReceivedInAnyOrder) {
  Master(ladder);
  const struct {
    const char* what;
    support::Delta delta;
    std::vector<ReceiveStatus> steps;
    ReceiveStatus all;
    float rate;
  } cases[] = {
      {"nothing is known", Set("player", "id: 7"), {None, None, None}, None, 0},
      {"of another kind",
       Progress(99, "type: 2 equipment_part: 1 category: 2 category_value: '1'"),
       {None, None, None},
       None,
       0},
      {"exactly the second, of the race 01",
       Progress(20, "type: 1 equipment_part: 1 category: 2 category_value: '01'"),
       {CanReceive, CanReceive, None},
       CanReceive,
       2 / 3.f},
      {"the second first", Receive(1, 2), {CanReceive, Received, None}, CanReceive, 2 / 3.f},
      {"then the first", Receive(1, 1), {Received, Received, None}, None, 2 / 3.f},
      {"all", Progress(30) + Receive(1, 3), {Received, Received, Received}, Received, 1},
  };
  for (const auto& c : cases) {
    Merge(c.delta);
    const auto positions = Find();
    const EquipmentAchievement& achievement = positions.at(0).types.at(0).achievements.at(0);
    std::vector<ReceiveStatus> steps;
    for (const auto& step : achievement.steps) steps.push_back(step.status);
    EXPECT_EQ(steps, c.steps) << c.what;
    EXPECT_EQ(positions[0].Status(), c.all) << c.what;
    EXPECT_FLOAT_EQ(achievement.AchievementRate(), c.rate) << c.what;
  }
}

TEST_F(EquipmentAchievementRules, ReceivableStepsAreListedFirst) {
  Master(ladder + R"(
      achievement_equipment { id: 9 seq: 1 priority: 1 type: 1 type_value: 90 target_equipment_part: 1 category: 2 category_value: '2' }
      achievement_equipment { id: 7 seq: 1 type: 2 target_equipment_part: 5 category: 2 category_value: '1' }
      achievement_equipment { id: 6 seq: 1 type: 1 target_equipment_part: 10 category: 2 category_value: '1' }
      achievement_equipment { id: 5 seq: 1 type: 1 target_equipment_part: 4 category: 2 category_value: '1' })");
  const auto order = [this] {
    std::vector<uint32_t> ids;
    for (const auto& position : Find())
      for (const auto& type : position.types)
        for (const auto& achievement : type.achievements) ids.push_back(achievement.steps[0].row->id());
    return ids;
  };
  Merge(Progress(10));
  EXPECT_THAT(order(), ElementsAre(1, 9, 5, 6, 7));
  Merge(Receive(1, 1) +
        Set("achievement_equipment",
            "add { key: 'b' value { type: 1 equipment_part: 1 category: 2 category_value: '2' value: 90 } }"));
  EXPECT_THAT(order(), ElementsAre(9, 1, 5, 6, 7));
}

TEST_F(EquipmentAchievementRules, StampsOfReceivedStepsAddUpToRewards) {
  Master(ladder + R"(stamp_reward_step { id: 3 target_value: 9 } stamp_reward_step { id: 2 target_value: 3 }
                     stamp_reward_step { id: 1 target_value: 2 })");
  Merge(Progress(20) + Receive(1, 1));
  EXPECT_EQ(StampRewards(stored, now).NextRewardStampPoint(), 1u);
  EXPECT_TRUE(HasEquipmentAchievementBadge(stored, now)) << "for the second step";

  Merge(Receive(1, 2) + Add("achievement_equipment_stamp", 7, "stamp_reward_step_id: 1"));
  const StampRewards stamps(stored, now);
  EXPECT_EQ(stamps.receivedStampPoint, 3u);
  EXPECT_EQ(stamps.NextRewardStampPoint(), 6u);
  std::vector<std::pair<uint32_t, ReceiveStatus>> steps;
  for (const auto& step : stamps.steps) steps.emplace_back(step.row->id(), step.status);
  EXPECT_THAT(steps, ElementsAre(std::pair(2, CanReceive), std::pair(3, None), std::pair(1, Received)));

  Merge(Add("achievement_equipment_stamp", 8, "stamp_reward_step_id: 2"));
  EXPECT_FALSE(HasEquipmentAchievementBadge(stored, now));
}

TEST_F(EquipmentAchievementRules, KindsAreNamedByTheirRace) {
  const engine::TextsInTest texts;
  using Utility = AchievementEquipmentUtility;
  const auto key = [](auto position, auto category, const char* value) {
    return AchievementKey{position, proto::AchievementEquipmentType::Level, category, value};
  };
  using Position = proto::EquipmentGroupPosition;
  using Category = proto::AchievementEquipmentCategory;
  const std::string start = "AchievementEquipment/AchievementCategory_";
  EXPECT_EQ(Utility::CategoryName(key(Position::Weapon, Category::Race, "1")), start + "Race_Weapon_Dragon");
  EXPECT_EQ(Utility::CategoryName(key(Position::ArmorHead, Category::MonsterCategory, "3")),
            start + "MonsterCategory_Boss");
  EXPECT_EQ(Utility::CategoryName(key(Position::Weapon, Category::BgRbg, "3d9a6a")), start + "BgRbg_3d9a6a");
}

}  // namespace
}  // namespace character
