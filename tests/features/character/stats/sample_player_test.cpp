/*
 * Logs a sample player in through the app and compares the cached ratings before and after a
 * stored weapon level is raised. The second test checks that parameter kinds and efficiency items
 * have display names.
 */
#include "app/stored_data/job_deck_queries.h"
#include "features/character/stats/rules/efficiency/battle_efficiency.h"
#include "features/character/stats/rules/observable_parameter.h"
#include "features/character/stats/rules/parameter_cache.h"
#include "net/api/player_api.h"
#include "support/journey_test.h"

namespace character {
namespace {

using SamplePlayerStats = support::JourneyTest;

TEST_F(SamplePlayerStats, AreRatedAtLoginAndFollowTheServer) {
  LogIn();
  // The comparison at the end needs the cache to hold a new object by then; had this one been
  // changed in place, both sides would be equal.
  const auto before = ParameterCache::Instance().playerParameter;
  ASSERT_TRUE(before);
  EXPECT_EQ(before->Entities().size(), 3);
  EXPECT_GT(before->Power(), 3 * ParameterFactory::CreateByJob(1).Power());

  const auto weapon = app::CurrentJobDeck(app::StoredContext::Instance())->line1_main_front();
  auto& piece = Stored().mutable_equipment()->mutable_list()->at(weapon);
  piece.set_level(piece.level() + 1);
  // The cache is read again after this request has finished, the one call between the raised level
  // and the second reading.
  Await(net::PlayerApi::ChangeNickname("Mirabel"));

  const auto after = ParameterCache::Instance().playerParameter;
  EXPECT_GT(after->Entities()[0].Power(), before->Entities()[0].Power());
  EXPECT_EQ(after->Entities()[1].Power(), before->Entities()[1].Power());
}

TEST_F(SamplePlayerStats, AllHaveNames) {
  LogIn();
  // Kind 0 is left out.
  for (uint32_t kind = 1; kind < kParameterCount; ++kind) EXPECT_NE(Localize(Parameter{kind}), "") << kind;
  for (const auto& item : BattleEfficiencyItemDefinitionRepositoryByMaster::Instance().GetAll())
    EXPECT_NE(item.name, "");
}

}  // namespace
}  // namespace character
