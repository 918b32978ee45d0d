// Prints a war and its battles as text for the server's log.

#pragma once

#include <span>
#include <string>

namespace gvg {

class War;
struct BattleInfoRecord;

std::string WarLog(const War& war);
std::string BattleLog(const BattleInfoRecord& report);
// `red` and `blue` have one value per cell; cells below 1 are hidden.
std::string PrintFogMap(std::span<const int> red, std::span<const int> blue);

}  // namespace gvg
