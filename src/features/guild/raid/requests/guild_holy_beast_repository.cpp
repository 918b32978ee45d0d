#include "features/guild/raid/requests/guild_holy_beast_repository.h"

#include <utility>

#include "app/clock/app_date_time.h"
#include "net/api/battle_api.h"
#include "net/errors/request_exceptions.h"
#include "proto/dungeon.pb.h"

namespace guild {

using engine::Task;
using net::DungeonHolyBeastApi;
using HolyBeastPtr = std::shared_ptr<const proto::HolyBeastInfo>;

namespace {

// Returns null if the request was refused.
Task<HolyBeastPtr> ReplyOf(net::Call<proto::HolyBeastInfo> call) {
  try {
    co_return co_await call.With(net::RequestOption::ThrowOnError);
  } catch (const net::ProtoRequestException&) {
    co_return nullptr;
  }
}

}  // namespace

RaidBattlePtr GuildHolyBeastRepository::GetByStageId(uint32_t stageId) {
  auto& status = statuses[stageId];
  if (!status) status = std::make_shared<RaidBattleStatus>();
  return status;
}

Task<> GuildHolyBeastRepository::Load(net::RequestOption option) {
  Update(*co_await DungeonHolyBeastApi::Top().With(option));
}

Task<bool> GuildHolyBeastRepository::Summon(uint32_t stageId) {
  const HolyBeastPtr reply = co_await ReplyOf(DungeonHolyBeastApi::Summon(stageId));
  reply ? Update(*reply) : co_await Load();
  co_return reply != nullptr;
}

Task<bool> GuildHolyBeastRepository::Entry(uint32_t stageId) {
  const HolyBeastPtr reply = co_await ReplyOf(DungeonHolyBeastApi::Entry(stageId, GetByStageId(stageId)->RaidId()));
  reply ? Update(*reply) : co_await Load();
  co_return reply != nullptr;
}

void GuildHolyBeastRepository::Update(const proto::HolyBeastInfo& reply) {
  const auto raid = GetByStageId(reply.stage_id());
  const auto last = std::exchange(lastRaid, raid);
  if (last && last != raid) last->Deactivate();
  // If the end time is invalid, the beast stays until the next reply.
  raid->Update(
      {.state = reply.battle_start() ? RaidBattleState::BattleStarted : RaidBattleState::Opened,
       .raidId = reply.raid_id(),
       .endDateTime = app::AppDateTime::TryParseDateTime(reply.raid_end_at()).value_or(engine::DateTime::Max()),
       .enteredPlayerCount = reply.entry_cnt()});
}

}  // namespace guild
