#include "world/war/war_host.h"

#include "master/look_up.h"
#include "master/master_repository.h"
#include "pmaster/gvg.pb.h"
#include "world/war/war_server.h"

namespace world {
namespace {

constexpr int kStepMilliseconds = 1000 / gvg::kFrameRate;

}  // namespace

WarHost::WarHost(std::shared_ptr<const master::MasterData> tables) : tables(std::move(tables)) {}
WarHost::~WarHost() = default;

void WarHost::Step(int64_t milliseconds, int64_t unixNow) {
  const master::MasterRepository::Override worldsOwn(*tables);
  while (auto link = socket.Accept()) arrivals.push_back(std::move(link));
  for (auto& link : arrivals)
    if (const auto frame = link->Receive()) Admit(std::move(link), *frame, milliseconds, unixNow);
  std::erase_if(arrivals, [](const auto& link) { return !link || link->State() == realtime::LinkState::Closed; });
  if (!server) return;

  for (; steppedUntil + kStepMilliseconds <= milliseconds; steppedUntil += kStepMilliseconds) server->Step();
  if (server->IsDeserted() && server->Model().state == gvg::eWarState::WarIsOver) server.reset();
}

void WarHost::Admit(std::unique_ptr<realtime::Link> link, const std::string& firstFrame, int64_t milliseconds,
                    int64_t unixNow) {
  const auto wish = WarServer::Introduction(firstFrame);
  const auto field = wish ? static_cast<uint32_t>(wish->battleFieldId) : 0;
  if (!master::Find<pmaster::GvgBattleField>(field)) return;  // hangs up
  const bool isElsewhere = server && std::cmp_not_equal(server->Model().gvgBattleFieldId, field);
  if (!server || (isElsewhere && server->IsDeserted())) {
    const auto start = gvg::GvgDateTime::ToLocalTime(engine::DateTime::FromUnixSeconds(unixNow));
    const WarTerms terms = termsAt(wish->playerId, field);
    server = std::make_unique<WarServer>(field, start, botCount, terms);
    WarRoom& room = server->Room();
    room.battleSeconds = battleSeconds;
    if (pay) room.pay = pay;
    if (!terms.guilds.empty()) room.onEnd = [this, &room](const auto& end) { onEnd(room, end); };
    steppedUntil = milliseconds;
  }
  server->Accept(std::move(link), firstFrame);
}

void WarHost::Meet(int attackerNo, int enemyNo) {
  const master::MasterRepository::Override worldsOwn(*tables);
  server->Room().Meet(attackerNo, enemyNo);
}

void WarHost::Defeat(int playerNo) {
  const master::MasterRepository::Override worldsOwn(*tables);
  server->Room().Defeat(playerNo);
}

void WarHost::End(gvg::eWarEndReason reason, gvg::eTeam winner) {
  const master::MasterRepository::Override worldsOwn(*tables);
  server->Room().End(reason, winner);
}

void WarHost::OnBattle(const std::string& room, std::optional<bool> attackersWin, const WarRoom::Lives& lives) {
  const master::MasterRepository::Override worldsOwn(*tables);
  if (server) server->Room().OnBattle(room, attackersWin, lives);
}

void WarHost::StepGuests(realtime::RealtimeServer& rooms) {
  const master::MasterRepository::Override worldsOwn(*tables);
  if (server) guests.Step(*server, rooms);
}

}  // namespace world
