#include "app/clock/app_date_time.h"
#include "features/battle/battle_test.h"
#include "features/battle/flow/endings/battle_dialog.h"
#include "features/battle/flow/endings/continue_interactor.h"
#include "features/battle/flow/endings/error_interactor.h"
#include "features/battle/flow/endings/result_transition.h"
#include "features/battle/flow/endings/retire_interactor.h"
#include "features/battle/flow/recording_presenter.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/variations/hero_charge_interactor.h"
#include "net/api_test.h"
#include "scene/args/field_args.h"
#include "support/player_data.h"
#include "support/pointer.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/currency_dialog.h"

namespace battle {
namespace {

using support::Merge;
using support::Set;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<uint8_t> BytesOf(const google::protobuf::Message& record) {
  const std::string bytes = record.SerializeAsString();
  return {bytes.begin(), bytes.end()};
}

struct RecordingContinuePresenter : CallLog, IContinuePresenter {
  void Setup(const ContinueModel& model) override { offer = &model; }
  void Show() override { Note("Show"); }
  void Hide() override { Note("Hide"); }

  const ContinueModel* offer = nullptr;
};

struct BattleEndingTest : BattleTest, RecordingContinuePresenter, IRetirePresenter, IHeroChargePresenter {
  BattleEndingTest() {
    field.SetStatus(BattleStatus::Battle);
    Merge(Set("currency", "red_orb: 100 total_orb: 100"));
  }

  rx::Observable<rx::Unit> ObserveRetireSelected() override { return clicks; }
  rx::Observable<rx::Unit> ObserveChargeClicked() override { return clicks; }

  void Click() {
    clicks.OnNext({});
    Wait(0.5);
  }
  void Agree() {
    support::Press("positiveButton");
    Wait(0.5);
  }
  bool IsAsking() const { return !Shown<ui::ConfirmCurrencyDialogView>().empty(); }
  static std::string Ago(int64_t seconds) { return "'" + app::AppDateTime::GetUtcHexTextByBackSeconds(seconds) + "'"; }

  const support::MasterInTest master{R"(
      vip { rank: 1 continue: 1 } boost {} text_lang {}
      constant { key: 'loading_timeout' value: '30' } constant { key: 'minimum_retry_num' value: '3' }
      stage { id: 1 area_id: 4 } stage { id: 7 area_id: 4 difficulty: 2 } stage { id: 2 area_id: 4 })"};
  const support::ExpectedError noIcon{"RedOrbIcon", support::ExpectedError::May};  // this test loads no resources
  rx::Subject<rx::Unit> clicks;
};

TEST_F(BattleEndingTest, ContinueIsFreeThenPaidThenUsedUp) {
  Merge(Set("vip", "rank: 1 free_continue_use: 1 free_continue_used_at: " + Ago(2 * 86400)));
  ContinueInteractor interactor(field, 100, input, clicks, *this);
  subscriptions << interactor.ObserveContinue().Subscribe([this](rx::Unit) { Note("Continued"); });
  interactor.Start();
  Click();
  Click();  // before the answer
  ASSERT_EQ(Sent(EvCode::BattleContinue).size(), 1u);
  EXPECT_TRUE(Sent(EvCode::BattleContinue).at(0).Cast<bool>());
  Receive(
      EvCode::BattleContinue,
      BytesOf(Record<proto::StoredData>("vip { rank: 1 free_continue_use: 1 free_continue_used_at: " + Ago(0) + " }")));
  EXPECT_THAT(Take(), ElementsAre("Show", "Hide", "Continued"));
  EXPECT_EQ(offer->FreeRemain(), 0);

  Click();
  Agree();
  EXPECT_FALSE(Sent(EvCode::BattleContinue).at(1).Cast<bool>());
  Receive(EvCode::BattleContinue, std::vector<uint8_t>());
  EXPECT_TRUE(offer->CanConsumable());
  EXPECT_FALSE(offer->CanContinue());

  const support::ExpectedError error("Can not continue 2/2.");
  Receive(EvCode::BattleContinue, std::vector<uint8_t>());
  EXPECT_THAT(Take(), ElementsAre("Hide", "Continued"));
}

TEST_F(BattleEndingTest, ContinueIsSentOnceAndOnlyWithEnoughOrbs) {
  ContinueInteractor interactor(field, 100, input, clicks, *this);
  Click();
  support::Press("negativeButton");
  Wait(0.5);
  Click();
  Merge(Set("currency", "red_orb: 90 total_orb: 90"));
  Agree();
  EXPECT_FALSE(Shown<ui::AlertDialogView>().empty()) << "too few orbs";
  support::Press("negativeButton");
  Wait(0.5);

  Merge(Set("currency", "red_orb: 100 total_orb: 100"));
  Click();
  const glm::vec2 ok = support::TouchablePoint(support::FindVisible("positiveButton"));
  support::PressAt(ok);
  support::PressAt(ok);
  Wait(0.5);
  EXPECT_EQ(Sent(EvCode::BattleContinue).size(), 1u);
}

TEST_F(BattleEndingTest, ContinueDialogClosesWithTheBattle) {
  ContinueInteractor interactor(field, 100, input, clicks, *this);
  Click();
  EXPECT_TRUE(IsAsking());
  field.SetStatus(BattleStatus::Exit);
  Wait(0.5);
  interactor.Start();
  EXPECT_FALSE(IsAsking());
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(BattleEndingTest, ContinueIsNotOfferedInALostBattleWithoutContinues) {
  BattleFieldData duel(TeamData::Create(), {}, std::vector<WaveData>(1), 1, 0);
  for (const auto& deck : {player, ally}) duel.AllyTeam().Join(deck);
  const auto fall = [](const BattleDeckData& deck) {
    for (const auto& character : deck.characters) {
      character->hp.SetCurrent(0);
      character->hp.DisplaySync();
    }
  };
  ContinueInteractor interactor(duel, 100, input, clicks, *this);
  fall(*player);
  interactor.Start();
  EXPECT_THAT(Take(), ElementsAre("Show")) << "the player may wait or give up";
  fall(*ally);
  interactor.Start();
  EXPECT_THAT(Take(), IsEmpty());
}

TEST_F(BattleEndingTest, RetirementLeavesTheRoomEvenIfTheSyncIsRefused) {
  const BrokerHolder brokers;
  Receive(EvCode::BattleRetire, int16_t{2});
  const RetireInteractor retire(input, {this}, field, repository, brokers);
  rx::CompositeDisposable retiring;
  retiring << retire.ObserveRetire().Subscribe([this](int16_t id) { Note("Other", id); });
  retiring << retire.ObserveRetireSelf().Subscribe([this](rx::Unit) { Note("Self"); });
  repository.refuses = true;
  clicks.OnNext({});
  Click();

  EXPECT_THAT(Take(), ElementsAre("Other 2", "Self"));
  EXPECT_EQ(Sent(EvCode::BattleRetire).size(), 1u);
  EXPECT_THAT(repository.calls, ElementsAre("sync"));
  EXPECT_FALSE(client->InRoom());
}

TEST_F(BattleEndingTest, RetirementEndsItsWaitWithTheConnection) {
  const support::ExpectedError failure("The connection was lost.", support::ExpectedError::May);
  const auto retire = repository.Retire();
  EXPECT_FALSE(retire.IsDone());
  client->Disconnect();
  Exchange();
  EXPECT_TRUE(retire.IsDone());
}

TEST_F(BattleEndingTest, NotifyOnlyErrorQuitsTheBattle) {
  realtime::MultiplayManager::StartHandleApplicationError();
  subscriptions << ErrorInteractor(repository)
                       .ObserveApplicationError(rx::Disposable([this] { Note("Stopped"); }))
                       .Subscribe([this](rx::Unit) { Note(client->InRoom() ? "Still in the room" : "Left"); });
  Receive(EvCode::AppError, BytesOf(Record<pcommon::Error>("level: 3 code: 1")));
  Wait(0.5);
  EXPECT_THAT(Take(), ElementsAre("Stopped", "Left"));
  EXPECT_THAT(repository.calls, ElementsAre("quit room"));
}

TEST_F(BattleEndingTest, ForceQuitDialogClosesAfterTenSeconds) {
  const auto shown = BattleDialog::ShowForceQuit();
  Wait(9);
  EXPECT_FALSE(shown.IsDone());
  Wait(2);
  EXPECT_TRUE(shown.IsDone());
}

TEST_F(BattleEndingTest, NextSceneDependsOnTheContent) {
  subscriptions << scene::Transition::ObserveTransition().Subscribe([this](const scene::TransitionArg& next) {
    const auto lobby = std::dynamic_pointer_cast<scene::FieldLobbyArgs>(next.nextArg);
    lobby ? Note(next.nextScene, lobby->stageId) : Note(next.nextScene);
  });
  const struct {
    proto::ContentsType::Enum contents;
    uint32_t stageId;
    std::vector<std::string> winSkipLose;
  } cases[] = {
      {proto::ContentsType::Story, 1, {"battle_result", "done", "done"}},
      {proto::ContentsType::Arena, 1, {"battle_result", "done", "battle_result"}},
      {proto::ContentsType::Treasure, 1, {"battle_result", "done", "battle_result"}},
      {proto::ContentsType::Hero, 1, {"field_lobby_hero 2", "field_lobby_hero 2", "done"}},
      {proto::ContentsType::Hero, 2, {"battle_result", "done", "done"}},
  };
  const auto done = [this] { Note("done"); };
  for (const auto& c : cases) {
    const auto transition = CreateResultTransition(c.contents, {.id = c.stageId, .areaId = 4});
    transition->Win({});
    transition->WinSkip(done);
    transition->Lose(done, std::make_shared<scene::SceneArg>());
    EXPECT_EQ(Take(), c.winSkipLose);
  }
}

TEST_F(BattleEndingTest, HeroChargeNeedsOrbsAndNoRemainingRight) {
  HeroChargeModel model(4, 3, {100, 101});
  EXPECT_EQ(model.Count(), 1);
  const std::string today = " free_used_at: " + Ago(0) + " last_paid_at: " + Ago(0);
  const struct {
    std::string rights;
    int32_t count;
    uint32_t price;
    bool canCharge;
  } cases[] = {
      {today, 0, 100, true},
      {today + " total_paid: 3 used_paid: 1", 2, 100, false},
      {today + " daily_paid: 1", 0, 101, false},
      {today + " daily_paid: 3", 0, 0, false},
      {" daily_paid: 3 free_used_at: " + Ago(86400) + " last_paid_at: " + Ago(86400), 1, 100, false},
  };
  for (const auto& c : cases) {
    Merge(support::Add("contents_hero", 1, "area_id: 4" + c.rights));
    EXPECT_EQ(std::tuple(model.Count(), model.Price(), model.CanCharge()), std::tuple(c.count, c.price, c.canCharge))
        << c.rights;
  }
}

TEST_F(BattleEndingTest, HeroChargeStaysDisabledUntilItsAnswer) {
  loopback::HttpHost server;
  net::ProtoHttpConfig::ChangeWorld({.domain = server.Url()});
  const auto dialogs = support::FakeErrorDialogs::Use();
  const engine::LogCapture log;
  server.On("/battle/hero/charge",
            [](const auto& call) { return net::Refuses(call.number == 1 ? "level: 3 code: 1" : "level: 9 code: 1"); });
  dialogs->answers = {net::AlertButton::Positive, net::AlertButton::Negative};
  Merge(support::Add("contents_hero", 1, "area_id: 4 free_used_at: " + Ago(0)));
  HeroChargeModel model(4, 2, {100});
  HeroChargeInteractor interactor(input, model, *this);

  Click();
  EXPECT_TRUE(model.IsBlock());
  interactor.Exit();
  EXPECT_FALSE(model.IsBlock());

  Click();
  Agree();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return !model.IsBlock(); }));

  Click();
  Agree();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return dialogs->answers.empty(); }));
  Wait(0.5);
  interactor.Exit();
  EXPECT_TRUE(model.IsBlock());
}

}  // namespace

}  // namespace battle
