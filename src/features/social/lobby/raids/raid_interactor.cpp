#include "features/social/lobby/raids/raid_interactor.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "master/queries/dungeons.h"
#include "master/queries/stages.h"
#include "net/api/battle_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/lobby_api.h"
#include "net/errors/api_error_code.h"
#include "net/errors/error_handlers.h"
#include "net/errors/request_exceptions.h"
#include "pcommon/common.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild_contents.pb.h"
#include "realtime/service/multiplay_manager.h"

namespace social {

using app::Term;
using dungeons::DungeonTimer;
using engine::Task;
using guild::DungeonGuildBossStatus;
using proto::ContentsType;

namespace {

constexpr double kPollingSeconds = 10;

DungeonTimer TimerUntil(const std::string& end) {
  return DungeonTimer({{app::AppDateTime::Now(), app::AppDateTime::ParseDateTime(end)}});
}

}  // namespace

RaidInteractor::RaidInteractor(party::PartyInstance& party, const RaidPresenter::Views& views)
    : party(party), presenter(views) {
  subscriptions << stats.ObserveDefeated().Merge(stats.ObserveNotExists()).Subscribe([this](auto) { LoseBoss(); });
}

Task<uint32_t> RaidInteractor::AvailableRaidId(uint32_t stageId, uint32_t raidId) {
  const auto row = master::Find<pmaster::Stage>(stageId);
  const auto type = row ? master::GetContentType(*row) : ContentsType::None;
  if (type == ContentsType::GuildDungeon) co_return raidId;
  if (type != ContentsType::Gods) co_return 0;
  co_return (co_await net::LobbyApi::AvailableRaidId(std::to_string(stageId)))->raid_id();
}

void RaidInteractor::Setup(const LobbyDungeon& next) {
  stage = next;
  raidId.reset();
  for (auto* const running : {&presentation, &statistics, &following}) running->Clear();
  presenter.Hide();
  if (stage.IsRaid()) presentation = Present().Owned();
}

// Waits for the party's realtime room, where the battle server sends the state of the raid.
Task<> RaidInteractor::Present() {
  co_await engine::Until([] { return realtime::MultiplayManager::InParty(); });
  if (stage.ContentsType() == ContentsType::Gods) {
    presenter.StartRemainTimer(Term("Dungeon/GodsRemainTimeClose"), stage.GetTimer());
    co_await FindGodsRaid();
  }
  FollowRaid();
}

// The room may still have the previous raid if the stage was chosen on a dungeon's screen.
Task<> RaidInteractor::FindGodsRaid() {
  if (!party.IsLeader() || stage.GetResult() != LobbyDungeon::Result::Success) co_return;
  const uint32_t available = co_await AvailableRaidId(stage.StageId(), 0);
  if (party.IsInRoom() && party.CurrentRoom()->Property().RaidId() != available) MoveParty(stage.StageId(), available);
}

void RaidInteractor::FollowRoom() {
  if (raidId && party.IsInRoom() && party.CurrentRoom()->Property().RaidId() != *raidId) FollowRaid();
}

void RaidInteractor::FollowRaid() {
  raidId = party.IsInRoom() ? party.CurrentRoom()->Property().RaidId() : 0;
  isBossLost = false;
  following.Clear();
  statistics = stats.Subscribe(stage.StageId(), *raidId, presenter);
  const bool isRunning = *raidId != 0;
  const auto type = stage.ContentsType();
  presenter.EnableRescue(isRunning && type != ContentsType::GuildDungeon);
  presenter.EnableRescueBalloon(isRunning && type == ContentsType::HolyBeast);
  if (!isRunning || !party.IsInRoom()) return;
  const auto follow = type == ContentsType::Gods        ? &RaidInteractor::FollowGods
                      : type == ContentsType::HolyBeast ? &RaidInteractor::FollowHolyBeast
                                                        : &RaidInteractor::FollowGuildDungeon;
  following = (this->*follow)().Owned();
}

// Polls the raid, because other parties may defeat the boss. Members then wait until their leader moves the party on.
Task<> RaidInteractor::FollowGods() {
  if (stage.GetResult() != LobbyDungeon::Result::Success) co_return stats.Expire();
  while (party.IsInRoom()) {
    stats.Polling(*raidId, party.CurrentRoom()->Id());
    co_await engine::Seconds(kPollingSeconds);
  }
}

// ---- the guild's raids

Task<> RaidInteractor::FollowGuildDungeon() {
  const auto& row = *master::Find<pmaster::Stage>(stage.StageId());
  const auto dungeonId = master::GuildDungeonMaster::FindByArea(row.area_id(), row.difficulty())->id();
  bool hasWaited = false;
  while (party.IsInRoom()) {
    const uint64_t guildId = guild::GuildUtils::OwnGuildId();
    const bool helps = guildId == 0 || guildId != party.CurrentRoom()->Property().GuildId();
    presenter.EnableRescue(!helps);  // only the guild that owns the raid can ask for help
    int64_t refusedWith = 0;
    std::shared_ptr<const proto::GuildDungeonTop> top;
    try {
      top = co_await net::DungeonGuildApi::Entry(stage.StageId(), *raidId, helps).UntilAnswered();
    } catch (const net::WebRequestException& refusal) {
      refusedWith = refusal.code;
    }
    if (!party.IsInRoom()) co_return;
    if (!top) {
      if (LeaveIfOver(refusedWith, hasWaited)) co_return;
      co_await WaitBetweenAnswers({});
      isBossLost = false;
      continue;
    }

    hasWaited = true;
    const auto found = top->guild_dungeon_raid().find(dungeonId);
    if (found == top->guild_dungeon_raid().end())
      co_return engine::LogError(engine::Format("The server's answer lacks the guild dungeon {0}.", dungeonId));
    const auto& dungeon = found->second;
    if (ShowGuildDungeon(dungeon)) {
      stats.Polling(*raidId, party.CurrentRoom()->Id());
    } else {
      presenter.ShowStats();
    }
    uint32_t next = 0;
    for (const auto& [stageId, status] : dungeon.stage_list()) {
      if (static_cast<DungeonGuildBossStatus>(status) != DungeonGuildBossStatus::Cleared)
        next = next == 0 ? stageId : std::min(next, stageId);
    }
    const uint32_t nextRaid = dungeon.guild_dungeon().raid_id();
    if (party.IsLeader() && !isEntering && (next != stage.StageId() || nextRaid != *raidId))
      co_return MoveParty(next, nextRaid);
    co_await WaitBetweenAnswers({});
    isBossLost = false;
  }
}

bool RaidInteractor::ShowGuildDungeon(const proto::GuildDungeon& dungeon) {
  std::vector<DungeonGuildBossStatus> bosses;
  for (const auto& [stageId, status] : std::map(dungeon.stage_list().begin(), dungeon.stage_list().end()))
    bosses.push_back(static_cast<DungeonGuildBossStatus>(status));
  presenter.SetGuildProgress(bosses);
  presenter.StartRemainTimer(Term("Dungeon/ClosedLimit"), TimerUntil(dungeon.guild_dungeon().raid_end_at()));
  presenter.SetJoinNumber(dungeon.entry_cnt());
  const auto own = dungeon.stage_list().find(stage.StageId());
  const bool isCleared = own != dungeon.stage_list().end() &&
                         static_cast<DungeonGuildBossStatus>(own->second) == DungeonGuildBossStatus::Cleared;
  return dungeon.battle_start() && !isCleared;
}

Task<> RaidInteractor::FollowHolyBeast() {
  bool hasWaited = false;
  while (party.IsInRoom()) {
    if (isBossLost) co_return MoveParty(0, 0);
    int64_t refusedWith = 0;
    std::shared_ptr<const proto::HolyBeastInfo> beast;
    try {
      beast = co_await net::DungeonHolyBeastApi::Entry(stage.StageId(), *raidId).UntilAnswered();
    } catch (const net::WebRequestException& refusal) {
      refusedWith = refusal.code;
    }
    if (!party.IsInRoom()) co_return;
    if (!beast) {
      if (LeaveIfOver(refusedWith, hasWaited)) co_return;
      co_await WaitBetweenAnswers({});
      continue;
    }

    hasWaited = true;
    if (beast->battle_start()) {
      stats.Polling(*raidId, party.CurrentRoom()->Id());
    } else {
      presenter.ShowStats();
    }
    const auto timer = TimerUntil(beast->raid_end_at());
    presenter.StartRemainTimer(Term("Dungeon/ClosedLimit"), timer);
    presenter.SetJoinNumber(beast->entry_cnt());
    co_await WaitBetweenAnswers(timer);
  }
}

// The pause is shorter once the boss is lost or the time is up. It is never zero, because the server may repeat its
// answer.
Task<> RaidInteractor::WaitBetweenAnswers(DungeonTimer timer) {
  const double start = engine::FrameLoop::Current().Time().game;
  co_await engine::Until([this, timer = std::move(timer), start] {
    const double waited = engine::FrameLoop::Current().Time().game - start;
    return waited >= (isBossLost || !timer.IsInTime() ? 1 : kPollingSeconds);
  });
  co_await engine::Until([this] { return !isEntering; });
}

// After the raid's last battle the members see the damage ranking and their rewards, so the party only leaves the raid.
// A party that has waited here gets a message.
bool RaidInteractor::LeaveIfOver(int64_t errorCode, bool hasWaited) {
  using Code = net::ApiErrorCode;
  switch (errorCode) {
    case Code::GuildDungeonHelpError:  // the other guild no longer needs help
    case Code::HolyBeastMaxMemberError:
      party.TryLeaveAsync().Forget();
      break;
    case Code::GuildDungeonFinishError:
    case Code::GuildDungeonAllClear:
    case Code::HolyBeastFinishError:
    case Code::HolyBeastExpiredError:
      MoveParty(0, 0);
      break;
    default:  // temporary errors, such as an overloaded server
      engine::LogWarning(
          engine::Format("The server refuses to tell of the raid with {0}. It is asked again.", errorCode));
      return false;
  }
  const bool isWon = errorCode == Code::GuildDungeonAllClear || errorCode == Code::HolyBeastFinishError;
  if (isWon && !hasWaited) return true;
  pcommon::Error reason;
  reason.set_code(errorCode);
  net::NotifyOnly(reason, net::ErrorFormatter::Api()).Forget();
  return true;
}

// ---- after the boss

void RaidInteractor::LoseBoss() {
  isBossLost = true;
  if (stage.ContentsType() != ContentsType::Gods || !party.IsInRoom() || !party.IsLeader()) return;
  if (isEntering) return engine::LogError("Faield to refresh raid.");
  following = OpenNextGodsRaid().Owned();
}

Task<> RaidInteractor::OpenNextGodsRaid() {
  uint32_t next = 0;
  if (stage.GetResult() == LobbyDungeon::Result::Success) next = co_await AvailableRaidId(stage.StageId(), 0);
  MoveParty(stage.StageId(), next);
}

// Changes the room, which all members' clients follow.
void RaidInteractor::MoveParty(uint32_t stageId, uint32_t nextRaid) {
  if (!party.IsInRoom() || !party.IsLeader() || isEntering) return;
  party.CurrentRoom()->SetStageId(stageId);
  party.CurrentRoom()->SetRaidId(nextRaid);
  party.UpdateRoomPropertyAsync().Forget();
}

}  // namespace social
