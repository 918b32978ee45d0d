/*
 * Picks the action state names for a dead character: Type01 has its own pair, and Avatar and
 * Normal share the default pair.
 */
#include "features/battle/state/rules/character_types.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {
namespace {

bool HasOwnDownStates(DeadType type) {
  // The range test catches numbers cast to the enum, such as 2.
  if (type >= DeadType::Avatar && type <= DeadType::Type01) return type == DeadType::Type01;
  throw engine::ArgumentError(engine::Format("Invalid dead type {0}", static_cast<int>(type)), "type");
}

}  // namespace

const char* DeadTypeData::GetDownStateName(DeadType type) { return HasOwnDownStates(type) ? "DownType01" : "Down"; }

const char* DeadTypeData::GetDownStartStateName(DeadType type) {
  return HasOwnDownStates(type) ? "DownType01Start" : "DownStart";
}

}  // namespace battle
