// Simulated battles that measure how hard a stage is for a player of a certain power and style. They run without a
// client, with fixed seeds, in a few milliseconds each.

#pragma once

#include <gtest/gtest.h>

#include <map>
#include <set>
#include <string>
#include <vector>

#include "app/clock/time_override.h"
#include "engine/loop/frame_loop.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "proto/stored_data.pb.h"
#include "world/database.h"
#include "world/referee/fight.h"
#include "world/server/api.h"

namespace world {

enum class Style {
  Auto,     // the mode "Auto + switch", without any order
  Lazy,     // semi-auto, with a skill now and then
  Skilled,  // targets, interrupts casts, breaks guards, heals and switches in time
};

struct Trial {
  bool isWon = false;
  float seconds = 0;
  int potions = 0;
};

// The recommended power of a stage, or of one risk with its own waves.
struct Recommendation {
  const pmaster::Stage* stage;
  uint32_t power;
  std::vector<uint32_t> waves;
};

std::vector<const pmaster::Stage*> StoryInOrder();
// Of all dungeons, or of the stages whose ids begin so. Stages with the same waves and power are listed once.
std::vector<Recommendation> Recommendations(std::string_view idsBegin = {});
// The number of players who each need the recommended power. The stage's page says it, too.
int16_t PartyOf(const pmaster::Stage& stage);

// The player's first deck, with its levels multiplied by `share`.
FightingDeck TrainedTeam(proto::StoredData player, double share);
// The deck with levels for that power. If that isn't enough, all stats are raised alike.
FightingDeck TeamOfPower(const proto::StoredData& player, uint32_t power);

Trial FightOut(Fight& fight, const FightingDeck& team, Style style = Style::Auto, int16_t members = 1);

// While this lives, the client's rules see that player's data and time.
class ClientOf {
 public:
  ClientOf(const proto::StoredData& player, int64_t now);
  ~ClientOf();
  ClientOf(const ClientOf&) = delete;

 private:
  const app::TimeOverride time;
};

// A world without a server, whose players start and are rewarded by the game's own requests.
struct BalanceTest : testing::Test {
  ~BalanceTest() override;

  // A player after the first play, with a job, the ten free companions and the recommended deck.
  uint64_t AddNewcomer(uint32_t jobId);
  void LogIn(uint64_t player);  // a session lasts a day
  std::string Send(uint64_t player, const std::string& path, const std::string& form);
  proto::StoredData& Data(uint64_t player) { return database.FindPlayer(player)->Get<proto::StoredData>(); }
  uint32_t LevelOf(uint64_t player) { return Data(player).job().list().begin()->second.level(); }
  double MeanPower(const std::vector<uint64_t>& of);
  void DrawCompanions(uint64_t player);
  void Recommend(uint64_t player);  // like the button "Recommend" of the deck screen
  // Reads a scene, or wins a battle.
  void Clear(uint64_t player, const pmaster::Stage& stage);
  void Settle(uint64_t player, const Fight& won);
  // Does what the guide and the missions suggest from the end of the first chapter on: draws ten more companions, for
  // which there are enough orbs by then, levels up the weapons in front and enhances the first.
  void Grow(uint64_t player, const pmaster::Stage& cleared);
  void VisitBlacksmith(uint64_t player);
  void ReceiveMainMissions(uint64_t player);
  // The battles that the player has reached, has a try for, and is strong enough to win.
  std::set<uint32_t> PlayableStages(uint64_t player);

  const engine::FrameLoop loop;
  const std::shared_ptr<master::MasterData> tables =
      std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld{*tables};
  int64_t now = 1'800'000'000;
  Database database{"data/world", {}, now};
  Api api{{database, tables, {}, "data/world/answers", 1}};
  std::map<uint64_t, std::string> accounts, sessions;
};

}  // namespace world
