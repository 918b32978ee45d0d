// A scripted player. Before the war it waits in its sanctuary; then it walks to something that it can attack, fights
// whoever it meets, cheers its side's battles, and builds on the way.

#pragma once

#include <optional>
#include <string>

#include "engine/random/seeded_random.h"
#include "features/gvg/war/rules/war.h"
#include "proto/common.pb.h"

namespace world {

class WarBot {
 public:
  // One of the world's bots, or else somebody made up.
  explicit WarBot(int playerNo, std::optional<proto::PlayerSummary> person = {})
      : playerNo(playerNo), person(std::move(person)), random(playerNo + 1) {}

  gvg::PlayerSpec Spec() const;
  // The frame that it sends now, if any. To be asked once a second.
  std::optional<std::string> Decide(const gvg::War& war);

  const int playerNo;

 private:
  std::optional<std::string> Fight(const gvg::War& war, const gvg::Player& self) const;
  std::optional<std::string> Cheer(const gvg::War& war, const gvg::Player& self);
  std::optional<std::string> Build(const gvg::War& war, const gvg::Player& self);
  std::optional<std::string> Wander(const gvg::War& war, const gvg::Player& self);

  std::optional<proto::PlayerSummary> person;
  engine::SeededRandom random;
};

}  // namespace world
