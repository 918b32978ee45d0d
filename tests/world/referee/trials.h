// Battles that measure the balance: who wins a stage, by what power and by which way of playing. The clock is stepped
// and the seeds are fixed, so hundreds take a few seconds.

#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

#include "engine/loop/frame_loop.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "proto/stored_data.pb.h"
#include "world/database.h"
#include "world/referee/fight.h"
#include "world/server/api.h"

namespace world {

enum class Style {
  Auto,     // the button that leaves everything to the game
  Lazy,     // semi-auto, with a skill now and then
  Skilled,  // breaks guards, interrupts casts, heals in time and switches
};

struct Trial {
  bool isWon = false;
  float seconds = 0;
  int potions = 0;
};

// A power that players are told to have, and for which waves. A risk has its own.
struct Recommendation {
  const pmaster::Stage* stage;
  uint32_t power;
  std::vector<uint32_t> waves;
};

std::vector<const pmaster::Stage*> StoryInOrder();
// Of all dungeons. Where stages share their waves and their power, one stands for all.
std::vector<Recommendation> Recommendations();
// Recommended power is meant for a player who fights alone; where only parties may go, for both members of the
// smallest; and in a raid for the four of a whole one.
int16_t PartyOf(const pmaster::Stage& stage);

// The first deck, with that share of the levels of its job and equipment.
FightingDeck TrainedTeam(proto::StoredData player, double share);
// With just enough training for that power. What training can't reach, all stats make up for alike.
FightingDeck TeamOfPower(const proto::StoredData& player, uint32_t power);

Trial FightOut(Fight& fight, const FightingDeck& team, Style style = Style::Auto, int16_t members = 1);

// A world without a server, whose players are made and rewarded as the game does it.
struct BalanceTest : testing::Test {
  ~BalanceTest() override;

  // After the first play: a job, the ten free companions and the deck that is recommended.
  uint64_t AddNewcomer(uint32_t jobId);
  void LogIn(uint64_t player);  // a session lasts a day
  std::string Send(uint64_t player, const std::string& path, const std::string& form);
  proto::StoredData& Data(uint64_t player) { return database.FindPlayer(player)->Get<proto::StoredData>(); }
  uint32_t LevelOf(uint64_t player) { return Data(player).job().list().begin()->second.level(); }
  void Recommend(uint64_t player);  // what the deck's button does
  // Reads it, or wins it at the first try.
  void Clear(uint64_t player, const pmaster::Stage& stage);
  void Settle(uint64_t player, const Fight& won);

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
