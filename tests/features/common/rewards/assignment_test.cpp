/*
 * Checks how assignments turn a progress number into a ratio, a state and an event, and how their
 * definitions are read from the master tables. The condition is tested by plain calls. The other
 * tests collect what the observables emit, so the order in which they subscribe and merge is part
 * of the expectation.
 */
#include "features/common/rewards/rules/assignment.h"

#include "features/common/rewards/rules/assignment_definitions.h"
#include "features/common/rewards/rules/assignment_progress.h"
#include "support/player_data.h"

namespace common {
namespace {

using namespace support;
using testing::ElementsAre;

TEST(AssignmentCondition, RatioIsFullOnlyWhenTheConditionIsMet) {
  using enum ProgressDirection;
  const struct {
    ProgressDirection direction;
    uint32_t border, progress;
    // Thousandths, rounded up: 1 of 3 gives 334 and 2 of 3 gives 667. Just short of the border it
    // is held at 999, so that 1000 means achieved. Downward has no steps between: 100 is met by 1
    // to 100, while 101 is too many and 0 means no result yet.
    uint16_t permille;
  } cases[] = {{Upward, 3, 0, 0},     {Upward, 3, 1, 334},        {Upward, 3, 2, 667},
               {Upward, 3, 3, 1000},  {Upward, 3, 5, 1000},       {Upward, 1000000, 999999, 999},
               {Downward, 100, 0, 0}, {Downward, 100, 100, 1000}, {Downward, 100, 101, 0}};
  for (const auto& c : cases) {
    const AssignmentCondition condition{.direction = c.direction, .border = c.border};
    EXPECT_EQ(condition.GetProgressRatio(c.progress).intValue, c.permille) << c.progress;
    EXPECT_EQ(condition.GetWorkingState(c.progress) == AssignmentWorkingState::Achieved, c.permille == 1000);
  }
}

struct AssignmentTest : PlayerDataTest {};

TEST_F(AssignmentTest, AchievedIsReportedOnEachTransition) {
  struct Scripted : IAssignmentReadable {
    const AssignmentDefinition& Definition() const override { return definition; }
    // No progress comes from here; the test steers the assignment through its states alone.
    rx::Observable<uint32_t> ObserveCurrentProgress() const override { return {}; }
    rx::Observable<AssignmentState> ObserveState() const override { return states; }

    AssignmentDefinition definition;
    rx::Subject<AssignmentState> states;
  } assignment;
  const auto& events = Collect(assignment.ObserveAchieved());
  using enum AssignmentWorkingState;
  // Just the step from NotAchieved to Achieved counts, which makes one event. The first value is
  // the state found on subscribing, and repeats are no transition.
  for (const auto working : {Achieved, Achieved, NotAchieved, Achieved, Achieved})
    assignment.states.OnNext({.opening = AssignmentOpeningState::Opened, .workingState = working});
  EXPECT_EQ(events.size(), 1u);
}

TEST_F(AssignmentTest, RankProgressWaitsForTheServer) {
  AssignmentProgressRepositoryByStoredContext progress(stored);
  // Both are subscribed before any progress exists. The kills start with 0, but the rank stays
  // silent until its row arrives, so that no false rank 0 is reported. The row for group 3 belongs
  // to another condition and adds nothing.
  const auto& kills = Collect(progress.ObserveCurrentProgress({1, 2}));
  const auto& rank = Collect(progress.ObserveCurrentProgress({601, 0}));
  Merge(Add("condition_progress", 1, "condition_type_id: 1 condition_group_id: 2 progress: 5") +
        Add("condition_progress", 2, "condition_type_id: 1 condition_group_id: 3 progress: 6") +
        Add("condition_progress", 3, "condition_type_id: 601 progress: 40"));
  EXPECT_THAT(kills, ElementsAre(0, 5));
  EXPECT_THAT(rank, ElementsAre(40));
}

TEST_F(AssignmentTest, AchievementsAreDefinedByTheirConditionCategory) {
  // Achievement 3 names a category that doesn't exist and is left out, hence three definitions
  // from four rows. Type 603 counts downward, as for a rank, and 604 upward.
  Master(R"(condition_category { id: 1 condition_type_id: 604 text_description: 1 }
            condition_category { id: 2 condition_type_id: 603 }
            text_lang { id: 1 text: 'Defeat {0} monsters' }
            achievement { id: 1 condition_category_id: 1 type_value: 1500 }
            achievement { id: 2 condition_category_id: 2 open_date: '1000' }
            achievement { id: 3 condition_category_id: 404 }
            achievement { id: 4 condition_category_id: 1 open_date: '?' })");
  const auto& achievements = AssignmentDefinitionRepositoryForAchievements::Instance();
  ASSERT_EQ(achievements.GetAll().size(), 3u);
  EXPECT_EQ(achievements.Find(1)->condition.text, "Defeat 1,500 monsters");
  EXPECT_EQ(achievements.Find(1)->condition.direction, ProgressDirection::Upward);
  EXPECT_EQ(achievements.Find(2)->condition.direction, ProgressDirection::Downward);
  // Dates are hexadecimal Unix seconds: '1000' is 4096. A date that can't be read gives an empty
  // period, so achievement 4 is defined but is at no time open.
  EXPECT_EQ(achievements.Find(2)->workingPeriod, app::Period::Since(app::AppDateTime::FromUnixTime(0x1000)));
  EXPECT_EQ(achievements.Find(4)->workingPeriod, app::Period::Empty());
}

}  // namespace

}  // namespace common
