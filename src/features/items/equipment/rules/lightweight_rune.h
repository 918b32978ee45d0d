// An owned rune: its master row and the player's record of it.

#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/checked.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Rune;
}  // namespace pmaster
namespace puser {
class Rune;
}  // namespace puser

namespace items {

class LightweightRune {
 public:
  using UserRecord = std::shared_ptr<const puser::Rune>;

  LightweightRune(const pmaster::Rune& master, UserRecord user) : master(&master), user(std::move(user)) {}

  uint64_t Id() const;
  const pmaster::Rune& Master() const { return *master; }
  // Valid until the next delta; keep SharedUser() across a wait.
  const puser::Rune& User() const { return *user; }
  const UserRecord& SharedUser() const { return user; }

  proto::Rarity::Enum RarityType() const;
  proto::RuneType::Enum RuneType() const;
  proto::RuneUseMaterialType::Enum UseMaterialType() const;
  bool IsEquipped() const;
  bool IsProtected() const;
  uint64_t AcquiredAt() const;  // Unix seconds, 0 when unreadable

  uint32_t Power() const;  // cached

  void Replace(UserRecord newer);

 private:
  const pmaster::Rune* master;
  UserRecord user;
  mutable std::optional<uint32_t> power;
  mutable uint64_t acquiredAt = 0;
};

using RunePtr = engine::CheckedShared<const LightweightRune>;
using RuneList = std::vector<RunePtr>;

// The order in which runes of one kind are sold and consumed.
void SortLowestLevelsFirst(RuneList& runes);

// Material runes have no stats; they are consumed to grow other runes.
bool IsMaterial(proto::RuneType::Enum type);
bool IsMaterial(const pmaster::Rune& rune);
bool IsRuneDetailAvailable(const pmaster::Rune& rune);  // not for the rarity-up materials

// A level 1 record without options, for previews.
puser::Rune GetDammyUserRune(const pmaster::Rune& rune);

}  // namespace items
