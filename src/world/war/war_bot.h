// A scripted player of a war. It walks to targets, fights enemies on the way, cheers the battles of its side, and
// builds. Two players of different sides who have met are left to each other.

#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>

#include "engine/random/seeded_random.h"
#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/war/rules/war.h"
#include "proto/common.pb.h"

namespace world {

class WarBot {
 public:
  // The first `botCount` participants of the war are bots. `person` is one of the world's bots. Without it the bot gets
  // a sample name.
  WarBot(int playerNo, int botCount, std::optional<proto::PlayerSummary> person = {})
      : playerNo(playerNo), botCount(botCount), person(std::move(person)), random(playerNo + 1) {}

  gvg::PlayerSpec Spec() const;
  // Returns the frame to send now, if any. Call it once a second.
  std::optional<std::string> Decide(const gvg::War& war);

  const int playerNo;

 private:
  std::optional<std::string> Fight(const gvg::War& war, const gvg::Player& self);
  std::optional<std::string> Cheer(const gvg::War& war, const gvg::Player& self);
  std::optional<std::string> Build(const gvg::War& war, const gvg::Player& self);
  std::optional<std::string> Wander(const gvg::War& war, const gvg::Player& self);

  void ChooseRoute(const gvg::War& war, const gvg::Player& self);

  bool IsBot(const gvg::Player& player) const { return player.playerNo < botCount; }
  bool HasMetOpponent(const gvg::War& war, const gvg::Player& player);
  bool IsLeftToPlayers(const gvg::War& war, const gvg::Battle& battle);

  const int botCount;
  std::optional<proto::PlayerSummary> person;
  std::deque<gvg::Cell> route;  // where to turn, and at last the target
  // The frames in which each player was last in a battle or sanctuary, and last did anything, by player number.
  std::map<int, int> lastAway, lastActive;
  engine::SeededRandom random;
};

}  // namespace world
