// Runes by their id: the player's stored table, or the runes of another player's equipment.

#pragma once

#include <cstdint>
#include <map>
#include <memory>

namespace puser {
class Rune;
}  // namespace puser

namespace items {

using RuneTable = std::map<uint64_t, std::shared_ptr<const puser::Rune>>;

}  // namespace items
