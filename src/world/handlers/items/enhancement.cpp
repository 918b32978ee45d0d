// Level-ups, enhancement, inheritance and limit breaks.

#include "features/items/enhancement/rules/enhancement.h"

#include "engine/random/random.h"
#include "features/items/enhancement/rules/enhancement_materials.h"
#include "features/items/enhancement/rules/level_up.h"
#include "features/items/enhancement/rules/limit_break.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "proto/equipment.pb.h"
#include "world/conditions.h"
#include "world/first_play.h"
#include "world/handlers/character/equipment_achievements.h"
#include "world/handlers/items/materials.h"
#include "world/routes.h"

namespace world {
namespace {

// ---- level-up

// Returns the experience that is lost because it exceeds the level cap.
uint32_t AddExp(puser::Equipment& piece, uint32_t exp) {
  Require(piece.level() < items::LevelMax(piece), "the piece is at its level cap");
  const uint32_t taken = std::min(exp, items::RemainTotalExp(piece));
  piece.set_level(items::CalcLevelExpectancy(piece, taken).level());
  piece.set_exp(piece.exp() + taken);
  return exp - taken;
}

uint32_t TakeExpItems(Request& request, const ItemAmounts& amounts, const puser::Equipment& base) {
  uint32_t exp = 0;
  for (const auto& [item, quantity] : amounts) {
    Require(items::EquipmentExp(*item) > 0 && items::CanUseMaterial(*item, base), "the item is no level-up material");
    TakeItem(request, item->id(), quantity);
    exp += quantity * items::EquipmentExp(*item);
  }
  return exp;
}

void Forge(Request& request) {
  const puser::Equipment base = OwnedEquipment(request, request.Id("equipment_id"));
  const auto amounts = ReadItemAmounts(request);
  const auto materialIds = request.Ids("material_id");
  const uint64_t count = TotalQuantity(amounts) + materialIds.size();
  Require(count > 0 && count <= items::LevelUpMaterialLimit(), "too few or too many materials");

  uint32_t exp = TakeExpItems(request, amounts, base);
  for (const uint64_t id : materialIds) {
    const auto material = TakeMaterial(request, id, base);
    Require(items::GroupCategory(material) == items::GroupCategory(base), "the material is of another category");
    exp += items::MaterialExp(material);
  }
  PayCoins(request, Campaign::EquipmentLvUpCost, items::CostCoin(base, exp, {}));
  AddExp(OwnedEquipment(request, base.id()), exp);
  CountCondition(request, proto::ConditionTypeID::EquipmentLevelUp);
  NoteEquipmentGrowth(request);
  PassFirstPlayStep(request, proto::Tutorial::BlacksmithLevelup);
}

// The items' experience is pooled and fills one piece after another.
void BulkForge(Request& request) {
  const auto ids = request.Ids("equipment_id");
  Require(!ids.empty() && ids.size() <= items::kMaxBatchLevelUp, "too few or too many pieces");
  const puser::Equipment first = OwnedEquipment(request, ids.front());
  uint32_t exp = TakeExpItems(request, ReadItemAmounts(request), first);
  PayCoins(request, Campaign::EquipmentLvUpCost, items::CostCoin(first, exp, {}));
  for (const uint64_t id : ids) {
    puser::Equipment& piece = OwnedEquipment(request, id);
    Require(items::GroupCategory(piece) == items::GroupCategory(first), "the pieces are of several categories");
    exp = AddExp(piece, exp);
    CountCondition(request, proto::ConditionTypeID::EquipmentLevelUp);
  }
  NoteEquipmentGrowth(request);
}

// ---- enhancement

struct EnhancementOrder {
  ItemAmounts materials, boosts;
  bool isBlessed = false;
};

void RequireSlotFilled(const ItemAmounts& amounts, items::EnhancementSlot slot, const puser::Equipment& base) {
  for (const auto& amount : amounts)
    Require(items::EnhancementSlotOf(*amount.item, base) == slot, "the item doesn't fit its slot");
  Require(TotalQuantity(amounts) == items::RequiredQuantity(slot, base), "a try needs another quantity");
}

EnhancementOrder ReadOrder(const Request& request, const puser::Equipment& base) {
  using enum items::EnhancementSlot;
  EnhancementOrder order{ReadItemAmounts(request), ReadItemAmounts(request, "boost_item_id", "boost_item_quantity")};
  Require(!order.materials.empty(), "a try needs materials");
  order.isBlessed = items::EnhancementSlotOf(*order.materials.front().item, base) == Blessing;
  RequireSlotFilled(order.materials, order.isBlessed ? Blessing : Normal, base);
  if (!order.boosts.empty()) RequireSlotFilled(order.boosts, Boost, base);
  return order;
}

uint32_t PriceOfTry(Request& request, const puser::Equipment& piece) {
  return Boosted(request, Campaign::EquipmentEnhancementCost,
                 Existing(items::EnhancementRankOf(piece)).enhancement_cost());
}

bool CanPayAnotherTry(Request& request, const EnhancementOrder& order, const puser::Equipment& piece) {
  return request.Player().dodo() >= PriceOfTry(request, piece) && Holds(request, order.materials) &&
         Holds(request, order.boosts);
}

bool TryToEnhance(Request& request, const EnhancementOrder& order, puser::Equipment& piece) {
  const auto& rank = Existing(items::EnhancementRankOf(piece));
  Pay(request, app::Currency::Dodo, PriceOfTry(request, piece));
  TakeItems(request, order.materials);
  TakeItems(request, order.boosts);
  CountCondition(request, proto::ConditionTypeID::EquipmentEnhancement);

  const items::EnhancementChance chance(piece, !order.boosts.empty());
  if (request.Random().Next(100) >= static_cast<int>(chance.TotalPercent())) {
    const float bonus = order.isBlessed ? rank.bonus_rate2() : rank.bonus_rate1();
    piece.set_enhancement_correction_rate(piece.enhancement_correction_rate() + bonus);
    return false;
  }
  const uint32_t mostSteps = order.isBlessed ? items::BestBlessedEnhancement(piece) - piece.enhancement() : 1;
  piece.set_enhancement(piece.enhancement() + 1 + request.Random().Next(static_cast<int>(mostSteps)));
  piece.clear_enhancement_correction_rate();
  return true;
}

proto::EquipmentEnhanceResponse Enhance(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Require(!items::IsEnhancedMax(piece), "the piece is fully enhanced");
  const auto order = ReadOrder(request, piece);
  const bool stopsWhenCertain = request.Flag("stop_flag");
  const bool repeats = request.Flag("loop_flag") || stopsWhenCertain;

  proto::EquipmentEnhanceResponse reply;
  reply.set_try_count(1);
  while (!TryToEnhance(request, order, piece) && repeats && CanPayAnotherTry(request, order, piece)) {
    if (stopsWhenCertain && items::EnhancementChance(piece, false).gauge.IsFull()) break;
    reply.set_try_count(reply.try_count() + 1);
  }
  NoteEquipmentGrowth(request);
  PassFirstPlayStep(request, proto::Tutorial::BlacksmithEnhancement);
  return reply;
}

void InheritEnhancement(Request& request) {
  const puser::Equipment base = OwnedEquipment(request, request.Id("equipment_id"));
  const auto source = TakeEquipment(request, request.Id("material_id"));
  Require(items::CanInheritFrom(base, source), "the base can't inherit from that piece");
  TakeItem(request, Existing(items::InheritItem()).id(), items::kRequiredInheritItemCount);
  Pay(request, app::Currency::Dodo, items::InheritCost());
  puser::Equipment& piece = OwnedEquipment(request, base.id());
  piece.set_enhancement(source.enhancement());
  piece.clear_enhancement_correction_rate();
  NoteEquipmentGrowth(request);
}

// ---- limit break

void LimitBreak(Request& request) {
  const auto order = request.Body<proto::LimitBreakRequest>();
  const puser::Equipment base = OwnedEquipment(request, order.equipment_id());
  Require(items::IsLimitExceeded(base), "the piece can't take a limit break");

  uint64_t count = order.material_equipment_id_size();
  for (const uint64_t id : order.material_equipment_id())
    Require(items::IsLimitBreakMaterial(TakeMaterial(request, id, base), base), "the piece is no copy of the base");
  for (const auto& [id, quantity] : order.material_items()) {
    Require(items::IsLimitBreakMaterial(Existing(master::Find<pmaster::Item>(id)), base), "the item doesn't fit");
    TakeItem(request, id, quantity);
    count += quantity;
  }
  Require(count == items::LimitBreakRequiredCount(base), "a limit break needs another number of materials");
  PayCoins(request, Campaign::EquipmentLimitBreakSynthesisCost, items::LimitBreakCost());
  OwnedEquipment(request, base.id()).set_limit_break(base.limit_break() + 1);
}

const Routes enhancementRoutes = {{"/equipment/forge", Forge},
                                  {"/equipment/bulkforge", BulkForge},
                                  {"/equipment/enhance", Enhance},
                                  {"/equipment/inherit/enhancement", InheritEnhancement},
                                  {"/equipment/limitbreak", LimitBreak}};

}  // namespace
}  // namespace world
