#include "features/goals/achievements/rules/achievement_rank.h"
#include "features/goals/achievements/rules/achievement_repository.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "support/player_data.h"

namespace goals {
namespace {

using app::AppDateTime;
using engine::DateTime;
using support::Add;
using support::Merge;
using testing::ElementsAre;

DateTime May(int day, int hour = 12, int minute = 0) { return DateTime(2024, 5, day, hour, minute, 0); }
std::string HexText(DateTime time) { return AppDateTime::GetUtcHexText(time); }

struct AchievementRules : support::PlayerDataTest {
  AchievementRules() { AppDateTime::SyncServerTime(May(10)); }

  // Condition category 1 counts upwards, and 2 is a ranking. The achievement categories are 1 and 2.
  void Rows(const std::string& rows) {
    Master(R"(condition_category { id: 1 condition_type_id: 102 }
              condition_category { id: 2 condition_type_id: 601 }
              achievement_category { id: 2 } achievement_category { id: 1 } reward_group { id: 0 } reward { id: 0 })" +
           rows);
  }
  static support::Delta Counter(uint32_t type, uint32_t value) {
    return Add("condition_progress", MissionUserService::KeyOf(type, 0),
               engine::Format("condition_type_id: {0} progress: {1}", type, value));
  }
  static support::Delta Take(uint32_t id) { return support::AddOwned("achievement", id, ""); }
  static const AchievementSequence& FirstOf(const AchievementRepository& achievements) {
    return achievements.GetCategories().at(0).sequences.at(0);
  }
};

TEST_F(AchievementRules, SequencesLeaveOutInvalidAndClosedSteps) {
  Rows(R"(achievement { id: 3 achievement_category_id: 1 condition_category_id: 1 type_value: 30 }
          achievement { id: 1 achievement_category_id: 1 condition_category_id: 1 type_value: 10 }
          achievement { id: 2 achievement_category_id: 1 condition_category_id: 1 open_date: ')" +
       HexText(May(11)) + R"(' }
          achievement { id: 4 achievement_category_id: 9 condition_category_id: 1 }
          achievement { id: 5 achievement_category_id: 2 condition_category_id: 2 })");
  const AchievementRepository achievements;
  ASSERT_EQ(achievements.GetCategories().size(), 2u);
  std::vector<uint32_t> ids;
  for (const auto& step : FirstOf(achievements).Steps()) ids.push_back(step.assignment->id);
  EXPECT_THAT(ids, ElementsAre(1, 3));
}

TEST_F(AchievementRules, ConstantSelectsEnhancementSequence) {
  const struct {
    const char* id;
    std::vector<uint32_t> progress;
    bool isLogged;
  } cases[] = {{"0", {}, false}, {"1", {9, 20}, false}, {"7", {}, true}};
  for (const auto& c : cases) {
    Rows("achievement { id: 1 achievement_category_id: 1 condition_category_id: 1 type_value: 10 }" +
         support::Constant("achievement_id_equipment_enhancement", c.id));
    Merge(Counter(102, 9));
    const engine::LogCapture log;
    const AchievementRepository achievements;
    std::vector<uint32_t> progress;
    const rx::Guard listening(
        ObserveEquipmentEnhancement(achievements).Subscribe([&progress](uint32_t now) { progress.push_back(now); }));
    Merge(Counter(102, 20));
    EXPECT_EQ(progress, c.progress) << c.id;
    EXPECT_EQ(log.Contains("AchievementSequence null"), c.isLogged) << c.id;
  }
}

TEST_F(AchievementRules, SequenceAnnouncesEachStepOnce) {
  Rows(R"(achievement { id: 1 achievement_category_id: 1 condition_category_id: 1 type_value: 10 }
          achievement { id: 2 achievement_category_id: 1 condition_category_id: 1 type_value: 20 }
          achievement { id: 3 achievement_category_id: 1 condition_category_id: 1 type_value: 30 })");
  const AchievementRepository achievements;
  const AchievementSequence& sequence = FirstOf(achievements);
  std::vector<uint32_t> achieved;
  const rx::Guard listening(achievements.ObserveAchieved().Subscribe(
      [&achieved](const auto* assignment) { achieved.push_back(assignment->id); }));
  const struct {
    const char* what;
    support::Delta delta;
    uint32_t current;
    bool canBeRewarded, isComplete;
    std::vector<uint32_t> achieved;
  } cases[] = {
      {"below the border", Counter(102, 9), 1, false, false, {}},
      {"two borders at once", Counter(102, 20), 1, true, false, {1, 2}},
      {"the first is taken", Take(1), 2, true, false, {1, 2}},
      {"more progress", Counter(102, 21), 2, true, false, {1, 2}},
      {"a gap", Take(3), 2, true, false, {1, 2}},
      {"all are taken", Take(2), 3, false, true, {1, 2}},
      {"one is given back", support::Del("achievement", 2), 2, true, false, {1, 2, 2}},
  };
  for (const auto& c : cases) {
    Merge(c.delta);
    EXPECT_EQ(sequence.CurrentStep().assignment->id, c.current) << c.what;
    EXPECT_EQ(sequence.CanBeRewardedCurrentStep(), c.canBeRewarded) << c.what;
    EXPECT_EQ(sequence.RewardedCurrentStep(), c.isComplete) << c.what;
    EXPECT_EQ(achieved, c.achieved) << c.what;
  }
}

TEST_F(AchievementRules, ReceivableRewardsComeFirst) {
  Rows(R"(condition_category { id: 11 condition_type_id: 901 } condition_category { id: 12 condition_type_id: 902 }
          condition_category { id: 13 condition_type_id: 903 } condition_category { id: 14 condition_type_id: 904 }
          condition_category { id: 15 condition_type_id: 905 }
          achievement { id: 11 achievement_category_id: 1 condition_category_id: 11 type_value: 1 display_priority: 0 }
          achievement { id: 12 achievement_category_id: 1 condition_category_id: 12 type_value: 9 display_priority: 1 }
          achievement { id: 13 achievement_category_id: 1 condition_category_id: 13 type_value: 1 display_priority: 5 }
          achievement { id: 15 achievement_category_id: 1 condition_category_id: 14 type_value: 1 display_priority: 3 }
          achievement { id: 14 achievement_category_id: 1 condition_category_id: 15 type_value: 1 display_priority: 3 })");
  Merge(Counter(901, 1) + Counter(902, 1) + Counter(903, 1) + Counter(904, 1) + Counter(905, 1) + Take(11));
  const AchievementRepository achievements;
  std::vector<const AchievementSequence*> sequences;
  for (const auto& sequence : achievements.GetCategories().at(0).sequences) sequences.push_back(&sequence);
  std::vector<uint32_t> ids;
  for (const auto* sequence : SortAchievementSequences(sequences))
    ids.push_back(sequence->CurrentStep().assignment->id);
  EXPECT_THAT(ids, ElementsAre(14, 15, 13, 12, 11));
  EXPECT_THAT(Collect(achievements.ObserveNumberOfReceivableSequences()), ElementsAre(3));
}

TEST_F(AchievementRules, ExperienceFillsRanksInOrder) {
  Rows(R"(achievement_rank { id: 9 achievement_point: 300 } achievement_rank { id: 1 achievement_point: 100 }
          achievement_rank { id: 2 achievement_point: 200 })");
  const auto ranks = FindAchievementRanks();
  const struct {
    uint64_t exp;
    std::vector<uint32_t> percentages;
  } cases[] = {{0, {0, 0, 0}},     {1, {1, 0, 0}},      {100, {100, 0, 0}},
               {101, {100, 1, 0}}, {299, {100, 99, 0}}, {600, {100, 100, 100}}};
  for (const auto& c : cases) {
    std::vector<uint32_t> percentages;
    for (const auto& rank : ranks) percentages.push_back(rank.Progress(c.exp).Percentage());
    EXPECT_EQ(percentages, c.percentages) << c.exp;
  }
  EXPECT_EQ((AchievementRankProgress{5, 0}.Percentage()), 100u);
}

TEST_F(AchievementRules, DailyBonusIsDueOncePerGameDay) {
  EXPECT_FALSE(AchievementPlayer::CanGainDailyBonus(May(10))) << "before the server has told of it";
  const struct {
    std::string acquiredAt;
    DateTime now;
    bool isDue;
  } cases[] = {{"", May(11), true},
               {HexText(May(10, 22)), May(11, 3, 59), false},
               {HexText(May(10, 22)), May(11, 4), true},
               {HexText(May(11, 3)), May(11, 4), true},
               {HexText(May(11, 4, 30)), May(12, 3, 59), false}};
  for (const auto& c : cases) {
    Merge(support::Set("achievement_reward", "acquired_at: '" + c.acquiredAt + "'"));
    EXPECT_EQ(AchievementPlayer::CanGainDailyBonus(c.now), c.isDue) << c.acquiredAt << " " << c.now.ToString();
  }
}

}  // namespace
}  // namespace goals
