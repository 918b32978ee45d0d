/*
 * Predicts level-ups without changing the real pieces. For one piece it adds the experience of the
 * chosen items and pieces, then derives the new level, the rest to the cap and the price. For a
 * batch it pools the missing experience of all pieces and lets LevelUpMaterialSelection pick items
 * for the sum.
 */
#include "features/items/enhancement/rules/level_up.h"

#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_util.h"

namespace items {

uint32_t LevelUpMaterialLimit() {
  return master::MasterUtil::GetConstantValue<uint32_t>("max_equipment_forge_material_count");
}

LevelUpPreview PreviewLevelUp(const puser::Equipment& base, std::span<const uint64_t> materialIds,
                              const ItemQuantities& items) {
  // Kept apart from the total because CostCoin takes the item experience and the consumed pieces
  // separately.
  const uint32_t itemExp = LevelUpMaterialSelection(base).TotalExp(items);
  const uint32_t added = itemExp + CalcEquipmentMaterialExp(materialIds);
  const uint32_t toCap = RemainTotalExp(base);
  // The min stops the unsigned subtraction from wrapping: with 500 left to the cap, adding 700
  // leaves 0 and adding 200 leaves 300. The added experience itself is reported uncapped.
  return {CalcLevelExpectancy(base, added), added, toCap - std::min(toCap, added),
          CostCoin(base, itemExp, materialIds)};
}

float ExpGaugeRatio(const puser::Equipment& equipment) {
  const uint32_t required = RequiredExp(equipment);
  // A requirement of 0 counts as a full gauge, which also avoids dividing by zero.
  return required == 0 ? 1 : static_cast<float>(ExpPerLevel(equipment)) / static_cast<float>(required);
}

bool IsValuableMaterial(const puser::Equipment& material) {
  const auto category = GroupCategory(material);
  return material.rarity() >= proto::Rarity::Sr || material.enhancement() > 0 ||
         category == proto::EquipmentGroupCategory::StylishHead ||
         category == proto::EquipmentGroupCategory::StylishBody;
}

BatchLevelUpPlan PlanBatchLevelUp(const EquipmentList& pieces) {
  if (pieces.empty()) return {};
  const puser::Equipment& first = pieces.front()->User();
  LevelUpMaterialSelection materials(first);
  int64_t need = 0;
  for (const auto& piece : pieces) {
    // Narrows the list piece by piece, so what remains suits all of them. This must be finished
    // before Fill picks items.
    materials.KeepUsableFor(piece->User());
    need += RemainTotalExp(piece->User());
  }
  BatchLevelUpPlan plan;
  plan.isShort = materials.Fill(plan.items, need) > 0;
  // The first piece can stand for all in the price because the batch shares one category.
  plan.cost = CostCoin(first, materials.TotalExp(plan.items), {});
  return plan;
}

}  // namespace items
