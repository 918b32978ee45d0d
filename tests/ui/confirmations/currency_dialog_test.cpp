// Whether the player can pay, and what they hear if not.

#include "ui/confirmations/currency_dialog.h"

#include "app/stored_data/stored_context.h"
#include "engine/device/services.h"
#include "engine/ui/button.h"
#include "pmisc/guild.pb.h"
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
  void Ask(const CurrencyPayment& payment) {
    paying = ConfirmCurrency({.body = "body",
                              .payment = payment,
                              .positive = [this] { answer = "paid"; },
                              .negative = [this] { answer = "refused"; }});
    Wait(0.5);
    support::Press("positiveButton");
    Wait(0.5);
    // Otherwise something else has opened.
    if (answer.empty()) answer = ShownText<AlertDialogView>("body");
  }

  const support::MasterInTest master{""};
  const engine::LogCapture log;
  std::string answer;
  rx::Disposable paying;
};

TEST_F(CurrencyTest, IsPaidWithOnlyWhenThereIsEnough) {
  const CurrencyItem ticket{.id = 7, .name = "Ticket", .icon = {}, .loader = {}};
  const auto guild = std::make_shared<pmisc::Guild>(Record<pmisc::Guild>("dodo: 5"));
  const struct {
    CurrencyPayment payment;
    const char* answer;
  } cases[] = {
      {{Currency::Cash, 1000}, "paid"},
      {{Currency::Dodo, 500}, "paid"},
      {{Currency::Dodo, 501}, "Dialog/NotEnoughDodo"},
      {{Currency::Mileage, 11}, "Dialog/NotEnoughMileage"},
      {{Currency::RedOrb, 50}, "paid"},
      {{Currency::RedOrb, 120}, "Dialog/UseBlueOrb"},
      {{Currency::RedOrb, 151}, "Dialog/NotEnoughOrb"},
      {{Currency::BlueOrb, 100}, "paid"},
      {{Currency::Item, 3, ticket}, "paid"},
      {{Currency::Item, 4, ticket}, "Dialog/NotEnoughItem"},
      {{Currency::GuildDodo, 5, {}, guild}, "paid"},
      {{Currency::GuildDodo, 1}, "Dialog/NotEnoughDodo"},
      {{Currency::GuildSandMoon, 0}, "paid"},
  };
  for (const auto& c : cases) {
    answer.clear();
    Ask(c.payment);
    EXPECT_EQ(answer, c.answer) << engine::EnumName(c.payment.currency) << " " << c.payment.price;
    paying.Dispose();
    EXPECT_TRUE(Shown<AlertDialogView>().empty()) << "goes with the question";
  }
}

TEST_F(CurrencyTest, LeadsToWhereThereIsMore) {
  scene::TransitionArg next;
  const auto way = scene::Transition::ObserveTransition().Subscribe([&](const auto& to) { next = to; });
  Ask({Currency::Mileage, 11});
  support::Press("positiveButton");
  EXPECT_EQ(next.nextScene, "shop");
  const auto shelf = std::dynamic_pointer_cast<scene::ShopSceneParameter>(next.nextArg);
  ASSERT_TRUE(shelf);
  EXPECT_EQ(shelf->viewSubCategory, 3u);
  way.Dispose();
}

TEST_F(CurrencyTest, BlueOrbsPayOnlyWhenThePlayerAgrees) {
  for (const char* const button : {"positiveButton", "negativeButton"}) {
    answer.clear();
    Ask({Currency::RedOrb, 120});
    answer.clear();
    support::Press(button);
    EXPECT_EQ(answer, button == std::string("positiveButton") ? "paid" : "refused");
    Wait(0.5);
  }
}

TEST_F(CurrencyTest, OutlivesItsHandle) {
  Ask({Currency::Dodo, 501});
  paying = {};
  Wait(0.5);
  EXPECT_EQ(ShownText<AlertDialogView>("body"), "Dialog/NotEnoughDodo");
}

TEST_F(CurrencyTest, AVideoIsRewardedWhenItWasWatchedToItsEnd) {
  for (const bool isWatched : {true, false}) {
    answer.clear();
    const auto offer =
        ConfirmAdvertisement({.body = "", .current = 2, .max = 5, .positive = [this] { answer = "got"; }});
    Wait(0.5);
    EXPECT_EQ(ShownText<ConfirmCurrencyDialogView>("positiveValue"), "2/5");
    support::Press("positiveButton");
    EXPECT_NE(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    auto& video = *services.videos.back();
    video.received.OnNext({});
    Wait(0.1);
    if (isWatched) video.completed.OnNext({});
    video.closed.OnNext({});
    Wait(0.5);
    EXPECT_EQ(answer, isWatched ? "got" : "");
    EXPECT_EQ(ShownText<AlertDialogView>("body"), isWatched ? "" : "Dialog/WatchAdsWasStopped");
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    offer.Dispose();
  }
}

TEST_F(CurrencyTest, AVideoThatNeverLoadsLetsThePlayerGoOn) {
  const auto offer = ConfirmAdvertisement({.body = "", .current = 0, .max = 5});
  Wait(0.5);
  support::Press("positiveButton");
  Wait(31);
  EXPECT_EQ(ShownText<AlertDialogView>("body"), "Dialog/WatchAdsWasStopped");
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
}

TEST_F(CurrencyTest, CanBeAwaited) {
  const struct {
    CurrencyPayment payment;
    std::vector<const char*> presses;
    bool isAgreed;
  } cases[] = {
      {{Currency::Dodo, 500}, {"positiveButton"}, true},
      {{Currency::Dodo, 500}, {"negativeButton"}, false},
      {{Currency::Dodo, 501}, {"positiveButton", "positiveButton"}, false},
      {{Currency::RedOrb, 60}, {"positiveButton", "positiveButton"}, true},
      {{Currency::YellPoint, 6}, {"positiveButton", "negativeButton"}, false},
  };
  for (const auto& c : cases) {
    const auto question = ConfirmCurrencyAsync({.body = "body", .payment = c.payment});
    for (const char* button : c.presses) {
      Wait(1);
      EXPECT_FALSE(question.IsDone());
      support::Press(button);
    }
    Wait(1);
    EXPECT_EQ(question.Get(), c.isAgreed) << c.payment.price;
  }
}

}  // namespace
}  // namespace ui
