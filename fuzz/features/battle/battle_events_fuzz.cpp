// Sends a client any events of the battle server during a wave. An empty frame lets half a second pass.

#include "engine/scene/scene_world.h"
#include "features/battle/characters/map_stage.h"
#include "features/battle/flow/recording_presenter.h"
#include "features/battle/flow/routine/auto_talk_interactor.h"
#include "features/battle/flow/routine/broker_holder.h"
#include "features/battle/flow/routine/display_status_applyer.h"
#include "features/battle/flow/routine/main_routine.h"
#include "features/battle/flow/routine/support_skill_interactor.h"
#include "features/battle/hud/rules/option_model.h"
#include "features/battle/sequence/presenters/main_routine_presenter.h"
#include "features/battle/stage/hits/battle_hit_effect_presenter.h"
#include "master/text_tables.h"
#include "realtime/service/realtime_client.h"
#include "support/fuzzer.h"
#include "support/link_within_process.h"

namespace battle {
namespace {

using realtime::EvCode;
using realtime::protocol::EventRaised;

// Plays a battle on the client's side while the input takes the part of the server. Client holds
// the tables and the frame loop for the whole process. Room connects a realtime client over a link
// within the process and keeps the far end, through which Battle sends frames. Battle sets up the
// characters and the routine, and steps both loop and routine as time passes. Feed turns the parts
// of an input into calls of Receive and Wait, and Event encodes the frames of the seeds.
struct Client : figures::SampleFigures {
  Client() {
    const auto tables = master::ReadTextTables("data/world/master");
    // Starts from an empty message of the same type, so that the sample rows can go in ahead of
    // the rows from the files.
    const std::shared_ptr<google::protobuf::Message> all(tables->New());
    all->MergeFrom(*support::MasterTables(figures::kSampleTables));  // of two rows with an id the first counts
    // Merging appends to repeated fields, so these rows come after the samples and lose to them
    // where ids are equal.
    all->MergeFrom(*tables);
    master::MasterRepository::Set(std::make_shared<master::MasterData>(all));
  }
  // GoogleTest leaves this method pure in its fixtures, so it needs a body before a Client can be
  // made outside a test.
  void TestBody() override {}

  // Created on first use and then shared by all inputs, so the tables are read once. What a battle
  // leaves behind would reach the next input, so Feed clears the scene.
  static Client& Instance() {
    static Client client;
    return client;
  }
};

// A client in a room of its own, and the server's end of its connection.
class Room {
 public:
  // Connecting has to come before the first Send, because the service is null until openLink has
  // set it.
  Room() {
    client.SetCredential("");
    client.ConnectToMaster();
    Send(realtime::protocol::Ready{});
    Send(realtime::protocol::EnteredRoom{{.masterClientId = 1, .players = {{1, "7"}}}, 1});
  }

  // Declared before the client, so it exists when openLink assigns it and is destroyed after the
  // client.
  std::unique_ptr<realtime::Link> service;

 private:
  void Send(const realtime::protocol::Notice& notice) { service->Send(Encode(notice)); }
  realtime::RealtimeClient::Settings Settings() {
    realtime::RealtimeClient::Settings settings;
    settings.masterServer = [] { return "localhost"; };
    // Captures this, so a Room has to stay at its address. The client gets the near end, and the
    // room keeps the far one.
    settings.openLink = [this](const realtime::ServiceAddress&) {
      auto [near, far] = support::LinkWithinProcess();
      service = std::move(far);
      return std::move(near);
    };
    return settings;
  }

  realtime::RealtimeClient client{Settings()};
};

// A battle of a player with two mages against two wolves.
class Battle : MapStage, IBattleControllerAdapter {
 public:
  explicit Battle(Client& client) : MapStage(client) {
    // The numbers 1, 1001 and 1002 return in the events of Seeds, which use them to address these
    // characters.
    for (const auto& deck : {MakeDeck(1, kPlayer), MakeDeck(1001, {}), MakeDeck(1002, {})}) {
      auto& character = Create(deck);
      character.ShowModel(ModelHideType::Create);
      character.StartWave();
    }
    // Set after all characters have started their wave, so the events arrive in a battle that is
    // under way.
    field.SetStatus(BattleStatus::Battle);
  }
  // The body of a destructor runs before the members are destroyed, so the hits and the routine
  // still exist during the release.
  ~Battle() override { supplier.ReleaseAll(); }

  // Lets one frame pass after sending, so each event gets a step of its own before the next is
  // sent.
  void Receive(std::string frame) {
    room.service->Send(std::move(frame));
    Wait(1);
  }

  // Steps the loop before the routine, so that what the loop delivers is there for the routine in
  // the same frame. At 60 frames a second, 30 frames are half a second.
  void Wait(int frames) {
    for (; frames > 0; --frames) {
      client.loop.Step(1. / 60);
      routine.Update(1.f / 60, hud);
    }
  }

 private:
  rx::CompositeDisposable& Disposable() override { return wave; }
  void Start(const std::vector<messages::DeckResponse>&) override {}
  // Does nothing, like Start and Exit, so the battle object stays and takes the remaining frames
  // of the input.
  void WaveEnd(const messages::NextWaveReponse&) override {}
  void Exit(messages::BattleResultType, const BattleClearPtr&) override {}

  // Members are initialized in the order of their declaration, and later ones are built from
  // earlier ones: the chat before autoTalk, the hits before the applyer, and the routine last.
  // Moving one up could hand over an object that isn't constructed yet.
  rx::CompositeDisposable wave;
  const Room room;
  RecordingPresenter hud;
  RecordingChat chat;
  AutoTalkInteractor autoTalk{chat};
  NeverSupportSkillInteractor supportSkills;
  const BrokerHolder brokers;
  const OptionModel option{false, 0};
  MainRoutinePresenter operations{{field, option, supplier, *this, nullptr}};
  HitEffectPresenter hits{supplier, variation};
  const DisplayStatusApplyer applyer{hits};
  MainRoutine routine{{field, operations, hud, applyer, MultiplayRoutineBroker::Default(), brokers, autoTalk,
                       supportSkills, DemoBattleRepository::Instance()}};
};

// Wraps the content as a raised event in a notice, the same envelope that Room uses for its own
// messages. The code has to fit in one byte.
std::string Event(EvCode code, realtime::Content content) {
  return Encode(realtime::protocol::Notice(EventRaised{static_cast<uint8_t>(code), std::move(content)}));
}

}  // namespace
}  // namespace battle

// Gives four streams: a skill from its activation to the return phase, a cancelled skill followed
// by seals, switches, potions and rewards, changes of properties, and a series of hits.
std::vector<std::string> fuzz::Seeds() {
  using namespace battle;
  using messages::HitEffect;
  using enum messages::OperationType;
  const auto hit = [](int16_t id, messages::OperationType type, int32_t value) {
    return HitEffect::CreateOther(id, 0, type, value, 0.1f);
  };
  const auto cast = messages::SkillActivateResponse{1, 0, 1001, 0, 0.5f};
  const std::string pause;
  std::vector<std::string> everyHit;
  // Casts the numbers 0 to 39 to the type, whether or not the enum has a name for them.
  for (int type = 0; type < 40; ++type)
    everyHit.push_back(Event(EvCode::HitEffect, hit(1001, static_cast<messages::OperationType>(type), 20)));
  return {Join({Event(EvCode::SkillActivate, cast), pause, Event(EvCode::SkillMove, cast), pause,
                Event(EvCode::SkillInvoke,
                      messages::SkillInvokeResponse{1, 0, 0, {{{hit(1001, DamageHp, 20), hit(1, HealHp, 5)}}}}),
                pause, Event(EvCode::SkillCool, messages::SkillCoolResponse{1, 0, 0, 1, 2}),
                Event(EvCode::ReturnPhase, int16_t{1}), pause}),
          Join({Event(EvCode::SkillActivate, cast), Event(EvCode::SkillCancel, messages::SkillCancelResponse{1, 0, 0}),
                Event(EvCode::SkillSeal, messages::SkillSealResponse{1, 0, {1}, 0, 3}), pause,
                Event(EvCode::Switch, messages::SwitchResponse{1, 1, {3}}), pause,
                Event(EvCode::PotionInvoke, messages::PotionInvokeResponse{1, 1, 5, {hit(1, HealHp, 5)}}),
                Event(EvCode::PossessionRelease, messages::PossessionReleaseResponse{1, 0, {{hit(1, HealHp, 5)}}, {}}),
                Event(EvCode::DropReward, messages::DropRewardResponse{1001, {1, 2}})}),
          Join({Event(EvCode::CharacterPropertyChanged, realtime::ByteChanges{{0, 1001}, {1, 0}, {2, 0}, {60, 1}}),
                Event(EvCode::CharacterPropertySync, realtime::ByteChanges{{0, 1}, {1, 0}, {2, 500}, {3, 1000}}),
                Event(EvCode::CharacterPropertyChangedArray,
                      std::vector<realtime::ByteChanges>{{{0, 1}, {1, 0}, {2, 0}}, {{0, 1}, {1, 1}, {2, 0}}}),
                Event(EvCode::CharacterAccumPropertyChanged, realtime::ShortChanges{{0, 1}, {1, 0}, {2, 3}}),
                Event(EvCode::BreakRecoveryTimeSync, messages::BreakRecoveryTimeResponse{}), pause}),
          Join(everyHit)};
}

void fuzz::Feed(std::string_view input) {
  {
    battle::Battle battle(battle::Client::Instance());
    for (auto& frame : Split(input)) frame.empty() ? battle.Wait(30) : battle.Receive(std::move(frame));
    // One more second lets whatever the last events started go on.
    battle.Wait(60);
  }
  // The battle's block has ended, so its destructor has released its objects before the scene is
  // emptied for the next input.
  engine::SceneWorld::Current().Replace("");
}
