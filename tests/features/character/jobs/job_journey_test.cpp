#include "app/stored_data/stored_context.h"
#include "engine/simulation/pointer.h"
#include "features/character/jobs/rules/guide_status.h"
#include "features/character/jobs/rules/job_badge.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/jobs/rules/skill_enhancement.h"
#include "journey/follow_tutorial.h"
#include "net/api/job_api.h"
#include "pmaster/job.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"
#include "support/record.h"

namespace character {
namespace {

using engine::simulation::FindVisible;
using testing::Contains;
using testing::HasSubstr;

TEST(SkillEnhancement, NeedsBothPointsCoinsAndTheJobLevel) {
  const auto price =
      Record<pmaster::JobSkillLvGroup>("red_skill_point: 2 blue_skill_point: 3 required_dodo: 100 unlock_job_lv: 5");
  const struct {
    const char* player;
    uint32_t level;
    bool canPay;
  } cases[] = {{"red_skill_point: 2 blue_skill_point: 3 dodo: 100", 5, true},
               {"red_skill_point: 1 blue_skill_point: 3 dodo: 100", 5, false},
               {"red_skill_point: 2 blue_skill_point: 2 dodo: 100", 5, false},
               {"red_skill_point: 2 blue_skill_point: 3 dodo: 99", 5, false},
               {"red_skill_point: 2 blue_skill_point: 3 dodo: 100", 4, false}};
  for (const auto& c : cases)
    EXPECT_EQ(CanPayEnhancement(price, Record<puser::Player>(c.player), c.level), c.canPay) << c.player;
}

TEST(SkillEnhancement, ShowsChancesAndPoints) {
  pmaster::JobSkillLvGroup price;
  for (const auto& [rate, percent] : {std::pair(0.255f, 25u), {0.53f, 53u}, {1.f, 100u}}) {
    price.set_success_rate(rate);
    EXPECT_EQ(SuccessPercent(price), percent);
  }
  EXPECT_EQ(FormatPointText(1200, 1500), "<color=#FF0000>1,200</color> / 1,500");
  EXPECT_EQ(FormatPointText(1500, 1500), "1,500 / 1,500");
}

struct JobJourney : support::JourneyTest {
  static bool ShowsLearned(const std::string& node) { return FindVisible(node).FindRecursively("learned")->IsActive(); }
  static glm::vec2 PlaceOf(const std::string& node) { return FindVisible(node).Transform().Position(); }
};

TEST_F(JobJourney, LearnsEnhancesAndResetsSkills) {
  Open("character_job");
  RefuseNext("/job/skill/learn");
  Press("Skill1006/button");
  Press("learn");
  Press("positiveButton");
  EXPECT_FALSE(ShowsLearned("Skill1006"));

  Press("Skill1006/button");
  Press("learn");
  WaitUntil([] { return ShowsLearned("Skill1006"); });

  Press("Skill1006/button");
  Press("enhance");
  EXPECT_EQ(Stored().job_skill().list().at(1006).level(), 2u);
  EXPECT_EQ(Stored().player().blue_skill_point(), 178u);

  Press("resetButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("returned: 18")));
  Press("positiveButton");
  WaitUntil([] { return !ShowsLearned("Skill1001"); });
  EXPECT_EQ(PlayerJob::CurrentJob().RemainingJobPoint(), 32);
  EXPECT_THAT(Texts(), Contains("Lv 4/5"));  // the level that the skill keeps
}

TEST_F(JobJourney, TutorialPlaysToItsEnd) {
  Stored().clear_job_skill();
  Open("character_portal");
  scene::Transition::Jump("tutorial_character_job");
  WaitUntil([&] {
    journey::FollowTutorial();
    return Requests("/job/skill/learn") == 1 && Scene() == "character_portal";
  });
}

TEST_F(JobJourney, ResetNeedsAnItem) {
  Stored().mutable_item()->mutable_list()->erase(20001);
  Open("character_job");
  Press("resetButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("no item that resets")));
  Press("negativeButton");
  EXPECT_EQ(Requests("/job/skill/reset"), 0);
}

TEST_F(JobJourney, LearnsAndChangesJobs) {
  Open("character_job");
  Press("Job5/button");
  EXPECT_THAT(Texts(), Contains("Needs Lamp keeper at level 20"));
  EXPECT_EQ(Requests("/player/change/job"), 0);

  Press("Job4/button");
  Press("negativeButton");
  EXPECT_TRUE(FindVisible("Job4").FindRecursively("shownMark")->IsActive()) << "its board is shown all the same";
  Press("Job4/button");
  Press("positiveButton");
  WaitUntil([&] { return Stored().player().job_id() == 4; });
  Press("Skill4001/button");
  Press("closeButton");
  Press("Job2/button");
  EXPECT_EQ(Stored().player().job_id(), 2u);
  EXPECT_EQ(Requests("/job/add"), 1);
}

TEST_F(JobJourney, ZoomsAndScrollsTheBoard) {
  Open("character_job");
  const auto width = [] { return PlaceOf("Skill1007").x - PlaceOf("Skill1001").x; };
  const float before = width();
  for (int i = 0; i < 3; ++i) Press("zoomIn");
  EXPECT_NEAR(width(), before * 1.6f, 1);
  EXPECT_NEAR(JobSkillUtil::GetLocalSaveBoardScale(), 1.6f, 0.001f);

  const glm::vec2 middle = PlaceOf("Skill1004");
  engine::simulation::Drag(middle, middle - glm::vec2(200, 0));
  EXPECT_LT(PlaceOf("Skill1004").x, middle.x - 100);
}

TEST_F(JobJourney, BadgeEndsWithTheLastAffordableSkill) {
  // Three points: the first skill of job 1, then one of the two behind it.
  Stored().clear_job_skill();
  Stored().clear_job();
  ChangePlayer("job { list { key: 1 value { job_id: 1 level: 3 job_deck_idx: 1 } } }");
  LogIn();
  const JobSimpleBadgeRepository badge(app::StoredContext::Instance());
  std::vector<bool> states;
  const rx::Guard watching(badge.ObserveChanged().Subscribe([&](bool isOn) { states.push_back(isOn); }));
  Await(net::JobApi::LearnSkill(1, 1001));
  Await(net::JobApi::LearnSkill(1, 1002));
  Await(net::JobApi::ResetSkill(1));
  EXPECT_THAT(states, testing::ElementsAre(true, false, true));
}

TEST_F(JobJourney, GuideIsForBoardsWithFewSkills) {
  LogIn();
  scene::CharacterJobArgs args;
  EXPECT_FALSE(GuideStatus(args).IsEnableSkillAcquisition());
  args.guide = scene::CharacterJobArgs::GuideMode::SkillAcquisition;
  GuideStatus guide(args);
  guide.SetLearnedSkillCount(5);
  EXPECT_TRUE(guide.IsEnableSkillAcquisition());
  guide.SetLearnedSkillCount(6);
  EXPECT_FALSE(guide.IsEnableSkillAcquisition());
  args.isTutorial = true;
  EXPECT_FALSE(GuideStatus(args).IsEnableSkillAcquisition());
}

}  // namespace
}  // namespace character
