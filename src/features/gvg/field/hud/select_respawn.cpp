#include "features/gvg/field/hud/select_respawn.h"

#include <algorithm>

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/rx/time.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "master/look_up.h"
#include "net/api/player_api.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/item.pb.h"
#include "proto/user_data.pb.h"

namespace gvg {
namespace {

using app::Term;

bool IsAway(const Player& player) {
  return player.state == ePlayerState::Dead || player.state == ePlayerState::Leave || player.exitPenaltySec > 0;
}

// The penalty also runs during the battle's result scene, and its last seconds aren't worth a payment.
bool IsWorthPaying(const Player& player) {
  constexpr int kLeastSeconds = 2;
  return player.deathPenaltySec > kLeastSeconds * kFrameRate;
}

int ToSeconds(int frames) { return (frames + kFrameRate - 1) / kFrameRate; }

}  // namespace

void RespawnPayButton::ShowPrice(uint64_t held, uint64_t required, bool isOpen) {
  const bool isEnough = held >= required;
  textPrice->SetRichText(engine::Format(isEnough ? "{0}/{1}" : "<color=#ff0000>{0}</color>/{1}",
                                        app::ToSymbolNumber(static_cast<int64_t>(held)),
                                        app::ToCommaString(static_cast<int64_t>(required))));
  button->SetInteractable(isEnough && isOpen);
}

void RespawnPayButton::ShowItem(uint32_t resourceId) {
  if (std::exchange(shownItem, resourceId) != resourceId) itemIcon->SetAssetPath({std::to_string(resourceId)});
}

void RespawnPayButton::ShowCurrency(app::Currency currency) {
  currencyIcon->SetSprite(assets::ResourceContext::Instance().CurrencyIcon(currency));
}

void RespawnOption::Show(const std::string& name, bool isChosen, bool isOpen) {
  nameText->SetText(name);
  selected->SetActive(isChosen);
  button->SetInteractable(isOpen);
}

void SelectRespawn::Initialize(PlayerController& own) {
  figure = own;
  orbGradientButton->ShowCurrency(app::Currency::RedOrb);
  subscriptions << rx::EveryFrame(engine::Phase::Update).Subscribe([this](auto) { Follow(); });
  subscriptions << WebuSocketManager::Instance().On<from_server::Respawn>().Subscribe([this](const auto& respawn) {
    if (!WarSgl::Instance().IsMe(respawn.playerNo)) return;
    // The answer doesn't contain the remaining orbs and tickets.
    if (respawn.consumption > 0) net::PlayerApi::PlayerSync().Forget();
    isOut = respawn.type == eRespawnType::Penalty;
    figure->SetCurrentPos();
  });
  subscriptions << ticketGradientButton->ObserveClick().Subscribe([this](auto) { SendRespawn(eRespawnType::Ticket); })
                << orbGradientButton->ObserveClick().Subscribe([this](auto) { SendRespawn(eRespawnType::Orb); });
}

void SelectRespawn::Follow() {
  const auto player = WarSgl::Instance().GetPlayer();
  if (!player) return;
  const bool isOver = WarSgl::Instance().GetWar()->state == eWarState::WarIsOver;  // nobody returns after the war
  isOut = !isOver && (isOut || IsAway(*player));
  const bool isStunned = !isOver && !isOut && player->stunPenaltySec > 0;
  panel->SetActive(isOut || isStunned);
  if (!isOut && !isStunned) return;

  CountDownText(*player, isStunned);
  // A player who left a battle must first wait for the exit penalty.
  const bool isOpen = player->exitPenaltySec == 0;
  defeat->SetActive(player->deathPenaltySec > 0);
  if (!isOut) return;
  SetRespawnToggles(*WarSgl::Instance().GetWar(), player->team, isOpen);
  if (player->state == ePlayerState::Dead) ShowReturn();
  ShowPrices(*player, isOpen && IsWorthPaying(*player));
  if (player->deathPenaltySec + player->exitPenaltySec == 0)
    SendRespawn(player->state == ePlayerState::Dead ? eRespawnType::Revive : eRespawnType::None);
}

void SelectRespawn::CountDownText(const Player& player, bool isStunned) {
  const int exit = ToSeconds(player.exitPenaltySec), death = ToSeconds(player.deathPenaltySec);
  const int only = isStunned ? ToSeconds(player.stunPenaltySec) : exit + death;
  // Also if the death penalty has run out in the battle scene.
  const bool isDefeated = player.state == ePlayerState::Dead;
  reason->SetText(isStunned ? Term("Gvg/Stunned") : isDefeated ? Term("Gvg/Defeated") : Term("Gvg/Returning"));
  const auto wait = exit > 0 && death > 0 ? engine::Format("{0} + {1}", exit, death) : std::to_string(only);
  remaining->SetText(Term("Gvg/WaitSeconds", wait));
}

// Offers the sanctuary and the castles of the own side.
void SelectRespawn::SetRespawnToggles(const War& war, eTeam team, bool isOpen) {
  returnFacilityIds.assign(1, 0);
  for (const auto& [id, facility] : war.facilities) {
    if (facility->occupiedTeam != team) continue;
    if (facility->mapObjType == eMapObjType::Sanctuary) returnFacilityIds[0] = id;
    if (facility->mapObjType == eMapObjType::Castle) returnFacilityIds.push_back(id);
  }
  if (std::ranges::count(returnFacilityIds, returnFacilityId) == 0) returnFacilityId = returnFacilityIds[0];

  while (respawnToggles.size() < returnFacilityIds.size()) {
    auto& option = engine::InstantiateChild(*respawnOptionPrefab, *respawnToggleGroup);
    subscriptions << option.ObserveClick().Subscribe(
        [this, i = respawnToggles.size()](auto) { returnFacilityId = returnFacilityIds.at(i); });
    respawnToggles.emplace_back(option);
  }
  for (size_t i = 0; i < respawnToggles.size(); ++i) {
    respawnToggles[i]->Object().SetActive(i < returnFacilityIds.size());
    if (i >= returnFacilityIds.size()) continue;
    respawnToggles[i]->Show(i == 0 ? Term("Gvg/Respawn") : Term("Gvg/CastleNumber", static_cast<int>(i)),
                            returnFacilityIds[i] == returnFacilityId, isOpen);
  }
}

// Prices come from the master data and the player's records, so they are updated a few times a second, not in each
// frame.
void SelectRespawn::ShowPrices(const Player& player, bool isOpen) {
  constexpr double kPeriod = 0.2;
  const double now = engine::FrameLoop::Current().Time().unscaled;
  if (now < nextPrices) return;
  nextPrices = now + kPeriod;
  const auto& stored = app::StoredContext::Instance();
  const auto price = player.RespawnPenalty();
  const auto ticket = price && price->require_ticket() > 0 ? master::Find<pmaster::Item>(price->ticket_item_id())
                                                           : master::RowPtr<pmaster::Item>();
  ticketGradientButton->Object().SetActive(static_cast<bool>(ticket));
  if (ticket) {
    ticketGradientButton->ShowItem(static_cast<uint32_t>(ticket->resource_id()));
    const uint64_t held = app::GetItemQuantity(stored, proto::RewardItemCategory::Item, ticket->id());
    ticketGradientButton->ShowPrice(held, price->require_ticket(), isOpen);
  }
  const bool costsOrbs = price && price->require_red_orb() > 0;
  orbGradientButton->Object().SetActive(costsOrbs);
  if (costsOrbs) {
    const uint64_t held = stored.Get<proto::Currency>()->red_orb();  // blue orbs would be taken without a question
    orbGradientButton->ShowPrice(held, price->require_red_orb(), isOpen);
  }
}

// The figure lies at the chosen place, so that the player sees it.
void SelectRespawn::ShowReturn() {
  const auto& facility = WarSgl::Instance().GetWar()->GetFacility(returnFacilityId);
  figure->Object().Transform().SetPosition(MapUtil::GetPositionFromCell(facility->cellId));
}

// Sends at most one request per second, so that quick touches don't pay twice. After the penalty the request is
// repeated until the server agrees, because its clock may be behind.
void SelectRespawn::SendRespawn(eRespawnType type) {
  const double now = engine::FrameLoop::Current().Time().game;
  if (now < nextRequest) return;
  nextRequest = now + 1;
  WebuSocketManager::Instance().Send(to_server::Respawn{returnFacilityId, type});
}

}  // namespace gvg
