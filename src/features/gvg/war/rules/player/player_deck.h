// The three characters of a player. An index outside 0 to 2 throws ArgumentOutOfRange.

#pragma once

#include <array>
#include <optional>
#include <span>

#include "features/gvg/war/rules/player/player_records.h"
#include "features/gvg/war/rules/player/recoverer.h"

namespace gvg {

class PlayerDeck {
 public:
  static constexpr int kLength = 3;
  using Parameters = std::array<PlayerParameter, kLength>;

  // The characters start with full HP and MP; the remaining slots are disabled.
  explicit PlayerDeck(std::span<const PlayerParameter> parameters);

  BasicStatus& GetBasicStatus(int index);
  const std::array<BasicStatus, kLength>& GetBasicStatuses() const { return slots; }
  // The same character until it is dead, then the first living one.
  const BasicStatus& Current() const;

  bool IsAllDead() const;
  bool IsAllHpFull() const { return IsAllFull(&BasicStatus::hp); }
  bool IsAllMpFull() const { return IsAllFull(&BasicStatus::mp); }
  Parameters GetCurrentParameters() const { return ToParameters(&LifeStatus::current); }
  Parameters GetMaxParameters() const { return ToParameters(&LifeStatus::max); }

  void FullRecoveryAll();
  // Recover all characters once. They return the frames until the next recovery: the longest interval of the
  // characters, at least a second.
  int RecoverHp(const Recoverer& recoverer) { return Recover(recoverer, &BasicStatus::hp, recoverer.HpRate()); }
  int RecoverMp(const Recoverer& recoverer) { return Recover(recoverer, &BasicStatus::mp, recoverer.MpRate()); }

  // A new character starts with full HP and MP; an existing one keeps its current values.
  void Replace(int index, PlayerLife max);
  void Empty(int index) { GetBasicStatus(index) = {}; }
  void UpdateHpMp(int index, PlayerLife life);
  void UpdateHpMpWithRate(int index, PlayerHpMpRate rates);

 private:
  bool IsAllFull(LifeStatus BasicStatus::* life) const;
  Parameters ToParameters(int32_t LifeStatus::* value) const;
  int Recover(const Recoverer& recoverer, LifeStatus BasicStatus::* life, float rate);

  std::array<BasicStatus, kLength> slots;
  mutable std::optional<size_t> current;
};

}  // namespace gvg
