#include "features/home/housing/placement/roriz_ap_buttons.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/housing_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/sound.h"
#include "engine/rx/time.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "master/look_up.h"
#include "master/queries/housing.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/args/field_args.h"

namespace home {
namespace {

// Emits now, when the light changes, and after each interval.
rx::Observable<rx::Unit> ObserveApEvery(double seconds) {
  return app::StoredContext::Instance()
      .ObserveChangedStoredDataDelta<proto::StoredRorizAp>()
      .AsUnit()
      .Merge(rx::Interval(seconds).AsUnit())
      .StartWith({});
}

}  // namespace

void RorizAPItemButton::Created() {
  subscriptions << ObserveApEvery(30).Subscribe([this](auto) { SetupGauge(); });
}

void RorizAPItemButton::SetupGauge() {
  const auto& stored = app::StoredContext::Instance();
  const ApState state = ApStateOf(stored);
  iconImage->Object().SetActive(state != ApState::None);
  emptyIconImage->Object().SetActive(state == ApState::None);
  flame->SetActive(state == ApState::Burning);
  gaugeLifespan->SetFillAmount(0);
  if (state == ApState::None) return remainingTime->SetText(app::Term("Field/LightsSetting"));

  const auto ap = app::GetRorizAp(stored);
  const auto light = master::RorizApItemMaster::FindById(ap->item_id());
  if (const auto item = master::Find<pmaster::Item>(ap->item_id()))
    iconImage->SetAssetPath(assets::AssetPath(std::to_string(item->resource_id())));
  if (state == ApState::UsedUp) return remainingTime->SetText(app::Term("Field/LightUsedUp"));
  if (!light) return remainingTime->SetText("");
  gaugeLifespan->SetFillAmount(static_cast<float>(ap->ap()) / static_cast<float>(std::max(light->ap(), 1u)));
  remainingTime->SetText(RemainingTimeText(GetRemainingTimeSeconds(*ap, *light, app::AppDateTime::Now())));
}

void RorizApItemLotButton::Created() {
  subscriptions << ObserveApEvery(1).Subscribe([this](auto) { UpdateGauge(); });
  subscriptions << buttonUpdate->ObserveClick().Subscribe([](auto) {
    const auto args = std::make_shared<scene::FieldNormalArgs>();
    args->uiMode = scene::FieldNormalArgs::Mode::Roriz;
    scene::Transition::Jump("field_normal", args);
  });
}

void RorizApItemLotButton::UpdateGauge() {
  const auto& stored = app::StoredContext::Instance();
  float fill = 0;
  if (ApStateOf(stored) == ApState::Burning) {
    const auto ap = app::GetRorizAp(stored);
    const auto light = master::RorizApItemMaster::FindById(ap->item_id());
    fill = light ? LotteryProgress(*ap, *light, app::AppDateTime::Now()) : 0;
  }
  gauge->SetFillAmount(fill);
  clockHand->Object().Transform().SetLocalAngles({0, 0, -360 * fill});
  if (fill >= 1 && !rootFullInfo->IsActive()) audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_83");
  rootFullInfo->SetActive(fill >= 1);
}

}  // namespace home
