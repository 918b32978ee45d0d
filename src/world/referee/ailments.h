// What ailments and helpful statuses do to who has them. Their rows' param1 to param5 mean what the client's
// descriptions say of them.

#pragma once

#include <optional>
#include <span>
#include <vector>

#include "proto/enum_battle.pb.h"
#include "realtime/messages/skill_messages.h"

namespace engine {
class Random;
}
namespace pmaster {
class StatusAilment;
}

namespace world {

namespace messages = realtime::messages;

struct Fighter;

using AilmentKind = proto::StatusAilment::Enum;
using Hits = std::vector<messages::HitEffect>;

struct FighterAilment {
  explicit FighterAilment(const pmaster::StatusAilment& row);

  AilmentKind Kind() const;
  uint8_t PropertyIndex() const;

  const pmaster::StatusAilment* row;
  bool stopsActions;
  float left;
  float sinceTick = 0;
  float pool = 0;  // of a barrier: the damage that it still absorbs
};

using Ailments = std::vector<FighterAilment>;

const FighterAilment* FindAilment(const Ailments& ailments, AilmentKind kind);
// Returns whether there was one.
bool RemoveAilment(Ailments& ailments, AilmentKind kind);

// How their ailments multiply the damage that one deals to the other.
double DamageRateOf(const Ailments& attackers, const Ailments& targets, bool isMagical);
// The share of the damage taken that hurts the attacker.
double CounterRateOf(const Ailments& ailments, bool isMagical);

// Lets them run. Returns their ticks: poison, regeneration, and the countdown of a fate, which kills.
Hits AdvanceAilments(Fighter& fighter, float seconds);
// When paralysis or confusion costs the next turn, what is to be shown.
Hits MissTurn(Fighter& fighter, engine::Random& random);

}  // namespace world
