// The table that scripts/balance prints: for each stage, who wins it at which share of its recommended power.

#include <cstdio>
#include <cstdlib>

#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "world/referee/trials.h"

namespace world {
namespace {

std::string Setting(const char* name, const char* otherwise) {
  const char* const value = std::getenv(name);
  return value ? value : otherwise;
}

struct BalanceTable : BalanceTest {
  const int fights = std::stoi(Setting("FIGHTS", "24"));
  const std::string only = Setting("STAGES", "");  // those whose ids begin so
  std::vector<uint64_t> players;                   // from weak to strong

  bool IsAskedFor(const pmaster::Stage& stage) const { return std::to_string(stage.id()).starts_with(only); }

  // Of all who can have that power; the strongest stand for those beyond.
  std::vector<FightingDeck> TeamsOf(uint32_t power) {
    std::vector<FightingDeck> teams;
    for (const uint64_t id : players)
      if (id == players.back() || TrainedTeam(Data(id), 1).power >= power)
        teams.push_back(TeamOfPower(Data(id), power));
    return teams;
  }

  struct Result {
    double won = 0, seconds = 0, potions = 0;
  };

  Result Try(const Recommendation& meant, double power, Style style) {
    const auto teams = TeamsOf(static_cast<uint32_t>(power));
    Result mean;
    for (int seed = 1; seed <= fights; ++seed) {
      Fight fight(*meant.stage, seed, meant.waves);
      const auto trial = FightOut(fight, teams[static_cast<size_t>(seed) % teams.size()], style, PartyOf(*meant.stage));
      mean.won += trial.isWon / static_cast<double>(fights);
      mean.seconds += trial.seconds / static_cast<double>(fights);
      mean.potions += trial.potions / static_cast<double>(fights);
    }
    return mean;
  }

  // The power with which "Auto" wins every other battle.
  double EvenPower(const Recommendation& meant) {
    double low = 0.3 * meant.power, high = 2.0 * meant.power;
    while (high - low > 0.03 * meant.power) {
      const double middle = (low + high) / 2;
      (Try(meant, middle, Style::Auto).won < 0.5 ? low : high) = middle;
    }
    return (low + high) / 2;
  }

  void PrintRow(const Recommendation& meant) {
    std::printf("%-8u %-22.22s %6u %6.0f |", meant.stage->id(),
                master::MasterUtil::GetText(meant.stage->text_name()).c_str(), meant.power, EvenPower(meant));
    std::vector<Result> lengths;
    for (const auto style : {Style::Auto, Style::Skilled}) {
      for (const double share : {0.6, 0.8, 1.0, 1.5}) {
        const auto result = Try(meant, meant.power * share, style);
        std::printf(" %3.0f", 100 * result.won);
        if (share == 1) lengths.push_back(result);
      }
      std::printf(" |");
    }
    for (const auto& each : lengths) std::printf(" %4.0f s %4.1f", each.seconds, each.potions);
    std::printf("\n");
    std::fflush(stdout);
  }
};

TEST_F(BalanceTable, DISABLED_OfAllStages) {
  std::printf("%-31s  power   even | won on Auto, at | won if played   | at that power: length\n", "stage");
  std::printf("%-31s               | 0.6 0.8   1 1.5 | well, at        | and potions, of each\n", "");
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) players.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder()) {
    if (stage->power() != 0 && IsAskedFor(*stage)) {
      uint32_t power = 0;
      for (const uint64_t id : players) power += TrainedTeam(Data(id), 1).power / 3;
      PrintRow({stage, stage->power(), {}});
      std::printf("%31s %6u who follows the story\n", "", power);
    }
    for (const uint64_t id : players) Clear(id, *stage);
  }
  players.push_back(database.OpenAccount("sample"));
  for (const auto& meant : Recommendations())
    if (IsAskedFor(*meant.stage)) PrintRow(meant);
}

}  // namespace
}  // namespace world
