// A war with the sample tables: its rules alone, or with a client that follows it over a link within the process.

#pragma once

#include "master/master_repository.h"
#include "master/text_tables.h"
#include "support/link_within_process.h"
#include "world/war/war_server.h"

namespace support {

// Keeps the sample tables in use for as long as an object of this type lives. The objects share
// one loaded set.
class SampleWarTables {
 private:
  static const master::MasterData& Tables() {
    // The static local reads the files on the first call and keeps the tables for the rest of the
    // process. The path is relative, so tests must run from the folder that contains `data`.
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

// A running war without clients. These players are Red and Blue in turn, and tests move the clock.
struct SampleWar {
  // With `secondsToStart` at 0, one second of play is enough to get the war under way.
  explicit SampleWar(const std::vector<uint64_t>& playerIds) {
    for (const uint64_t id : playerIds) rules.Join(WarSpec(id));
    Play(1);
  }

  const gvg::War& Model() const { return rules.Model(); }
  // Sets up what the players would need long for.
  gvg::War& Change() { return const_cast<gvg::War&>(Model()); }
  // Moves the clock by one frame before each step, so the rules see time and frames advance
  // together.
  void Play(int seconds) {
    for (int step = 0; step < seconds * gvg::kFrameRate; ++step) {
      now = now.AddSeconds(1.0 / gvg::kFrameRate);
      rules.Step();
    }
  }
  // A facility of that type and team must exist, because the result of the search is dereferenced
  // unchecked. Of several, the first in the map's order is taken.
  int Find(gvg::eMapObjType type, gvg::eTeam team) const {
    const auto isWanted = [=](const auto& entry) {
      return entry.second->mapObjType == type && entry.second->occupiedTeam == team;
    };
    return std::ranges::find_if(Model().facilities, isWanted)->first;
  }
  int Mill() const { return Find(gvg::eMapObjType::Lumber, gvg::eTeam::None); }
  // Moves the players beside the facility instead of letting them walk. Position and target are
  // set together, so that no old target draws them away, and a minute of play lets the rules
  // react.
  void GoTo(int facilityId, std::initializer_list<int> players) {
    const gvg::Pos place = gvg::GetPosFromCellId(Model().GetFacility(facilityId)->cellId);
    for (const int number : players) {
      gvg::Player& player = *Change().GetPlayer(number);
      player.nowPos = player.targetPos = place - gvg::Pos{60, 60};
    }
    Play(60);
  }
  world::WarFight* Attack(int facilityId, int playerNo = 0) {
    GoTo(facilityId, {playerNo});
    rules.Handle(playerNo, gvg::ToFrame(gvg::to_server::FacilityBattleStart{facilityId}));
    return FightOf(playerNo);
  }
  world::WarFight* FightOf(int playerNo) { return rules.FindFight(Model().GetPlayer(playerNo)->battleId); }

  // `rules` holds callbacks that use `now` and `sent`, so both are declared before it and outlive
  // it.
  engine::DateTime now = kWarStart;
  std::vector<gvg::eCom> sent;
  world::WarRules rules{1,
                        {.secondsToStart = 0},
                        [this] { return now; },
                        [this](const std::string& frame, const auto&) { sent.push_back(gvg::CommandOf(frame)); }};
};

class WarClient {
 public:
  // The server must outlive the client, which keeps a reference to it. SetId starts the exchange
  // that `Receive` continues.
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
    // The first byte of a frame is its command, and the rest is the payload.
    const auto& payload = received[command].emplace_back(frame.substr(1));
    // Once the war exists, frames go straight to it. Until then the steps below answer SetId with
    // a request to join, the client's own RoomJoin with a request for the state, and build the war
    // from SyncAll.
    if (war) return gvg::ApplyFrame(*war, frame, playerNo);

    if (command == gvg::eCom::SetId) Send(gvg::RoomJoinOp{.roomId = 1, .playerSpec = WarSpec(playerId)});
    if (command == gvg::eCom::RoomJoin) {
      const auto join = gvg::FromBytes<gvg::from_server::RoomJoin>(payload);
      // Other players' joins arrive as the same command and must not set this client's number.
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
