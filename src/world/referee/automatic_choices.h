// What the fighters of a battle choose when their player gives no order. Monsters and bots always choose by themselves.

#pragma once

#include <optional>
#include <vector>

#include "engine/random/random.h"
#include "world/referee/fighter.h"

namespace world {

// Whether a skill that is ready is used now. In semi-auto mode, only healing skills are, if an ally is about to fall.
// `lowestHpRate` is that of the allies.
bool UsesByItself(const FightingDeck& deck, const FighterSkill& skill, float lowestHpRate);
// The line that replaces the front: the one that the player has ordered, or else the healthiest, if the front has
// fallen or is about to.
std::optional<size_t> LineToSwitchTo(const FightingDeck& deck);
// The chosen rank if it is in stock, otherwise the lowest one that is; null if there is none.
messages::Potion* PotionToDrink(FightingDeck& deck);
// The player's choice, if there is one. Otherwise allies attack the enemy with the least HP, bosses the deck with the
// most hate, and other enemies a random one. Healing goes to the ally with the lowest share of HP. Null without
// candidates.
FightingDeck* TargetAmong(const std::vector<FightingDeck*>& candidates, const FightingDeck& deck, bool isOffensive,
                          engine::Random& random);

}  // namespace world
