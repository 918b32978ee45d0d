#include "world/game_world.h"

#include <atomic>
#include <chrono>
#include <map>

#include "app/clock/app_date_time.h"
#include "app/clock/time_override.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "pcommon/common.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "proto/account.pb.h"
#include "proto/social.pb.h"
#include "realtime/server/realtime_server.h"
#include "realtime/server/web_socket_host.h"
#include "schema/record.h"
#include "streaming/notify.pb.h"
#include "world/answers.h"
#include "world/api.h"
#include "world/belongings.h"
#include "world/chat/chat_host.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/gvg/wars.h"
#include "world/handlers/social/friends.h"
#include "world/http_frontend.h"
#include "world/party/party_services.h"
#include "world/people.h"
#include "world/referee/background_runs.h"
#include "world/referee/battle_guests.h"
#include "world/referee/battles.h"
#include "world/refusal.h"
#include "world/spoiled_tables.h"
#include "world/war/war_battle.h"
#include "world/war/war_host.h"
#include "world/world_tables.h"

namespace world {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;

int64_t SystemNow() {
  using namespace std::chrono;
  return floor<seconds>(system_clock::now().time_since_epoch()).count();
}

WarOutcome OutcomeOf(const WarRoom& room, const gvg::from_server::WarEnd& end) {
  using gvg::eTeam;
  const auto guildOf = [&room](eTeam team) { return room.Model().TeamOf(team).guildInfo.guildId; };
  return {.battleFieldId = static_cast<uint32_t>(room.Model().gvgBattleFieldId),
          .guilds = {guildOf(eTeam::Red), guildOf(eTeam::Blue)},
          .scores = {static_cast<uint32_t>(end.scores.red), static_cast<uint32_t>(end.scores.blue)},
          .winner = end.winner == eTeam::None ? 0 : guildOf(end.winner)};
}

bool MaySurrender(Database& database, uint64_t playerId) {
  const Records* const player = database.FindPlayer(playerId);
  const uint32_t role = player ? player->Read<proto::StoredData>().guild_info().guild_member_role() : 0;
  return guild::HasRight(static_cast<net::GuildMemberType>(role), guild::GuildRight::SurrenderWar);
}

}  // namespace

struct GameWorld::State {
  explicit State(const Settings& settings)
      : clockOffset(settings.secondsLater),
        tables(settings, Now()),
        resources(tables.Latest()->All(), settings.folder / "resources"),
        database(settings.folder, settings.saves, Now()),
        api({database, tables.Latest(), Versions(), settings.folder / "answers", settings.seed,
             [this](uint64_t playerId, const auto& event) { party.Notify(playerId, event); }}),
        referees(
            api, [this] { return Now(); }, settings.seed),
        frontend(
            {resources, settings.folder / "notices", Etc(settings.folder / "answers")}, [this] { return Now(); },
            settings.port) {
    const master::MasterRepository::Override worldsOwn(*tables.Latest());
    const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(Now()));
    AddBots(database, settings.folder / "people", Now());
    if (!settings.additions.empty()) Add(settings.additions);
    api.Edit(0, Now(), ForgetLostGuilds);
    referees.Serve(battleServer);
    database.ShowAddress(frontend.Host().Url());
  }

  void Add(const std::filesystem::path& samples) {
    AddBots(database, samples / "people", Now());
    database.startingPlayer->MergeSamples(samples / "player", Now());
    database.Shared().MergeSamples(samples / "shared", Now());
  }

  int64_t Now() const { return SystemNow() + clockOffset; }

  // In a step. None as long as the player's battles from before have to be made up for.
  std::optional<HttpAnswer> AnswerInTurn(const HttpCall& call) {
    if (call.path == "/master/all") return tables.Answer(Now());
    if (IsBattleDue(database, api.AccountOf(call, Now()), Now())) return std::nullopt;
    return api.Answer(call, Now());
  }

  void BeginGameDay() {
    if (!tables.Renew(Now())) return;
    api.UseTables(tables.Latest(), tables.Version());
    war.UseTables(tables.Latest());
  }

  bool PayRespawn(uint64_t playerId, gvg::eRespawnType type, const pmaster::GvgRespawnPenalty& price) {
    try {
      api.Edit(playerId, Now(), [&](Request& request) {
        if (type == gvg::eRespawnType::Ticket) return TakeItem(request, price.ticket_item_id(), price.require_ticket());
        Pay(request, app::Currency::RedOrb, price.require_red_orb());
      });
      return true;
    } catch (const Refusal&) {
      return false;
    }
  }

  void SettleWar(const WarOutcome& outcome, const gvg::War& model) {
    api.Edit(0, Now(), [&](Request& request) { world::SettleWar(request, outcome); });
    for (const auto& player : model.players) {
      if (!player) continue;
      referees.Settle(player->playerId, [&](Request& request) { RewardFighter(request, outcome.battleFieldId); });
    }
  }

  // A fault in one service neither ends the world nor keeps the others from their turn. One that lasts is logged once a
  // minute.
  void Run(int64_t milliseconds, const std::function<void()>& service) {
    constexpr int64_t kSilenceMs = 60'000;
    try {
      service();
    } catch (const std::exception& fault) {
      int64_t& silentUntil = faults[fault.what()];
      if (milliseconds < silentUntil) return;
      silentUntil = milliseconds + kSilenceMs;
      engine::LogException(std::current_exception());
    }
  }

  void AnswerForBots(int64_t milliseconds) {
    constexpr int64_t kThinkingMs = 10'000;
    if (!nextAnswers || milliseconds < *nextAnswers) return;
    nextAnswers = milliseconds + kThinkingMs;
    api.Edit(0, Now(), AnswerFriendRequests);
    api.Edit(0, Now(), AnswerGuildRequests);
  }

  // Before anybody asks for what a week's war has changed.
  void SettleBattleFields() {
    if (Now() < nextSettlement) return;
    api.Edit(0, Now(), [this](Request& request) { nextSettlement = Now() + SettleBids(request); });
  }

  // Clients listen to notifications for as long as they run.
  void NoteWhoIsHere() {
    for (const uint64_t id : party.WhoIsHere()) database.lastSeen[id] = Now();
    std::map<uint64_t, PartyRooms::Standing> people;
    for (const auto& [id, player] : database.Players()) {
      const auto& data = player.Read<proto::StoredData>();
      auto& standing = people[id];
      standing.guildId = data.guild_info().guild_id();
      for (const auto& [other, record] : data.block().list()) standing.blocked.insert(other);
    }
    party.SetPeople(std::move(people));
  }

  std::string Etc(const std::filesystem::path& answers) const {
    const auto record = ReadAnswer(answers, "/etc", Now());
    auto* const settings = dynamic_cast<proto::Etc*>(record.get());
    if (!settings) throw engine::FormatError((answers / "etc.txt").string() + " must hold a proto.Etc.");
    auto& host = *settings->mutable_host();
    host.set_multiplay("localhost:" + std::to_string(battles.Port()));
    host.set_realtime(chat.Address());
    host.set_party(party.Address());
    host.set_notify(party.Address());
    host.set_gvg(war.Address());
    return schema::Encode(*settings);
  }

  pmaster::Version Versions() const {
    pmaster::Version version;
    version.set_application("0.0.0");
    version.set_master(tables.Version());
    version.set_resource(resources.Version());
    return version;
  }

  realtime::RealtimeServer::Login LogIn(const std::string& credential) const {
    proto::MultiplayAuthenticate login;
    const bool isValid = login.ParseFromString(credential) && login.player_id() != 0 &&
                         database.AccountOfSession(login.session(), Now()) == login.player_id();
    if (!isValid) return {.refusal = realtime::DisconnectCause::InvalidAuthentication};
    return {.userId = std::to_string(login.player_id())};
  }

  std::atomic<int64_t> clockOffset;
  WorldTables tables;
  const Resources resources;
  Database database;
  Api api;
  world::Battles referees;  // outlives the rooms

  realtime::WebSocketHost battles{0};
  realtime::RealtimeServer battleServer{
      {.authenticate = [this](const std::string& credential) { return LogIn(credential); },
       .silenceAllowed = 60'000,  // a client on a busy machine is late, but not gone
       .admits =
           [this](const std::string& userId, const std::string& room) {
             const uint64_t playerId = std::stoull(userId);
             return party.AdmitsToBattle(playerId, room) && war.AdmitsToBattle(playerId, room);
           }}};
  ChatHost chat{database, [this] { return Now(); }};
  WarHost war{tables.Latest()};
  PartyServices party{[this](const std::string& session) { return database.AccountOfSession(session, Now()); }};
  BattleGuests guests;
  std::map<std::string, int64_t> faults;  // when they may be logged again, by the steps' clock
  int64_t nextSettlement = 0;             // of the battle fields: Unix seconds
  std::optional<int64_t> nextAnswers;     // of bots that are awake, by the steps' clock

  HttpFrontend frontend;  // last: it answers at once
};

GameWorld::GameWorld(const Settings& settings) : state(std::make_unique<State>(settings)) {
  state->referees.isPartyLeader = [this](uint64_t playerId, const std::string& room) {
    return state->party.IsLeader(playerId, room);
  };
  state->referees.isMatched = [this](uint64_t playerId) { return state->party.IsMatched(playerId); };
  state->referees.onWarBattle = [this](const auto& room, auto attackersWin, const Fight& fight) {
    state->war.OnBattle(room, attackersWin, LivesIn(fight));
  };
  state->referees.monstersOfWar = [this](const auto& room) { return state->war.MonstersIn(room); };
  state->database.isInRoom = [this](uint64_t playerId, const std::string& channel) {
    return state->party.MayChat(playerId, channel) || state->war.MayChat(playerId, channel);
  };
  state->war.playerOf = [this](const std::string& session) {
    return state->database.AccountOfSession(session, state->Now());
  };
  state->war.nameOf = [this](uint64_t playerId) {
    return Player(playerId).Get<proto::StoredData>().player().nickname();
  };
  state->war.guildOf = [this](uint64_t playerId) -> uint64_t {
    Records* const player = state->database.FindPlayer(playerId);
    return player ? player->Read<proto::StoredData>().guild_info().guild_id() : 0;
  };
  state->war.pay = [this](uint64_t playerId, auto type, const auto& price) {
    return state->PayRespawn(playerId, type, price);
  };
  state->war.termsAt = [this](uint64_t playerId, uint32_t battleFieldId) {
    std::optional<WarTerms> terms = WarTerms();
    if (!state->database.FindPlayer(playerId)) return terms;
    state->api.Edit(playerId, state->Now(), [&](Request& request) { terms = TermsOfWar(request, battleFieldId); });
    return terms;
  };
  state->war.onEnd = [this](const WarRoom& room, const gvg::from_server::WarEnd& end) {
    state->SettleWar(OutcomeOf(room, end), room.Model());
  };
  state->war.maySurrender = [this](uint64_t playerId) { return MaySurrender(state->database, playerId); };
  state->referees.warEntryOf = [this](auto playerId, auto& room) { return state->war.EntryOf(playerId, room); };
  state->referees.warIntrusionOf = [this](auto playerId, auto& room) { return state->war.IntrusionOf(playerId, room); };
  state->referees.isWarOn = [this](const auto& room) { return state->war.IsOn(room); };
  state->referees.takeWarSupport = [this](const auto& room, bool isForRed) {
    return state->war.TakeSupport(room, isForRed ? gvg::eTeam::Red : gvg::eTeam::Blue);
  };
}
GameWorld::~GameWorld() = default;

std::string GameWorld::Address() const { return state->frontend.Host().Url(); }

void GameWorld::Step(int64_t milliseconds) {
  const auto run = [&](const std::function<void()>& service) { state->Run(milliseconds, service); };
  run([&] { state->BeginGameDay(); });
  const master::MasterRepository::Override worldsOwn(*state->tables.Latest());
  const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(state->Now()));
  run([&] { FightBackgroundRuns(state->referees, state->database); });  // what was due, before anybody asks for it
  state->NoteWhoIsHere();
  run([&] { state->SettleBattleFields(); });
  state->frontend.AnswerWaiting([this](const HttpCall& call) { return state->AnswerInTurn(call); });
  while (auto link = state->battles.Accept()) state->battleServer.Accept(std::move(link));
  run([&] { state->chat.Step(milliseconds); });
  run([&] { state->party.Step(milliseconds); });
  run([&] { state->war.Step(milliseconds, state->Now()); });
  run([&] { state->AnswerForBots(milliseconds); });
  run([&] { state->guests.Step(state->party, state->battleServer); });
  run([&] { state->war.StepGuests(state->battleServer); });
  run([&] { state->referees.EndEscapedRaids(); });
  run([&] { state->battleServer.Step(milliseconds); });
}

void GameWorld::WakeBots() {
  state->party.Welcome(Bots());
  state->nextAnswers = 0;
}

proto::PlayerSummaryList GameWorld::Bots() {
  proto::PlayerSummaryList bots;
  state->api.Edit(0, state->Now(), [&bots](Request& request) {
    for (const uint64_t id : People(request))
      if (IsBot(request, id)) *bots.add_players() = SummaryOf(request, id);
  });
  return bots;
}

void GameWorld::StartWithoutPlayers() { state->database.startingPlayer.reset(); }

void GameWorld::SetMaintenance(bool isUnderWay) {
  state->frontend.SetMaintenance(isUnderWay);
  if (!isUnderWay) return;
  LumoNotify::NotifyEvent event;
  event.set_maintenance("now");
  Parties().NotifyAll(event);
}

void GameWorld::Edit(uint64_t playerId, const std::function<void(Request&)>& edit) {
  state->api.Edit(playerId, state->Now(), edit);
}

int64_t GameWorld::UnixNow() const { return state->Now(); }
void GameWorld::SetUnixNow(int64_t seconds) { state->clockOffset = seconds - SystemNow(); }

Records& GameWorld::Player(uint64_t id) {
  auto& database = state->database;
  if (Records* const player = database.FindPlayer(id)) return *player;
  if (id == Database::kFirstAccount && database.startingPlayer) return *database.startingPlayer;
  throw engine::KeyNotFound("The world has no player " + std::to_string(id) + ".");
}

Records& GameWorld::AddPlayer(uint64_t id) {
  Records added = Player();
  added.Get<proto::StoredData>().mutable_player()->set_id(id);
  state->database.Store({.players = {{id, std::move(added)}}});
  return Player(id);
}

std::string GameWorld::OpenSession(uint64_t id) { return state->database.OpenSession(id, state->Now()); }

Records& GameWorld::Shared() { return state->database.Shared(); }
PartyServices& GameWorld::Parties() { return state->party; }
ChatHost& GameWorld::Chat() { return state->chat; }
Battles& GameWorld::Battles() { return state->referees; }
WarHost& GameWorld::Wars() { return state->war; }
loopback::HttpHost& GameWorld::Server() { return state->frontend.Host(); }

void GameWorld::ChangeAnswers(const std::string& path, Change change) {
  state->frontend.ChangeAnswers(path, std::move(change));
}

void GameWorld::SpoilTables(uint64_t seed) {
  ChangeTables([seed](auto& tables) { world::SpoilTables(tables, seed); });
}

void GameWorld::SpoilColumns(const std::vector<std::string>& tables) {
  ChangeTables([&tables](auto& all) { world::SpoilColumns(all, tables); });
}

void GameWorld::ChangeTables(const std::function<void(google::protobuf::Message&)>& spoil) {
  const auto& whole = state->tables.Latest()->All();
  const std::unique_ptr<google::protobuf::Message> spoiled(whole.New());
  spoiled->CopyFrom(whole);
  spoil(*spoiled);
  ChangeAnswers("/master/all",
                [this, body = schema::Encode(*spoiled)](const HttpCall&) { return RecordAnswer(body, UnixNow()); });
}

HttpAnswer GameWorld::Refuses(const std::string& error) {
  pcommon::Error record;
  master::MergeText(error, "the error", record);
  return RecordAnswer(schema::Encode(record), SystemNow(), 400);
}

}  // namespace world
