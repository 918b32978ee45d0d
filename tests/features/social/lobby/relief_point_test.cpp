#include "features/social/lobby/requests/first_clears.h"
#include "features/social/lobby/rules/relief_point_util.h"
#include "proto/lobby.pb.h"
#include "proto/player.pb.h"
#include "streaming/party.pb.h"
#include "support/player_data.h"

namespace social {
namespace {

class ReliefPoints : public support::PlayerDataTest {};

TEST_F(ReliefPoints, HighestJobLevelDecidesWhoIsBeginner) {
  Master(support::Constant("beginner_max_job_level", "30"));
  EXPECT_TRUE(master::IsBeginner(30));
  EXPECT_FALSE(master::IsBeginner(31));
  EXPECT_FALSE(ReliefPointUtil::IsBeginner(Record<proto::PlayerDetail>("jobs { level: 2 } jobs { level: 31 }")));
  EXPECT_FALSE(ReliefPointUtil::IsBeginnerProfile(0));
}

TEST_F(ReliefPoints, CountOnlyTodaysReliefs) {
  const auto sentAgo = [](uint64_t receiver, int64_t seconds) {
    const std::string at = app::AppDateTime::GetUtcHexTextByBackSeconds(seconds);
    return support::Add("relief_point_sending", receiver, engine::Format("sent_at: '{0}'", at));
  };
  support::Merge(sentAgo(1, 0) + sentAgo(2, 24 * 3600));
  EXPECT_EQ(ReliefPointUtil::GetTodayRelieSent(), 1);
  EXPECT_TRUE(ReliefPointUtil::IsTodayRelieSent(1));
  EXPECT_FALSE(ReliefPointUtil::IsTodayRelieSent(2));
  EXPECT_FALSE(ReliefPointUtil::IsTodayRelieSent(3));
}

TEST_F(ReliefPoints, PartiesWithoutStageNeedNoRequest) {
  const auto asked = ExecSearchedPartyInfo(Record<LumoParty::PartySearchResponse>("rooms { id: 'a' }"));
  ASSERT_TRUE(asked.IsDone());
  EXPECT_TRUE(asked.Get()->is_first_clear().empty());
}

}  // namespace
}  // namespace social
