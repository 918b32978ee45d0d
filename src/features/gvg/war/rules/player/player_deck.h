// The three characters that a player fields. An index outside 0 to 2 is an ArgumentOutOfRange.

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

  // The listed characters are at full HP and MP; the other slots are disabled.
  explicit PlayerDeck(std::span<const PlayerParameter> parameters);

  BasicStatus& GetBasicStatus(int index);
  const std::array<BasicStatus, kLength>& GetBasicStatuses() const { return slots; }
  // Stays the same character until that one is down; then the first living one.
  const BasicStatus& Current() const;

  bool IsAllDead() const;
  bool IsAllHpFull() const { return IsAllFull(&BasicStatus::hp); }
  bool IsAllMpFull() const { return IsAllFull(&BasicStatus::mp); }
  Parameters GetCurrentParameters() const { return ToParameters(&LifeStatus::current); }
  Parameters GetMaxParameters() const { return ToParameters(&LifeStatus::max); }

  void FullRecoveryAll();
  // One tick for all. Return the frames until the next: the longest wait of any, at least a second.
  int RecoverHp(const Recoverer& recoverer) { return Recover(recoverer, &BasicStatus::hp, recoverer.HpRate()); }
  int RecoverMp(const Recoverer& recoverer) { return Recover(recoverer, &BasicStatus::mp, recoverer.MpRate()); }

  // A newly filled slot starts full; a character that was there keeps its current values.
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
