#include "features/goals/events/portal/event_portal_page_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/gacha.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/action_logs/action_log.h"
#include "scene/args/dungeon_args.h"
#include "scene/args/economy_args.h"
#include "scene/links/content_scene_transition.h"
#include "scene/links/transition_util.h"
#include "scene/navigation/transition.h"
#include "schema/enumeration.h"

namespace goals {

using app::AppDateTime;
using app::Term;
using common::ContentType;

void EventPortalItemView::Setup(const pmaster::Item& item) {
  icon->SetBonus(common::BonusFactory::Create(common::BonusSource{common::BonusType::Item, item.id()}));
  icon->OpenDetailsOnTap();
  const auto owned = app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, item.id());
  itemQuantity->SetText(app::ToCommaString(static_cast<int64_t>(owned)));
}

void EventPortalPageView::Created() {
  const auto on = [this](const auto& taps, auto go) {
    subscriptions << taps.Subscribe([this, go](auto) {
      if (page) go(*page);
    });
  };
  on(buttonLink->ObserveClick(),
     [](const auto& shown) { scene::TransitionUtil::JumpFromLinkFormat(shown.group->news_id(), /*isSound=*/true); });
  on(buttonGacha->ObserveTap(), [this](const auto& shown) {
    const auto arg = std::make_shared<scene::GachaTopArg>();
    arg->gachaId = shown.group->gacha_id();
    Go(ContentType::Gacha, "gacha_top", arg);
  });
  on(buttonQuestPortal->ObserveTap(), [this](const auto&) { Go(ContentType::Quest, "dungeon_top"); });
  on(buttonQuestTrigger->ObserveTap(), [this](const auto&) { GoToTriggerQuest(); });
  on(buttonEventMission->ObserveTap(), [this](const auto& shown) {
    const auto arg = std::make_shared<scene::MissionArgs>();
    arg->missionRestoreData.eventMissionGroupId = shown.eventMissionGroup->id();
    Go(ContentType::Mission, "mission", arg);
  });
  on(buttonSugoroku->ObserveClick(), [this](const auto& shown) { GoToGame(shown.sugoroku); });
  on(buttonRoulette->ObserveClick(), [this](const auto& shown) { GoToGame(shown.roulette); });
  on(buttonRouletteEx->ObserveClick(), [this](const auto& shown) { GoToGame(shown.rouletteEx); });
  on(buttonExchange->ObserveClick(), [this](const auto& shown) { GoToGame(shown.exchange); });
  buttonGacha->SetContent(ContentType::Gacha);
  buttonQuestPortal->SetContent(ContentType::Quest);
  buttonQuestTrigger->SetContent(ContentType::RequestsQuest);
  buttonEventMission->SetContent(ContentType::Mission);
  subscriptions << rx::Interval(1).Subscribe([this](auto) { UpdateDate(AppDateTime::Now()); });
}

void EventPortalPageView::Setup(const EventPortalPage& value) {
  page = value;
  shownState.reset();
  UpdateDate(AppDateTime::Now());
}

void EventPortalPageView::UpdateDate(engine::DateTime now) {
  if (!page) return;
  const EventState state = page->StateAt(now);
  if (std::exchange(shownState, state) != state) ShowState(state);
  for (auto* button : {&*buttonGacha, &*buttonQuestPortal, &*buttonQuestTrigger, &*buttonEventMission})
    button->UpdateButton(now);
}

void EventPortalPageView::ShowState(EventState state) {
  const bool isBeforeEvent = state == EventState::PreEvent;
  const uint32_t picture = isBeforeEvent ? page->group->notice_resource_id() : page->group->portal_resource_id();
  imageBackground->SetAssetPath(std::to_string(picture));
  eventName->SetText(master::MasterUtil::GetText(page->group->text_name()));
  eventDate->SetText(DateText(state));
  rootEventFinished->SetActive(state == EventState::AfterEvent);
  buttonLink->Object().SetActive(!page->group->news_id().empty());
  ways->SetActive(!isBeforeEvent);
  if (!isBeforeEvent) ShowWays();
}

std::string EventPortalPageView::DateText(EventState state) const {
  const std::string open = page->openDate.ToString("MM/dd"), close = page->closeDate.ToString("MM/dd");
  if (state == EventState::PreEvent) return Term("Event/ScheduledEvent", open);
  if (state == EventState::InProgress) return Term("Event/EventInProgress", open, close);
  const auto portalClose = AppDateTime::ParseDateTime(page->group->portal_close_date());
  return Term("Event/RewardReceivingPeriod", close, portalClose.ToString("MM/dd HH:mm:ss"));
}

void EventPortalPageView::ShowWays() {
  const auto setUp = [](EventPortalMenuButtonView& button, const auto& row) {
    button.Clear();
    if (row) button.Setup(row->open_date(), row->close_date());
  };
  setUp(*buttonEventMission, page->eventMissionGroup);
  setUp(*buttonQuestPortal, page->storyEvent);
  setUp(*buttonQuestTrigger, page->triggerDungeonEvent);
  buttonGacha->Clear();
  if (page->gacha) buttonGacha->Setup(page->gacha->start_date(), page->gacha->end_date());

  for (size_t i = 0; i < eventItemViews.size(); ++i) {
    eventItemViews[i]->Object().SetActive(i < page->items.size());
    if (i < page->items.size()) eventItemViews[i]->Setup(*page->items[i]);
  }
  buttonSugoroku->Object().SetActive(static_cast<bool>(page->sugoroku));
  buttonRoulette->Object().SetActive(static_cast<bool>(page->roulette));
  buttonRouletteEx->Object().SetActive(static_cast<bool>(page->rouletteEx));
  buttonExchange->Object().SetActive(static_cast<bool>(page->exchange));
}

void EventPortalPageView::Go(ContentType::Enum content, const std::string& sceneName, scene::SceneArgPtr arg) {
  scene::ActionLog::Send(scene::ActionLog::CreateSceneJump(ContentType::EventPortal, content, page->group->id()));
  scene::Transition::Jump(sceneName, std::move(arg));
}

void EventPortalPageView::GoToGame(const master::RowPtr<pmaster::Event>& event) {
  const auto arg = std::make_shared<scene::EventSceneArgs>();
  arg->focusEvent = true;
  arg->focusEventMasterId = event->id();
  Go(ContentType::Event, "event", arg);
}

// An event without requests has an area of its own in another dungeon.
void EventPortalPageView::GoToTriggerQuest() {
  constexpr uint32_t kAreaOfEvents = 5193;
  auto area = master::Find<pmaster::Area>(kAreaOfEvents);
  if (!area) area = master::FirstWith<&pmaster::Area::event_id>(page->triggerDungeonEvent->id());
  if (!area) return Go(ContentType::RequestsQuest, "dungeon_trigger_quest");
  const auto contents = master::Find<pmaster::Contents>(area->contents_id());
  const auto arg = std::make_shared<scene::DungeonSceneParameter>(contents->id());
  arg->viewAreaId = area->id();
  Go(ContentType::RequestsQuest, scene::SceneNameOf(schema::Known<proto::ContentsType::Enum>(contents->type())), arg);
}

}  // namespace goals
