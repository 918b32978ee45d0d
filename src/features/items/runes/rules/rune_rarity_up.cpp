/*
 * Holds the rules for which runes a rarity-up may consume, and splits a bulk into bases and
 * materials. CanUseRarityUp() is the central test, which GetUsableRarityUpMaterials() applies to
 * the material runes. The bulk model works with copies of the base alone.
 */
#include "features/items/runes/rules/rune_rarity_up.h"

#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/runes.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

bool IsMaxRarity(const pmaster::Rune& rune) { return rune.rarity() > proto::Rarity::Sr; }

master::RowPtr<pmaster::Rune> NextRarityOf(const pmaster::Rune& rune) {
  if (IsMaterial(rune) || IsMaxRarity(rune)) return nullptr;
  return master::RuneMaster::FindByGroupIdAndRarity(rune.group_id(), rune.rarity() + 1);
}

bool CanUseRarityUp(const pmaster::Rune& base, const pmaster::Rune& consumed) {
  using Type = proto::RuneType;
  using Class = proto::RuneUseMaterialType;
  constexpr std::pair<uint32_t, uint32_t> kClassOfMaterial[] = {
      {Type::RarityUpMaterialStatusUp, Class::RarityUpStatusUp},
      {Type::RarityUpMaterialResist, Class::RarityUpResist},
      {Type::RarityUpMaterialSpecial, Class::RarityUpSpecial},
      {Type::RarityUpMaterialAttribute, Class::RarityUpAttribute},
  };
  if (consumed.rarity() != base.rarity()) return false;
  // The almighty material fits each base that accepts materials at all; the other four need the
  // matching class.
  if (consumed.type() == Type::RarityUpMaterialAlmighty) return base.use_material_type() != Class::None;
  for (const auto& [type, materialClass] : kClassOfMaterial) {
    if (consumed.type() == type) return base.use_material_type() == materialClass;
  }
  // What is not a listed material counts only as a copy, which means the same master row.
  return consumed.id() == base.id();
}

master::List<pmaster::Rune> GetUsableRarityUpMaterials(const pmaster::Rune& base) {
  auto materials =
      master::Where(master::AllWith<&pmaster::Rune::rarity>(base.rarity()),
                    [&base](const pmaster::Rune& rune) { return IsMaterial(rune) && CanUseRarityUp(base, rune); });
  // Moves the almighty kinds to the end and keeps the order otherwise. The presenter relies on
  // this when it shows the last kind and offers the first.
  std::ranges::stable_partition(
      materials, [](const auto* rune) { return rune->type() != proto::RuneType::RarityUpMaterialAlmighty; });
  return materials;
}

bool IsAttentionTarget(const puser::Rune& rune) {
  return rune.level() > 1 || rune.bonus_param_option1() || rune.bonus_param_option2() || rune.bonus_param_option3() ||
         rune.random_param_option1() || rune.random_param_option2() || rune.random_param_option3();
}

BulkRarityUpModel::BulkRarityUpModel(RunePtr chosen, RuneList owned, uint32_t requiredCount)
    : base(std::move(chosen)), copies(std::move(owned)), requiredCount(requiredCount) {
  // The base is left out here and counted again by UsableCount().
  std::erase_if(copies, [this](const RunePtr& rune) {
    return rune->Id() == base->Id() || rune->Master().id() != base->Master().id() || rune->IsEquipped() ||
           rune->IsProtected();
  });
  SortLowestLevelsFirst(copies);
}

uint32_t BulkRarityUpModel::MaxCount() const {
  // With 2 materials per base each rarity-up takes 3 runes, so 10 usable ones allow 3, unless the
  // constant is lower. The divisor counts the base too, so 0 required materials do not divide by
  // zero.
  return std::min(UsableCount() / BulkRequiredCount(),
                  master::MasterUtil::GetConstantValue<uint32_t>("rune_create_max_value"));
}

RuneRarityUpData BulkRarityUpModel::GetRarityUpData(uint32_t count) const {
  // Limits the count to the owned runes, which keeps the index into `copies` in range below.
  count = std::min(count, UsableCount() / BulkRequiredCount());
  if (count == 0) return {};
  RuneRarityUpData data{.baseRunes = {base->Id()}};
  // The chosen base is already in, hence one rune less. For a count of 2 with 2 materials each,
  // copies 0 to 3 become materials and copy 4 the second base, so the lowest levels are consumed
  // and higher ones kept.
  for (uint32_t i = 0; i < count * BulkRequiredCount() - 1; ++i)
    (i < count * requiredCount ? data.materialRunes : data.baseRunes).push_back(copies[i]->Id());
  return data;
}

}  // namespace items
