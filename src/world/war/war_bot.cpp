#include "world/war/war_bot.h"

#include <algorithm>

#include "features/gvg/field/rules/a_star_pathfinding.h"
#include "features/gvg/field/rules/sight.h"
#include "features/gvg/war/rules/protocol/client_frames.h"

namespace world {
namespace {

namespace orders = gvg::to_server;

constexpr const char* kBotNames[] = {"Odo", "Sabeth", "Corin", "Ysolde", "Brannock", "Linnet"};
constexpr uint64_t kFirstBotId = 9'000'000;

// Bots leave a player alone for so long after a battle and on the way from the sanctuary, or the player would never get
// to act, nor meet another.
constexpr int kRestSeconds = 20;

// Like players, bots don't fight across rivers and walls.
bool IsNear(const gvg::War& war, const gvg::Player& self, gvg::Pos pos) {
  return gvg::PosUtil::Distance(self.nowPos, pos) <= 80 &&
         !gvg::EnemySearch::ExistObstacleToTarget(war, self.nowPos, pos);
}

// Bots leave the fortresses alone at first, or a war would be over before its players have found their way.
bool MayAttackFortresses(const gvg::War& war) {
  constexpr double kPeaceSeconds = 10 * 60;
  return (war.Now() - war.warStartTime).TotalSeconds() >= kPeaceSeconds;
}

bool IsWorthAttacking(const gvg::War& war, const gvg::Player& self, const gvg::Facility& facility) {
  const auto type = facility.mapObjType;
  const bool isTarget = gvg::IsNeutralFacility(type) || gvg::IsConstruction(type) ||
                        (type == gvg::eMapObjType::Fortress && MayAttackFortresses(war));
  return isTarget && facility.occupiedTeam != self.team && !facility.IsInvincible() && facility.battleIds.empty();
}

// Bots use half of the allowed buildings and keep the way out of their fortress clear, so that players can build.
bool LeavesRoom(const gvg::War& war, gvg::eTeam team, gvg::eMapObjType type, gvg::Pos site) {
  constexpr int kWayOut = 300;
  int built = 0;
  for (const auto& [id, facility] : war.facilities) {
    if (facility->occupiedTeam != team) continue;
    const bool isHome =
        facility->mapObjType == gvg::eMapObjType::Fortress || facility->mapObjType == gvg::eMapObjType::Sanctuary;
    if (isHome && gvg::PosUtil::Distance(site, gvg::GetPosFromCellId(facility->cellId)) < kWayOut) return false;
    if (facility->mapObjType == type) ++built;
  }
  const auto limit = war.buildingLimit.find(type);
  return limit == war.buildingLimit.end() || 2 * (built + 1) <= limit->second;
}

}  // namespace

gvg::PlayerSpec WarBot::Spec() const {
  const int kind = playerNo % static_cast<int>(std::size(kBotNames));
  return {.playerId = person ? person->player_id() : kFirstBotId + playerNo,
          .name = person ? person->nickname() : kBotNames[kind],
          .job = person ? static_cast<gvg::eJob>(person->job_id()) : static_cast<gvg::eJob>(kind + 1),
          .gender = 1 + playerNo % 2,
          .parameters = {{0, {4000, 300}}, {1, {3200, 400}}, {2, {3600, 350}}}};
}

std::optional<std::string> WarBot::Decide(const gvg::War& war) {
  for (const auto& other : war.players) {
    if (!other) continue;
    const bool isOnField = other->state == gvg::ePlayerState::Field;
    if (!isOnField || war.TargetIsInSanctuary(*other)) lastAway[other->playerNo] = war.frame;
    if (!isOnField || !other->isStopped) lastActive[other->playerNo] = war.frame;
  }
  const gvg::Player& self = *war.GetPlayer(playerNo);
  if (self.state != gvg::ePlayerState::Field) route.clear();
  if (self.state == gvg::ePlayerState::Dead) return gvg::ToFrame(orders::Respawn{});
  if (self.battleId != gvg::kNoneBattleId && !war.FindBattle(self.battleId)) return gvg::ToFrame(orders::BattleExit{});
  if (war.state != gvg::eWarState::War || self.state != gvg::ePlayerState::Field) return std::nullopt;
  if (auto order = Fight(war, self)) return order;
  if (auto order = Cheer(war, self)) return order;
  if (auto order = Build(war, self)) return order;
  return Wander(war, self);
}

// Tells whether a player, but no bot, has one of the other side on their screen, or nearly so. Opponents in a sanctuary
// don't count, since they can't be attacked and may have lost the connection, nor do those who have stood still for
// long.
bool WarBot::HasMetOpponent(const gvg::War& war, const gvg::Player& player) {
  constexpr int kSight = 250, kIdleSeconds = 60;
  return !IsBot(player) && std::ranges::any_of(war.players, [&](const auto& other) {
    if (!other || IsBot(*other) || other->team == player.team) return false;
    if (war.frame - lastActive[other->playerNo] >= kIdleSeconds * gvg::kFrameRate) return false;
    const bool isInReach = other->battleId != gvg::kNoneBattleId || !war.TargetIsInSanctuary(*other);
    return !other->IsDead() && isInReach && gvg::PosUtil::Distance(player.nowPos, other->nowPos) <= kSight;
  });
}

bool WarBot::IsLeftToPlayers(const gvg::War& war, const gvg::Battle& battle) {
  return std::ranges::any_of(battle.inPlayers, [&](const auto& player) { return HasMetOpponent(war, *player); });
}

std::optional<std::string> WarBot::Fight(const gvg::War& war, const gvg::Player& self) {
  for (const auto& [id, battle] : war.battles) {
    if (IsNear(war, self, battle->battleFieldPos) && battle->CanJoin(self) == gvg::BattleErr::None &&
        !IsLeftToPlayers(war, *battle))
      return gvg::ToFrame(orders::BattleJoin{id});
  }
  for (const auto& other : war.players) {
    if (!other || other->team == self.team || other->state != gvg::ePlayerState::Field) continue;
    if (war.frame - lastAway[other->playerNo] < kRestSeconds * gvg::kFrameRate) continue;
    if (IsNear(war, self, other->nowPos) && !war.TargetIsInSanctuary(*other) && !HasMetOpponent(war, *other))
      return gvg::ToFrame(orders::HealthCheck{other->playerNo});
  }
  for (const auto& [id, beast] : war.beasts) {
    if (beast->battleId == gvg::kNoneBattleId && IsNear(war, self, gvg::GetPosFromCellId(beast->cellId)))
      return gvg::ToFrame(orders::BeastBattleStart{id});
  }
  for (const auto& [id, facility] : war.facilities) {
    if (IsWorthAttacking(war, self, *facility) && IsNear(war, self, gvg::GetPosFromCellId(facility->cellId)))
      return gvg::ToFrame(orders::FacilityBattleStart{id});
  }
  return std::nullopt;
}

// Sometimes cheers a battle of its side that it sees.
std::optional<std::string> WarBot::Cheer(const gvg::War& war, const gvg::Player& self) {
  for (const auto& [id, battle] : war.battles) {
    const bool isOwn = std::ranges::count(battle->inPlayers, self.team, &gvg::Player::team) > 0;
    const bool isSeen = gvg::PosUtil::Distance(self.nowPos, battle->battleFieldPos) <= self.CurrentViewLength();
    if (isOwn && isSeen && war.CanCheer(id, self.team) == gvg::eCheerResult::CanCheer &&
        !IsLeftToPlayers(war, *battle) && random.Next(8) == 0)
      return gvg::ToFrame(orders::BattleCheer{id});
  }
  return std::nullopt;
}

std::optional<std::string> WarBot::Build(const gvg::War& war, const gvg::Player& self) {
  // Most calls build nothing, as only 4 of these 12 values are buildings.
  const auto type = static_cast<gvg::eMapObjType>(static_cast<int>(gvg::eMapObjType::Wall) + random.Next(12));
  const gvg::Pos site = self.nowPos + gvg::Pos{60, 0};
  if (!war.TeamOf(self.team).HasEnoughMaterials(type) || !LeavesRoom(war, self.team, type, site)) return std::nullopt;
  return gvg::ToFrame(orders::Construction{type, gvg::GetCellIdFromPos(site), 45 * random.Next(8)});
}

// Bots sometimes change their target, because a new wall may be in the way.
std::optional<std::string> WarBot::Wander(const gvg::War& war, const gvg::Player& self) {
  if (!self.isStopped && random.Next(15) > 0) return std::nullopt;
  if (!self.isStopped || route.empty()) ChooseRoute(war, self);
  if (route.empty()) return std::nullopt;
  const gvg::Cell next = route.front();
  route.pop_front();
  return gvg::ToFrame(orders::FieldTap{gvg::GetPosFromCellId(gvg::MapUtil::GetCellIdFromIndex(next))});
}

void WarBot::ChooseRoute(const gvg::War& war, const gvg::Player& self) {
  route.clear();
  std::vector<int> cells;
  for (const auto& [id, beast] : war.beasts) cells.push_back(beast->cellId);
  for (const auto& [id, facility] : war.facilities) {
    if (IsWorthAttacking(war, self, *facility)) cells.push_back(facility->cellId);
  }
  if (cells.empty()) return;
  gvg::AStarPathfinding routes(war, self.team);
  const int chosen = cells[random.Next(static_cast<int>(cells.size()))];
  const auto target = routes.FindOpenCellNear(gvg::MapUtil::GetIndexFromCellId(chosen));
  const auto start = gvg::MapUtil::GetIndexFromCellId(gvg::GetCellIdFromPos(self.nowPos));
  const auto turns = target ? routes.GetPathCells(start, *target) : std::nullopt;
  if (!turns) return;
  route.assign(turns->begin(), turns->end());
  route.push_back(*target);
}

}  // namespace world
