// The corners of the balance, with margins for chance. After changing monsters, see the whole with scripts/balance.

#include <gmock/gmock.h>

#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/condition.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/sample_ids.h"
#include "world/arena/arena_league.h"
#include "world/handlers/gvg/wars.h"
#include "world/people.h"
#include "world/referee/roster.h"
#include "world/referee/trials.h"

namespace world {
namespace {

constexpr uint32_t kBattle = 1;

struct Balance : BalanceTest {};

// Share of such fights that are won.
double ShareWon(const Recommendation& meant, const FightingDeck& team, Style style, int16_t members, int fights) {
  int wins = 0;
  for (int seed = 1; seed <= fights; ++seed) {
    Fight fight(*meant.stage, seed, meant.waves);
    wins += FightOut(fight, team, style, members).isWon;
  }
  return static_cast<double>(wins) / fights;
}

// Four draws for each of the first jobs. They do nothing but follow the story and its lessons.
TEST_F(Balance, NewPlayersAreStrongEnoughForTheStory) {
  constexpr int kNewcomers = 12;
  std::vector<uint64_t> newcomers;
  for (uint32_t i = 0; i < kNewcomers; ++i) newcomers.push_back(AddNewcomer(i % 3 + 1));

  for (const auto* stage : StoryInOrder()) {
    std::map<Style, int> wins;
    int seed = 0;
    for (const uint64_t id : newcomers) {
      if (stage->type() == kBattle) {
        const auto team = TrainedTeam(Data(id), 1);
        EXPECT_GE(team.power, stage->power()) << stage->id() << " recommends too much";
        ++seed;
        for (const auto style : {Style::Auto, Style::Lazy, Style::Skilled}) {
          Fight fight(*stage, seed);
          wins[style] += FightOut(fight, team, style).isWon;
        }
      }
      Clear(id, *stage);
    }
    if (stage->type() != kBattle) continue;
    EXPECT_GE(wins[Style::Skilled], kNewcomers - 2) << "stage " << stage->id();
    EXPECT_GE(wins[Style::Auto], stage->boss() != 0 ? kNewcomers / 3 : kNewcomers - 2) << "stage " << stage->id();
    EXPECT_GE(wins[Style::Lazy], stage->boss() != 0 ? kNewcomers / 4 : kNewcomers - 3) << "stage " << stage->id();
  }
}

// In its last battle "Auto" isn't enough for everybody, and with much less power nothing is.
TEST_F(Balance, AChaptersBossAsksForSkillAndPower) {
  constexpr uint32_t kBosses[] = {sample::kBossStage, 212003};
  constexpr int kFights = 8;
  std::vector<uint64_t> players;
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) players.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder()) {
    if (std::ranges::count(kBosses, stage->id()) > 0) {
      const auto shareWon = [&](double power, Style style) {
        double sum = 0;
        for (const uint64_t id : players)
          sum += ShareWon({stage, 0, {}}, TeamOfPower(Data(id), static_cast<uint32_t>(stage->power() * power)), style,
                          1, kFights);
        return sum / static_cast<double>(players.size());
      };
      EXPECT_LE(shareWon(0.6, Style::Skilled), 0.25) << stage->id();
      EXPECT_LE(shareWon(1, Style::Auto), 0.9) << stage->id();
      EXPECT_GE(shareWon(1, Style::Skilled), 0.75) << stage->id();
      EXPECT_GE(shareWon(1.5, Style::Auto), 0.9) << stage->id();
    }
    for (const uint64_t id : players) Clear(id, *stage);
  }
}

// Half as much again wins without thinking, and six tenths don't win.
TEST_F(Balance, RecommendedPowersCanBeTrusted) {
  constexpr int kFights = 6;
  constexpr uint32_t kWeakest = 8000;  // a new player's
  const uint64_t beginner = AddNewcomer(1), sample = database.OpenAccount("sample");
  for (const auto* stage : StoryInOrder()) Clear(beginner, *stage);
  for (const auto& meant : Recommendations()) {
    const auto shareWon = [&](double share, Style style) {
      const auto power = static_cast<uint32_t>(meant.power * share);
      const bool isBeginners = TrainedTeam(Data(beginner), 1).power >= power;
      return ShareWon(meant, TeamOfPower(Data(isBeginners ? beginner : sample), power), style, PartyOf(*meant.stage),
                      kFights);
    };
    const std::string name = std::to_string(meant.stage->id()) + " at " + std::to_string(meant.power);
    EXPECT_GE(shareWon(1.5, Style::Auto), 0.8) << name;
    if (meant.power * 3 / 5 >= kWeakest) EXPECT_LE(shareWon(0.6, Style::Auto), 0.5) << name;
  }
}

TEST_F(Balance, EachModeHasAStageForASeasonedPlayer) {
  using Type = proto::ContentsType;
  constexpr Type::Enum kForOthers[] = {Type::Story, Type::ComeBack};
  const uint32_t power = TrainedTeam(Data(database.OpenAccount("sample")), 1).power;
  std::map<int, uint32_t> hardest;  // by the type of its content
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattle || stage->power() == 0) continue;
    uint32_t& known = hardest[master::GetContentType(*stage)];
    known = std::max(known, stage->power());
    for (const auto* risk : master::AllWith<&pmaster::RiskDungeon::area_id>(stage->area_id()))
      known = std::max(known, risk->power());
  }
  for (const auto& [type, recommended] : hardest)
    if (std::ranges::count(kForOthers, type) == 0) EXPECT_GE(recommended, power * 9 / 10) << "content type " << type;
}

// With the power that is recommended for two, or for four.
TEST_F(Balance, PartiesWinWhatOneAloneDoesNot) {
  constexpr uint32_t kStages[] = {3400014, 3700131, 3700231, 3130014, 3130024};
  const uint64_t sample = database.OpenAccount("sample");
  for (const uint32_t id : kStages) {
    const auto* stage = &*master::Find<pmaster::Stage>(id);
    const auto team = TeamOfPower(Data(sample), stage->power() * 11 / 10);
    EXPECT_GE(ShareWon({stage, 0, {}}, team, Style::Skilled, PartyOf(*stage), 6), 0.6) << id;
    EXPECT_LT(ShareWon({stage, 0, {}}, team, Style::Skilled, 1, 6), 0.5) << id;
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
  constexpr uint32_t kGuilds = 101;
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
        Fight fight(*master::Find<pmaster::Stage>(sample::kWarStage), ++fights, {waveId});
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

// Three of a side come. One guild has many members, the other two, and a helper in the third place.
TEST_F(Balance, WarsAreFoughtByTheStrongestAndHelpersWhoMatchThem) {
  constexpr uint32_t kField = 1, kSmallGuild = 4;
  AddBots(database, "data/world/people", now);
  std::optional<WarTerms> terms;
  api.Edit(database.OpenAccount("sample"), now, [&](Request& request) { terms = TermsOfWar(request, kField); });
  ASSERT_TRUE(terms && terms->guilds.size() == 2);
  const size_t small = terms->guilds[0].guild_id() == kSmallGuild ? 0 : 1;
  const auto powerOf = [&](size_t side, size_t place) { return terms->fighters[side].at(place).power(); };
  for (const size_t place : {0, 1}) EXPECT_GE(powerOf(1 - small, place), powerOf(1 - small, place + 1));
  EXPECT_NEAR(powerOf(small, 2), powerOf(1 - small, 2), powerOf(1 - small, 2) / 4);
}

TEST_F(Balance, ArenaOpponentsAreAsStrongAsTheirPowerSays) {
  AddBots(database, "data/world/people", now);
  const uint64_t sample = database.OpenAccount("sample");
  const auto team = TrainedTeam(Data(sample), 1);
  const auto shareWon = [&](double share) {
    int fights = 0, wins = 0;
    for (auto& [id, records] : database.Players()) {
      if (!database.IsBot(id)) continue;
      records.Get<proto::PlayerSummary>().set_power(static_cast<uint32_t>(team.power * share));
      Fight fight(*master::Find<pmaster::Stage>(sample::kArenaStage), ++fights);
      std::erase_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); });
      api.Edit(sample, now, [&](Request& request) { fight.decks.push_back(ArenaDeck(request, id, 1011)); });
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
