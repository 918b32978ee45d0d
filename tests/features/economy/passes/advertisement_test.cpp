#include "features/economy/passes/rules/advertisement.h"

#include "app/advertising/ads_context.h"
#include "engine/log.h"
#include "features/economy/passes/advertisement_links.h"
#include "features/economy/passes/rules/advertisement_badge.h"
#include "features/economy/passes/rules/advertising_portal.h"
#include "scene/args/economy_args.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace economy {
namespace {

using namespace support;
using AdType = proto::AdvertisingType;

engine::DateTime At(int hour, int minute = 0) { return {2024, 5, 1, hour, minute}; }

struct AdvertisementTest : PlayerDataTest {
  AdvertisementTest() {
    Master(R"(advertising { id: 1 ad_type: 1 view_count_limit: 5 reset_type: 1 open_date: '1' end_date: 'F0000000' }
              advertising { id: 2 ad_type: 4 view_count_limit: 5 reset_type: 2 open_date: '1' end_date: 'F0000000' }
              advertising { id: 3 ad_type: 8 view_count_limit: 5 reset_type: 1 open_date: '1' end_date: '2' }
              gacha { id: 5 advertising_id: 404 start_date: '1' end_date: 'F0000000' }
              gacha { id: 6 start_date: '1' end_date: 'F0000000' }
              gacha { id: 7 advertising_id: 1 start_date: '1' end_date: 'F0000000' })");
    LoadSaveData();
    app::AppDateTime::SyncServerTime(At(12));
  }

  static void View(uint32_t slot, uint32_t count, engine::DateTime at) {
    Merge(Add("advertising", slot,
              engine::Format("view_count: {0} last_viewed_at: '{1}'", count, app::AppDateTime::GetUtcHexText(at))));
  }
};

TEST_F(AdvertisementTest, ViewCountResetsAtItsHours) {
  const struct {
    uint32_t slot;
    engine::DateTime viewed, now;
    std::string count;
  } cases[] = {{1, At(3, 58), At(3, 59), "2/5"},
               {1, At(3, 59), At(4), "0/5"},
               {1, At(15, 59), At(16), "2/5"},
               {2, At(15, 59), At(16), "0/5"},
               {2, At(4), At(15, 59), "2/5"}};
  for (const auto& c : cases) {
    View(c.slot, 2, c.viewed);
    app::AppDateTime::SyncServerTime(c.now);
    EXPECT_EQ(AdvertisementRepository::Create(c.slot).ToCountString(), c.count) << c.now.ToString();
  }
}

TEST_F(AdvertisementTest, ViewsWithoutADateDontCount) {
  Merge(Add("advertising", 1, "view_count: 2"));
  EXPECT_EQ(AdvertisementRepository::Create(1).ToCountString(), "0/5");
}

TEST_F(AdvertisementTest, MissingSlotOffersNothing) {
  const auto none = AdvertisementRepository::CreateByType(AdType::Shop);
  EXPECT_FALSE(none.IsValid());
  EXPECT_FALSE(none.IsShowBadge());
  EXPECT_EQ(none.ToCountString(), "0/0");
  EXPECT_THROW(AdvertisementRepository::Create(404), engine::ArgumentError);
}

TEST_F(AdvertisementTest, ExpiredSlotIsReplacedByAnOpenOne) {
  EXPECT_FALSE(AdvertisementRepository::Create(3).IsValid());
  EXPECT_FALSE(AdvertisementRepository::CreateByType(AdType::EquipmentEvolutionSynthesis).IsValid());
  Master(R"(advertising { id: 3 ad_type: 8 view_count_limit: 5 reset_type: 1 open_date: '1' end_date: '2' }
            advertising { id: 6 ad_type: 8 view_count_limit: 2 reset_type: 1 open_date: '1' end_date: 'F0000000' })");
  EXPECT_EQ(AdvertisementRepository::CreateByType(AdType::EquipmentEvolutionSynthesis).Id(), 6u);
}

TEST_F(AdvertisementTest, BadgeShowsOncePerPeriod) {
  const auto& badge = Collect(AdvertisementBadge::ObserveBadge(AdType::OptionSkill));
  AdvertisementBadge::Showed(AdType::OptionSkill);
  app::AppDateTime::SyncServerTime(At(16));
  loop.Step(0.02);
  View(2, 6, At(16));
  EXPECT_THAT(badge, testing::ElementsAre(true, false, true, false));
  EXPECT_THAT(Collect(AdvertisementBadge::ObserveBadge(AdType::EquipmentEvolutionSynthesis)),
              testing::ElementsAre(false));
}

TEST_F(AdvertisementTest, NoBadgeWithoutAVideoProvider) {
  app::AdsContext::Instance();
  services.videos.back()->isOffered = false;
  EXPECT_FALSE(AdvertisementBadge::IsShow(AdType::OptionSkill));
  rx::Subject<engine::DateTime> clock;
  EXPECT_THAT(Collect(AdvertisingPortalBadge::ObserveBadge(clock)), testing::ElementsAre(false));
}

TEST_F(AdvertisementTest, GachaLinkOpensAGachaWithViewsLeft) {
  const ExpectedError missingSlot("pmaster.Gacha (id: 5) can't be used");
  const auto& gachaIds = Collect(scene::Transition::ObserveTransition().Select(
      [](const scene::TransitionArg& jump) { return dynamic_cast<scene::GachaTopArg&>(*jump.nextArg).gachaId; }));
  JumpForce(AdType::Gacha);
  View(1, 5, At(12));
  JumpForce(AdType::Gacha);
  EXPECT_THAT(gachaIds, testing::ElementsAre(7, 0));
}

TEST_F(AdvertisementTest, PortalListsEachOpenType) {
  Master(R"(advertising { id: 1 ad_type: 1 view_count_limit: 5 reset_type: 1 open_date: '1' end_date: 'F0000000' }
            advertising { id: 2 ad_type: 4 view_count_limit: 5 reset_type: 2 open_date: '1' end_date: 'F0000000' }
            advertising { id: 3 ad_type: 8 view_count_limit: 5 reset_type: 1 open_date: '1' end_date: '2' }
            advertising { id: 4 ad_type: 1 view_count_limit: 1 reset_type: 1 open_date: '1' end_date: 'F0000000' }
            advertising { id: 5 ad_type: 99 view_count_limit: 1 reset_type: 1 open_date: '1' end_date: 'F0000000' })");
  View(1, 5, At(12));
  View(2, 5, At(12));
  const engine::LogCapture log;
  const auto offers = AdvertisingPortal::CreateDataList();
  ASSERT_EQ(offers.size(), 2u);
  EXPECT_EQ(offers[0].type, AdType::Gacha);
  EXPECT_TRUE(offers[0].availableToWatch) << "the other slot has views left";
  EXPECT_EQ(offers[1].type, AdType::OptionSkill);
  EXPECT_FALSE(offers[1].availableToWatch);
  EXPECT_TRUE(log.Contains("has no member 99"));
}

TEST_F(AdvertisementTest, PortalEndsTheBadgesOfThePlacesThatItLists) {
  const auto& badge = Collect(AdvertisementBadge::ObserveBadge(AdType::OptionSkill));
  AdvertisingPortalBadge::Showed(app::AppDateTime::Now());
  EXPECT_THAT(badge, testing::ElementsAre(true, false));
}

TEST_F(AdvertisementTest, PortalBadgeShowsOncePerGameDay) {
  rx::Subject<engine::DateTime> clock;
  const auto& badge = Collect(AdvertisingPortalBadge::ObserveBadge(clock));
  AdvertisingPortalBadge::Showed(At(3, 30));
  for (const auto now : {At(3, 59), At(4, 1)}) clock.OnNext(now);
  AdvertisingPortalBadge::Showed(At(4, 1));
  for (const auto now : {At(23), At(4, 1).AddDays(1)}) clock.OnNext(now);
  EXPECT_THAT(badge, testing::ElementsAre(true, false, true, false, true));
}

}  // namespace

}  // namespace economy
