#include <gmock/gmock.h>

#include "engine/text/localization.h"
#include "features/social/party_menu/rules/party_members.h"
#include "features/social/party_menu/rules/required_stats.h"
#include "master/summaries/player_summaries.h"
#include "support/master.h"
#include "support/record.h"

namespace social {
namespace {

MemberSummary Member(uint64_t id) {
  proto::PlayerSummary player;
  player.set_player_id(id);
  return std::make_shared<master::PlayerSummaryData>(
      master::PlayerSummaryData{.player = std::make_shared<const proto::PlayerSummary>(player)});
}

TEST(PartyMembers, LeaderIsFirstAndUnknownPlayersAreLeftOut) {
  const auto ordered =
      OrderMembers({Member(5), Member(9), std::make_shared<master::PlayerSummaryData>(), Member(2)}, 9);
  std::vector<uint64_t> ids;
  for (const auto& member : ordered) ids.push_back(member->player->player_id());
  EXPECT_THAT(ids, testing::ElementsAre(9, 2, 5));
  EXPECT_TRUE(ordered[0]->isPartyLeader);
  EXPECT_FALSE(ordered[1]->isPartyLeader);
}

TEST(RequiredStats, ParsesTypedNumbers) {
  const engine::TextsInTest texts;
  const support::MasterInTest master(R"(constant { key: "party_joblv_limit_value" value: "80" })");
  const struct {
    RequiredStats::Entry power, jobLevel;
    std::string objection;
    uint64_t readPower = 0;
    uint32_t readLevel = 0;
  } cases[] = {{{"50000", true}, {"80", true}, "", 50000, 80},
               {{"50000", false}, {"30", false}, ""},
               {{"99999999", true}, {"0", true}, "", 99999999, 0},
               {{"100000000", true}, {"1", true}, "Party/InvalidPower"},
               {{"1", true}, {"81", true}, "Party/InvalidJobLvDynamic"},
               {{"", false}, {"1", true}, "InvalidFormat"},
               {{"1", true}, {"-1", true}, "InvalidFormat"}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.power.text + "/" + expected.jobLevel.text);
    RequiredStats stats;
    const std::string objection = stats.Read(expected.power, expected.jobLevel);
    EXPECT_THAT(objection, testing::StartsWith(expected.objection));
    EXPECT_EQ(objection.empty(), expected.objection.empty());
    if (!objection.empty()) continue;
    EXPECT_EQ(stats.power, expected.readPower);
    EXPECT_EQ(stats.jobLevel, expected.readLevel);
  }
}

}  // namespace
}  // namespace social
