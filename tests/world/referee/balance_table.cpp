// The tables of scripts/balance: the share of battles won on each stage by power and style, and a new player's
// belongings day by day.

#include <cstdio>
#include <cstdlib>
#include <deque>

#include "app/clock/app_date_time.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/sample_ids.h"
#include "world/referee/trials.h"
#include "world/stage_tries.h"

namespace world {
namespace {

std::string Setting(const char* name, const char* otherwise) {
  const char* const value = std::getenv(name);
  return value ? value : otherwise;
}

struct BalanceTable : BalanceTest {
  const int fights = std::stoi(Setting("FIGHTS", "24"));
  const std::string only = Setting("STAGES", "");  // only stages whose ids begin with it
  std::vector<uint64_t> players;                   // from weak to strong
  int printedRows = 0;

  bool IsAskedFor(const pmaster::Stage& stage) const { return std::to_string(stage.id()).starts_with(only); }

  // Decks of all players who can almost reach that power by their levels. For more, the strongest player's deck is
  // raised.
  std::vector<FightingDeck> TeamsOf(uint32_t power) {
    std::vector<FightingDeck> teams;
    for (const uint64_t id : players)
      if (id == players.back() || TrainedTeam(Data(id), 1).power >= power * 4 / 5)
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

  // The power with which "Auto" wins half of the battles.
  double EvenPower(const Recommendation& meant) {
    double low = 0.3 * meant.power, high = 2.0 * meant.power;
    while (high - low > 0.03 * meant.power) {
      const double middle = (low + high) / 2;
      (Try(meant, middle, Style::Auto).won < 0.5 ? low : high) = middle;
    }
    return (low + high) / 2;
  }

  void PrintRow(const Recommendation& meant) {
    ++printedRows;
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
  constexpr uint32_t kNewcomers = 12;
  std::vector<uint64_t> hasty;  // players who only follow the story
  for (uint32_t i = 0; i < kNewcomers; ++i) {
    players.push_back(AddNewcomer(i % 3 + 1));
    hasty.push_back(AddNewcomer(i % 3 + 1));
  }
  for (const auto* stage : StoryInOrder()) {
    if (stage->power() != 0 && IsAskedFor(*stage)) {
      PrintRow({stage, stage->power(), {}});
      std::printf("%31s %6.0f who grows as suggested, %.0f who only follows the story\n", "", MeanPower(players),
                  MeanPower(hasty));
    }
    for (const uint64_t id : hasty) Clear(id, *stage);
    for (const uint64_t id : players) {
      Clear(id, *stage);
      Grow(id, *stage);
    }
  }
  players.resize(3);  // one of each job
  players.push_back(database.OpenAccount("sample"));
  for (const auto& meant : Recommendations(only)) PrintRow(meant);
  EXPECT_GT(printedRows, 0) << "No battle with a recommended power has an id that begins with " << only;
}

// A player who plays well for half an hour a day: first the story, then dungeons with tries, then the abyss. Missions,
// the shop and events aren't counted, and nothing is spent.
struct BeginnersPurse : BalanceTest {
  static constexpr int kMostBattles = 20;

  // The hardest stage whose recommended power the player has.
  const pmaster::Stage* FindStage(uint64_t player, proto::ContentsType::Enum type) {
    const uint32_t power = TrainedTeam(Data(player), 1).power;
    const auto day = static_cast<uint32_t>(app::AppDateTime::FromUnixTime(now).DayOfWeek());
    const pmaster::Stage* best = nullptr;
    api.Edit(player, now, [&](Request& request) {
      for (const auto* stage : master::StageMaster::FindAll()) {
        constexpr uint32_t kAreasOfWeek = 3000;  // Sunday's is the seventh
        if (stage->power() == 0 || stage->power() > power || master::GetContentType(*stage) != type) continue;
        if (type == proto::ContentsType::WeekMonster && stage->area_id() != kAreasOfWeek + (day == 0 ? 7 : day))
          continue;
        if (HasReached(request, *stage) && HasTry(request, *stage) && (!best || stage->power() > best->power()))
          best = stage;
      }
    });
    return best;
  }

  bool Wins(uint64_t player, const pmaster::Stage& stage, int seed) {
    Fight fight(stage, seed);
    const bool isWon = FightOut(fight, TrainedTeam(Data(player), 1), Style::Skilled).isWon;
    if (isWon) Settle(player, fight);
    return isWon;
  }

  void PlayADay(uint64_t player, std::deque<const pmaster::Stage*>& story, int day) {
    int battles = 0;
    LogIn(player);
    Send(player, "/loginbonus/receive", day <= 7 ? "login_bonus_group_id=2" : "login_bonus_group_id=1");
    for (; !story.empty() && battles < kMostBattles / 4; story.pop_front()) {
      if (story.front()->power() == 0)
        Clear(player, *story.front());
      else if (!Wins(player, *story.front(), 1000 * day + ++battles))
        break;
    }
    using Type = proto::ContentsType;
    for (const auto type : {Type::WeekMonster, Type::Treasure, Type::Tower, Type::Abyss})
      while (battles < kMostBattles) {
        const auto* stage = FindStage(player, type);
        if (!stage || !Wins(player, *stage, 1000 * day + ++battles)) break;
      }
  }
};

TEST_F(BeginnersPurse, DISABLED_OfAMonth) {
  constexpr int kDays = 30;
  constexpr uint32_t kWhetstones[] = {sample::kWhetstone, 5002, 5003};
  const uint64_t player = AddNewcomer(1);
  const auto all = StoryInOrder();
  std::deque<const pmaster::Stage*> story(all.begin(), all.end());
  std::printf("day  level  power    dodos  orbs  whetstones  pearls  story left\n");
  for (int day = 1; day <= kDays; ++day, now += int64_t{24 * 3600}) {
    PlayADay(player, story, day);
    const auto& data = Data(player);
    const auto held = [&](uint32_t id) {
      const auto found = data.item().list().find(id);
      return found == data.item().list().end() ? 0 : found->second.quantity();
    };
    uint64_t whetstones = 0;
    for (const uint32_t id : kWhetstones) whetstones += held(id);
    std::printf("%3d %6u %6u %8llu %5llu %11llu %7llu %11zu\n", day, LevelOf(player), TrainedTeam(data, 1).power,
                static_cast<unsigned long long>(data.player().dodo()),
                static_cast<unsigned long long>(data.currency().red_orb()), static_cast<unsigned long long>(whetstones),
                static_cast<unsigned long long>(held(sample::kPearl)), story.size());
  }
}

}  // namespace
}  // namespace world
