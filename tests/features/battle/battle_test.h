// A client that is the master of a battle room. The server only sends the events of the test.

#pragma once

#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/sample_field.h"
#include "features/battle/state/requests/battle_repository.h"
#include "figures/time/time_manager.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "support/expected_error.h"
#include "support/heard_sounds.h"
#include "support/realtime_world.h"
#include "support/temporary_folder.h"
#include "ui/window_test.h"

namespace battle {

using realtime::EvCode;

// Leaves the room to retire, and only records the requests to the game server.
struct RecordingRepository : IBattleRepository {
  engine::Task<BattleClearPtr> Clear(std::string roomId) override {
    co_await Answer("clear " + roomId);
    co_return BattleClearPtr();
  }
  engine::Task<bool> Retire() override { return BattleRepository::Instance().Retire(); }
  engine::Task<> Quit(std::string roomId) override { return Answer("quit " + roomId); }
  engine::Task<> PlayerSync() override { return Answer("sync"); }

  engine::Task<> Answer(std::string call) {
    calls.push_back(call);
    if (delay) co_await delay->GetTask();
    if (refuses) throw engine::Cancelled();
    co_return;
  }

  std::vector<std::string> calls;
  bool refuses = false;
  std::optional<engine::TaskSource<>> delay;  // answers wait for its result
};

class BattleTest : public ui::WindowTest, public SampleField {
 protected:
  BattleTest() {
    LoadSaveData();
    service.server.AddPlugin("BattlePlugin", [this](realtime::ServerRoom& created) {
      room = &created;
      return std::make_unique<Listener>(raised);
    });
    service.Run(realtime::MultiplayManager::InitialConnect(7, "good"));
    service.Run(realtime::PartyService::Create("room"));
  }
  ~BattleTest() override { figures::TimeManager::Reset(); }

  // Waits until events have reached the server and its answers have come back.
  void Exchange() {
    for (int frame = 0; frame < 4; ++frame) loop.Step();
  }

  void Receive(EvCode code, realtime::Content content = {}) {
    room->Raise(code, std::move(content));
    Exchange();
  }

  // Returns the events that players have sent with that code.
  std::vector<realtime::RaiseEventResult> Sent(EvCode code) {
    Exchange();
    auto events = raised;
    std::erase_if(events, [code](const auto& event) { return event.evCode != code; });
    return events;
  }

  const support::TemporaryFolder folder;
  support::HeardSounds heard;
  std::vector<realtime::RaiseEventResult> raised;
  support::RealtimeService service{loop};
  const std::unique_ptr<realtime::RealtimeClient> client = service.NewClient();
  realtime::ServerRoom* room = nullptr;
  BattleMidwayStatus midway;
  const InputInteractable input{field, midway};
  RecordingRepository repository;
  rx::CompositeDisposable subscriptions;

 private:
  struct Listener : realtime::RoomPlugin {
    explicit Listener(std::vector<realtime::RaiseEventResult>& raised) : raised(raised) {}
    bool OnEvent(int32_t actorNr, EvCode code, const realtime::Content& content) override {
      raised.push_back({code, content, actorNr});
      return code != EvCode::BattleRetire;  // its sender waits for the echo
    }
    std::vector<realtime::RaiseEventResult>& raised;
  };
};

}  // namespace battle
