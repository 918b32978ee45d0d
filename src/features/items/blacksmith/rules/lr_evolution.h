// Whether a piece can evolve from UR to LR.

#pragma once

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

bool IsEnableShowIconLREvolution();  // whether the game offers it at all
bool IsEnableLREvolution(const puser::Equipment& equipment);

}  // namespace items
