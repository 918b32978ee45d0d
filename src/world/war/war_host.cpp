#include "world/war/war_host.h"

#include "master/master_repository.h"
#include "world/war/war_server.h"

namespace world {
namespace {

constexpr uint32_t kSampleBattleField = 1;
constexpr int kStepMilliseconds = 1000 / gvg::kFrameRate;

}  // namespace

WarHost::WarHost(std::shared_ptr<const master::MasterData> tables) : tables(std::move(tables)) {}
WarHost::~WarHost() = default;

void WarHost::Step(int64_t milliseconds, int64_t unixNow) {
  const master::MasterRepository::Override worldsOwn(*tables);
  while (auto link = socket.Accept()) {
    if (!server) {
      const auto start = gvg::GvgDateTime::ToLocalTime(engine::DateTime::FromUnixSeconds(unixNow));
      server = std::make_unique<WarServer>(kSampleBattleField, start, botCount);
      server->Room().battleSeconds = battleSeconds;
      if (pay) server->Room().pay = pay;
      steppedUntil = milliseconds;
    }
    server->Accept(std::move(link));
  }
  if (!server) return;

  for (; steppedUntil + kStepMilliseconds <= milliseconds; steppedUntil += kStepMilliseconds) server->Step();
  if (server->IsDeserted() && server->Model().state == gvg::eWarState::WarIsOver) server.reset();
}

void WarHost::Defeat(int playerNo) {
  const master::MasterRepository::Override worldsOwn(*tables);
  server->Room().Defeat(playerNo);
}

void WarHost::End(gvg::eWarEndReason reason, gvg::eTeam winner) {
  const master::MasterRepository::Override worldsOwn(*tables);
  server->Room().End(reason, winner);
}

void WarHost::OnBattle(const std::string& room, std::optional<bool> attackersWin) {
  const master::MasterRepository::Override worldsOwn(*tables);
  if (server) server->Room().OnBattle(room, attackersWin);
}

}  // namespace world
