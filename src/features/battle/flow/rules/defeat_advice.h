// What a player who has lost to a boss can do better next time.

#pragma once

#include <string>

namespace battle {

class TeamData;

// By how the boss's hardest skill is answered; empty when no boss with such a skill is left.
std::string DefeatAdvice(const TeamData& enemies);

}  // namespace battle
