#include "features/gvg/field/hud/action_button.h"

#include "app/text/localized_format_string.h"
#include "audio/sound.h"
#include "features/gvg/field/hud/menu_place.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "scene/back_key_event.h"
#include "ui/buttons/long_press.h"

namespace gvg {
namespace {

using app::Term;

constexpr int kCheerSe = 10489;

}  // namespace

ActionButton::Orders ActionButton::OrdersOf(eActionMenu menu) {
  switch (menu) {
    case eActionMenu::Battle_Menu:
      return {Order::Attack};
    case eActionMenu::BreakInto_Cheer_Menu:
      return {Order::Join, Order::Cheer};
    case eActionMenu::BreakInto_Battle_Menu:
      return {Order::BreakIn, Order::Attack};
    case eActionMenu::Defense_Menu:
      return {Order::BreakIn};
    case eActionMenu::Dismantle_LongTap:
      return {Order::Dismantle};
    default:
      return {};
  }
}

void ActionButton::Created() {
  for (size_t i = 0; i < buttons.size(); ++i) {
    subscriptions << buttons[i]->ObserveClick().Subscribe([this, i](auto) { Execute(OrdersOf(offer.menu)[i]); });
  }
  // Dismantling needs a long press, so that no building is lost by accident.
  auto& hold = ui::LongPress::Of(*buttons[0]);
  hold.seconds = 1;
  subscriptions << hold.Observe().Subscribe([this](bool isHeld) {
    if (isHeld) WebuSocketManager::Instance().Send(to_server::Dismantle{target.id});
  });
  subscriptions << WebuSocketManager::Instance().On<BattleError>().Subscribe(
      [](const auto&) { WarSgl::Instance().EnqueueMessage(WarSgl::Message::UnknownJoinBattle); });
  subscriptions << WebuSocketManager::Instance().On<from_server::BattleCheer>().Subscribe([](const auto& cheer) {
    if (WarSgl::Instance().IsMe(cheer.playerNo)) audio::Sound::Instance().PlaySE(kCheerSe);
  });
}

bool ActionButton::Show(ActionTarget shown) {
  target = shown;
  const auto& own = WarSgl::Instance();
  offer = OfferFor(*own.GetWar(), *own.GetPlayer(), target);
  if (offer.refusal) WarSgl::Instance().EnqueueMessage(*offer.refusal);
  const bool hasMenu = offer.menu != eActionMenu::None;
  hasMenu ? Object().SetActive(true) : Hide();
  if (hasMenu) backKey = scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] { Hide(); });
  return hasMenu || offer.refusal;
}

void ActionButton::Hide() {
  target = {};
  backKey.Clear();
  if (mapObjBuilder) mapObjBuilder->Highlight({});
  Object().SetActive(false);
}

void ActionButton::LateUpdate() {
  const auto& own = WarSgl::Instance();
  const auto position = own.GetPlayer() ? PositionOf(*own.GetWar(), target) : std::nullopt;
  if (position) offer = OfferFor(*own.GetWar(), *own.GetPlayer(), target);
  if (!position || offer.menu == eActionMenu::None) return Hide();

  mapObjBuilder->Highlight(offer.menu == eActionMenu::BreakInto_Cheer_Menu ? offer.battleId : kNoneBattleId);
  const Orders orders = OrdersOf(offer.menu);
  for (size_t i = 0; i < orders.size(); ++i) ShowOrder(i, orders[i]);
  auto& hold = ui::LongPress::Of(*buttons[0]);
  hold.SetEnabled(offer.menu == eActionMenu::Dismantle_LongTap);  // the other actions take presses of any length
  const float held = hold.Progress();
  longTapGauge->SetActive(held > 0);
  longTapGaugeMask->SetFillAmount(held);
  HangFrom(Object(), MapUtil::PosToVector3(*position));
}

void ActionButton::ShowOrder(size_t index, Order order) {
  const std::string texts[] = {
      "",
      Term("Gvg/Attack"),
      Term("Gvg/Join", offer.freePlaces),
      Term("Gvg/BreakIn"),
      offer.cheerCoolDownSeconds > 0 ? Term("Gvg/CheerAgain", offer.cheerCoolDownSeconds) : Term("Gvg/Cheer"),
      Term("Gvg/Dismantle")};
  buttons[index]->Object().SetActive(order != Order::None);
  labels[index]->SetText(texts[static_cast<size_t>(order)]);
  const bool isUsable =
      (order != Order::Join || offer.freePlaces > 0) && (order != Order::Cheer || offer.cheerCoolDownSeconds == 0);
  buttons[index]->SetInteractable(isUsable);
}

// Ignores further touches until the server has had time to answer: it would refuse a second order.
void ActionButton::Execute(Order order) {
  constexpr double kAnswerSeconds = 0.5;
  const double now = engine::FrameLoop::Current().Time().unscaled;
  if (orderedAt >= 0 && now - orderedAt < kAnswerSeconds) return;
  orderedAt = now;
  auto& server = WebuSocketManager::Instance();
  switch (order) {
    case Order::Attack:
      if (target.type == eActionTargetType::Player) server.Send(to_server::HealthCheck{target.id});
      if (target.type == eActionTargetType::Facility) server.Send(to_server::FacilityBattleStart{target.id});
      if (target.type == eActionTargetType::Beast) server.Send(to_server::BeastBattleStart{target.id});
      return;
    case Order::Join:
      return server.Send(to_server::BattleJoin{.battleId = offer.battleId});
    case Order::BreakIn:
      return server.Send(to_server::BattleJoin{.facilityId = target.id});
    case Order::Cheer:
      return server.Send(to_server::BattleCheer{offer.battleId});
    default:
      return;
  }
}

}  // namespace gvg
