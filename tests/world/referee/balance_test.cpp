// Fair battles: whoever has the power that a stage recommends wins it on automatic, nearly always and without potions.
// The referee's clock is stepped, and seeds are fixed. After changing monsters, see who loses what here.

#include <gmock/gmock.h>

#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/condition.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "world/arena/arena_league.h"
#include "world/people.h"
#include "world/referee/roster.h"
#include "world/referee/trials.h"

namespace world {
namespace {

constexpr uint32_t kBattle = 1;

struct Balance : BalanceTest {};

// Four draws for each of the first jobs. They do nothing but follow the story.
TEST_F(Balance, NewPlayersAreStrongEnoughForTheStory) {
  constexpr int kNewcomers = 12, kWins = 11;
  std::vector<uint64_t> newcomers;
  for (uint32_t i = 0; i < kNewcomers; ++i) newcomers.push_back(AddNewcomer(i % 3 + 1));

  for (const auto* stage : StoryInOrder()) {
    int wins = 0, lazyWins = 0, seed = 0;
    for (const uint64_t id : newcomers) {
      if (stage->type() == kBattle) {
        EXPECT_GE(PlayerDeck(Data(id), 1).power, stage->power()) << stage->id() << " recommends too much";
        auto team = TeamOfPower(Data(id), stage->power());
        Fight fight(*stage, ++seed), lazyFight(*stage, seed);
        wins += FightOut(fight, team).isWon;
        lazyWins += FightOut(lazyFight, team, Style::Lazy).isWon;
      }
      Clear(id, *stage);
    }
    if (stage->type() != kBattle) continue;
    EXPECT_GE(wins, kWins) << "stage " << stage->id();
    EXPECT_GE(lazyWins, kWins) << "stage " << stage->id() << " in semi-auto mode";
  }
}

// Of beginners who have followed the story and of a seasoned player: whoever can have just that power.
TEST_F(Balance, ARecommendedPowerIsEnoughAndNotMuchMore) {
  constexpr int kFights = 12, kDefeats = 2;
  std::vector<uint64_t> players;
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) players.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder())
    for (const uint64_t id : players) Clear(id, *stage);
  players.push_back(database.OpenAccount("sample"));
  const auto teamsOf = [&](uint32_t power) {
    std::vector<FightingDeck> teams;
    for (const uint64_t id : players) {
      auto team = TeamOfPower(Data(id), power);
      if (team.power >= power && team.power < power + power / 20) teams.push_back(std::move(team));
    }
    return teams;
  };
  const auto areStrongEnough = [&](const std::vector<FightingDeck>& teams, const Recommendation& meant) {
    int defeats = 0;
    for (int seed = 1; seed <= kFights && defeats <= kDefeats; ++seed) {
      Fight fight(*meant.stage, seed, meant.waves);
      defeats +=
          !FightOut(fight, teams[static_cast<size_t>(seed) % teams.size()], Style::Auto, PartyOf(*meant.stage)).isWon;
    }
    return defeats <= kDefeats;
  };

  for (const auto& meant : Recommendations()) {
    const std::string name = std::to_string(meant.stage->id()) + " at " + std::to_string(meant.power);
    if (const auto teams = teamsOf(meant.power); !teams.empty()) EXPECT_TRUE(areStrongEnough(teams, meant)) << name;
    if (const auto weak = teamsOf(meant.power * 3 / 5); !weak.empty())
      EXPECT_FALSE(areStrongEnough(weak, meant)) << name;
  }
}

TEST_F(Balance, HarderDifficultiesAskForMorePower) {
  std::map<uint32_t, std::map<uint32_t, uint32_t>> powers;  // by area and difficulty: of its strongest stage
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattle || stage->power() == 0 || stage->quest_id() != 0) continue;
    uint32_t& power = powers[stage->area_id()][stage->difficulty()];
    power = std::max(power, stage->power());
  }
  for (const auto& [areaId, ofArea] : powers) {
    uint32_t easier = 0;
    for (const auto& [difficulty, power] : ofArea)
      EXPECT_GT(power, std::exchange(easier, power)) << "area " << areaId << ", difficulty " << difficulty;
  }
}

// As soon as guilds open: alone against beasts, and three together against the monsters of any building.
TEST_F(Balance, NewPlayersCanHelpInAWar) {
  constexpr uint32_t kGuilds = 101, kWar = 2900001;
  std::vector<uint64_t> newcomers;
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) newcomers.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder()) {
    if (stage->id() > master::Find<pmaster::FunctionalUnlock>(kGuilds)->stage_id()) break;
    for (const uint64_t id : newcomers) Clear(id, *stage);
  }
  const auto shareWon = [&](uint32_t waveId, int16_t members) {
    int fights = 0, wins = 0;
    for (const uint64_t id : newcomers) {
      for (int i = 0; i < 4; ++i) {
        Fight fight(*master::Find<pmaster::Stage>(kWar), ++fights, {waveId});
        wins += FightOut(fight, TrainedTeam(Data(id), 1), Style::Auto, members).isWon;
      }
    }
    return static_cast<double>(wins) / fights;
  };
  std::set<uint32_t> ofBeasts, ofBuildings;
  for (const auto* beast : master::MasterRepository::Get<pmaster::GvgMob>()) ofBeasts.insert(beast->wave_id());
  for (const auto* building : master::MasterRepository::Get<pmaster::GvgBuilding>())
    ofBuildings.insert({building->neutral_mob_wave_id(), building->defense_wave_id()});
  for (const uint32_t waveId : ofBeasts) EXPECT_GE(shareWon(waveId, 1), 0.9) << waveId;
  for (const uint32_t waveId : ofBuildings) EXPECT_GE(shareWon(waveId, 3), 0.9) << waveId;
}

TEST_F(Balance, ArenaOpponentsAreAsStrongAsTheirPowerSays) {
  constexpr uint32_t kArena = 4400001;
  AddBots(database, "data/world/people", kNoon);
  const uint64_t sample = database.OpenAccount("sample");
  const auto team = TrainedTeam(Data(sample), 1);
  const auto shareWon = [&](double share) {
    int fights = 0, wins = 0;
    for (auto& [id, records] : database.Players()) {
      if (!database.IsBot(id)) continue;
      records.Get<proto::PlayerSummary>().set_power(static_cast<uint32_t>(team.power * share));
      Fight fight(*master::Find<pmaster::Stage>(kArena), ++fights);
      std::erase_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); });
      api.Edit(sample, kNoon, [&](Request& request) { fight.decks.push_back(ArenaDeck(request, id, 1011)); });
      wins += FightOut(fight, team).isWon;
    }
    return static_cast<double>(wins) / fights;
  };
  EXPECT_GE(shareWon(0.7), 0.9);
  EXPECT_THAT(shareWon(1), testing::AllOf(testing::Ge(0.4), testing::Le(0.8)));
  EXPECT_LE(shareWon(1.5), 0.1);
}

// Their tutorials lead away from the story, so there is a battle between two of them.
TEST_F(Balance, TheStoryOpensOneFeatureAtATime) {
  constexpr uint32_t kAnnounced = 3;
  const uint64_t newcomer = AddNewcomer(1);
  const auto isOpen = [&](const pmaster::FunctionalTutorial& tutorial) {
    const auto row = master::Find<pmaster::FunctionalUnlock>(tutorial.value1());
    const auto& story = Data(newcomer).contents().list();
    return LevelOf(newcomer) >= row->job_lv() && story.contains(1) && story.at(1).stage_id() >= row->stage_id();
  };
  const auto tutorials = master::AllWith<&pmaster::FunctionalTutorial::type>(kAnnounced);
  std::set<uint32_t> open;
  size_t before = 0;
  for (const auto* stage : StoryInOrder()) {
    if (stage->type() == kBattle) {
      EXPECT_LE(open.size(), before + 1) << "before stage " << stage->id();
      before = open.size();
    }
    Clear(newcomer, *stage);
    for (const auto* tutorial : tutorials)
      if (isOpen(*tutorial)) open.insert(tutorial->id());
  }
  EXPECT_EQ(open.size(), tutorials.size()) << "the story opens all";
}

}  // namespace
}  // namespace world
