/*
 * Checks that ads tracking reports power targets and story chapters once, by the tokens that a
 * fake attribution service has collected.
 */
#include "app/advertising/ads.h"

#include "app/app_test.h"
#include "app/stored_data/stored_context.h"
#include "proto/stored_data.pb.h"
#include "support/record.h"

namespace app {
namespace {

class AdsTest : public AppTest {
 protected:
  void Login(uint64_t id) {
    Ads().SavePlayerIdIfNeeded(id);
    StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(
        Record<proto::StoredData>("player { id: " + std::to_string(id) + " }")));
  }
  std::string Tracked() const {
    std::string tokens;
    for (const auto& [token, revenue] : services.attribution->events) tokens += token + " ";
    return tokens;
  }
};

TEST_F(AdsTest, HighestTargetIsReportedOnce) {
  const AdsConfig config{.trackingEventPowers = {{1000, "a"}, {5000, "b"}, {10000, "c"}}};
  Login(1);
  // 999 reaches no target. 7000 passes both 1000 and 5000, but only the higher one, b, is
  // reported. The second 7000 adds nothing, 12000 reports c, and 3000 comes too late to count.
  for (const uint32_t power : {999, 7000, 7000, 12000, 3000}) Ads(config).TrackPowerEventIfNeeded(power);
  EXPECT_EQ(Tracked(), "b c ");

  // Even without the saved maximum, 7000 reports nothing after the login of player 2.
  SaveData::Instance().DeleteData(SaveDataKey::AdMaxTrackingPower);
  Login(2);
  Ads(config).TrackPowerEventIfNeeded(7000);
  EXPECT_EQ(Tracked(), "b c ");
}

TEST_F(AdsTest, EachChapterIsReportedOnce) {
  const AdsConfig config{.trackingEventClearStory = {{107, "first"}, {207, "second"}}};
  // Stage 106 has no token, and the repeated 107 isn't reported again.
  const std::pair<uint32_t, uint32_t> cleared[] = {{106, 1}, {107, 1}, {107, 1}, {207, 2}};
  for (const auto& [stage, chapter] : cleared) Ads(config).TrackClearStoryIfNeeded(stage, chapter);
  EXPECT_EQ(Tracked(), "first second ");
}

}  // namespace
}  // namespace app
