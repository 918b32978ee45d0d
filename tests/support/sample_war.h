// A war with the sample tables, and a client that follows it over a link within the process.

#pragma once

#include "master/master_repository.h"
#include "master/text_tables.h"
#include "support/link_within_process.h"
#include "world/war/war_server.h"

namespace support {

class SampleWarTables {
 private:
  static const master::MasterData& Tables() {
    static const auto tables = std::make_shared<master::MasterData>(master::ReadTextTables("data/world/master"));
    return *tables;
  }
  const master::MasterRepository::Override use{Tables()};
};

inline const engine::DateTime kWarStart(2026, 5, 1, 21);

inline gvg::PlayerSpec WarSpec(uint64_t playerId, gvg::eJob job = gvg::eJob::Soldier) {
  return {
      .playerId = playerId, .name = "Mira", .job = job, .gender = 2, .parameters = {{0, {1000, 100}}, {2, {800, 200}}}};
}

class WarClient {
 public:
  WarClient(world::WarServer& server, uint64_t playerId) : server(server), playerId(playerId) {
    auto [own, servers] = LinkWithinProcess();
    link = std::move(own);
    server.Accept(std::move(servers), playerId);
    Send(gvg::to_server::SetId{playerId, 1});
  }

  void Send(const auto& frame) { link->Send(gvg::ToFrame(frame)); }

  // Call it after each step of the server.
  void Step() {
    while (const auto frame = link->Receive()) Receive(*frame);
    if (war) war->OnUpdate();
  }

  std::unique_ptr<gvg::War> war;
  int playerNo = gvg::kEmptyPlayerNo;
  std::map<gvg::eCom, std::vector<std::string>> received;  // payloads by command

 private:
  void Receive(const std::string& frame) {
    const auto command = gvg::CommandOf(frame);
    const auto& payload = received[command].emplace_back(frame.substr(1));
    if (war) return gvg::ApplyFrame(*war, frame, playerNo);

    if (command == gvg::eCom::SetId) Send(gvg::RoomJoinOp{.roomId = 1, .playerSpec = WarSpec(playerId)});
    if (command == gvg::eCom::RoomJoin) {
      const auto join = gvg::FromBytes<gvg::from_server::RoomJoin>(payload);
      if (join.spec.playerId != playerId) return;
      playerNo = join.playerNo;
      Send(gvg::to_server::SyncAll{});
    }
    if (command == gvg::eCom::SyncAll) {
      war = std::make_unique<gvg::War>([this] { return server.Now(); });
      war->Restore(payload);
    }
  }

  world::WarServer& server;
  uint64_t playerId;
  std::unique_ptr<realtime::Link> link;
};

}  // namespace support
