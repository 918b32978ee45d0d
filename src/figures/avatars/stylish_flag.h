// Flags for the skins that a deck's line shows over its main equipment: one bit for each position.

#pragma once

#include <array>
#include <cstdint>

#include "engine/rx/property.h"

namespace figures {

class StylishFlag {
 public:
  // Overwrite marks a skin that an event puts on a character; decks don't store it.
  enum class Position { Head, Body, Costume, Weapon, Device, Overwrite };
  static constexpr std::array Positions{Position::Head, Position::Body, Position::Costume, Position::Weapon,
                                        Position::Device};

  static constexpr uint32_t ToBitFlag(Position position) { return 1u << static_cast<int>(position); }
  static constexpr bool HasFlag(uint32_t bits, Position position) { return (bits & ToBitFlag(position)) != 0; }

  explicit StylishFlag(uint32_t raw = 0) : bits(raw) {}

  uint32_t Raw() const { return bits.Value(); }
  bool HasFlag(Position position) const { return HasFlag(Raw(), position); }
  void SetFlag(Position position, bool enable) {
    bits = enable ? Raw() | ToBitFlag(position) : Raw() & ~ToBitFlag(position);
  }
  void FlipFlag(Position position) { SetFlag(position, !HasFlag(position)); }

  // Emits the position's flag at once, then its changes.
  rx::Observable<bool> ObserveChanged(Position position) const {
    return bits.Observe().Select([position](uint32_t raw) { return HasFlag(raw, position); }).DistinctUntilChanged();
  }

 private:
  rx::ReactiveProperty<uint32_t> bits;
};

}  // namespace figures
