#include "features/goals/events/exchange/item_exchange_event_system_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/item_get.h"
#include "features/goals/events/exchange/item_exchange_confirm_dialog_view.h"
#include "features/items/inventory/rules/exchange_max_count.h"
#include "master/look_up.h"
#include "net/api/inventory_api.h"
#include "pmaster/item.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace goals {

using app::AppDateTime;
using app::Term;
using common::Exchange;

namespace {

int PlayerPower() { return static_cast<int>(character::ParameterFactory::CreateByTotal({.useCache = true})->Power()); }

std::string TimeUntilReset(engine::TimeSpan left) {
  if (left.Days() >= 2) return Term("Days", left.Days());
  return engine::Format("{0:00}：{1:00}：{2:00}", left.Days() * 24 + left.Hours(), left.Minutes(), left.Seconds());
}

}  // namespace

void ItemExchangeEventSystemView::Open(std::shared_ptr<ItemExchangeEventSystem> game, const EventModel& model) {
  stall = std::move(game);
  inventory.emplace(app::StoredContext::Instance());
  rows.emplace(*scrollView);
  FollowEvent(*stall, model);
  RunOn(rx::Observable<Exchange>(chosen), [this](const Exchange& exchange) { return ExecAsync(exchange); });

  const auto now = AppDateTime::Now();
  subscriptions << model.ObserveUpdated().StartWith(now).Subscribe([this](engine::DateTime time) {
    ShowPeriod(time);
    auto exchanges = stall->ExchangeList(time);
    Stock stock;
    for (const Exchange& each : exchanges) stock.emplace_back(each.Master().id(), each.RemainingCount());
    if (stock != shownStock) ShowList(std::move(exchanges));
    shownStock = std::move(stock);
  });
  // The rows show the player's items, so any change updates them.
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe(
      [this](auto) { ShowList(stall->ExchangeList(AppDateTime::Now())); });
}

void ItemExchangeEventSystemView::ShowPeriod(engine::DateTime now) {
  constexpr std::string_view kMinutes = "yyyy.MM.dd HH:mm";
  const auto reset = NextStockReset(stall->ResetType(), now);
  titleText->SetText(Term(reset ? "Event/ResettingStockLabel" : "Title/HeldPeriod"));
  if (reset)
    periodText->SetText(
        engine::Format("{0} {1}", Term("Event/RemainTimeReset").ToString(), TimeUntilReset(*reset - now)));
  else if (AppDateTime::IsIndefinite(stall->CloseDateTime()))
    periodText->SetText(Term("Event/NeverEnds"));
  else
    periodText->SetText(engine::Format("{0} - {1}", stall->OpenDateTime().ToString(kMinutes),
                                       stall->CloseDateTime().ToString(kMinutes)));
}

void ItemExchangeEventSystemView::ShowList(std::vector<Exchange> exchanges) {
  clicks.Clear();
  rows->SetList(
      std::move(exchanges), [](auto& row, const Exchange& exchange) { row.SetExchange(exchange); },
      [this](auto& row, const Exchange&) {
        clicks << row.ObserveClicked().Subscribe([this, &row](auto) {
          if (const auto* const pair = rows->GetPair(row)) chosen.OnNext(Exchange(pair->model));
        });
      });
}

engine::Task<> ItemExchangeEventSystemView::ExecAsync(Exchange exchange) {
  const auto tellOutOfPeriod = [exchange] {
    return ui::Inform(Term("Event/ExchangeErrorOutOfPriod", exchange.ResultList().front().Name()));
  };
  if (!master::IsInPeriod(exchange.Master())) co_return co_await tellOutOfPeriod();
  const auto& stored = app::StoredContext::Instance();
  const auto max = items::ExchangeMaxCountProvider(stored, *inventory).CalcMaxCount(exchange);
  if (max.count == 0)
    co_return co_await ui::Inform(Term("CharacterTop/FragmentExchangeOverflowMessage", max.errorMessage));

  const int powerBefore = PlayerPower();
  const uint32_t count = co_await ItemExchangeConfirmDialogView::ChooseCount(exchange, max.count);
  if (!stall->IsOpen(AppDateTime::Now())) co_return co_await ui::Inform(Term("Dialog/EventFinished"));
  if (!master::IsInPeriod(exchange.Master())) co_return co_await tellOutOfPeriod();
  if (count == 0) co_return;

  co_await net::ItemApi::ExchangeAsync(exchange.Master().id(), count);
  co_await common::ItemGet::Open(exchange.GetRewardList(count));
  ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, PlayerPower());
}

}  // namespace goals
