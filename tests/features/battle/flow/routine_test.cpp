#include <limits>

#include "app/busy/connect_indicator.h"
#include "features/battle/battle_test.h"
#include "features/battle/flow/recording_presenter.h"
#include "features/battle/flow/routine/auto_talk_interactor.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/routine/display_status_applyer.h"
#include "features/battle/flow/routine/main_routine.h"
#include "features/battle/flow/routine/skill_invoker.h"
#include "features/battle/flow/routine/support_skill_interactor.h"
#include "realtime/service/properties.h"

namespace battle {
namespace {

using messages::HitRating;
using messages::OperationType;
using testing::ElementsAre;
using testing::IsEmpty;

messages::HitEffect DamageHit(int32_t value, float interval = 0, int16_t target = 1001) {
  return messages::HitEffect::CreateOther(target, 0, OperationType::DamageHp, value, interval);
}

messages::SkillInvokeResponse SkillOf(int16_t owner, std::vector<messages::HitEffect> hits) {
  return {owner, 0, 11, {{std::move(hits)}}};
}

struct MainRoutineTest : BattleTest {
  void Update(float seconds) { routine.Update(seconds, presenter); }
  uint8_t AwaitedWave() const { return realtime::PlayerProperty::GetBattleWave(client->LocalPlayer().properties); }

  RecordingPresenter presenter;
  RecordingChat chat;
  const DisplayStatusApplyer applyer{presenter};
  const BrokerHolder brokers;
  AutoTalkInteractor autoTalk{chat};
  rx::Subject<SupportSkillData> warSupport;
  SupportSkillInteractor supportSkills{warSupport};
  MainRoutine routine{{field, presenter, presenter, applyer, MultiplayRoutineBroker::Default(), brokers, autoTalk,
                       supportSkills, repository}};
};

TEST_F(MainRoutineTest, EventsAreForwardedToThePresenter) {
  const struct {
    EvCode code;
    realtime::Content content;
    const char* call;
  } cases[] = {
      {EvCode::BattleWaveEnd, messages::NextWaveReponse{2, {}}, "WaveEnd 2"},
      {EvCode::SkillActivate, messages::SkillActivateResponse{}, "ActivateSkill"},
      {EvCode::SkillMove, messages::SkillActivateResponse{}, "MoveSkill"},
      {EvCode::SkillCool, messages::SkillCoolResponse{}, "CoolSkill"},
      {EvCode::SkillSeal, messages::SkillSealResponse{}, "SealSkill"},
      {EvCode::SkillCancel, messages::SkillCancelResponse{}, "CancelSkill"},
      {EvCode::PotionInvoke, messages::PotionInvokeResponse{}, "InvokePotion"},
      {EvCode::DropReward, messages::DropRewardResponse{1001, {1}}, "DropReward 1001"},
      {EvCode::ReturnPhase, int16_t{2}, "ReturnPhase 2"},
      {EvCode::Switch, messages::SwitchResponse{}, "Switch"},
      {EvCode::BreakRecoveryTimeSync, messages::BreakRecoveryTimeResponse{}, "BreakTime"},
      {EvCode::CharacterPropertyChanged, realtime::ByteChanges{{0, 1}}, "Changed 1"},
      {EvCode::CharacterPropertySync, realtime::ByteChanges{}, "Sync"},
      {EvCode::CharacterAccumPropertyChanged, realtime::ShortChanges{}, "AccumChanged"},
      {EvCode::CharacterAccumPropertyChangedArray, std::vector<realtime::ShortChanges>(1), "AccumChanged"},
      {EvCode::CharacterAccumPropertySync, realtime::ShortChanges{}, "AccumSync"},
  };
  for (const auto& c : cases) {
    Receive(c.code, c.content);
    EXPECT_THAT(presenter.Take(), ElementsAre(c.call));
  }

  presenter.moveEnd.OnNext(1001);
  presenter.returnEnd.OnNext(2);
  EXPECT_EQ(Sent(EvCode::SkillMoveEndInput).at(0).Cast<int16_t>(), 1001);
  EXPECT_EQ(Sent(EvCode::SkillReturnEndInput).at(0).Cast<int16_t>(), 2);
}

TEST_F(MainRoutineTest, RunsFromTheFirstWaveToTheExit) {
  routine.WaveWait(1);
  EXPECT_EQ(AwaitedWave(), 1);
  EXPECT_FALSE(presenter.isWaitReserved);
  Receive(EvCode::BattleWaveStart, uint8_t{1});
  Update(2);

  field.SetStatus(BattleStatus::MoveWave);
  routine.WaveWait(2);
  EXPECT_TRUE(presenter.isWaitReserved);
  Update(5);
  realtime::PlayerProperty::Clear().UnsetBattle().Send();
  Wait(3.1);
  EXPECT_EQ(AwaitedWave(), 2);  // sent again

  Receive(EvCode::BattleWaveStart, uint8_t{2});
  EXPECT_FALSE(presenter.isWaitReserved);
  Update(1);
  EXPECT_EQ(field.battleTime, 1);
  EXPECT_EQ(field.totalBattleTime.Value(), 3);
  EXPECT_EQ(field.moveTime, 5);
  EXPECT_EQ(presenter.uiTime, 3);

  const messages::BattleExitResponse exit{"room", messages::BattleResultType::Win};
  room->Raise(EvCode::BattleExit, exit);
  Receive(EvCode::BattleExit, exit);
  EXPECT_THAT(presenter.Take(), ElementsAre("Exit Win"));
  EXPECT_THAT(repository.calls, ElementsAre("clear room"));
  EXPECT_THAT(chat.sent, ElementsAre("Chat/StartBattle", "Chat/Win"));
  EXPECT_FALSE(client->InRoom());
  EXPECT_EQ(AwaitedWave(), 0);
}

TEST_F(MainRoutineTest, BattleEndsEvenIfTheClearRequestFails) {
  repository.refuses = true;
  Receive(EvCode::BattleExit, messages::BattleExitResponse{"room", messages::BattleResultType::Lose});
  EXPECT_THAT(presenter.Take(), ElementsAre("Exit Lose"));
  EXPECT_THAT(chat.sent, IsEmpty());
}

TEST_F(MainRoutineTest, LateClearReplyShowsTheConnectingSign) {
  auto& sign = app::ConnectIndicator::Instance();
  const rx::Guard request(sign.On(app::ConnectIndicatorMask::Connecting));
  bool isShown = false;
  subscriptions << sign.ObserveShown().Subscribe([&isShown](bool shown) { isShown = shown; });
  repository.delay.emplace();
  Receive(EvCode::BattleExit, messages::BattleExitResponse{"room", messages::BattleResultType::Win});
  Wait(1);
  EXPECT_FALSE(isShown) << "an ordinary reply takes no longer";
  Wait(4);
  EXPECT_TRUE(isShown);

  repository.delay->SetResult();
  Exchange();
  EXPECT_THAT(presenter.Take(), ElementsAre("Exit Win"));
  EXPECT_FALSE(isShown) << "it would lie over the victory";
}

TEST_F(MainRoutineTest, HitsAreDelayedInBattleTime) {
  field.SetStatus(BattleStatus::Battle);
  monster.hp.SetCurrent(40);
  Receive(EvCode::SkillInvoke, SkillOf(1, {DamageHit(10, 2), DamageHit(20, 1), DamageHit(30, 4)}));
  Receive(EvCode::HitEffect, DamageHit(0));
  const auto retire = routine.WaitForRetire(1);

  figures::TimeManager::StopBattleLogic(true);
  Update(9);
  EXPECT_THAT(presenter.Take(), ElementsAre("Damage 0"));

  figures::TimeManager::StopBattleLogic(false);
  figures::TimeManager::SetGlobalScale(2);
  Update(1);
  EXPECT_THAT(presenter.Take(), ElementsAre("OwnDamage 10", "OwnDamage 20"));

  field.SetStatus(BattleStatus::MoveWave);
  Update(9);
  Exchange();
  EXPECT_EQ(routine.ReserveOperationCount(), 1);
  EXPECT_FALSE(retire.IsDone());

  field.SetStatus(BattleStatus::Exit);
  Update(1);
  Exchange();
  EXPECT_EQ(monster.hp.Current(), 40);
  EXPECT_TRUE(retire.IsDone());
}

TEST_F(MainRoutineTest, InvalidEventsAreSkipped) {
  const engine::LogCapture log;
  field.SetStatus(BattleStatus::Battle);
  player->target.enemyId = 1005;
  auto unknownType = DamageHit(1);
  unknownType.type = OperationType{99};
  Receive(EvCode::SkillCool, true);
  Receive(EvCode::CharacterPropertyChangedArray, std::vector<realtime::ByteChanges>{{}, {{0, 2}}});
  Receive(EvCode::SkillInvoke,
          SkillOf(9000, {unknownType, DamageHit(2, 0, 7001), DamageHit(3, std::numeric_limits<float>::infinity())}));
  Update(0.1f);

  EXPECT_THAT(presenter.Take(), ElementsAre("Changed 2", "Damage 3"));
  EXPECT_EQ(routine.ReserveOperationCount(), 0);
  EXPECT_TRUE(log.Contains("Invalid operation type:99"));

  field.SetStatus(BattleStatus::Exit);
  Receive(EvCode::BattleWaveStart, uint8_t{2});
  EXPECT_EQ(field.Status(), BattleStatus::Exit);
}

TEST_F(MainRoutineTest, FinishedWaveDoesNotStartAgain) {
  field.SetStatus(BattleStatus::BattleEndWait);
  Receive(EvCode::BattleWaveStart, uint8_t{1});
  EXPECT_EQ(field.Status(), BattleStatus::BattleEndWait);

  field.AdvanceWave(2);
  field.SetStatus(BattleStatus::MoveWave);
  Receive(EvCode::BattleWaveStart, uint8_t{1});
  EXPECT_EQ(field.Status(), BattleStatus::MoveWave);
  Receive(EvCode::BattleWaveStart, uint8_t{2});
  EXPECT_EQ(field.Status(), BattleStatus::Battle);
}

TEST_F(MainRoutineTest, PassiveSkillsWaitForTheWave) {
  Receive(EvCode::PassiveInvoke, messages::PassiveInvokeResponse{1, 0, 5, 0});
  Receive(EvCode::PassiveInvoke, messages::PassiveInvokeResponse{1, 0, 6, 0});
  EXPECT_THAT(presenter.Take(), IsEmpty());
  Receive(EvCode::BattleWaveStart, uint8_t{1});
  EXPECT_THAT(presenter.Take(), ElementsAre("Passive 5", "Passive 6"));
}

TEST_F(MainRoutineTest, SupportSkillDoesNotHitItsOwner) {
  warSupport.OnNext({1, 77});
  EXPECT_EQ(Sent(EvCode::SupportSkill).at(0).Cast<realtime::Table>(), (realtime::Table{{"team", 1}, {"skill_id", 77}}));
  field.SetStatus(BattleStatus::Battle);
  Receive(EvCode::SupportSkill, SkillOf(1, {DamageHit(5, 0, 1), DamageHit(6)}));
  Update(0.1f);
  EXPECT_THAT(presenter.Take(), ElementsAre("Damage 6"));
}

TEST(DisplayStatusApplyer, ShowsHitsAndUpdatesTheGauge) {
  using Type = OperationType;
  using enum HitRating;
  const struct {
    Type type;
    HitRating rating;
    int32_t value, serverHp;
    std::string call;
    int32_t shownHp;
  } cases[] = {
      {Type::DamageHp, Resistance, 10, 0, "Damage 10", 40},
      {Type::Counter, Critical, 10, 0, "Critical 10", 40},
      {Type::DamageHp, Miss, 10, 0, "MissDamage", 50},
      {Type::Revive, Normal, 10, 100, "Heal 10", 60},
      {Type::AbsorptionHp, Normal, 10, 100, "Absorption 10", 60},
      {Type::HpRegeneration, Normal, 10, 100, "Regeneration 10", 60},
      {Type::SelfHarm, Normal, 10, 0, "SelfHarm 10", 40},
      {Type::Poison, Normal, 10, 0, "Poison 10", 40},
      {Type::DotParalysis, Normal, 10, 0, "DotParalysis 10", 40},
      {Type::DamageMp, Normal, 10, 0, "", 50},
      {Type::Buff, Miss, 256 + 4, 0, "Buff PhyAtk", 50},
      {Type::Debuff, Miss, 4, 0, "Miss", 50},
      {Type::Ailment, Resistance, 1, 0, "Resist", 50},
      {Type::Ailment, Normal, 5, 0, "Ailment Poison", 50},
      {Type::Ailment, Normal, 1, 0, "AilmentDeath", 0},
      {Type::Fate, Normal, 2, 0, "Fate 2", 50},
      {Type::Fate, Normal, 0, 0, "FateDeath", 0},
      {Type::Frozen, Normal, 0, 20, "", 20},
      {Type::Disappear, Normal, 0, 0, "Disappear", 0},
      {Type::Guard, Normal, 2, 0, "Guard 1 2", 50},
      {Type::BossDodo, Normal, 9, 0, "Dodo 0 1", 50},
      {Type::CriticalDodo, Normal, 9, 0, "Dodo 1 0", 50},
  };
  for (const auto& c : cases) {
    RecordingPresenter presenter;
    BattleCharacterData character({.id = 1}, 50, 100);
    character.hp.SetCurrent(c.serverHp);
    DisplayStatusApplyer(presenter).Apply(character, {1, 0, c.type, c.rating, 0, 0, c.value, 0}, false);
    EXPECT_EQ(presenter.calls.empty() ? "" : presenter.calls[0], c.call) << &c - cases;
    EXPECT_EQ(character.hp.Current(), c.shownHp) << &c - cases;
  }
}

TEST(SkillInvoker, ShowsEachUnitOnceAndTheDeathLast) {
  const messages::SkillUnit first{{DamageHit(100)}}, second{{DamageHit(2)}}, last{{DamageHit(3)}};
  const messages::SkillUnit buff{{{.type = OperationType::Buff}}};
  const struct {
    int hitMoments;
    std::vector<messages::SkillUnit> units;
    const char* seen;
  } cases[] = {{1, {first, second, last}, "100 end death 2 3 done"},
               {4, {first, second, last}, "100 2 death 3 end done"},
               {0, {first, second, last}, "end 100 death 2 3 done"},
               {5, {buff, first, second, last, buff}, "0 100 2 death 3 0 end done"}};
  for (const auto& c : cases) {
    SampleField sample;
    SkillData skill;
    skill.hits.resize(c.units.size());
    std::string seen;
    std::function<void()> onHit;
    rx::Subject<rx::Unit> stateChanged;
    rx::CompositeDisposable subscriptions;
    auto& hp = sample.monster.hp;
    hp.SetCurrent(0);
    subscriptions << hp.ObserveDeath().Subscribe([&](rx::Unit) { seen += "death "; });
    const auto show = [&](const std::vector<messages::HitEffect>& hits) {
      seen += std::to_string(hits[0].relativeValue) + " ";
      hp.DisplaySubtract(hits[0].relativeValue);
    };
    subscriptions << SkillInvoker::InvokeAsObservable(
                         skill, c.units, sample.field,
                         {[&](auto hit) { onHit = hit; }, stateChanged, [&] { seen += "end "; }})
                         .Subscribe(show, {}, [&] { seen += "done"; });
    for (int moment = 0; moment < c.hitMoments; ++moment) onHit();
    stateChanged.OnNext({});
    stateChanged.OnNext({});
    EXPECT_EQ(seen, c.seen);
  }
}

}  // namespace

}  // namespace battle
