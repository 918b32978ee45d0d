// The price of the next level of a learned job skill.

#pragma once

#include <cstdint>
#include <string>

namespace pmaster {
class JobSkillLvGroup;
}
namespace puser {
class Player;
}

namespace character {

bool CanPayEnhancement(const pmaster::JobSkillLvGroup& price, const puser::Player& player, uint32_t jobLevel);
uint32_t SuccessPercent(const pmaster::JobSkillLvGroup& price);  // rounded down
// "2,000 / 1,500". The owned points are red when they fall short.
std::string FormatPointText(uint64_t own, uint64_t use);

}  // namespace character
