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
  int uses = 0;    // blows that it has changed or answered
};

using Ailments = std::vector<FighterAilment>;

const FighterAilment* FindAilment(const Ailments& ailments, AilmentKind kind);
// Returns whether there was one.
bool RemoveAilment(Ailments& ailments, AilmentKind kind);

// ---- These three end what lasts for a number of blows.

// What the ailments of both leave of a blow's damage.
double ChangeDamage(double damage, Ailments& attackers, Ailments& targets, bool isMagical);
// The share of the damage taken that hurts the attacker.
double TakeCounterRate(Ailments& ailments, bool isMagical);
// What its stance deals to the attacker, or 0.
double TakeCounterattack(Fighter& fighter);

// ---- With time.

// Lets them run. Returns their ticks: poison, regeneration, and the countdown of a fate, which kills.
Hits AdvanceAilments(Fighter& fighter, float seconds);
// When paralysis or confusion costs the next turn, what is to be shown.
Hits MissTurn(Fighter& fighter, engine::Random& random);

}  // namespace world
