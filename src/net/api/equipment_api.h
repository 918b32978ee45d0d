// Equipment, its growth and its runes. `materials` are pieces of equipment that are consumed, `items` are items from
// the bag.

#pragma once

#include <map>
#include <span>

#include "net/api/item_quantity.h"
#include "net/call.h"

namespace proto {
class EquipmentDetail;
class EquipmentEnhanceResponse;
class EquipmentRecordList;
class EquipmentSellReceive;
class Nocontent;
}  // namespace proto

namespace net {

struct EquipmentApi {
  using Ids = std::span<const uint64_t>;
  using Items = std::span<const ItemQuantity>;

  static Call<proto::Nocontent> Lock(uint64_t equipmentId);
  static Call<proto::Nocontent> Unlock(uint64_t equipmentId);
  static Call<proto::EquipmentSellReceive> Sell(Ids equipmentIds);
  // For another player's equipment.
  static Call<proto::EquipmentDetail> EquipmentDetail(uint64_t playerId, uint64_t equipmentId);
  static Call<proto::EquipmentRecordList> GetAreaRecordsList(uint32_t stageId);

  // ---- Levels and rarity.
  static Call<proto::Nocontent> Forge(uint64_t equipmentId, Ids materials, Items items);
  static Call<proto::Nocontent> ForgeStylish(uint64_t equipmentId, uint64_t material);
  static Call<proto::Nocontent> BatchLevelUp(Ids equipmentIds, Items items);
  static Call<proto::Nocontent> BatchRarityUp(uint64_t equipmentId, Items items);
  static Call<proto::Nocontent> Evolution(uint64_t equipmentId, Items items);
  static Call<proto::Nocontent> Evolution(Ids equipmentIds, Ids materials, bool isForAd);
  static Call<proto::Nocontent> DeliveryForLREvolution(uint64_t equipmentId, uint32_t sequenceId);
  static Call<proto::Nocontent> LREvolution(uint64_t equipmentId);
  // Sent in parallel to the queue.
  static Call<proto::Nocontent> LimitBreak(uint64_t equipmentId, Ids materials,
                                           const std::map<uint32_t, uint32_t>& items);

  // ---- Enhancement. `loops` repeats it until it succeeds; `stops` ends that when success is certain.
  static Call<proto::EquipmentEnhanceResponse> Enhance(uint64_t equipmentId, Items items, Items boosts, bool loops,
                                                       bool stops);
  static Call<proto::Nocontent> EnhanceInherit(uint64_t equipmentId, uint64_t material);

  // ---- Skills.
  static Call<proto::Nocontent> WeaponSkillEnhanceSynthesis(uint64_t equipmentId, uint64_t material, uint32_t slot);
  static Call<proto::EquipmentEnhanceResponse> WeaponSkillEnhanceMaterial(uint64_t equipmentId, uint32_t itemId,
                                                                          uint32_t slot, bool loops, bool stops);
  static Call<proto::Nocontent> EquipmentOptionSkillRedraw(uint64_t equipmentId, bool isForAd);
  static Call<proto::Nocontent> JobWeaponSelect(uint32_t rewardId, uint32_t rewardSequenceId);

  // ---- Runes. Each request contains all slots: six and an extra one.
  static constexpr size_t RuneSlots = 7;
  static Call<proto::Nocontent> RuneAttach(uint64_t equipmentId, std::span<const uint64_t, RuneSlots> runeIds);
  static Call<proto::Nocontent> RuneDetach(uint64_t equipmentId, std::span<const bool, RuneSlots> detaches);
  static Call<proto::Nocontent> RuneDetachAll(uint64_t equipmentId);

  // ---- Dyes.
  static Call<proto::Nocontent> EquipmentColorSet(uint64_t equipmentId, uint32_t colorId);
  static Call<proto::Nocontent> EquipmentColorReset(uint64_t equipmentId);
};

}  // namespace net
