// Sends a client any frames of the war server after a snapshot, and the local war server any commands of a client.

#include "support/fuzzer.h"
#include "support/link_within_process.h"
#include "support/sample_war.h"

namespace {

const support::SampleWarTables& Tables() {
  static const support::SampleWarTables tables;
  return tables;
}

void Tolerating(const std::function<void()>& step) {
  try {
    step();
  } catch (const engine::Error&) {  // the real client logs it and goes on
  }
}

}  // namespace

// Valid inputs: the snapshot of a running war with two frames of each kind, and a client's commands.
std::vector<std::string> fuzz::Seeds() {
  Tables();
  world::WarServer server(1, support::kWarStart, 8);
  support::WarClient client(server, 7);
  std::vector<std::string> frames;
  for (int step = 0; step < 4000; ++step) {
    if (step == 1000) frames.push_back(server.Model().GetBytes());
    server.Step();
    client.Step();
  }
  for (const auto& [command, payloads] : client.received) {
    if (command != gvg::eCom::SyncAll) frames.push_back(gvg::ToBytes(command) + payloads.front());
  }

  using namespace gvg::to_server;
  using gvg::ToFrame;
  return {Join(frames), Join({"", ToFrame(SetId{7, 1}), ToFrame(gvg::RoomJoinOp{.playerSpec = support::WarSpec(7)}),
                              ToFrame(SyncAll{}), ToFrame(VirtualStick{3}), ToFrame(MapPin{}),
                              ToFrame(Construction{gvg::eMapObjType::Wall}), ToFrame(FacilityBattleStart{5}),
                              ToFrame(BattleJoin{-1, 5}), ToFrame(Dismantle{3}), ToFrame(Surrender{})})};
}

void fuzz::Feed(std::string_view input) {
  Tables();
  auto frames = Split(input);
  if (frames.empty()) return;
  const std::string snapshot = frames.front();
  frames.erase(frames.begin());

  if (snapshot.empty()) {
    world::WarServer server(1, support::kWarStart, 1);
    auto [own, servers] = support::LinkWithinProcess();
    server.Accept(std::move(servers), 7);
    for (const auto& frame : frames) {
      own->Send(frame);
      server.Step();
    }
    return;
  }

  static const world::WarServer storesTheMap(1, support::kWarStart, 0);
  gvg::War war([] { return support::kWarStart; });
  war.Restore(snapshot);
  for (const auto& frame : frames) {
    Tolerating([&] { gvg::ApplyFrame(war, frame, 0); });
    Tolerating([&] { war.OnUpdate(); });
  }
  war.GetBytes();
}
