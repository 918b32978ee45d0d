// Fair battles: whoever has the power that a stage recommends wins it on automatic, nearly always and without potions.
// The referee's clock is stepped, and seeds are fixed. After changing monsters, see who loses what here.

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "engine/loop/frame_loop.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "master/text_tables.h"
#include "pmaster/condition.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/account.pb.h"
#include "proto/enum_battle.pb.h"
#include "world/api.h"
#include "world/arena/arena_league.h"
#include "world/database.h"
#include "world/people.h"
#include "world/referee/fight.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"

namespace world {
namespace {

constexpr int64_t kNoon = 1'800'000'000;
constexpr uint32_t kBattle = 1;

std::vector<const pmaster::Stage*> StoryInOrder() {
  std::vector<const pmaster::Stage*> stages;
  for (const auto* stage : master::StageMaster::FindAll())
    if (stage->quest_id() != 0) stages.push_back(stage);
  std::ranges::sort(stages, {}, &pmaster::Stage::id);
  return stages;
}

// Recommended power is meant for who fights alone; where only parties may go, for both members of the smallest; and in
// a raid for the four of a whole one.
int16_t PartyOf(const pmaster::Stage& stage) {
  using Type = proto::ContentsType;
  constexpr uint32_t kAlone = 1, kTogether = 2;
  const auto content = master::GetContentType(stage);
  if (content == Type::GuildDungeon || content == Type::HolyBeast || content == Type::Gods) return 4;
  return stage.party_type() == kTogether || (content == Type::GvE && stage.party_type() != kAlone) ? 2 : 1;
}

// Their jobs and equipment have that share of their levels.
FightingDeck TrainedTeam(proto::StoredData player, double share) {
  const auto part = [share](uint32_t level) { return std::max(1u, static_cast<uint32_t>(level * share)); };
  for (auto& [id, job] : *player.mutable_job()->mutable_list()) job.set_level(part(job.level()));
  for (auto& [id, piece] : *player.mutable_equipment()->mutable_list()) {
    piece.set_level(part(piece.level()));
    piece.set_enhancement(static_cast<uint32_t>(piece.enhancement() * share));
  }
  auto team = PlayerDeck(player, 1);
  team.potions.clear();
  team.autoMode = messages::AutoMode::FullAutoSwitchOn;
  return team;
}

// With just enough training for that power, or all that they have.
FightingDeck TeamOfPower(const proto::StoredData& player, uint32_t power) {
  constexpr int kSteps = 64;
  int low = 0, high = kSteps;
  while (low < high) {
    const int middle = (low + high) / 2;
    const bool isEnough = TrainedTeam(player, static_cast<double>(middle) / kSteps).power >= power;
    (isEnough ? high : low) = isEnough ? middle : middle + 1;
  }
  return TrainedTeam(player, static_cast<double>(low) / kSteps);
}

// Somebody who taps little plays the first deck in semi-auto mode: now and then they choose a skill that is ready.
class LazyPlayer {
 public:
  explicit LazyPlayer(Fight& fight) : fight(fight) {}

  void Watch() {
    constexpr float kPause = 15;
    auto& deck = *fight.Find(1);
    if (deck.autoMode != messages::AutoMode::SemiAuto || fight.elapsed < lastTap + kPause) return;
    auto& fighter = deck.Front();
    for (const auto& skill : fighter.skills) {
      if (skill.IsNormalAttack() || !fighter.CanUse(skill)) continue;
      fight.OrderSkill(deck, fighter.look.index, skill.Id());
      lastTap = fight.elapsed;
      return;
    }
  }

 private:
  Fight& fight;
  float lastTap = 0;
};

// A power that players are told to have, and for which waves. A risk has its own.
struct Recommendation {
  const pmaster::Stage* stage;
  uint32_t power;
  std::vector<uint32_t> waves;
};

std::vector<uint32_t> WavesOf(const auto& rounds) {
  std::vector<uint32_t> waves;
  for (const auto* round : rounds) waves.push_back(round->wave_id());
  return waves;
}

// Of all dungeons. Where stages share their waves and their power, one stands for all.
std::vector<Recommendation> Recommendations() {
  std::vector<Recommendation> all;
  std::set<std::tuple<int16_t, uint32_t, std::vector<uint32_t>>> known;
  const auto add = [&](const pmaster::Stage& stage, uint32_t power, const std::vector<uint32_t>& waves) {
    if (!waves.empty() && known.emplace(PartyOf(stage), power, waves).second) all.push_back({&stage, power, waves});
  };
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattle || stage->power() == 0 || stage->quest_id() != 0) continue;
    const auto risks = master::AllWith<&pmaster::RiskDungeon::area_id>(stage->area_id());
    for (const auto* risk : risks)
      add(*stage, risk->power(), WavesOf(master::AllWith<&pmaster::StageSequence::id>(risk->stage_sequence_id())));
    if (risks.empty()) add(*stage, stage->power(), WavesOf(master::StageSequences(*stage)));
  }
  return all;
}

bool IsWon(Fight& fight) { return fight.IsDefeated(false) && fight.IsLastWave(); }

// Until somebody has won.
void FightOut(Fight& fight, const FightingDeck& team, int16_t members = 1) {
  while (members > 0) {
    fight.decks.push_back(team);
    fight.decks.back().id = members--;
  }
  LazyPlayer player(fight);
  while (!IsWon(fight) && !fight.IsDefeated(true) && !fight.IsTimeUp()) {
    if (fight.IsDefeated(false)) fight.NextWave();
    player.Watch();
    fight.Advance(0.1f);
  }
}

bool Wins(const FightingDeck& team, const pmaster::Stage& stage, int seed) {
  Fight fight(stage, seed);
  FightOut(fight, team);
  return IsWon(fight);
}

struct Balance : testing::Test {
  ~Balance() override { app::Hanger::ResetProcessState(); }

  // After the first play: a job, the ten free companions and the deck that is recommended.
  uint64_t AddNewcomer(uint32_t jobId) {
    const std::string name = "new" + std::to_string(sessions.size());
    const uint64_t id = database.OpenAccount(name);
    database.CreateNewPlayer(id);
    proto::AccountAuthorize session;
    session.ParseFromString(Send(id, "/account/authorize", "uuid=" + name));
    sessions[id] = session.token();
    Send(id, "/player/definitive/registration", "nickname=" + name + "&job_id=" + std::to_string(jobId));
    Send(id, "/gacha/purchase", "id=9999&mode=2&count=10");
    Recommend(id);
    return id;
  }

  std::string Send(uint64_t player, const std::string& path, const std::string& form) {
    const auto answer = api.Answer(
        {.method = "POST", .path = path, .headers = {{"X-Kelpa-App-Session", sessions[player]}}, .body = form}, kNoon);
    EXPECT_EQ(answer.status, 200) << path << " " << form;
    return answer.body;
  }
  proto::StoredData& Data(uint64_t player) { return database.FindPlayer(player)->Get<proto::StoredData>(); }
  uint32_t LevelOf(uint64_t player) { return Data(player).job().list().begin()->second.level(); }

  // What the deck's button does.
  void Recommend(uint64_t player) {
    app::StoredContext stored;
    stored.Merge(app::StoredContext::Delta(std::make_shared<const proto::StoredData>(Data(player))));
    const items::LightweightEquipmentRepository owned(stored);
    const character::DeckRepository decks(stored, owned);
    if (const auto deck = character::MainDeckEditor(decks).Recommend({}).record)
      (*Data(player).mutable_job_deck()->mutable_list())[deck->id()] = *deck;
  }

  // Reads it, or wins it at the first try.
  void Clear(uint64_t player, const pmaster::Stage& stage) {
    if (stage.type() != kBattle) {
      Send(player, "/battle/scenario/clear", "stage_id=" + std::to_string(stage.id()));
      return;
    }
    const Fight won(stage, 1);
    api.Edit(player, kNoon, [&](Request& request) { SettleBattle(request, won, true); });
    Recommend(player);
  }

  const engine::FrameLoop loop;
  const std::shared_ptr<master::MasterData> tables =
      std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld{*tables};
  Database database{"data/world", {}, kNoon};
  Api api{{database, tables, {}, "data/world/answers", 1}};
  std::map<uint64_t, std::string> sessions;
};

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
        wins += Wins(team, *stage, ++seed);
        team.actorNr = 1;
        team.autoMode = messages::AutoMode::SemiAuto;
        lazyWins += Wins(team, *stage, seed);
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
      FightOut(fight, teams[static_cast<size_t>(seed) % teams.size()], PartyOf(*meant.stage));
      defeats += !IsWon(fight);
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
        FightOut(fight, TrainedTeam(Data(id), 1), members);
        wins += IsWon(fight);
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
      FightOut(fight, team);
      wins += IsWon(fight);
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
