/*
 * Builds the requests that lock, sell, improve, dye and put runes into equipment. Requests with
 * lists fill an ApiParameter, to which AddEach adds ids and AddItems adds items with their
 * quantities. Those that need only the equipment id go through PostEquipment, and LimitBreak alone
 * sends a protobuf message. Nothing is kept between calls and no argument is checked here, so ids,
 * quantities and slots reach the server as the caller gave them.
 */
#include "net/api/equipment_api.h"

#include "proto/equipment.pb.h"

namespace net {
namespace {

// Adds an id field and a quantity field for each item.
void AddItems(ApiParameter& fields, EquipmentApi::Items items, std::string_view id = "item_id",
              std::string_view quantity = "item_quantity") {
  // Id and quantity belong together by position, so they must be added in turn. Item 5 twice and
  // item 9 once give item_id 5, item_quantity 2, item_id 9, item_quantity 1. An empty list adds no
  // fields, and an item listed twice is sent twice.
  for (const auto& item : items) fields.Add(id, item.itemId).Add(quantity, item.quantity);
}

// Maps an index from zero to a field name: 0 gives rune1, 5 gives rune6, and 6, the last one,
// gives rune_ex. Attaching and detaching share it, so both use the same order of slots.
std::string RuneSlot(size_t index) {
  return index == EquipmentApi::RuneSlots - 1 ? "rune_ex" : "rune" + std::to_string(index + 1);
}

// Returns the client without a reply type. The return type of the calling method turns it into a
// Call.
ProtoHttpClient PostEquipment(std::string path, uint64_t equipmentId) {
  return Post(std::move(path), {{"equipment_id", equipmentId}});
}

}  // namespace

Call<proto::Nocontent> EquipmentApi::Lock(uint64_t equipmentId) {
  return PostEquipment("/equipment/protect/lock", equipmentId);
}

Call<proto::Nocontent> EquipmentApi::Unlock(uint64_t equipmentId) {
  return PostEquipment("/equipment/protect/unlock", equipmentId);
}

Call<proto::EquipmentSellReceive> EquipmentApi::Sell(Ids equipmentIds) {
  return Post("/equipment/sell", ApiParameter().AddEach("equipment_id", equipmentIds));
}

Call<proto::EquipmentDetail> EquipmentApi::EquipmentDetail(uint64_t playerId, uint64_t equipmentId) {
  return Get("/equipment/detail", {{"target_player_id", playerId}, {"equipment_id", equipmentId}});
}

Call<proto::EquipmentRecordList> EquipmentApi::GetAreaRecordsList(uint32_t stageId) {
  return Post("/equipment/record", {{"stage_id", stageId}});
}

Call<proto::Nocontent> EquipmentApi::Forge(uint64_t equipmentId, Ids materials, Items items) {
  // The ApiParameter that AddEach is called on ends with this statement, so `fields` must be a
  // value of its own and not a reference. AddItems then needs it as a named variable.
  auto fields = ApiParameter{{"equipment_id", equipmentId}}.AddEach("material_id", materials);
  AddItems(fields, items);
  return Post("/equipment/forge", fields);
}

Call<proto::Nocontent> EquipmentApi::ForgeStylish(uint64_t equipmentId, uint64_t material) {
  return Post("/equipment/forge/stylish", {{"equipment_id", equipmentId}, {"material_id", material}});
}

// The items are one pool for all the equipment. No field says which piece gets which item.
Call<proto::Nocontent> EquipmentApi::BatchLevelUp(Ids equipmentIds, Items items) {
  auto fields = ApiParameter().AddEach("equipment_id", equipmentIds);
  AddItems(fields, items);
  return Post("/equipment/bulkforge", fields);
}

// Takes a single piece of equipment, like the Evolution overload with items, but uses another
// path.
Call<proto::Nocontent> EquipmentApi::BatchRarityUp(uint64_t equipmentId, Items items) {
  ApiParameter fields{{"equipment_id", equipmentId}};
  AddItems(fields, items);
  return Post("/equipment/forge/evolution", fields);
}

Call<proto::Nocontent> EquipmentApi::Evolution(uint64_t equipmentId, Items items) {
  ApiParameter fields{{"equipment_id", equipmentId}};
  AddItems(fields, items);
  return Post("/equipment/evolution/material", fields);
}

// The overload for paying with equipment instead of items, for several pieces at once. The request
// holds two flat lists in the caller's order, without a field that links a material to a piece.
Call<proto::Nocontent> EquipmentApi::Evolution(Ids equipmentIds, Ids materials, bool isForAd) {
  return Post(
      "/equipment/evolution/synthesis",
      ApiParameter{{"ad_flag", isForAd}}.AddEach("equipment_ids", equipmentIds).AddEach("material_ids", materials));
}

// Sends one delivery, named by its sequence id, so several deliveries need several calls.
// Finishing is a separate request, LREvolution.
Call<proto::Nocontent> EquipmentApi::DeliveryForLREvolution(uint64_t equipmentId, uint32_t sequenceId) {
  return Post("/equipment/liberation/material", {{"equipment_id", equipmentId}, {"seq_id", sequenceId}});
}

Call<proto::Nocontent> EquipmentApi::LREvolution(uint64_t equipmentId) {
  return PostEquipment("/equipment/liberation/finish", equipmentId);
}

// The map holds each item at most once, whereas the Items lists of the other methods may repeat
// one.
Call<proto::Nocontent> EquipmentApi::LimitBreak(uint64_t equipmentId, Ids materials,
                                                const std::map<uint32_t, uint32_t>& items) {
  proto::LimitBreakRequest request;
  request.set_equipment_id(equipmentId);
  request.mutable_material_equipment_id()->Add(materials.begin(), materials.end());
  // insert doesn't replace existing keys, but the request is new and its map empty, so each entry
  // gets in.
  request.mutable_material_items()->insert(items.begin(), items.end());
  return PostRecord("/equipment/limitbreak", request).Parallel();
}

Call<proto::EquipmentEnhanceResponse> EquipmentApi::Enhance(uint64_t equipmentId, Items items, Items boosts, bool loops,
                                                            bool stops) {
  ApiParameter fields{{"equipment_id", equipmentId}, {"loop_flag", loops}, {"stop_flag", stops}};
  AddItems(fields, items);
  // The boosts need field names of their own. With the default names they would be
  // indistinguishable from the items above.
  AddItems(fields, boosts, "boost_item_id", "boost_item_quantity");
  return Post("/equipment/enhance", fields);
}

Call<proto::Nocontent> EquipmentApi::EnhanceInherit(uint64_t equipmentId, uint64_t material) {
  return Post("/equipment/inherit/enhancement", {{"equipment_id", equipmentId}, {"material_id", material}});
}

// Pays with another piece of equipment, while WeaponSkillEnhanceMaterial pays with an item from
// the bag.
Call<proto::Nocontent> EquipmentApi::WeaponSkillEnhanceSynthesis(uint64_t equipmentId, uint64_t material,
                                                                 uint32_t slot) {
  return Post("/equipment/weapon_skill/enhance/synthesis",
              {{"slot", slot}, {"equipment_id", equipmentId}, {"material_id", material}});
}

// Names the item but no quantity, so with loop_flag the caller can't tell the server how many to
// use at most.
Call<proto::EquipmentEnhanceResponse> EquipmentApi::WeaponSkillEnhanceMaterial(uint64_t equipmentId, uint32_t itemId,
                                                                               uint32_t slot, bool loops, bool stops) {
  return Post(
      "/equipment/weapon_skill/enhance/material",
      {{"slot", slot}, {"equipment_id", equipmentId}, {"item_id", itemId}, {"loop_flag", loops}, {"stop_flag", stops}});
}

Call<proto::Nocontent> EquipmentApi::EquipmentOptionSkillRedraw(uint64_t equipmentId, bool isForAd) {
  return Post("/equipment/option_skill/redraw", {{"equipment_id", equipmentId}, {"ad_flag", isForAd}});
}

Call<proto::Nocontent> EquipmentApi::JobWeaponSelect(uint32_t rewardId, uint32_t rewardSequenceId) {
  return Post("/job/weapon/select", {{"reward_id", rewardId}, {"reward_seq_id", rewardSequenceId}});
}

Call<proto::Nocontent> EquipmentApi::RuneAttach(uint64_t equipmentId, std::span<const uint64_t, RuneSlots> runeIds) {
  ApiParameter fields{{"equipment_id", equipmentId}};
  // The span's type fixes its length at seven, so the index stays in range. Each slot is sent,
  // even if its id is 0, so the caller must also fill in the slots that are not meant to change.
  for (size_t i = 0; i < RuneSlots; ++i) fields.Add(RuneSlot(i), runeIds[i]);
  return Post("/equipment/rune/attach", fields);
}

// Takes a yes or no for each slot, not rune ids. With true at index 0 and 6 and false elsewhere,
// rune1 and rune_ex are marked for detaching and rune2 to rune6 are not.
Call<proto::Nocontent> EquipmentApi::RuneDetach(uint64_t equipmentId, std::span<const bool, RuneSlots> detaches) {
  ApiParameter fields{{"equipment_id", equipmentId}};
  for (size_t i = 0; i < RuneSlots; ++i) fields.Add(RuneSlot(i), TrueOrFalse(detaches[i]));
  return Post("/equipment/rune/detach", fields);
}

Call<proto::Nocontent> EquipmentApi::RuneDetachAll(uint64_t equipmentId) {
  return PostEquipment("/equipment/rune/detach/all", equipmentId);
}

Call<proto::Nocontent> EquipmentApi::EquipmentColorSet(uint64_t equipmentId, uint32_t colorId) {
  return Post("/equipment/dyeing", {{"equipment_id", equipmentId}, {"color_id", colorId}});
}

// Removing a dye has its own path, so no color id has to stand for "none".
Call<proto::Nocontent> EquipmentApi::EquipmentColorReset(uint64_t equipmentId) {
  return PostEquipment("/equipment/dyeing/reset", equipmentId);
}

}  // namespace net
