// Bonuses to rewards, and to stats in a battle.

#include <gmock/gmock.h>

#include <set>

#include "features/battle/results/rules/battle_result_model.h"
#include "features/battle/results/rules/battle_result_sequence.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/stages.h"
#include "net/api/shop_api.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/referee/fight.h"
#include "world/referee/mode_settlement.h"
#include "world/referee/reward_rates.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"

namespace world {
namespace {

using character::Parameter;
using testing::FieldsAre;

constexpr uint32_t kStory = sample::kBossStage, kAbyss = 3200101, kTower = 3600001, kWeekday = 3300011;

struct Bonuses : support::JourneyTest {
  Bonuses() {
    LogIn();
    Stored().mutable_vip()->set_rank(0);
  }

  void SetFacility(uint32_t type, uint32_t level) {
    ChangePlayer("guild_info { guild_id: 1 }");
    world.Shared().Get<proto::GuildSummaryList>().mutable_guilds(0)->set_lv(5);  // the guild's level unlocks the wall
    auto& castle = *world.Shared().Get<pmisc::GuildFacilityList>().mutable_list();
    const auto isOld = [=](const auto& each) { return each.guild_id() == 1 && each.master_id() == type; };
    castle.erase(std::remove_if(castle.begin(), castle.end(), isOld), castle.end());
    castle.Add()->set_guild_id(1);
    castle.rbegin()->set_master_id(type);
    castle.rbegin()->set_level(level);
    castle.rbegin()->set_status("finished");
  }
  // A piece that is worn, with all its passive skills.
  void BreakLimits(uint64_t id) {
    auto& piece = Stored().mutable_equipment()->mutable_list()->at(id);
    piece.set_rarity(6);
    piece.set_limit_break(5);
  }
  proto::BattleClear Win(uint32_t stageId, float seconds = 60, int32_t strongestBlow = 0) {
    Fight fight(*master::Find<pmaster::Stage>(stageId), 1);
    fight.droppedCoins = stageId == sample::kArenaStage ? 0 : 100;  // players drop none
    fight.elapsed = seconds;
    fight.risk = 1;
    fight.payRate = payRate;
    for (auto& enemy : fight.decks) enemy.Front().hp = 0;
    fight.decks.push_back(DeckOn(stageId));
    fight.decks.back().playerId = Stored().player().id();
    fight.decks.back().Front().strongestBlow = strongestBlow;
    proto::BattleClear clear;
    world.Edit(Stored().player().id(), [&](Request& request) { clear = SettleBattle(request, fight, true); });
    return clear;
  }
  FightingDeck DeckOn(uint32_t stageId) {
    FightingDeck deck;
    world.Edit(Stored().player().id(), [&](Request& request) {
      const auto& stage = Existing(master::Find<pmaster::Stage>(stageId));
      deck = PlayerDeck(request.Data(), 1, BonusesOf(request, request.Data(), stage));
    });
    return deck;
  }

  double payRate = 1;
};

TEST_F(Bonuses, MultiplyRewards) {
  const struct {
    const char* what;
    std::function<void()> begins;
    uint32_t stage;
    int party;
    RewardRates added;  // to the rates, which are 1 without it
  } cases[] = {
      {"nothing", [] {}, kStory, 1, {0, 0, 0, 0}},
      {"a party of two", [] {}, kStory, 2, {0.1, 0.1, 0.1, 0.1}},
      {"a party of four", [] {}, kStory, 4, {0.3, 0.3, 0.3, 0.3}},
      {"the abyss's fever", [] {}, kAbyss, 1, {1, 1, 1, 1}},
      {"VIP", [this] { Stored().mutable_vip()->set_rank(5); }, kStory, 1, {0, 0, 0.1, 0}},
      {"VIP in the tower", [] {}, kTower, 1, {0.15, 0.15, 0.25, 0.15}},
      {"no VIP again", [this] { Stored().mutable_vip()->set_rank(0); }, kTower, 1, {0, 0, 0, 0}},
      {"an accessory", [this] { BreakLimits(503); }, kStory, 1, {0, 0.1, 0, 0}},
      {"the castle's market, too",
       [this] { SetFacility(proto::GuildFacilityType::Market, 10); },
       kStory,
       1,
       {0, 0.1, 0, 0.1}},
  };
  for (const auto& [what, begins, stageId, party, added] : cases) {
    begins();
    world.Edit(Stored().player().id(), [&](Request& request) {
      const auto rates = RewardRatesOf(request, Existing(master::Find<pmaster::Stage>(stageId)), party);
      EXPECT_NEAR(rates.items, 1 + added.items, 1e-6) << what;
      EXPECT_NEAR(rates.dodo, 1 + added.dodo, 1e-6) << what;
      EXPECT_NEAR(rates.exp, 1 + added.exp, 1e-6) << what;
      EXPECT_NEAR(rates.animas, 1 + added.animas, 1e-6) << what;
    });
  }
}

TEST_F(Bonuses, CastleWallRaisesSweepRates) {
  SetFacility(proto::GuildFacilityType::Wall, 15);
  world.Edit(Stored().player().id(), [](Request& request) {
    const auto& tower = Existing(master::Find<pmaster::Stage>(kTower));
    EXPECT_NEAR(SweepRatesOf(request, tower).items, 1.3, 1e-6);
  });
}

TEST_F(Bonuses, AbyssFeverEndsOnceUsed) {
  world.Edit(Stored().player().id(), [](Request& request) {
    request.Data().mutable_abyss_fever()->set_used_at(request.Date());
    EXPECT_EQ(RewardRatesOf(request, Existing(master::Find<pmaster::Stage>(kAbyss))).dodo, 1);
  });
}

TEST_F(Bonuses, CampaignDoublesStageRewards) {
  world.Edit(Stored().player().id(), [](Request& request) {
    google::protobuf::RepeatedPtrField<proto::RewardInfo> received;
    const auto& weekday = Existing(master::Find<pmaster::Stage>(kWeekday));
    GrantStageRewards(request, RewardRatesOf(request, weekday), weekday.clear_reward_group_id(), &received);
    EXPECT_EQ(received.at(0).quantity(), 8u) << "twice the four of the table";
  });
}

TEST_F(Bonuses, GuildBuffRaisesStatsByGuildLevel) {
  constexpr uint32_t kWarmHearth = 520121;
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 } player { guild_coin: 1000 }");
  const double before = DeckOn(kStory).Front().stats.Get(Parameter::Hp);
  Await(net::ShopApi::BuyAsync(kWarmHearth, 1, 0, false));
  const double bought = DeckOn(kStory).Front().stats.Get(Parameter::Hp);
  EXPECT_EQ(bought, before + 40);
  Await(net::ShopApi::BuffUpAsync(kWarmHearth, 1));
  EXPECT_EQ(DeckOn(kStory).Front().stats.Get(Parameter::Hp), before + 80);
  support::SetTimeOfDay(world, {12, 0, 0}, 2);
  EXPECT_EQ(DeckOn(kStory).Front().stats.Get(Parameter::Hp), before);
}

TEST_F(Bonuses, EquipmentBoostsApplyOnTheirStages) {
  Stored().mutable_equipment()->mutable_list()->at(501).set_equipment_id(10013);
  const auto attackOn = [this](uint32_t stage) { return DeckOn(stage).Front().stats.Get(Parameter::PhyAtk); };
  const double usual = attackOn(kAbyss);
  EXPECT_GT(attackOn(kStory), usual * 1.005);
  EXPECT_GT(attackOn(sample::kArenaStage), usual * 1.005);
  EXPECT_EQ(DeckOn(kStory).power, DeckOn(kAbyss).power) << "what the client shows";
}

TEST_F(Bonuses, PartySkillsReachAllLinesAndAllies) {
  std::vector<FightingDeck> decks{DeckOn(kStory), DeckOn(kStory)};
  BreakLimits(502);
  decks[0] = DeckOn(kStory);
  decks.push_back(DeckOn(kStory));
  decks.back().id = 1011;
  const auto before = decks;
  for (int joined = 0; joined < 2; ++joined) ShareSkills(decks);
  const auto hp = [](const FightingDeck& deck, size_t line) { return deck.fighters[line].MaxHp(); };
  EXPECT_EQ(hp(decks[0], 0), hp(before[0], 0)) << "its own stats have it already";
  for (const auto& [deck, line] : {std::pair(0, 1), std::pair(0, 2), std::pair(1, 0)})
    EXPECT_NEAR(hp(decks[deck], line), hp(before[deck], line) * 1.05, 2);
  EXPECT_EQ(hp(decks[2], 0), hp(before[2], 0)) << "an opponent";
}

// Two jobs teach "Clear head". At the same level it is one passive skill, which counts twice.
TEST_F(Bonuses, RaisingAJobSkillNeverLowersAStat) {
  const auto learn = [this](uint32_t id, uint32_t level) {
    auto& skill = (*Stored().mutable_job_skill()->mutable_list())[id];
    skill.set_player_id(Stored().player().id());
    skill.set_skill_id(id);
    skill.set_level(level);
    skill.set_status(1);
  };
  learn(3001, 4);
  double before = 0;
  for (const uint32_t level : {3, 4, 5}) {
    learn(12001, level);
    const double attack = DeckOn(kStory).Front().Stat(Parameter::PhyAtk);
    EXPECT_GT(attack, std::exchange(before, attack)) << level;
  }
}

TEST_F(Bonuses, BestTimeIsReplacedOnlyByABetterOne) {
  constexpr uint32_t kRace = 3230001;
  const struct {
    float seconds;
    uint32_t before, after;
  } cases[] = {{100, 0, 100'000}, {120, 100'000, 100'000}, {80, 100'000, 80'000}};
  for (const auto& [seconds, before, after] : cases) {
    const auto clear = Win(kRace, seconds);
    EXPECT_EQ(clear.before().fastest_clear_time(), before) << seconds;
    EXPECT_EQ(clear.after().fastest_clear_time(), after) << seconds;
  }
}

TEST_F(Bonuses, FirstClearsGiveEpisodeRewardsAndAnimaTokens) {
  constexpr uint32_t kLastOfEpisode = sample::kBossStage, kAcorn = 70001, kRequest = 3170101, kRatsToken = 16002;
  const auto gets = [this](uint32_t stageId, uint32_t id) {
    const auto clear = Win(stageId);
    return std::ranges::any_of(clear.rewards(), [id](const auto& entry) {
      return std::ranges::count(entry.second.ok(), id, &proto::RewardInfo::target_id) > 0;
    });
  };
  Stored().mutable_contents()->mutable_list()->erase(1);
  EXPECT_TRUE(gets(kLastOfEpisode, kAcorn));
  EXPECT_FALSE(gets(kLastOfEpisode, kAcorn));
  EXPECT_TRUE(gets(kRequest, kRatsToken));
}

// A table of modes with the fields that their result pages show.
TEST_F(Bonuses, ResultShowsAllCoinsPaid) {
  using enum battle::BattleResultPages;
  std::set<uint32_t> contents;
  for (const auto* stage : master::MasterRepository::Get<pmaster::Stage>()) {
    const auto mode = master::FindContents(*stage);
    if (!mode || master::StageSequences(*stage).empty() || !contents.insert(mode->id()).second) continue;
    const uint64_t before = Stored().player().dodo();
    const battle::BattleResultModel result(Win(stage->id()), 1);
    const auto pages = battle::BattleResultSequence::Create(result).pages;
    const auto has = [&pages](auto page) { return std::ranges::count(pages, page) > 0; };

    const bool hasRewards = has(RewardsPage) || has(TimeAttackBestTimeRewardsPage);
    uint64_t shown = hasRewards ? result.clear.monster_slain_dodo() : 0;
    if (has(RankPage)) shown += result.clear.treasure_clear_dodo() + result.clear.treasure_additional_dodo();
    if (hasRewards || has(RankRewardPage))
      for (const auto& reward : result.rewards)
        if (reward.bonus.type == common::BonusType::Dodo) shown += reward.bonus.quantity;
    EXPECT_EQ(Stored().player().dodo() - before, shown) << mode->id();
  }
  EXPECT_GT(contents.size(), 10u);
}

TEST_F(Bonuses, UnwatchedTreasureBattleHasNoNegativeBonus) {
  constexpr uint32_t kVault = 3500011;
  payRate = 0.25;
  const uint64_t before = Stored().player().dodo();
  const auto clear = Win(kVault);
  EXPECT_EQ(Stored().player().dodo() - before, clear.treasure_clear_dodo() + clear.treasure_additional_dodo());
  EXPECT_LT(Stored().contents_treasure().list().at(kVault).max_treasure_additional_dodo(), 100'000u);
}

TEST_F(Bonuses, FeverRaisesTheCoinsOfASkippedBattle) {
  constexpr uint32_t kVault = 3500011;
  ChangePlayer(engine::Format(
      "contents_treasure {{ list {{ key: {0} value {{ stage_id: {0} max_rank: 1 max_treasure_dodo: 8000 }} }} }}",
      kVault));
  const auto coinsAt = [this](engine::TimeSpan time) {
    support::SetTimeOfDay(world, time, 1);
    uint64_t coins = 0;
    world.Edit(Stored().player().id(), [&](Request& request) {
      coins = GrantBestTreasure(request, Existing(master::Find<pmaster::Stage>(kVault)));
    });
    return coins;
  };
  EXPECT_EQ(coinsAt({12, 30, 0}), 12'000u);
  EXPECT_EQ(coinsAt({14, 0, 0}), 8'000u);
}

TEST_F(Bonuses, StrongestBlowIsRecorded) {
  Stored().mutable_player()->set_max_damage(500);
  for (const int32_t blow : {700, 600}) {
    Win(kStory, 60, blow);
    EXPECT_EQ(Stored().player().max_damage(), 700u);
  }
}

TEST_F(Bonuses, DeckSettingsReachTheBattle) {
  Stored().mutable_job_deck()->mutable_list()->at(1).set_hp_use_order(3);
  const auto deck = DeckOn(kStory);
  EXPECT_EQ(deck.potionSetting.rank, 3);
  const auto profile = ProfileOf(deck);
  ASSERT_EQ(profile.lines.size(), 3u);
  EXPECT_THAT(profile.lines[0].equipments,
              testing::ElementsAre(FieldsAre(1, 10001, 6, 30, 8, 0), FieldsAre(2, 20001, 5, 28, 6, 0)));
}

}  // namespace
}  // namespace world
