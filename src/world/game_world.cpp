#include "world/game_world.h"

#include <atomic>
#include <chrono>
#include <future>
#include <map>
#include <mutex>

#include "app/clock/app_date_time.h"
#include "app/clock/time_override.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/master_data.h"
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
#include "world/notice_pages.h"
#include "world/party/party_services.h"
#include "world/people.h"
#include "world/referee/background_runs.h"
#include "world/referee/battle_guests.h"
#include "world/referee/battles.h"
#include "world/refusal.h"
#include "world/resources.h"
#include "world/spoiled_tables.h"
#include "world/war/war_battle.h"
#include "world/war/war_host.h"

namespace world {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;

int64_t SystemNow() {
  using namespace std::chrono;
  return floor<seconds>(system_clock::now().time_since_epoch()).count();
}

auto ReadTables(const GameWorld::Settings& settings, int64_t unixNow) {
  const auto rows = settings.folder / "master";
  const auto additions = settings.additions.empty() ? std::filesystem::path() : settings.additions / "master";
  return settings.followsCalendar ? master::ReadTextTables(rows, additions, unixNow)
                                  : master::ReadTextTables(rows, additions);
}

// Hands requests from the server's threads to the main thread.
class WaitingCalls {
 public:
  HttpAnswer WaitForAnswer(const HttpCall& call) {
    std::unique_lock lock(guard);
    if (isClosed) return loopback::Fails(503);
    auto answer = waiting.emplace_back(call, std::promise<HttpAnswer>()).second.get_future();
    lock.unlock();
    return answer.get();
  }

  // A call without an answer waits for the next time.
  void AnswerAll(const std::function<std::optional<HttpAnswer>(const HttpCall&)>& answer) {
    std::unique_lock lock(guard);
    auto calls = std::exchange(waiting, {});
    lock.unlock();
    decltype(waiting) later;
    for (auto& [call, promise] : calls) {
      if (auto reply = answer(call)) {
        promise.set_value(std::move(*reply));
      } else {
        later.emplace_back(std::move(call), std::move(promise));
      }
    }
    lock.lock();
    waiting.insert(waiting.begin(), std::move_iterator(later.begin()), std::move_iterator(later.end()));
  }

  void Close() {
    std::unique_lock lock(guard);
    isClosed = true;
    lock.unlock();
    AnswerAll([](const HttpCall&) { return loopback::Fails(503); });
  }

 private:
  std::mutex guard;
  std::vector<std::pair<HttpCall, std::promise<HttpAnswer>>> waiting;
  bool isClosed = false;
};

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
      : State(settings, ReadTables(settings, SystemNow() + settings.secondsLater)) {}
  State(const Settings& settings, const std::shared_ptr<const google::protobuf::Message>& rows)
      : settings(settings),
        clockOffset(settings.secondsLater),
        tables(schema::Encode(*rows)),
        resources(*rows, settings.folder / "resources"),
        database(settings.folder, settings.saves, Now()),
        loads{std::make_shared<master::MasterData>(rows)},
        api({database, loads.back(), Versions(), settings.folder / "answers", settings.seed,
             [this](uint64_t playerId, const auto& event) { party.Notify(playerId, event); }}),
        referees(
            api, [this] { return Now(); }, settings.seed),
        notices(settings.folder / "notices"),
        etc(Etc(settings.folder / "answers")),
        http({}, settings.port) {
    const master::MasterRepository::Override worldsOwn(Tables());
    const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(Now()));
    AddBots(database, settings.folder / "people", Now());
    if (!settings.additions.empty()) Add(settings.additions);
    api.Edit(0, Now(), ForgetLostGuilds);
    referees.Serve(battleServer);
    http.OnOthers([this](const HttpCall& call) { return Answer(call); });
    database.ShowAddress(http.Url());
  }
  ~State() { calls.Close(); }

  void Add(const std::filesystem::path& samples) {
    AddBots(database, samples / "people", Now());
    database.startingPlayer->MergeSamples(samples / "player", Now());
    database.Shared().MergeSamples(samples / "shared", Now());
  }

  int64_t Now() const { return SystemNow() + clockOffset; }

  // On the server's threads. What never changes is answered at once and needs no session.
  HttpAnswer Answer(const HttpCall& call) {
    if (const auto changed = Changed(call)) return *changed;
    if (const auto* file = resources.Find(call.path)) return loopback::Answers(*file);
    if (call.path.starts_with("/resources/")) return loopback::Fails(404);
    if (call.path.starts_with(NoticePages::kRoot)) return notices.Answer(call.path);
    if (isUnderMaintenance) return GameWorld::Refuses("level: 2 msg: 'The world is closed for a few minutes.'");
    if (call.path == "/etc") return RecordAnswer(etc, Now());
    if (call.path == "/resource/list/android") return ResourceList();
    return calls.WaitForAnswer(call);
  }

  // In a step. None as long as the player's battles from before have to be made up for.
  std::optional<HttpAnswer> AnswerInTurn(const HttpCall& call) {
    if (call.path == "/master/all") return TablesAnswer();
    if (IsBattleDue(database, api.AccountOf(call, Now()), Now())) return std::nullopt;
    return api.Answer(call, Now());
  }

  HttpAnswer TablesAnswer() const {
    HttpAnswer answer = RecordAnswer(tables, Now());
    answer.headers[kTablesHeader] = std::to_string(NumberOf(tables));
    return answer;
  }

  const master::MasterData& Tables() const { return *loads.back(); }

  // Most days leave the rows as they are. A change of round gives them new dates, and clients load them when they are
  // next at home.
  void BeginGameDay() {
    if (!settings.followsCalendar || master::BeginOfGameDay(Now()) == gameDay) return;
    gameDay = master::BeginOfGameDay(Now());
    const auto rows = ReadTables(settings, Now());
    auto read = schema::Encode(*rows);
    if (read == tables) return;
    tables = std::move(read);
    loads.push_back(std::make_shared<master::MasterData>(rows));
    api.UseTables(loads.back(), NumberOf(tables));
    war.UseTables(loads.back());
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

  std::optional<HttpAnswer> Changed(const HttpCall& call) {
    std::unique_lock lock(guard);
    auto found = changes.find(call.path);
    if (found == changes.end()) found = changes.find("");
    if (found == changes.end()) return std::nullopt;
    const Change change = found->second;
    lock.unlock();
    return change(call);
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
    version.set_master(NumberOf(tables));
    version.set_resource(resources.Version());
    return version;
  }

  // Always all of them: there are few.
  HttpAnswer ResourceList() const {
    HttpAnswer answer = RecordAnswer(schema::Encode(resources.List()), Now());
    answer.headers["X-Kelpa-App-Resource-Cnt"] = std::to_string(resources.List().resource().size());
    return answer;
  }

  realtime::RealtimeServer::Login LogIn(const std::string& credential) const {
    proto::MultiplayAuthenticate login;
    const bool isValid = login.ParseFromString(credential) && login.player_id() != 0 &&
                         database.AccountOfSession(login.session(), Now()) == login.player_id();
    if (!isValid) return {.refusal = realtime::DisconnectCause::InvalidAuthentication};
    return {.userId = std::to_string(login.player_id())};
  }

  const Settings settings;
  std::atomic<int64_t> clockOffset;
  std::atomic<bool> isUnderMaintenance = false;
  std::string tables;  // as clients load them
  int64_t gameDay = master::BeginOfGameDay(Now());
  const Resources resources;
  Database database;
  // The latest one counts. Battles, raids and wars may hold rows of the others.
  std::vector<std::shared_ptr<const master::MasterData>> loads;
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
  WarHost war{loads.back()};
  PartyServices party{[this](const std::string& session) { return database.AccountOfSession(session, Now()); }};
  BattleGuests guests;
  const NoticePages notices;
  const std::string etc;
  std::map<std::string, int64_t> faults;  // when they may be logged again, by the steps' clock
  int64_t nextSettlement = 0;             // of the battle fields: Unix seconds
  std::optional<int64_t> nextAnswers;     // of bots that are awake, by the steps' clock

  std::mutex guard;
  std::map<std::string, Change> changes;
  WaitingCalls calls;
  loopback::HttpHost http;  // last: it answers at once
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

std::string GameWorld::Address() const { return state->http.Url(); }

void GameWorld::Step(int64_t milliseconds) {
  const auto run = [&](const std::function<void()>& service) { state->Run(milliseconds, service); };
  run([&] { state->BeginGameDay(); });
  const master::MasterRepository::Override worldsOwn(state->Tables());
  const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(state->Now()));
  run([&] { FightBackgroundRuns(state->referees, state->database); });  // what was due, before anybody asks for it
  state->NoteWhoIsHere();
  run([&] { state->SettleBattleFields(); });
  state->calls.AnswerAll([this](const HttpCall& call) { return state->AnswerInTurn(call); });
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
  state->isUnderMaintenance = isUnderWay;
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
loopback::HttpHost& GameWorld::Server() { return state->http; }

void GameWorld::ChangeAnswers(const std::string& path, Change change) {
  const std::lock_guard lock(state->guard);
  state->changes[path] = std::move(change);
}

void GameWorld::SpoilTables(uint64_t seed) {
  ChangeTables([seed](auto& tables) { world::SpoilTables(tables, seed); });
}

void GameWorld::SpoilColumns(const std::vector<std::string>& tables) {
  ChangeTables([&tables](auto& all) { world::SpoilColumns(all, tables); });
}

void GameWorld::ChangeTables(const std::function<void(google::protobuf::Message&)>& spoil) {
  const auto& whole = state->Tables().All();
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
