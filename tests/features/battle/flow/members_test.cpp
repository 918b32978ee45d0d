#include "features/battle/battle_test.h"
#include "features/battle/flow/members/actor_interactor.h"
#include "features/battle/flow/members/intrude_interactor.h"
#include "features/battle/flow/members/resume_interactor.h"
#include "features/battle/flow/recording_presenter.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"
#include "features/battle/flow/stage/support_skill_play_data.h"
#include "features/battle/flow/variations/battle_variations.h"
#include "realtime/service/properties.h"
#include "realtime/service/room_operations.h"
#include "support/master.h"
#include "zuzoderaz/chat.pb.h"

namespace battle {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct BattleMembersTest : BattleTest, CallLog, IIntrudePresenter, IDamageRankingPresenter, realtime::IAutoReconnect {
  void Join(int16_t id) override { Note("Join", id); }
  void UpdateRanking(const std::vector<messages::RankingRow>& rows) override { Note("Ranking", rows.size()); }
  rx::Observable<realtime::DisconnectState> ObserveReconnected() const override { return reconnected; }

  static messages::DeckResponse DeckOf(int16_t id, int32_t actorNr) {
    messages::DeckResponse deck;
    deck.id = id;
    deck.actorNr = actorNr;
    auto& character = deck.characters.emplace_back();
    character.type = 2;
    character.dataId = 1;
    character.normalActiveSkillId = 1;
    return deck;
  }
  void Say(const std::string& record) {
    chat.received.OnNext(std::make_shared<zuzoderaz::ChatMessage>(Record<zuzoderaz::ChatMessage>(record)));
  }

  RecordingChat chat;
  ActorInteractor actors{{}, field, chat, [this](int16_t id, const std::string& text) { Note(text, id); }};
  rx::Subject<realtime::DisconnectState> reconnected;
};

TEST_F(BattleMembersTest, DisconnectedPlayerIsPlayedByTheServer) {
  const auto other = service.NewPlayerIn("room", 8);
  actors.Intrude(DeckOf(2, other->LocalPlayer().actorNr));
  Exchange();
  Say("uid: 8 message: 'Hi'");
  Say("uid: 8 message: ' '");
  Say("uid: 9 message: 'Who?'");
  EXPECT_THAT(Take(), ElementsAre("Hi 2"));

  other->LeaveRoom(true);
  Exchange();
  EXPECT_TRUE(ally->isAI.Value());
  other->JoinRoom("room", true);
  Exchange();
  EXPECT_FALSE(ally->isAI.Value());
}

TEST_F(BattleMembersTest, ResumeUpdatesDisconnectedPlayers) {
  const auto other = service.NewPlayerIn("room", 8);
  messages::BattleEnterResponse entry;
  entry.teams = {{DeckOf(2, other->LocalPlayer().actorNr)}};
  other->LeaveRoom(true);
  Exchange();
  EXPECT_FALSE(ally->isAI.Value());
  actors.Follow(entry);
  EXPECT_TRUE(ally->isAI.Value());
  Say("uid: 8 message: 'Hi'");
  EXPECT_THAT(Take(), ElementsAre("Hi 2"));
}

TEST_F(BattleMembersTest, NewcomerDuringLoadingIsAcceptedLater) {
  const support::MasterInTest master(
      "monster { id: 1 character_type: 3 model_id: 1300010 } monster_model_variation {} active_skill { id: 1 "
      "active_skill_group_id: 1 } "
      "active_skill_group { id: 1 } skill_module { active_skill_id: 1 } item {} text_lang { text: 'x' }");
  const BrokerHolder brokers;
  Receive(EvCode::IntrudeRequest, DeckOf(3, 5));

  const engine::TaskSource<> loading;
  const auto create = [&](const DeckPtr& deck, const auto&, bool isAlly) {
    Note(isAlly ? "Ally" : "Enemy", deck->id);
    return loading.GetTask();
  };
  IntrudeInteractor intrude(1, create, brokers, *this, actors);
  Receive(EvCode::IntrudeRequest, DeckOf(1003, 6));
  Receive(EvCode::IntrudeRequest, DeckOf(3, 5));
  const auto wait = intrude.WaitForRequest({9, 3, 1003});
  EXPECT_THAT(Sent(EvCode::IntrudeAccept), IsEmpty());
  EXPECT_FALSE(wait.IsDone());
  Receive(EvCode::IntrudeJoin, int16_t{3});  // the server doesn't wait any longer
  EXPECT_THAT(Take(), ElementsAre("Ally 3", "Enemy 1003"));

  loading.SetResult();
  EXPECT_EQ(Sent(EvCode::IntrudeAccept).size(), 2u);
  EXPECT_TRUE(wait.IsDone());
  EXPECT_THAT(Take(), ElementsAre("Join 3"));
}

TEST_F(BattleMembersTest, ResumeRejoinsTheRoomOrQuitsTheBattle) {
  const auto other = service.NewPlayerIn("room", 8);
  ResumeInteractor resume(repository);
  rx::CompositeDisposable resuming;
  resuming << resume.SubscribeResume(*this);
  resuming << resume.ObserveResumeSuccess().Subscribe([this](const auto& entry) { Note("Resumed", entry->stageId); });
  resuming << resume.ObserveResumeFailed().Subscribe([this](rx::Unit) { Note("Failed"); });

  service.Run(realtime::RoomLeave::Leave(true));
  reconnected.OnNext({{}, "room", false});
  Wait(0.5);
  EXPECT_EQ(Sent(EvCode::ResumeEntry).size(), 1u);
  messages::BattleEnterResponse entry;
  entry.stageId = 5;
  Receive(EvCode::ResumeEntry, entry);
  EXPECT_EQ(realtime::PlayerProperty::GetBattleState(client->LocalPlayer().properties), realtime::BattleState::Battle);

  service.Run(realtime::RoomLeave::Leave(false));
  reconnected.OnNext({{}, "room", false});
  Wait(0.5);
  repository.refuses = true;
  reconnected.OnNext({{}, "closed", true});
  reconnected.OnNext({{}, "", true});
  EXPECT_THAT(Take(), ElementsAre("Resumed 5", "Failed", "Failed", "Failed"));
  EXPECT_THAT(repository.calls, ElementsAre("quit room", "quit closed"));
}

TEST_F(BattleMembersTest, ResumeSurvivesASecondDisconnection) {
  ResumeInteractor resume(repository);
  rx::CompositeDisposable resuming;
  resuming << resume.SubscribeResume(*this);
  resuming << resume.ObserveResumeFailed().Subscribe([this](rx::Unit) { Note("Failed"); });
  const auto other = service.NewPlayerIn("room", 8);  // keeps the room open

  service.Run(realtime::RoomLeave::Leave(true));
  reconnected.OnNext({{}, "room", false});
  service.server.HangUp("7", realtime::DisconnectCause::ServerTimeout);  // before it answers
  Wait(0.5);
  service.Run(realtime::PartyService::Prepare(true));
  reconnected.OnNext({{}, "", false});
  Wait(0.5);
  EXPECT_THAT(Take(), IsEmpty());
  EXPECT_EQ(Sent(EvCode::ResumeEntry).size(), 1u);
}

TEST_F(BattleMembersTest, RaidBossTakesTheServersHp) {
  auto& raidBoss = boss->ActiveCharacter();
  monster.hp.SetCurrent(10);
  raidBoss.hp.SetCurrent(10);
  raidBoss.breakPoint.SetCurrent(10);
  {
    rx::Subject<rx::Unit> warEnd;
    const GvgVariation war({&field.AllyTeam(), &field.EnemyTeam()}, warEnd, *this);
    Receive(EvCode::RaidBattleStatusSync);
    EXPECT_EQ(raidBoss.hp.Current(), 10);
    EXPECT_EQ(raidBoss.breakPoint.Current(), 50);
    warEnd.OnNext({});
    EXPECT_EQ(Sent(EvCode::GvgSettle).size(), 1u);
  }
  const RaidVariation raid(field.EnemyTeam(), *this);
  Receive(EvCode::RaidBattleStatusSync);
  Receive(EvCode::RaidBattleRankingSync, std::vector<messages::RankingRow>(2));
  EXPECT_EQ(raidBoss.breakPoint.Current(), 10);
  EXPECT_EQ(monster.hp.Current(), 100);
  EXPECT_THAT(Take(), ElementsAre("Ranking 2"));
}

struct StageEffectTest : BattleTest, ICutinModels, IScreenFlashPresenter, IStageLocator {
  void HideForCutin(int16_t id) override { hidden.push_back(id); }
  void ShowAllAfterCutin() override { hidden.clear(); }
  void FlashEnable(const engine::Color&, figures::FadeMode) override {}
  void FlashDisable() override {}
  glm::vec3 GetStageLocation(figures::StageLocationType, bool) const override { return {}; }
  float GetGroundHeight() const override { return 0; }

  std::vector<int16_t> hidden;
};

TEST_F(StageEffectTest, CutinHidesCharactersByItsFlags) {
  field.GimickTeam().Join(SampleDeck(2001));
  StageEffectInteractor stage(field, *this, *this, *this);
  const struct {
    figures::HideCharacterFlags flags;
    std::vector<int16_t> hidden;
  } cases[] = {
      {{.hideEffects = true}, {}},
      {{.hideSelf = true, .hideOtherEnemies = true}, {1, 1002}},
      {{.hideOtherAllies = true, .hideTargets = true}, {2001, 1001}},
      {{.hideTargetAllies = true}, {2}},
  };
  for (const auto& c : cases) {
    stage.HideCharacters(1, {1, 2, 1001}, c.flags, {});
    EXPECT_EQ(hidden, c.hidden);
    stage.UnhideCharacters();
  }
}

TEST(SupportSkillPlayData, EveryStateHasASequence) {
  const auto& data = SupportSkillPlayData::Settings();
  const auto sequenceOf = [&](int state) {
    return data.GetSequenceData(data.GetStateToIndex(SupportSkillState{state}));
  };
  for (int state = 101; state <= 120; ++state) EXPECT_NE(sequenceOf(state), nullptr) << state;
  EXPECT_NE(sequenceOf(201), nullptr);
  EXPECT_EQ(sequenceOf(121), nullptr);
}

}  // namespace

}  // namespace battle
