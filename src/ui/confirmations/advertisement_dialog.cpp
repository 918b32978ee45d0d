#include "ui/confirmations/advertisement_dialog.h"

#include "app/advertising/ads_context.h"
#include "app/advertising/watch_video.h"
#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "engine/text/format.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/sounds/mute.h"

namespace ui {
namespace {

using app::Term;

std::function<bool()>& IsInParty() {
  static std::function<bool()> isInParty;
  return isInParty;
}

engine::Task<> WatchAd(std::function<void()> positive, OpenedDialogs opened) {
  // Whatever ends first, the screen comes back before the sound.
  const auto sound = Mute();
  const auto lock = app::LockInput(app::InteractableMask::Network);
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
  const bool isWatched = co_await app::WatchVideo(app::AdsContext::Instance().RewardedAd());
  if (!isWatched) {
    opened->push_back(Owned(OpenOk(Term("Dialog/WatchAdsWasStopped"))));
  } else if (positive) {
    positive();
  }
}

}  // namespace

void UseIsInParty(std::function<bool()> isInParty) { IsInParty() = std::move(isInParty); }

rx::Disposable ConfirmAdvertisement(const AdvertisementOffer& offer) {
  if (IsInParty() && IsInParty()()) return Owned(OpenOk(Term("Dialog/WatchAdsFailed")));
  if (!app::AdsContext::Instance().RewardedAd().IsOffered()) return Owned(OpenOk(Term("Dialog/WatchAdsUnavailable")));
  const auto opened = std::make_shared<std::vector<rx::Disposable>>();
  ConfirmCurrencyDialog::Builder builder;
  builder
      .SetContent({.body = offer.body,
                   .currency = app::Currency::WatchAds,
                   .useCurrencyValue = Term("RremainingNTimes", offer.max - offer.current),
                   .value = engine::Format("{0}/{1}", offer.current, offer.max)})
      .SetPositiveButton(Term("OK"),
                         [opened, positive = offer.positive] { opened->push_back(WatchAd(positive, opened).Owned()); })
      .SetNegativeButton(Term("Cancel"), offer.negative)
      .SetBackKeyButton(BackKeyButton::Negative);
  opened->push_back(Owned(builder.BuildOnWindow()));
  return EndTogether(opened);
}

}  // namespace ui
