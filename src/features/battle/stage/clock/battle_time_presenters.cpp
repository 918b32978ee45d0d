/*
 * Feeds clock views with elapsed seconds, taken either from the battle's total time or from the
 * app's clock in each frame. A limit is set on the view before the subscription starts, and the
 * view works out what to display. The subscription holds the view weakly, so updates for a
 * destroyed view are skipped.
 */
#include "features/battle/stage/clock/battle_time_presenters.h"

#include "app/clock/app_date_time.h"
#include "engine/rx/time.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/state/rules/battle_field_data.h"

namespace battle {
namespace {

template <class View>
rx::Disposable RunClock(View& view, const rx::Observable<float>& elapsed) {
  view.SetActive(true);
  return elapsed.Subscribe([clock = engine::Weak(&view)](float seconds) {
    if (clock) clock->UpdateTimeSeconds(seconds);
  });
}

}  // namespace

rx::Disposable BattleTimeLimitUIPresenter::CreateFromLimitTime(BattleBasicTimeLimitView& view, float limitTime,
                                                               BattleFieldData& field) {
  view.SetLimitTime(limitTime);
  return RunClock(view, field.totalBattleTime);
}

rx::Disposable BattleTimeLimitUIPresenter::CreateFromCloseTs(BattleBasicTimeLimitView& view, int64_t closeTs) {
  // `start` is captured once, so the limit and the elapsed time count from the same moment. If
  // closing is 90 s away, the limit is 90, and 20 s later the view gets 20 and has 70 left.
  const auto since = [start = app::AppDateTime::Now()](engine::DateTime time) {
    return static_cast<float>((time - start).TotalSeconds());
  };
  // A closing time in the past gives a limit of 0 instead of a negative one.
  view.SetLimitTime(std::max(since(app::AppDateTime::FromUnixTime(closeTs)), 0.f));
  return RunClock(view, rx::EveryFrame(engine::Phase::LateUpdate).Select([since](rx::Unit) {
    return since(app::AppDateTime::Now());
  }));
}

rx::Disposable BattleTimeElapsedUIPresenter::CreateFromTotalTime(BattleTimeElapsedView& view, BattleFieldData& field) {
  return RunClock(view, field.totalBattleTime);
}

}  // namespace battle
