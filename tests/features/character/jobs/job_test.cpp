#include "features/character/jobs/requests/job_requests.h"
#include "features/character/jobs/rules/player_job.h"

#include "features/character/jobs/rules/job_skill_repository.h"
#include "net/api_test.h"
#include "proto/nocontent.pb.h"
#include "support/player_data.h"

namespace character {
namespace {

using namespace support;
using testing::ElementsAre;

// The board of job 1: node 1 leads to 2 and 3, and either of them to 4.
constexpr char kJobTables[] = R"(
    job { id: 1 max_lv: 3 job_lv_group_id: 1 open_date: '1' }
    job { id: 2 max_lv: 3 job_lv_group_id: 1 open_date: '1' unlock_job_id_2: 1 unlock_job_lv2: 3 }
    job { id: 3 open_date: '1' } job { id: 4 open_date: 'F0000000' }
    job_lv_group { id: 1 lv: 1 required_exp: 100 jp: 1 } job_lv_group { id: 1 lv: 2 required_exp: 200 jp: 2 }
    job_lv_group { id: 1 lv: 3 required_exp: 300 jp: 3 }
    job_skill { id: 1 job_id: 1 job_point: 1 }
    job_skill { id: 2 job_id: 1 job_point: 9 unlock_job_skill_id_1: 1 }
    job_skill { id: 3 job_id: 1 job_point: 2 unlock_job_skill_id_1: 1 }
    job_skill { id: 4 job_id: 1 job_point: 3 unlock_job_skill_id_1: 2 unlock_job_skill_id_3: 3 }
    job_skill_lv { job_skill_id: 1 lv: 1 } job_skill_lv { job_skill_id: 1 lv: 2 } job_skill_lv { job_skill_id: 2 lv: 1 }
    job_skill_lv { job_skill_id: 3 lv: 1 } job_skill_lv { job_skill_id: 4 lv: 1 })";

struct JobTest : PlayerDataTest {
  JobTest() { Master(kJobTables); }

  static Delta Learn(int skill, int status = 1) {
    return AddOwned("job_skill", 100 + skill,
                    engine::Format("job_id: 1 skill_id: {0} level: 1 status: {1}", skill, status));
  }
};

TEST_F(JobTest, JobPointsAndGaugeFollowTheLevel) {
  const auto job = PlayerJob::FromJob(1);
  EXPECT_EQ(std::tuple(job.HasLearned(), job.TotalJobPoint(), job.CurrentLevelExpRate()), std::tuple(false, 0, 0.0));

  const struct {
    std::string status;
    int64_t points, inLevel;
    double rate;
    bool unlocksSecondJob;
  } cases[] = {{"level: 1 exp: 25", 1, 25, 0.25, false},
               {"level: 2 exp: 200", 3, 100, 0.5, false},
               {"level: 2 exp: 40", 3, 0, 0, false},  // reached when it took less
               {"level: 3 exp: 300", 6, 0, 1, true}};
  for (const auto& c : cases) {
    Merge(Add("job", 1, "job_id: 1 " + c.status));
    EXPECT_EQ(std::tuple(job.TotalJobPoint(), job.CurrentLevelExp(), job.CurrentLevelExpRate()),
              std::tuple(c.points, c.inLevel, c.rate));
    EXPECT_EQ(PlayerJob::FromJob(2).CanLearn(), c.unlocksSecondJob) << c.status;
  }
  Merge(Learn(1) + Learn(3) + Learn(2, 0));
  EXPECT_EQ(job.RemainingJobPoint(), 3);
  EXPECT_EQ(PlayerJob::GetAllJobs().size(), 3u) << "job 4 isn't open yet";
}

TEST_F(JobTest, OneLearnedPrerequisiteIsEnough) {
  JobSkillRepository boards(stored);
  const auto& board = boards.Find(1);
  const auto canLearn = [&](uint32_t id) { return JobSkillUtil::CanLearn(board.Find(id), PlayerJob::FromJob(1)); };
  EXPECT_EQ(board.BeginId(), 1u);
  EXPECT_FALSE(canLearn(1)) << "the job isn't learned";

  Merge(Add("job", 1, "job_id: 1 level: 2") + Learn(1));
  EXPECT_TRUE(JobSkillUtil::CanEnhance(board.Find(1)));
  EXPECT_FALSE(canLearn(4));
  EXPECT_TRUE(board.HasLearnableSkill());

  Merge(Learn(3));
  EXPECT_TRUE(canLearn(4));
  EXPECT_FALSE(board.HasLearnableSkill()) << "no points left";
}

TEST_F(JobTest, BoardFollowsItsRecords) {
  JobSkillRepository boards(stored);
  const auto& changes = Collect(boards.ObserveChanged());
  Merge(Learn(1));
  const auto& board = boards.Find(1);
  Merge(Learn(2) + Learn(3));
  Merge(Del("job_skill", 101));
  EXPECT_THAT(changes, ElementsAre(ElementsAre(), ElementsAre(1), ElementsAre(1)));
  EXPECT_FALSE(board.Find(1).HasLearned());
  EXPECT_TRUE(boards.Find(2).Values().empty()) << "a job may be opened before its nodes";
}

TEST_F(JobTest, SkillMarkerPrefersTheBoardsOwnJob) {
  const std::pair<uint32_t, RestrictJobIcon> cases[] = {
      {0, {}}, {0b0010, {2, false}}, {0b0011, {2, true}}, {0b0100, {3, false}}, {0b0101, {1, true}}, {0b1000, {}}};
  for (const auto& [mask, marker] : cases) EXPECT_EQ(RestrictJobIcon::Create(mask, 2), marker) << mask;
}

struct JobRequestTest : net::ApiTest {};

TEST_F(JobRequestTest, LockedJobSendsNothing) {
  const MasterInTest tables(kJobTables);
  server.On("/job/add", net::Replies(Record<proto::Nocontent>(
                            "stored_data { generation: 1 job { add { key: 1 value { job_id: 1 level: 1 } } } }")));
  EXPECT_FALSE(LearnJob(PlayerJob::FromJob(2)).Get());
  EXPECT_FALSE(ChangeJob(PlayerJob::FromJob(1)).Get());

  const auto learning = LearnJob(PlayerJob::FromJob(1));
  ASSERT_TRUE(Succeeds(learning));
  EXPECT_TRUE(learning.Get());
  EXPECT_TRUE(PlayerJob::FromJob(1).HasLearned());
  EXPECT_EQ(server.Calls().size(), 1u);
}

}  // namespace

}  // namespace character
