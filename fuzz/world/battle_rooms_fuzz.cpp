// A guest opens any rooms on the battle server and raises any events there. Another player must still be able to fight
// and to win.

#include <limits>

#include "app/clock/app_date_time.h"
#include "app/clock/time_override.h"
#include "fuzz/world/check_save.h"
#include "fuzz/world/choice.h"
#include "master/master_repository.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/server/realtime_server.h"
#include "realtime/service/properties.h"
#include "realtime/service/room_operations.h"
#include "support/link_within_process.h"
#include "support/sample_ids.h"
#include "world/database.h"
#include "world/people.h"
#include "world/referee/battles.h"
#include "world/server/api.h"

using namespace realtime;

namespace {

using fuzz::Choice;
using fuzz::Tables;

constexpr int64_t kNow = 1'800'000'000;
constexpr int32_t kStage = sample::kFirstBattle;

// ---- the guest's messages

Value AnyValue(Choice& choice) {
  // Covers the types that a value can have, along with the ends of their ranges, a NaN, which
  // doesn't even equal itself, a byte that isn't valid UTF-8, and a long text.
  static const std::vector<Value> values = {{},
                                            true,
                                            uint8_t{1},
                                            uint8_t{255},
                                            int16_t{-1},
                                            int32_t{0},
                                            int32_t{1},
                                            kStage,
                                            int32_t{sample::kBossStage},
                                            int32_t{900001},
                                            std::numeric_limits<int32_t>::min(),
                                            int64_t{7},
                                            std::numeric_limits<int64_t>::max(),
                                            std::numeric_limits<float>::quiet_NaN(),
                                            std::string("7"),
                                            std::string("\xff"),
                                            std::string(3000, 'x')};
  return choice.Of(values);
}

Table AnyTable(Choice& choice) {
  static const std::vector<std::string> keys = {"stg",        "gvg",   "bst",      "bwav",        "team",
                                                "cptp",       "guest", "stage_id", "raid_id",     "party_id",
                                                "around_num", "mode",  "skill_id", "opponent_id", "\xff"};
  Table table;
  // Keys and values are drawn independently, so a known key often has a value of the wrong type. A
  // key drawn twice keeps the later value, so three draws may leave fewer fields.
  for (size_t fields = choice.Below(4); fields > 0; --fields) table[choice.Of(keys)] = AnyValue(choice);
  return table;
}

// The draws come one after another: 1/8 are entry requests, 7/64 intrusion requests, and the
// remaining 49/64 are split evenly between tables and single values.
Content AnyContent(Choice& choice) {
  if (choice.Once(8))
    return Message(messages::GvgEntryRequest{.stageId = kStage, .gvgBattleFieldId = 1, .gvgWaveId = 1});
  if (choice.Once(8)) return Message(messages::GvgIntrudeRequest{});
  if (choice.Once(2)) return AnyTable(choice);
  // Unwraps the value, so that the content is made from the type it holds at the moment.
  return std::visit([](const auto& value) { return Content(value); }, AnyValue(choice));
}

// Half of the inputs begin with a valid entry, since random ones hardly ever start a battle.
protocol::RaiseEvent AnyEvent(Choice& choice) {
  using enum EvCode;
  // kStage is listed twice and so makes up a third of the draws.
  static const std::vector<int32_t> stages = {kStage, kStage, sample::kBossStage, 900001, 0, -1};
  static const std::vector<EvCode> heard = {
      BattleEnter, BattleBackgrondStart, BattleRetire, BattleContinue, ResumeEntry, IntrudeEntry, IntrudeAccept,
      MidwayReady, SkillInput,           PotionInput,  TargetInput,    SpeedInput,  SwitchInput,  GvgEntry,
      GvgSettle,   GvgIntrudeEntry,      SupportSkill, RaidStats,      Kick};
  // The choice is made for each event, not once for an input, so entries also come in the middle
  // of a battle.
  if (choice.Once(2)) return {static_cast<uint8_t>(BattleEnter), Table{{"stage_id", choice.Of(stages)}}};
  // A quarter of the other events take any byte as their code, including those that EvCode doesn't
  // name.
  const auto code = choice.Once(4) ? static_cast<uint8_t>(choice.Below(256)) : static_cast<uint8_t>(choice.Of(heard));
  // Braces evaluate their elements from left to right, so the random draws keep their order and an
  // input means the same with every compiler. Parentheses wouldn't guarantee that.
  return {code, AnyContent(choice), static_cast<protocol::Receivers>(choice.Below(3)), {}};
}

RoomOptions AnyOptions(Choice& choice) {
  static const std::vector<std::vector<std::string>> rules = {
      {"BattlePlugin"}, {"BattlePlugin"}, {"BattleBackgroundPlugin"}, {}, {"none"}, {"BattlePlugin", "BattlePlugin"}};
  // Adding any time to the largest value would overflow an int32, and -1 tries a negative
  // duration.
  static const std::vector<int32_t> times = {0, 1, -1, std::numeric_limits<int32_t>::max()};
  return {.isVisible = choice.Once(2),
          .isOpen = choice.Once(2),
          .maxPlayers = static_cast<uint8_t>(choice.Below(5)),
          .playerTtl = choice.Of(times),
          .emptyRoomTtl = choice.Of(times),
          .customRoomProperties = AnyTable(choice),
          .customRoomPropertiesForLobby = {"stg"},
          .plugins = choice.Of(rules)};
}

protocol::Request AnyRequest(Choice& choice, const std::vector<std::string>& rooms) {
  // Drawn for every request, though only RemovePlayer uses it. Moving the draw would shift all
  // later ones and change what kept inputs do.
  const auto actor = static_cast<int32_t>(choice.Below(4));
  // Of twelve equally likely numbers two create a room, six stand for one other request each, and
  // the last four raise an event.
  switch (choice.Below(12)) {
    case 0:
    case 1:
      return protocol::CreateRoom{choice.Of(rooms), AnyOptions(choice), choice.Once(2), AnyTable(choice)};
    case 2:
      return protocol::JoinRoom{choice.Of(rooms), choice.Once(2), AnyTable(choice)};
    case 3:
      return protocol::JoinRandomRoom{AnyTable(choice), AnyTable(choice)};
    case 4:
      return protocol::LeaveRoom{choice.Once(2)};
    case 5:
      return protocol::SetProperties{choice.Once(2), AnyTable(choice)};
    case 6:
      return protocol::SetRoomAccess{choice.Once(2), choice.Once(2), {"stg"}};
    case 7:
      return protocol::RemovePlayer{actor};
    default:
      return AnyEvent(choice);
  }
}

// ---- the world and the other player

struct Server {
  Server() {
    // Lasts only while the constructor runs. Feed sets its own for each input.
    const master::MasterRepository::Override worldsOwn(*Tables());
    world::AddBots(database, "data/world/people", kNow);
    // The order matters: the first account opened is to be kPlayer and the second kGuest, and the
    // next line looks both up by these ids.
    for (const char* installation : {"player", "guest"}) database.OpenAccount(installation);
    for (const uint64_t id : {kPlayer, kGuest}) players[id] = *database.FindPlayer(id);
    shared = database.Shared();
  }
  void Restore() {
    // Needs both accounts to exist still, as the result of the search isn't checked.
    for (const auto& [id, records] : players) *database.FindPlayer(id) = records;
    database.Shared() = shared;
  }
  void CheckSaves() {
    for (const auto& [id, before] : players) fuzz::CheckSave(*database.FindPlayer(id));
  }

  static constexpr uint64_t kPlayer = world::Database::kFirstAccount, kGuest = kPlayer + 1;
  world::Database database{"data/world", {}, kNow};
  world::Api api{{database, Tables(), {}, "data/world/answers", 1}};
  std::map<uint64_t, world::Records> players;
  world::Records shared;
};

// One end of a link to the battle server. What the server sends changes `room` and `last` only
// when Listen is called.
class Client {
 public:
  Client(RealtimeServer& server, uint64_t playerId) {
    auto [near, far] = support::LinkWithinProcess();
    link = std::move(near);
    server.Accept(std::move(far));
    // The answer isn't awaited. Requests sent right after the construction line up behind the
    // login.
    Send(protocol::Authenticate{"", "", std::to_string(playerId)});
  }
  void Send(const protocol::Request& request) { link->Send(protocol::Encode(request)); }
  bool IsOver() const { return link->State() == LinkState::Closed; }

  void Listen() {
    // Reads until no frame is left. Of all notices only the latest room and the code of the latest
    // event are remembered.
    while (const auto frame = link->Receive()) {
      const auto notice = protocol::DecodeNotice(*frame);
      if (const auto* const entered = std::get_if<protocol::EnteredRoom>(&notice)) room = entered->room.name;
      if (const auto* const event = std::get_if<protocol::EventRaised>(&notice))
        last = static_cast<EvCode>(event->code);
    }
  }

  // Empty until the server has confirmed the entry into a room.
  std::string room;
  EvCode last{};

 private:
  std::unique_ptr<Link> link;
};

}  // namespace

std::vector<std::string> fuzz::Seeds() { return {"1"}; }

void fuzz::Feed(std::string_view input) {
  // The world is built once and restored for each input, while the battles and rooms below are
  // made anew.
  static Server server;
  server.Restore();
  // This and the time below are declared before the battles and the rooms, so they stay in force
  // until both are destroyed.
  const master::MasterRepository::Override worldsOwn(*Tables());
  const app::TimeOverride worldsTime(app::AppDateTime::FromUnixTime(kNow));
  // Declared before the rooms that it serves, so that it is destroyed after them.
  world::Battles battles(server.api, [] { return kNow; }, 1);
  RealtimeServer rooms(
      {.authenticate = [](const std::string& id) { return RealtimeServer::Login{id}; }, .silenceAllowed = 60'000});
  battles.Serve(rooms);

  Choice choice(input);
  int64_t now = 0;
  Client player(rooms, Server::kPlayer);
  auto guest = std::make_unique<Client>(rooms, Server::kGuest);
  const auto pass = [&] {
    // Time moves by 100 with each pass, and both clients then read what this step has sent them.
    rooms.Step(now += 100);
    player.Listen();
    guest->Listen();
  };
  player.Send(protocol::CreateRoom{"", RoomCreate::GetDefaultRoomOptions(), false, {}});
  // The player must have heard the room's name before the list of names below copies it.
  pass();
  player.Send(protocol::SetRoomAccess{false, false, {}});  // a player who fights alone closes the room
  player.Send(protocol::RaiseEvent{static_cast<uint8_t>(EvCode::BattleEnter), Table{{"stage_id", kStage}}});
  pass();
  player.Send(protocol::SetProperties{false, PlayerProperty::Clear().SetBattleWave(1).Properties()});

  constexpr int kRequests = 50, kPatience = 600;
  // The player's own room is among the names, so the guest also tries to get into the room that
  // the player has closed.
  const std::vector<std::string> names = {"", "room", "party.1", player.room, "\xff", std::string(100, 'x')};
  for (int i = 0; i < kRequests; ++i) {
    // A guest who was sent away returns on a new link with the same account, so that the remaining
    // requests still reach the server.
    if (guest->IsOver()) guest = std::make_unique<Client>(rooms, Server::kGuest);
    guest->Send(AnyRequest(choice, names));
    pass();
  }
  // The guest may be thrown out for what it sends, but this mustn't affect the player's
  // connection.
  fuzz::Require(!player.IsOver(), "The player was sent away.");
  // The player reports each wave before it is won. `last` keeps its value, so once the battle is
  // over the remaining waves wait for nothing.
  for (uint8_t wave = 1; wave <= 3; ++wave) {
    player.Send(protocol::SetProperties{false, PlayerProperty::Clear().SetBattleWave(wave).Properties()});
    battles.WinWave();
    // Waits for at most 200 passes, which is 20,000 in the rooms' time. The player is silent
    // meanwhile, so this must stay below the 60,000 of silence allowed above.
    for (int i = 0; i < kPatience / 3 && player.last != EvCode::BattleExit; ++i) pass();
  }
  fuzz::Require(player.last == EvCode::BattleExit, "The player's battle doesn't come to its end.");
  server.CheckSaves();
}
