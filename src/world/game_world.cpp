#include "world/game_world.h"

#include <atomic>
#include <map>

#include "app/build_information/build_information.h"
#include "app/clock/app_date_time.h"
#include "app/clock/time_override.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/rx/disposable.h"
#include "engine/values/date_time.h"
#include "features/social/chat/rules/channel_holder.h"
#include "master/master_repository.h"
#include "master/text_tables.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "proto/social.pb.h"
#include "realtime/server/realtime_server.h"
#include "realtime/server/web_socket_host.h"
#include "schema/record.h"
#include "streaming/notify.pb.h"
#include "world/chat/chat_host.h"
#include "world/form.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/social/chat_groups.h"
#include "world/handlers/social/friends.h"
#include "world/handlers/social/player_summaries.h"
#include "world/party/party_services.h"
#include "world/party/party_standings.h"
#include "world/people.h"
#include "world/referee/background_runs.h"
#include "world/referee/battle_guests.h"
#include "world/referee/battles.h"
#include "world/refusal.h"
#include "world/server/answers.h"
#include "world/server/api.h"
#include "world/server/http_frontend.h"
#include "world/server/world_tables.h"
#include "world/spoiled_tables.h"
#include "world/time_zone.h"
#include "world/war/connect_war.h"
#include "world/war/war_host.h"

namespace world {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;

constexpr const char *kTransferPath = "/account/inherit", *kNewTransferPath = "/account/inherit/password";

int64_t SystemNow() { return engine::DateTime::UtcNow().ToUnixSeconds(); }

// Sets the time zone of the game's clock, without which no table with dates can be read.
double SetTimeZone(const GameWorld::Settings& settings, int64_t unixNow) {
  const double hours =
      settings.saves.empty() ? settings.timeZone : KeptTimeZone(settings.saves, settings.timeZone, unixNow);
  app::AppDateTime::SetTimeZone(hours);
  return hours;
}

}  // namespace

struct GameWorld::State {
  explicit State(const Settings& settings)
      : clockOffset(settings.secondsLater),
        timeZone(SetTimeZone(settings, Now())),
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
    // Merging can't remove a row, so an item that is used up has the quantity 0.
    auto& items = *database.startingPlayer->Get<proto::StoredData>().mutable_item()->mutable_list();
    for (auto item = items.begin(); item != items.end();)
      item = item->second.quantity() == 0 ? items.erase(item) : std::next(item);
    database.Shared().MergeSamples(samples / "shared", Now());
  }

  int64_t Now() const { return SystemNow() + clockOffset; }

  // Returns nothing while the player still has battles in the background to be fought first.
  std::optional<HttpAnswer> AnswerInTurn(const HttpCall& call) {
    if (call.path == "/master/all") return tables.Answer(Now());
    if (IsBattleDue(database, api.AccountOf(call, Now()), Now())) return std::nullopt;
    return call.path.starts_with(kTransferPath) ? AnswerTransfer(call) : api.Answer(call, Now());
  }

  // Returns nothing until the key of the transfer code is ready.
  std::optional<HttpAnswer> AnswerTransfer(const HttpCall& call) {
    const bool isNew = call.path.starts_with(kNewTransferPath);
    try {
      const Form form(call.query, call.body);
      if (!database.transferKeys.Prepare(isNew ? "" : form.Text("code"), form.Text("password"))) return std::nullopt;
    } catch (const Refusal&) {
      return api.Answer(call, Now());  // refuses the form, too
    }
    const rx::Guard finishing([this] { database.transferKeys.Finish(); });
    return api.Answer(call, Now());
  }

  void BeginGameDay() {
    if (!tables.Renew(Now())) return;
    api.UseTables(tables.Latest(), tables.Version());
    war.UseTables(tables.Latest());
  }

  // Logs an exception of a service, so that the others still run. The same exception is logged once a minute.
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

  // Gives the battle fields to the winners of a week that is over, before a request reads them.
  void SettleBattleFields() {
    if (lastSettlement <= Now() && Now() < nextSettlement) return;  // the clock may be set back
    lastSettlement = Now();
    api.Edit(0, Now(), [this](Request& request) { nextSettlement = Now() + SettleBids(request); });
  }

  // A player is online while their client listens to notifications.
  void NoteWhoIsHere() {
    for (const uint64_t id : party.WhoIsHere()) database.lastSeen[id] = Now();
  }

  std::string Etc(const std::filesystem::path& answers) const {
    const auto record = ReadAnswer(answers, "/etc", Now());
    auto* const settings = dynamic_cast<proto::Etc*>(record.get());
    if (!settings) throw engine::FormatError((answers / "etc.txt").string() + " must hold a proto.Etc.");
    settings->set_gmt(static_cast<float>(timeZone));
    auto& host = *settings->mutable_host();
    host.set_multiplay(battleSocket.Address());
    host.set_realtime(chat.Address());
    host.set_party(party.Address());
    host.set_notify(party.Address());
    host.set_gvg(war.Address());
    return schema::Encode(*settings);
  }

  pmaster::Version Versions() const {
    pmaster::Version version;
    version.set_application(app::BuildInformation::Instance().version);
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
  const double timeZone;
  WorldTables tables;
  const Resources resources;
  Database database;
  Api api;
  world::Battles referees;  // is used by the rooms, so it is destroyed after them

  realtime::WebSocketHost battleSocket{0};
  realtime::RealtimeServer battleServer{
      {.authenticate = [this](const std::string& credential) { return LogIn(credential); },
       .silenceAllowed = 60'000,  // longer than usual, for clients on a busy machine
       .admits =
           [this](const std::string& userId, const std::string& room) {
             const uint64_t playerId = std::stoull(userId);
             return party.Rooms()->AdmitsToBattle(playerId, room) && war.AdmitsToBattle(playerId, room);
           },
       .pluginOfNamedRooms = "BattlePlugin"}};
  ChatHost chat{database, [this] { return Now(); }};
  WarHost war{tables.Latest()};
  PartyServices party{[this](const std::string& session) { return database.AccountOfSession(session, Now()); }};
  PartyStandings standings{api, database, party};
  BattleGuests guests;
  std::map<std::string, int64_t> faults;           // by message: when it may be logged again, in ms of the steps
  int64_t lastSettlement = 0, nextSettlement = 0;  // of the battle fields, in Unix seconds
  std::optional<int64_t> nextAnswers;              // when bots answer next, in ms of the steps; none while they sleep

  HttpFrontend frontend;  // last, since it answers at once
};

GameWorld::GameWorld(const Settings& settings) : state(std::make_unique<State>(settings)) {
  state->referees.findParty = [this](const std::string& room) -> std::optional<Battles::Party> {
    const auto party = state->party.Rooms()->FindByBattle(room);
    if (!party) return std::nullopt;
    const auto property = PropertyOf(*party);
    Battles::Party found{party->leader_player_id(), property.StageId(), property.IsAutoMatchCompleted()};
    for (const auto& member : party->players()) found.memberIds.push_back(member.id());
    return found;
  };
  state->chat.onPost = [this](const proto::ChatPost& post) {
    if (post.message().type() != static_cast<uint32_t>(social::ChatType::PartyRecruit)) return;
    const auto readers = state->chat.Readers(post.message().channel());  // may itself ask the parties
    state->party.Rooms()->InviteReaders(post.message().uid(), readers);
  };
  state->database.isInRoom = [this](uint64_t playerId, const std::string& channel) {
    return state->party.Rooms()->MayChat(playerId, channel) || state->war.MayChat(playerId, channel);
  };
  ConnectWar(state->war, state->referees, state->database);
}
GameWorld::~GameWorld() = default;

std::string GameWorld::Address() const { return state->frontend.Host().Url(); }

void GameWorld::Step(int64_t milliseconds) {
  const auto run = [&](const std::function<void()>& service) { state->Run(milliseconds, service); };
  run([&] { state->BeginGameDay(); });
  const master::MasterRepository::Override worldsOwn(*state->tables.Latest());
  const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(state->Now()));
  run([&] { FightBackgroundRuns(state->referees, state->database); });  // before a request reads their rewards
  run([&] { state->standings.MeasureStrength(milliseconds, state->Now()); });
  state->standings.Update();
  state->NoteWhoIsHere();
  run([&] { state->SettleBattleFields(); });
  state->frontend.AnswerWaiting([this](const HttpCall& call) { return state->AnswerInTurn(call); });
  while (auto link = state->battleSocket.Accept()) state->battleServer.Accept(std::move(link));
  run([&] { state->chat.Step(milliseconds); });
  run([&] { state->party.Step(milliseconds); });
  run([&] { state->war.Step(milliseconds, state->Now()); });
  run([&] { state->AnswerForBots(milliseconds); });
  run([&] { state->guests.Step(state->party, state->battleServer); });
  run([&] { state->war.StepBattles(state->battleServer); });
  run([&] { state->referees.EndEscapedRaids(); });
  run([&] { state->battleServer.Step(milliseconds); });
}

void GameWorld::Finish() {
  const master::MasterRepository::Override worldsOwn(*state->tables.Latest());
  const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(state->Now()));
  engine::RunContained([&] { state->chat.Finish(); });
  engine::RunContained([&] { state->war.Finish(); });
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

void GameWorld::StartWithoutPlayers() {
  state->database.startingPlayer.reset();
  state->api.Edit(0, state->Now(), ForgetSeasonedPlayersChats);
}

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
  state->standings.Refresh();  // the caller may edit the player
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
