/*
 * Takes a suspension of the marquee and gives it back once the stored player data shows the
 * tutorial as done.
 */
#include "features/story/tutorials/first_play_marquee.h"

#include "app/advertising/ads.h"
#include "app/stored_data/player_queries.h"
#include "ui/marquee/general_marquee.h"

namespace story {

void SuspendMarqueeUntilTutorialIsDone() {
  const rx::Disposable suspension = ui::GeneralMarquee::Instance().Suspend();
  app::StoredContext::Instance()
      .ObserveStoredData<puser::Player>()
      .Where([](const auto& player) { return app::IsTutorialDone(*player); })
      .First()
      .Subscribe([suspension](const auto&) {
        app::Ads().TrackTutorialEvent();
        suspension.Dispose();
      })
      .Forget();
}

}  // namespace story
