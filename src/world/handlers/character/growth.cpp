// Making elixirs, and awakening equipment.

#include "features/character/growth/rules/awakening.h"
#include "features/character/growth/rules/elixir.h"
#include "pmaster/equipment_growth.pb.h"
#include "proto/equipment.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

character::Holdings HoldingsOf(Request& request) {
  const auto quantity = [&items = request.Data().item().list()](uint32_t id) -> uint64_t {
    return items.contains(id) ? items.at(id).quantity() : 0;
  };
  return {quantity, request.Player().dodo()};
}

void TakeCosts(Request& request, const character::MaterialCosts& costs, uint64_t dodo) {
  for (const auto& [itemId, count] : costs) TakeItem(request, itemId, count);
  Pay(request, app::Currency::Dodo, dodo);
}

void MakeElixir(Request& request) {
  const uint32_t id = request.Number("elixir_id"), count = request.Number("quantity");
  uint32_t totalJobLevel = 0;
  for (const auto& [jobId, job] : request.Data().job().list()) totalJobLevel += job.level();
  puser::Elixir& record = (*request.Data().mutable_elixir()->mutable_list())[id];
  const character::CharacterElixirModel elixir(id, {std::max(record.rank(), 1u), record.level()}, totalJobLevel);
  Require(elixir.IsKnown(), "there is no such elixir");
  Require(count >= 1 && count <= elixir.CalcMakeableMaxCountWithInRank(HoldingsOf(request)), "that many can't be made");

  TakeCosts(request, elixir.Materials(count), uint64_t{elixir.Dodo()} * count);
  if (record.acquired_at().empty()) record.set_acquired_at(request.Date());
  record.set_elixir_id(id);
  record.set_rank(elixir.Rank());
  record.set_level(elixir.NowLevel() + count);
  CountCondition(request, proto::ConditionTypeID::Elixir, count);
}

void AwakenEquipment(Request& request) {
  puser::Equipment& piece = Owned(*request.Data().mutable_equipment(), request.Id("equipment_id"));
  const auto price = [&request](uint32_t dodo) {
    return Boosted(request, proto::BoostSourceMain::EquipmentAwakeningCost, dodo);
  };
  Require(character::EvaluateAwakening(piece, HoldingsOf(request), price).canAwaken, "the piece can't be awakened now");
  const auto recipe = character::RecipeOf(*character::NextAwakeningStep(piece));
  TakeCosts(request, character::GetItemListRecipe(*recipe), price(recipe->dodo()));
  piece.set_awakening(piece.awakening() + 1);
}

proto::EquipmentAwakeningResetResult ResetAwakening(Request& request) {
  puser::Equipment& piece = Owned(*request.Data().mutable_equipment(), request.Id("equipment_id"));
  Require(piece.awakening() != 0, "the piece isn't awakened");
  const auto reset = character::AwakeningReset::Of(piece);
  Pay(request, app::Currency::BlueOrb, reset.blueOrbs);
  piece.set_awakening(0);
  proto::EquipmentAwakeningResetResult reply;
  for (const auto& [itemId, count] : reset.returned) {
    proto::RewardInfo material;
    material.set_target_type(proto::RewardItemCategory::Item);
    material.set_target_id(itemId);
    material.set_quantity(count);
    GrantOrSendPresent(request, material, reply);
  }
  return reply;
}

const Routes characterGrowthRoutes = {
    {"/elixir/manufacture", MakeElixir},
    {"/equipment/awakening", AwakenEquipment},
    {"/equipment/awakeningreset", ResetAwakening},
};

}  // namespace
}  // namespace world
