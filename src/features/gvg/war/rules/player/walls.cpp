/*
 * Decides where a player's step may end. CheckWall accepts a free target, and otherwise tries
 * headings to both sides in growing turns. TargetCellIsWall judges the whole cell, while
 * CheckRoute also looks at the position within it; both treat the enemy's sanctuary and positions
 * outside the field as closed.
 */
#include "features/gvg/war/rules/player/walls.h"

#include <algorithm>
#include <numbers>

namespace gvg {
namespace {

// The range tests need the enumerators of each side's gates to stay contiguous in eMapObjType.
bool IsRedGate(eMapObjType code) { return code >= eMapObjType::Block_RED && code <= eMapObjType::Block_RT_RED; }
bool IsBlueGate(eMapObjType code) { return code >= eMapObjType::Block_BLUE && code <= eMapObjType::Block_RT_BLUE; }

// `offset` is relative to the cell's centre.
bool IsOpenAt(eMapObjType code, Pos offset) {
  using enum eMapObjType;
  const auto [u, v] = offset;
  switch (code) {
    case Block:
    case Block_RED:
    case Block_BLUE:
      return false;
    case Block_LB:
    case Block_LB_RED:
    case Block_LB_BLUE:
      // The diagonal itself is open here and closed for the opposite shape, Block_RT: at offset
      // (1, -1), -v <= u holds and -v > u doesn't.
      return -v <= u;
    case Block_LT:
    case Block_LT_RED:
    case Block_LT_BLUE:
      return v <= u;
    case Block_RB:
    case Block_RB_RED:
    case Block_RB_BLUE:
      return v > u;
    case Block_RT:
    case Block_RT_RED:
    case Block_RT_BLUE:
      return -v > u;
    default:
      return code < Impassable;
  }
}

}  // namespace

bool Walls::TargetCellIsWall(Pos target) const {
  if (!IsInField(target)) return true;
  const int cell = GetCellIdFromPos(target);
  if (std::ranges::binary_search(enemySanctuary, cell)) return true;

  const auto code = map[cell];
  if (IsRedGate(code)) return team == eTeam::Blue;
  if (IsBlueGate(code)) return team == eTeam::Red;
  return map.IsWall(cell) || code == eMapObjType::Impassable;
}

bool Walls::CheckRoute(Pos target) const {
  if (!IsInField(target)) return false;
  const int cell = GetCellIdFromPos(target);
  if (std::ranges::binary_search(enemySanctuary, cell)) return false;

  const auto code = map[cell];
  const bool isOwnGate = team == eTeam::Blue ? IsBlueGate(code) : IsRedGate(code);
  return isOwnGate || IsOpenAt(code, target - GetPosFromCellId(cell));
}

Pos Walls::CheckWall(Pos current, Pos target) const {
  // A cell that isn't a wall passes without CheckRoute; a wall cell passes only at an open
  // position, such as the free half of a half wall.
  if (!TargetCellIsWall(target) || CheckRoute(target)) return target;

  constexpr double kTurn = 2 * std::numbers::pi / PosUtil::kVirtualStickDivideNum;
  const float length = Pos::Distance(current, target);
  const double heading = PosUtil::Radian(current, target);
  for (int i = 1; i <= PosUtil::kVirtualStickDivideNum / 4; ++i) {
    const Pos left = current + PosUtil::Offset(heading + i * kTurn, length);
    const Pos right = current + PosUtil::Offset(heading - i * kTurn, length);
    const bool isLeftOpen = CheckRoute(left), isRightOpen = CheckRoute(right);
    if (isLeftOpen && isRightOpen) return current;
    if (isLeftOpen || isRightOpen) return isLeftOpen ? left : right;
  }
  return current;
}

}  // namespace gvg
