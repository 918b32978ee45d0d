// A job deck resolved to equipment records, line by line.

#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <vector>

namespace puser {
class Equipment;
class JobDeck;
}  // namespace puser

namespace character {

// The pieces are in slot order; empty slots and ids that aren't owned are left out.
struct DeckLineEquipment {
  bool hasFront = false;  // the main front slot is set. A line without it doesn't fight
  std::vector<const puser::Equipment*> main, sub, stylish;
};
using DeckLines = std::array<DeckLineEquipment, 3>;

// `find` gives the owned piece with that id, or null.
DeckLines ResolveDeckLines(const puser::JobDeck& deck, const std::function<const puser::Equipment*(uint64_t)>& find);

}  // namespace character
