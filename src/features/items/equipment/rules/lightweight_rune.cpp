/*
 * Answers questions about an owned rune from its master row and the player's record, and tells
 * material types from the others. Power and acquisition time are worked out on first request and
 * kept; Replace swaps the record and drops the power. The type checks compare enum numbers, so
 * they depend on the order of RuneType.
 */
#include "features/items/equipment/rules/lightweight_rune.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/rules/acquired_at.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace items {

uint64_t LightweightRune::Id() const { return user->id(); }
proto::Rarity::Enum LightweightRune::RarityType() const { return schema::Known<proto::Rarity::Enum>(master->rarity()); }
proto::RuneType::Enum LightweightRune::RuneType() const { return schema::Known<proto::RuneType::Enum>(master->type()); }

proto::RuneUseMaterialType::Enum LightweightRune::UseMaterialType() const {
  return schema::Known<proto::RuneUseMaterialType::Enum>(master->use_material_type());
}

bool LightweightRune::IsEquipped() const { return user->is_equipped() != 0; }
bool LightweightRune::IsProtected() const { return user->is_protected() != 0; }

uint64_t LightweightRune::AcquiredAt() const {
  if (acquiredAt == 0) acquiredAt = ParseAcquiredAt(user->acquired_at());
  return acquiredAt;
}

uint32_t LightweightRune::Power() const {
  if (!power) power = character::ParameterFactory::CreateByRune(*user).Power();
  return *power;
}

void LightweightRune::Replace(UserRecord newer) {
  user = std::move(newer);
  power.reset();
}

void SortLowestLevelsFirst(RuneList& runes) {
  // Stable, so runes of equal level keep the order they came in.
  std::ranges::stable_sort(runes, {}, [](const RunePtr& rune) { return rune->User().level(); });
}

bool IsMaterial(proto::RuneType::Enum type) {
  using Type = proto::RuneType;
  // Both ranges include their ends; a type numbered between them doesn't count as a material.
  return (type >= Type::NormalMaterial && type <= Type::AlmightyMaterial) ||
         (type >= Type::RarityUpMaterialAlmighty && type <= Type::RarityUpMaterialAttribute);
}

bool IsMaterial(const pmaster::Rune& rune) { return IsMaterial(schema::Known<proto::RuneType::Enum>(rune.type())); }

bool IsRuneDetailAvailable(const pmaster::Rune& rune) {
  using Type = proto::RuneType;
  // This tests only the second range of IsMaterial, so being a material doesn't by itself rule out
  // details.
  return rune.type() < Type::RarityUpMaterialAlmighty || rune.type() > Type::RarityUpMaterialAttribute;
}

puser::Rune GetDammyUserRune(const pmaster::Rune& rune) {
  puser::Rune user;
  user.set_rune_id(rune.id());
  user.set_level(1);
  return user;
}

}  // namespace items
