#include "features/goals/events/rules/event_model.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/events/rules/item_exchange_event.h"
#include "features/goals/events/rules/roulette_event.h"
#include "features/goals/events/rules/sugoroku_event.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_reward.pb.h"

namespace goals {
namespace {

using SystemPtr = std::shared_ptr<IEventSystem>;

// Returns null if the event's row or the item for its rolls is missing.
template <class System, class Row>
SystemPtr CreateRollSystem(const pmaster::Event& event, const master::RowPtr<Row>& row, std::string_view table) {
  if (!row) {
    engine::LogError(engine::Format("Master {0} (event_id = {1}) not found.", table, event.id()));
    return nullptr;
  }
  if (!master::Find<pmaster::Item>(row->event_item_id())) {
    engine::LogError(
        engine::Format("Master item (id={0}, {1}={2}) not found.", row->event_item_id(), table, event.id()));
    return nullptr;
  }
  return std::make_shared<System>(event, *row);
}

SystemPtr CreateSystem(const pmaster::Event& event) {
  switch (event.target_type()) {
    case proto::EventType::Sugoroku:
      return CreateRollSystem<SugorokuEventSystem>(event, master::EventSugorokuMaster::FindByEventId(event.id()),
                                                   "event_sugoroku");
    case proto::EventType::Roulette:
      return CreateRollSystem<RouletteEventSystem>(event, master::EventRouletteMaster::FindByEventId(event.id()),
                                                   "event_roulette");
    case proto::EventType::Exchange:
      return std::make_shared<ItemExchangeEventSystem>(event);
    default:
      engine::LogError(engine::Format("Undefined target_type {0}", event.target_type()));
      return nullptr;
  }
}

}  // namespace

EventModel::EventModel(const master::List<pmaster::Event>& events, const rx::Observable<engine::DateTime>& everySecond)
    : stored(app::StoredContext::Instance()), now(app::AppDateTime::Now()) {
  for (const auto* event : events) {
    engine::RunContained([&] {
      auto system = CreateSystem(*event);
      if (!system) return;
      system->Update(stored, now);
      systems.push_back(std::move(system));
    });
  }
  subscriptions << everySecond.Subscribe([this](engine::DateTime time) {
    now = time;
    Update();
  });
  subscriptions << stored.ObserveStoredDataDelta().Subscribe([this](auto) { Update(); });
}

void EventModel::Update() {
  for (const auto& system : systems) system->Update(stored, now);
  updated.OnNext(now);
}

rx::Observable<bool> EventModel::ObserveBadge(const master::List<pmaster::Event>& events,
                                              const rx::Observable<engine::DateTime>& everySecond) {
  const auto model = std::make_shared<EventModel>(events, everySecond);
  const auto hasAny = [systems = model->Systems()](auto) {
    return std::ranges::any_of(systems, &IEventSystem::HasBadge);
  };
  const auto states = model->ObserveUpdated().StartWith(model->now).Select(hasAny);
  return states.DistinctUntilChanged().Finally([model] {});  // the subscription keeps the model alive
}

rx::Observable<bool> ObserveEventBadge(uint32_t eventId) {
  master::List<pmaster::Event> events;
  if (const auto event = master::Find<pmaster::Event>(eventId)) events.push_back(event.get());
  return EventModel::ObserveBadge(events, common::BadgePolling::Instance().ObserveEverySecond());
}

master::List<pmaster::Event> FindOpenGameEvents(engine::DateTime now) {
  return master::Where(master::EventMaster::FindAll(), [now](const pmaster::Event& event) {
    return master::IsDisplayedEventScene(event) && master::IsInPeriod(event, now);
  });
}

master::List<pmaster::Event> FindGameEventsBeforeTheirEnd(engine::DateTime now) {
  return master::Where(master::EventMaster::FindAll(), [now](const pmaster::Event& event) {
    return master::IsDisplayedEventScene(event) && app::AppDateTime::IsBefore(now, event.close_date());
  });
}

}  // namespace goals
