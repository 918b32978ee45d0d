// Tests of the questions before a payment, and of the messages if the player has too little.

#include "ui/confirmations/ask_for_price.h"

#include "app/stored_data/stored_context.h"
#include "engine/device/services.h"
#include "engine/ui/button.h"
#include "pmisc/guild.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/args/economy_args.h"
#include "support/master.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using app::Currency;

class CurrencyTest : public WindowTest {
 protected:
  CurrencyTest() {
    app::StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(R"(
        currency { red_orb: 50 free_blue_orb: 60 paid_blue_orb: 40 total_orb: 150 }
        player { dodo: 500 yell: 5 mileage: 10 }
        item { list { key: 7 value { item_id: 7 quantity: 3 } } })")));
  }
  // Presses the buttons one after another and returns whether the player pays. None while a question is still open.
  std::optional<bool> Answer(const CurrencyPayment& payment, const std::vector<const char*>& buttons) {
    asking = AskForPrice({.body = "body", .payment = payment});
    for (const char* const button : buttons) {
      Wait(0.5);
      EXPECT_FALSE(asking.IsDone());
      support::Press(button);
    }
    Wait(0.5);
    return asking.IsDone() ? std::optional(asking.Get().has_value()) : std::nullopt;
  }

  const support::MasterInTest master{
      "item { id: 7 text_name: 1 resource_id: 1 } text_lang { id: 1 text: 'Ticket' }"
      "boost { id: 5 source_type: 2 source_main: 100 op_type: 2 op_value: -0.5 }"};
  const engine::LogCapture log;
  engine::Task<std::optional<BackKeyButton>> asking;
};

TEST_F(CurrencyTest, PaymentNeedsEnoughCurrency) {
  const auto guild = std::make_shared<pmisc::Guild>(Record<pmisc::Guild>("dodo: 5"));
  const struct {
    CurrencyPayment payment;
    const char* told = "";  // the message if the payment fails
  } cases[] = {
      {{Currency::Cash, 1000}},
      {{Currency::Dodo, 500}},
      {{Currency::Dodo, 501}, "Dialog/NotEnoughDodo"},
      {{Currency::Mileage, 11}, "Dialog/NotEnoughMileage"},
      {{Currency::RedOrb, 50}},
      {{Currency::RedOrb, 120}, "Dialog/UseBlueOrb"},
      {{Currency::RedOrb, 151}, "Dialog/NotEnoughOrb"},
      {{Currency::BlueOrb, 100}},
      {{Currency::Item, 3, 7}},
      {{Currency::Item, 4, 7}, "Dialog/NotEnoughItem"},
      {{Currency::GuildDodo, 5, 0, guild}},
      {{Currency::GuildDodo, 1}, "Dialog/NotEnoughDodo"},
      {{Currency::GuildSandMoon, 0}},
      {{Currency::WatchAds, 0}, "NeedsNewerVersion"},
  };
  for (const auto& c : cases) {
    const auto isPaid = Answer(c.payment, {"positiveButton"});
    EXPECT_EQ(isPaid, *c.told ? std::nullopt : std::optional(true)) << engine::EnumName(c.payment.currency);
    EXPECT_EQ(ShownText<AlertDialogView>("body"), c.told) << engine::EnumName(c.payment.currency);
    asking = {};
    EXPECT_TRUE(Shown<AlertDialogView>().empty()) << "ends with its task";
  }
}

TEST_F(CurrencyTest, ShortageLeadsToTheShop) {
  scene::TransitionArg next;
  const rx::Guard way(scene::Transition::ObserveTransition().Subscribe([&](const auto& to) { next = to; }));
  EXPECT_EQ(Answer({Currency::Mileage, 11}, {"positiveButton", "positiveButton"}), false);
  EXPECT_EQ(next.nextScene, "shop");
  const auto shelf = std::dynamic_pointer_cast<scene::ShopSceneParameter>(next.nextArg);
  ASSERT_TRUE(shelf);
  EXPECT_EQ(shelf->viewSubCategory, 3u);
}

TEST_F(CurrencyTest, PlayerMayDeclineEachQuestion) {
  EXPECT_EQ(Answer({Currency::Dodo, 500}, {"negativeButton"}), false);
  EXPECT_EQ(Answer({Currency::RedOrb, 120}, {"positiveButton", "negativeButton"}), false);
  EXPECT_EQ(Answer({Currency::RedOrb, 120}, {"positiveButton", "positiveButton"}), true);
  EXPECT_EQ(Answer({Currency::YellPoint, 6}, {"positiveButton", "negativeButton"}), false);
}

TEST_F(CurrencyTest, NothingIsPaidOnceTheCampaignHasEnded) {
  const auto merge = [](const char* data) {
    app::StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(data)));
  };
  merge("boost { add { key: 5 value { boost_id: 5 expired_at: 'FFFFFFFF' } } }");
  asking = AskForPrice(
      {.body = "body", .payment = {Currency::Dodo, 50}, .boostCampaign = proto::BoostSourceMain::EquipmentLvUpCost});
  Wait(0.5);
  merge("boost { del: 5 }");
  support::Press("positiveButton");
  Wait(0.5);
  EXPECT_EQ(ShownText<AlertDialogView>("body"), "Shop/PriceChanged");
  support::Press("positiveButton");
  Wait(0.5);
  EXPECT_FALSE(asking.Get());
}

TEST_F(CurrencyTest, VideoMustBeWatchedToItsEnd) {
  for (const bool isWatched : {true, false}) {
    const auto offer = ConfirmAdvertisement({.body = "", .current = 2, .max = 5});
    Wait(0.5);
    EXPECT_EQ(ShownText<ConfirmCurrencyDialogView>("positiveValue"), "2/5");
    support::Press("positiveButton");
    Wait(0.5);
    EXPECT_NE(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    auto& video = *services.videos.back();
    video.received.OnNext({});
    Wait(0.1);
    if (isWatched) video.completed.OnNext({});
    video.closed.OnNext({});
    Wait(0.5);
    EXPECT_EQ(ShownText<AlertDialogView>("body"), isWatched ? "" : "Dialog/WatchAdsWasStopped");
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    if (!isWatched) support::Press("positiveButton");
    Wait(0.5);
    EXPECT_EQ(offer.Get(), isWatched);
  }
}

TEST_F(CurrencyTest, NoVideoIsOfferedWhenNoneIsLeft) {
  for (const uint32_t max : {5, 0}) {  // all watched, and a slot whose period has ended
    const auto offer = ConfirmAdvertisement({.body = "", .current = max, .max = max});
    Wait(0.5);
    EXPECT_EQ(ShownText<AlertDialogView>("body"), "Dialog/WatchAdsNoneLeft");
    support::Press("positiveButton");
    Wait(0.5);
    EXPECT_FALSE(offer.Get());
  }
}

TEST_F(CurrencyTest, VideoThatNeverLoadsIsCancelled) {
  const auto offer = ConfirmAdvertisement({.body = "", .current = 0, .max = 5});
  Wait(0.5);
  support::Press("positiveButton");
  Wait(31);
  EXPECT_EQ(ShownText<AlertDialogView>("body"), "Dialog/WatchAdsWasStopped");
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
}

}  // namespace
}  // namespace ui
