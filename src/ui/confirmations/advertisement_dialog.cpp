#include "ui/confirmations/advertisement_dialog.h"

#include "app/advertising/ads_context.h"
#include "app/advertising/watch_video.h"
#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "engine/text/format.h"
#include "scene/surroundings.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/sounds/mute.h"

namespace ui {
namespace {

using app::Term;

engine::Task<bool> WatchAd() {
  // Release the screen before the sound, whichever ends first.
  const auto sound = Mute();
  const auto lock = app::LockInput(app::InteractableMask::Network);
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
  co_return co_await app::WatchVideo(app::AdsContext::Instance().RewardedAd());
}

engine::Task<bool> Refuse(std::string reason) {
  co_await Inform(std::move(reason));
  co_return false;
}

}  // namespace

engine::Task<bool> ConfirmAdvertisement(AdvertisementOffer offer) {
  if (scene::Surroundings::Instance().isInPartyRoomOrMatching())
    co_return co_await Refuse(Term("Dialog/WatchAdsFailed"));
  if (!app::AdsContext::Instance().RewardedAd().IsOffered())
    co_return co_await Refuse(Term("Dialog/WatchAdsUnavailable"));
  if (offer.current >= offer.max) co_return co_await Refuse(Term("Dialog/WatchAdsNoneLeft"));
  const auto dialog = ConfirmCurrencyDialog::Builder()
                          .SetContent({.body = offer.body,
                                       .currency = app::Currency::WatchAds,
                                       .useCurrencyValue = Term("RremainingNTimes", offer.max - offer.current),
                                       .value = engine::Format("{0}/{1}", offer.current, offer.max)})
                          .SetPositiveButton(Term("OK"))
                          .SetNegativeButton(Term("Cancel"))
                          .SetBackKeyButton(BackKeyButton::Negative)
                          .BuildOnWindow();
  if (co_await AnswerOf(dialog) != BackKeyButton::Positive) co_return false;
  co_return co_await WatchAd() || co_await Refuse(Term("Dialog/WatchAdsWasStopped"));
}

}  // namespace ui
