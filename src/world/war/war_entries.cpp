/*
 * Looks up a player's battle in the war by room and player ID, then answers from it whether they
 * may enter and with which request. The lookup runs afresh on each call and nothing is kept
 * between calls, so an answer reflects the war as it is at that moment.
 */
#include "world/war/war_entries.h"

#include <algorithm>

#include "features/gvg/field/rules/battle_entry.h"

namespace world {
namespace {

// The battle pointer is borrowed from the war, so use a Place only while the war still holds that
// battle.
struct Place {
  gvg::ConstPlayerPtr player;
  const gvg::Battle* battle;
};

std::optional<Place> FindPlace(const gvg::War& war, const std::string& room, uint64_t playerId) {
  for (const auto& [id, battle] : war.battles) {
    if (battle->multiplayRoomId != room) continue;
    const auto player = std::ranges::find(battle->inPlayers, playerId, &gvg::Player::playerId);
    if (player != battle->inPlayers.end()) return Place{*player, &*battle};
  }
  return std::nullopt;
}

// The players of a battle, its starters first.
std::vector<gvg::ConstPlayerPtr> FightersOf(const gvg::War& war, const gvg::Battle& battle) {
  std::vector<gvg::ConstPlayerPtr> fighters;
  for (const int starter : StartersOf(battle)) fighters.push_back(war.GetPlayer(starter));
  // Skips the starters added above. With starters 4 and 7 and inPlayers 7, 2, 4, the result is 4,
  // 7, 2.
  for (const auto& player : battle.inPlayers)
    if (std::ranges::count(fighters, player->playerNo, &gvg::Player::playerNo) == 0) fighters.push_back(player);
  return fighters;
}

}  // namespace

std::vector<int> StartersOf(const gvg::Battle& battle) {
  std::vector<int> starters{battle.battleMasterNo};
  // The attacked player is the first in the other side's join history, which must not be empty
  // here.
  if (battle.battleType == gvg::eBattleType::Player)
    starters.push_back(battle.sides.at(gvg::Opponent(battle.battleMasterTeam)).joinPlayerHistory.front());
  return starters;
}

bool MayEnter(const gvg::War& war, const std::string& room, uint64_t playerId, bool hasBegun) {
  const auto place = FindPlace(war, room, playerId);
  return place && (hasBegun || std::ranges::count(StartersOf(*place->battle), place->player->playerNo) > 0);
}

std::optional<realtime::messages::GvgEntryRequest> EntryOf(const gvg::War& war, const std::string& room,
                                                           uint64_t playerId) {
  const auto place = FindPlace(war, room, playerId);
  if (!place) return std::nullopt;
  // The request covers the whole battle; playerId only decides whether there is one.
  return gvg::MakeBattleEntry(war, *place->battle, FightersOf(war, *place->battle)).request;
}

std::optional<realtime::messages::GvgIntrudeRequest> IntrusionOf(const gvg::War& war, const std::string& room,
                                                                 uint64_t playerId) {
  const auto place = FindPlace(war, room, playerId);
  if (!place) return std::nullopt;
  return gvg::MakeIntrusion(war, *place->battle, *place->player);
}

}  // namespace world
