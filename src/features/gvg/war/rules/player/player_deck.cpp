/*
 * Keeps the HP and MP of a player's characters in fixed slots and remembers which one is fighting.
 * The maximum HP decides whether a slot is in use, so the checks for full and living characters
 * pass over empty slots. Recovery and updates write to the slots directly, and Current reacts to
 * them when it is next called.
 */
#include "features/gvg/war/rules/player/player_deck.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {

PlayerDeck::PlayerDeck(std::span<const PlayerParameter> parameters) {
  for (const auto& [index, life] : parameters) GetBasicStatus(index) = {{life.hp, life.hp}, {life.mp, life.mp}};
}

BasicStatus& PlayerDeck::GetBasicStatus(int index) {
  if (index < 0 || index >= kLength) {
    throw engine::ArgumentOutOfRange(engine::Format("Index out of range {0}/{1}", index, kLength), "index");
  }
  return slots[index];
}

const BasicStatus& PlayerDeck::Current() const {
  // The remembered slot wins while it lives: if character 0 dies and 1 takes over, reviving 0
  // doesn't switch back.
  if (current && slots[*current].IsAlive()) return slots[*current];
  auto found = std::ranges::find_if(slots, &BasicStatus::IsAlive);
  // With nobody alive, a remembered slot stays. Without one, the first slot with no HP is taken,
  // even a disabled one.
  if (found == slots.end() && !current) found = std::ranges::find_if(slots, &BasicStatus::IsDead);
  if (found != slots.end()) current = found - slots.begin();
  return slots[current.value_or(0)];
}

// A deck without characters counts as dead.
bool PlayerDeck::IsAllDead() const { return std::ranges::none_of(slots, &BasicStatus::IsAlive); }

bool PlayerDeck::IsAllFull(LifeStatus BasicStatus::* life) const {
  return std::ranges::all_of(slots, [life](const auto& slot) { return slot.IsDisabled() || (slot.*life).IsFull(); });
}

PlayerDeck::Parameters PlayerDeck::ToParameters(int32_t LifeStatus::* value) const {
  Parameters parameters;
  for (int i = 0; i < kLength; ++i) parameters[i] = {i, {slots[i].hp.*value, slots[i].mp.*value}};
  return parameters;
}

void PlayerDeck::FullRecoveryAll() {
  for (auto& slot : slots) {
    if (!slot.IsDisabled()) slot.FullRecovery();
  }
}

int PlayerDeck::Recover(const Recoverer& recoverer, LifeStatus BasicStatus::* life, float rate) {
  // Intervals of 30, 120 and 80 frames give 120.
  int frames = kFrameRate;
  for (auto& slot : slots) frames = std::max(frames, recoverer.Recover(slot.*life, rate));
  return frames;
}

void PlayerDeck::Replace(int index, PlayerLife max) {
  auto& slot = GetBasicStatus(index);
  // Read before the new maximum is set, which would make the slot look used.
  const bool wasDisabled = slot.IsDisabled();
  slot.hp.max = max.hp;
  slot.mp.max = max.mp;
  if (wasDisabled) slot.FullRecovery();
}

void PlayerDeck::UpdateHpMp(int index, PlayerLife life) {
  auto& slot = GetBasicStatus(index);
  slot.hp.current = life.hp;
  slot.mp.current = life.mp;
}

void PlayerDeck::UpdateHpMpWithRate(int index, PlayerHpMpRate rates) {
  auto& slot = GetBasicStatus(index);
  // Rates refer to the slot's maximum, so that must be up to date first.
  slot.hp.SetRate(rates.hpRate);
  slot.mp.SetRate(rates.mpRate);
}

}  // namespace gvg
