#include <gmock/gmock.h>

#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "net/api/battle_api.h"
#include "net/api/guild_api.h"
#include "net/api/lobby_api.h"
#include "net/api/player_api.h"
#include "pmaster/stage.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_reward.pb.h"
#include "realtime/events/data_packers.h"
#include "realtime/events/raise_event.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/referee/battles.h"

namespace world {
namespace {

using realtime::EvCode;
using realtime::RaiseEvent;

constexpr int32_t kBossStage = sample::kBossStage;

// A minimal client, which builds each wave and records all events.
struct RefereeTest : support::JourneyTest {
  void Enter(int32_t stageId) {
    LogIn();
    listening << RaiseEvent::ObserveEvent().Subscribe([this](const auto& event) { Hear(event); });
    Await(realtime::PartyService::Create());
    RaiseEvent::SendAll(EvCode::BattleEnter, realtime::Table{{"stage_id", stageId}});
    entry = *Next(EvCode::BattleEnter).Cast<messages::BattleEnterResponse>();
    realtime::PlayerProperty::Clear().SetBattleWave(1).Send();
    Next(EvCode::BattleWaveStart);
  }

  void Hear(const realtime::RaiseEventResult& event) {
    heard.push_back(event);
    if (event.evCode != EvCode::BattleWaveEnd) return;
    realtime::PlayerProperty::Clear().SetBattleWave(event.Cast<messages::NextWaveReponse>()->wave).Send();
  }

  // Takes the oldest event with that code.
  realtime::RaiseEventResult Next(EvCode code) {
    const auto find = [&] { return std::ranges::find(heard, code, &realtime::RaiseEventResult::evCode); };
    WaitUntil([&] { return find() != heard.end(); });
    const auto event = *find();
    heard.erase(find());
    return event;
  }

  template <class T>
  T Reply(const net::Call<T>& call) {
    std::shared_ptr<const T> reply;
    listening << call.Subscribe([&](const auto& received) { reply = received; });
    WaitUntil([&] { return reply != nullptr; });
    return *reply;
  }

  messages::SkillInputResult Order(EvCode code, uint8_t index, uint32_t skillId) {
    RaiseEvent::SendSelf(code, realtime::SkillDataPacker::Pack(index, static_cast<int32_t>(skillId)));
    return Next(code).Cast<messages::SkillInputResponse>()->result;
  }

  messages::BattleEnterResponse entry;
  std::vector<realtime::RaiseEventResult> heard;
  rx::CompositeDisposable listening;
};

TEST_F(RefereeTest, WinsThreeWavesAndPaysOnce) {
  const uint64_t exp = Stored().job().list().at(1).exp();
  Enter(kBossStage);
  Stored().mutable_vip()->set_rank(0);  // no VIP bonus
  EXPECT_EQ(Stored().battle_member().status(), "open");
  RaiseEvent::SendSelf(EvCode::AutoModeInput, static_cast<uint8_t>(messages::AutoMode::FullAutoSwitchOn));
  RaiseEvent::SendAll(EvCode::SpeedInput, static_cast<uint8_t>(messages::HighSpeed::High));
  Next(EvCode::BattleWaveEnd);
  EXPECT_EQ(Next(EvCode::BattleWaveEnd).Cast<messages::NextWaveReponse>()->enemies.at(0).characters.at(0).bossType, 1);
  const auto exit = Next(EvCode::BattleExit).Cast<messages::BattleExitResponse>();
  EXPECT_EQ(exit->resultType, messages::BattleResultType::Win);

  Await(net::BattleApi::Clear(exit->roomId, false));
  Await(net::BattleApi::Clear(exit->roomId, false));
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 260);
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

// Players can delete their data at the title while their last battle still runs.
TEST_F(RefereeTest, BattleEndsAfterItsPlayerIsDeleted) {
  Enter(sample::kBossStage);
  Await(net::PlayerApi::DeleteAsync(sample::kMira));
  world.Battles().ForceWin();
  Next(EvCode::BattleExit);
}

TEST_F(RefereeTest, DeckPowerMatchesTheClient) {
  ChangePlayer("guild_info { guild_id: 1 } equipment_liberation { list { key: 509 value { lr_seq_id1: true } } }");
  Enter(sample::kBossStage);
  Await(net::GuildFacilityApi::ListAsync(false));
  EXPECT_EQ(world.Battles().LastFight()->Find(1)->power, character::TotalFightingPower());
}

TEST_F(RefereeTest, RiskChoosesTheWaves) {
  Enter(sample::kRiskStage);
  EXPECT_EQ(entry.risk, Stored().contents_risk_dungeon().list().at(21001).risk());
}

TEST_F(RefereeTest, AnswersOrders) {
  using enum messages::SkillInputResult;
  world.Battles().isFrozen = true;
  Enter(sample::kBossStage);
  const uint32_t skill = entry.Allies().at(0).characters.at(0).activeSkills.at(0).id;

  EXPECT_EQ(Order(EvCode::SkillInput, 0, 99), Failed);
  EXPECT_EQ(Order(EvCode::SkillInput, 0, skill), Succeeded);
  EXPECT_GT(Next(EvCode::SkillCool).Cast<messages::SkillCoolResponse>()->coolTime, 0);
  EXPECT_EQ(Order(EvCode::SkillInput, 0, skill), Failed);
  EXPECT_NE(Order(EvCode::SwitchInput, 2, 0), Failed);
  EXPECT_EQ(Next(EvCode::Switch).Cast<messages::SwitchResponse>()->index, 2);

  const auto potions = Stored().item().list().at(sample::kSmallPotion).quantity();
  const_cast<Fight&>(*world.Battles().LastFight()).Find(1)->Front().hp /= 2;
  RaiseEvent::SendSelf(EvCode::PotionInput, uint8_t{1});
  RaiseEvent::SendSelf(EvCode::PotionInput, uint8_t{1});
  EXPECT_FALSE(Next(EvCode::PotionInput).Cast<bool>());  // the second potion has to wait
  EXPECT_EQ(Stored().item().list().at(13001).quantity(), potions - 1);
}

TEST_F(RefereeTest, ContinueIsChargedOnceAndDefeatPaysNothing) {
  const auto before = Stored();
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  Enter(sample::kBossStage);
  Next(EvCode::HitEffect);
  RaiseEvent::SendSelf(EvCode::BattleContinue, false);
  RaiseEvent::SendSelf(EvCode::BattleContinue, false);
  Next(EvCode::BattleContinue);
  EXPECT_TRUE(world.Battles().LastFight()->Find(1)->IsAlive());

  world.Battles().continueOffer = 0;
  world.Battles().ForceLoss();
  EXPECT_EQ(Next(EvCode::BattleExit).Cast<messages::BattleExitResponse>()->resultType,
            messages::BattleResultType::Lose);
  EXPECT_EQ(Stored().currency().red_orb(), before.currency().red_orb() - 100);
  EXPECT_EQ(Stored().job().list().at(1).exp(), before.job().list().at(1).exp());
}

TEST_F(RefereeTest, TreasureBattlePaysAfterADefeat) {
  constexpr int32_t kVault = 3500011;
  const uint64_t exp = Stored().job().list().at(1).exp();
  Enter(kVault);
  world.Battles().ForceLoss();
  EXPECT_EQ(Next(EvCode::BattleExit).Cast<messages::BattleExitResponse>()->resultType,
            messages::BattleResultType::Lose);
  EXPECT_GT(Stored().job().list().at(1).exp(), exp);
}

TEST_F(RefereeTest, ResumingClientAndGuestCatchUp) {
  world.Battles().isFrozen = true;
  world.Battles().WinWave();
  Enter(sample::kBossStage);
  Next(EvCode::BattleWaveStart);
  RaiseEvent::SendOthers(EvCode::ResumeEntry);
  EXPECT_EQ(Next(EvCode::ResumeEntry).Cast<messages::BattleEnterResponse>()->startWave, 2);
  RaiseEvent::SendSelf(EvCode::MidwayReady, uint8_t{1});
  EXPECT_THAT(Next(EvCode::MidwayReady).Cast<messages::MidwayReadyResponse>()->nextWave.enemies,
              testing::Not(testing::IsEmpty()));
  RaiseEvent::SendSelf(EvCode::MidwayReady, uint8_t{2});
  EXPECT_TRUE(Next(EvCode::MidwayReady).Cast<messages::MidwayReadyResponse>()->IsBattle());
  Next(EvCode::MidwayStart);

  world.Battles().AddGuest();
  const int16_t guest = Next(EvCode::IntrudeRequest).Cast<messages::DeckResponse>()->id;
  RaiseEvent::SendOthers(EvCode::IntrudeAccept, guest);
  EXPECT_EQ(Next(EvCode::IntrudeJoin).Cast<int16_t>(), guest);

  RaiseEvent::SendAll(EvCode::BattleRetire);
  EXPECT_EQ(Next(EvCode::BattleRetire).senderId, 1);
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

// The game's day ends at four o'clock. After that, Monday's stage needs a try that the player doesn't have.
TEST_F(RefereeTest, BattlePastTheEndOfTheDayIsWon) {
  constexpr int32_t kOfMonday = 3300011;
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  support::SetTimeOfDay(world, {3, 30, 0});
  world.Battles().isFrozen = true;
  Enter(kOfMonday);
  support::SetTimeOfDay(world, {4, 0, 0}, 1);
  Reply(net::BattleApi::RaidHistory());  // any reply sets the client's clock
  world.Battles().ForceWin();
  EXPECT_EQ(Next(EvCode::BattleExit).Cast<messages::BattleExitResponse>()->resultType, messages::BattleResultType::Win);
}

TEST_F(RefereeTest, RaidBossKeepsItsDamage) {
  const auto boss = [this] { return entry.teams[1].front().characters.front(); };
  Enter(sample::kRaidStage);
  const uint32_t raidId = entry.raidId;
  const int32_t before = boss().currentHp;
  EXPECT_TRUE(boss().isRaid);
  EXPECT_LT(before, boss().maxHp) << "others have begun";
  WaitUntil([&] {
    const auto sync = Next(EvCode::RaidBattleRankingSync).Cast<std::vector<messages::RankingRow>>();
    return std::ranges::any_of(*sync, [](const auto& row) { return row.isSelf && row.score > 0; });
  });
  RaiseEvent::SendSelf(EvCode::BattleRetire, {});
  Next(EvCode::BattleRetire);

  RaiseEvent::SendAll(EvCode::BattleEnter, realtime::Table{{"stage_id", sample::kRaidStage}});
  entry = *Next(EvCode::BattleEnter).Cast<messages::BattleEnterResponse>();
  EXPECT_EQ(entry.raidId, raidId);
  EXPECT_LT(boss().currentHp, before);

  world.Battles().ForceWin();
  realtime::PlayerProperty::Clear().SetBattleWave(1).Send();
  Next(EvCode::BattleExit);
  const auto history = Reply(net::BattleApi::RaidHistory());
  ASSERT_EQ(history.list_size(), 1);
  EXPECT_EQ(history.list(0).raid_id(), raidId);
  EXPECT_TRUE(history.list(0).rewards().contains(proto::RewardType::Entry));
  EXPECT_EQ(Reply(net::BattleApi::RaidHistory()).list_size(), 0) << "told once";

  RaiseEvent::SendSelf(EvCode::RaidStats, realtime::Table{{"raid_id", static_cast<int32_t>(raidId)}});
  EXPECT_FALSE(Next(EvCode::RaidStats).Cast<messages::RaidStatsResponse>()->exists);
  EXPECT_NE(Reply(net::LobbyApi::AvailableRaidId(std::to_string(sample::kRaidStage))).raid_id(), raidId);
}

// Finds stages that changed rules or rows have made impossible.
TEST_F(RefereeTest, SampleDeckWinsAllWeakerStagesOnAuto) {
  constexpr uint32_t kBattle = 1, kMostEnemies = 2900002;  // the latter only shows all places of a wave
  LogIn();
  for (const auto* stage : master::AllWith<&pmaster::Stage::type>(kBattle)) {
    if (stage->id() == kMostEnemies || master::StageSequences(*stage).empty()) continue;
    const auto fight = world.Battles().NewFight(stage->id());
    fight->decks.push_back(world.Battles().DeckOf(Stored().player().id(), 1, *stage));
    if (2 * stage->power() > fight->decks.back().power) continue;  // meant for players like her, or stronger ones
    while (!fight->IsDefeated(true) && !fight->IsTimeUp()) {
      if (fight->IsDefeated(false) && fight->IsLastWave()) break;
      if (fight->IsDefeated(false)) fight->NextWave();
      fight->Advance(0.1f);
    }
    EXPECT_TRUE(fight->IsDefeated(false) && fight->IsLastWave()) << "stage " << stage->id();
  }
}

}  // namespace
}  // namespace world
