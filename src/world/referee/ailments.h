// The effects of ailments and helpful statuses on a fighter. The client's descriptions of them explain param1 to param5
// of their rows.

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
  int uses = 0;    // blows that it has changed or answered
};

using Ailments = std::vector<FighterAilment>;

const FighterAilment* FindAilment(const Ailments& ailments, AilmentKind kind);
// Returns whether there was one.
bool RemoveAilment(Ailments& ailments, AilmentKind kind);

// ---- called for each blow; they also end ailments that last for a number of blows

// A blow's damage after the ailments of both sides.
double ChangeDamage(double damage, Ailments& attackers, Ailments& targets, bool isMagical);
// The share of the damage taken that hurts the attacker.
double TakeCounterRate(Ailments& ailments, bool isMagical);
// The damage that the ailment Counterattack deals to the attacker, or 0.
double TakeCounterattack(Fighter& fighter);

// ---- as time passes

// Advances all ailments. Returns the hits of poison, regeneration and the countdown of Fate, which kills at 0.
Hits AdvanceAilments(Fighter& fighter, float seconds);
// The hits to show if paralysis or confusion costs the fighter this turn; empty if not.
Hits MissTurn(Fighter& fighter, engine::Random& random);

}  // namespace world
