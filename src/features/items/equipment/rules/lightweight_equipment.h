// An owned piece of equipment: its master row and the player's record of it. Lists, decks and dialogs share one object
// per piece, which follows the stored data through its repository.

#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/checked.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Equipment;
class GachaPool;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

class LightweightEquipment;
using EquipmentPtr = engine::CheckedShared<const LightweightEquipment>;
using EquipmentList = std::vector<EquipmentPtr>;

class LightweightEquipment {
 public:
  using UserRecord = std::shared_ptr<const puser::Equipment>;

  LightweightEquipment(const pmaster::Equipment& master, UserRecord user);

  // An empty slot or selection. Its Category, Master, User and Power throw InvalidOperation.
  static const EquipmentPtr& Empty();
  // The same for an owned piece that the master data lacks, but with its id, so that edits send it back.
  static EquipmentPtr Unknown(UserRecord user);

  // Previews of pieces that the player doesn't own. Their id is 0.
  static EquipmentPtr SimulateMaxGrowth(const pmaster::Equipment& master);
  static EquipmentPtr SimulateNormalGrowth(const pmaster::Equipment& master, const pmaster::GachaPool& pool);
  static EquipmentPtr Preview(const pmaster::Equipment& master, puser::Equipment user, uint32_t weaponSkillLevel = 1);

  bool HasValue() const { return master != nullptr; }
  uint64_t Id() const;
  proto::EquipmentGroupCategory::Enum Category() const;
  const pmaster::Equipment& Master() const;
  // Valid until the next delta; keep SharedUser() across a wait.
  const puser::Equipment& User() const { return *SharedUser(); }
  const UserRecord& SharedUser() const;
  uint64_t AcquiredAt() const;  // Unix seconds, 0 when unreadable

  // With the player's own runes. Only the number is kept, because lists ask thousands of pieces for it.
  uint32_t Power() const;

  void Replace(UserRecord newer);
  void InvalidatePower() { power.reset(); }

 private:
  LightweightEquipment() = default;
  void RequireValue() const;

  const pmaster::Equipment* master = nullptr;
  UserRecord user;
  mutable std::optional<uint32_t> power;
  mutable uint64_t acquiredAt = 0;
};

}  // namespace items
