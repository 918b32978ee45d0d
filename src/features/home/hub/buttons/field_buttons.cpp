#include "features/home/hub/buttons/field_buttons.h"

#include "app/clock/app_date_time.h"
#include "app/settings/configurations.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/unlocks/content_transition.h"
#include "features/home/hub/rules/hub_promotions.h"
#include "master/master_util.h"
#include "pmaster/event.pb.h"
#include "scene/links/transition_util.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/web/web_view_request.h"

namespace home {
namespace {

constexpr double kEventCheckSeconds = 60;
constexpr uint32_t kLastBeginnerJobLevel = 100;

}  // namespace

FieldQuestEventBadge::FieldQuestEventBadge() = default;
FieldQuestEventBadge::~FieldQuestEventBadge() = default;

void FieldQuestEventBadge::Created() {
  subscriptions << rx::Timer(0, kEventCheckSeconds).Subscribe([this](auto) {
    eventBadge->SetActive(IsInEvent(app::AppDateTime::Now()));
  });
}

FieldEventButtonView::FieldEventButtonView() = default;
FieldEventButtonView::~FieldEventButtonView() = default;

void FieldEventButtonView::Created() {
  subscriptions << button->ObserveClick().Subscribe(
      [](auto) { common::ContentTransition::Jump(common::ContentType::EventPortal); });
  const auto now = app::AppDateTime::Now();
  const auto group = FindAdvertisedEventGroup(now);
  const uint32_t picture = group ? group->home_button_resource_id() : 0;
  rootDefaultIcon->SetActive(picture == 0);
  eventImage->Object().SetActive(picture != 0);
  if (picture != 0) eventImage->SetAssetPath(std::to_string(picture));
  textNotice->Object().SetActive(static_cast<bool>(group));
  if (group) textNotice->SetText(GetEventNotice(*group, now));
}

rx::Observable<rx::Unit> FieldEventButtonView::ObserveClick() const { return button->ObserveClick(); }

FieldButtonBeginnerGuideView::FieldButtonBeginnerGuideView() = default;
FieldButtonBeginnerGuideView::~FieldButtonBeginnerGuideView() = default;

void FieldButtonBeginnerGuideView::Created() {
  const bool isWanted = app::IsSwitchedOn(app::SaveDataKey::ConfigurationsShowDispBeginnerGuide);
  if (!isWanted || app::MaxJobLv(app::StoredContext::Instance()) > kLastBeginnerJobLevel)
    return Object().SetActive(false);

  subscriptions << button->ObserveClick().Subscribe([](auto) {
    const auto link = master::MasterUtil::GetConstantValue<std::string>("beginner_guid_url");
    if (link.starts_with('/')) return ui::WebViewRequest::Open(link);
    if (!link.empty()) scene::TransitionUtil::JumpFromLinkFormat(link, /*isSound=*/true);
  });
}

}  // namespace home
