/*
 * Runs one war for a list of connections and a list of bots. Accept adds a connection, and Step
 * drives the rest: it moves the clock, takes the frames that have arrived, lets bots act, drops
 * closed connections and then steps the rules. A client has to send SetId before RoomJoin, and its
 * other frames are ignored until it has joined. What the rules send comes back through Send, which
 * passes it to the joined connections that the audience selects.
 */
#include "world/war/war_server.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "proto/enum_guild.pb.h"

namespace world {
namespace {

void RefuseEntry(realtime::Link& link, gvg::RoomJoinResult code, std::string why) {
  link.Send(gvg::ToFrame(gvg::from_server::CmdError{.code = code, .message = {std::move(why)}}));
}

}  // namespace

// Both callbacks hold `this`, so the server must stay at its address. `now` and `connections` are
// declared before `rules` and therefore exist when the rules are constructed.
WarServer::WarServer(uint32_t battleFieldId, engine::DateTime start, int botCount, const WarTerms& terms)
    : now(start), rules(battleFieldId, terms, [this] { return now; }, std::bind_front(&WarServer::Send, this)) {
  rules.botCount = botCount;
  // Bots take the first slots, in which the sides alternate.
  for (int number = 0; number < botCount; ++number) {
    // With 5 bots, numbers 0, 2 and 4 get places 0, 1 and 2 of the first list, and 1 and 3 get
    // places 0 and 1 of the second. Past the end of a list, a bot has no person.
    const auto& people = terms.fighters[static_cast<size_t>(number % 2)];
    const auto place = static_cast<size_t>(number / 2);
    const auto person = place < people.size() ? std::optional(people[place]) : std::nullopt;
    rules.Join(bots.emplace_back(number, botCount, person).Spec());
  }
}

void WarServer::Step() {
  now = now.AddSeconds(1.0 / gvg::kFrameRate);
  for (auto& connection : connections) Serve(connection);
  for (auto& bot : bots) {
    // Each bot decides once in kFrameRate frames, and its number picks the frame, which spreads
    // the work. At 50 frames a second, playerNo 3 acts in frames 3, 53 and 103.
    if (Model().frame % gvg::kFrameRate != bot.playerNo % gvg::kFrameRate) continue;
    if (const auto frame = bot.Decide(Model())) rules.Handle(bot.playerNo, *frame);
  }
  // A connection that never joined, or whose number ForceOff took away, is removed without telling
  // the rules.
  connections.remove_if([this](const Connection& connection) {
    const bool isClosed = connection.link->State() == realtime::LinkState::Closed;
    if (isClosed && connection.playerNo) rules.Disconnect(*connection.playerNo);
    return isClosed;
  });
  rules.Step();
}

std::optional<gvg::to_server::SetId> WarServer::Introduction(std::string_view firstFrame) {
  if (firstFrame.empty() || gvg::CommandOf(firstFrame) != gvg::eCom::SetId) return std::nullopt;
  try {
    return gvg::FromBytes<gvg::to_server::SetId>(firstFrame.substr(1));
  } catch (const engine::Error&) {
    return std::nullopt;
  }
}

void WarServer::Accept(std::unique_ptr<realtime::Link> link, uint64_t playerId, std::string_view firstFrame) {
  connections.push_back({std::move(link), playerId});
  if (!firstFrame.empty()) Take(connections.back(), firstFrame);
}

void WarServer::Serve(Connection& connection) {
  while (const auto frame = connection.link->Receive()) Take(connection, *frame);
}

// An engine::Error costs only the frame that raised it: the connection stays, and its next frames
// are still read.
void WarServer::Take(Connection& connection, std::string_view frame) {
  try {
    Handle(connection, frame);
  } catch (const engine::Error& error) {
    engine::LogWarning(std::string("The war server drops a frame: ") + error.what());
  }
}

void WarServer::Handle(Connection& connection, std::string_view frame) {
  const auto command = gvg::CommandOf(frame);
  const auto payload = frame.substr(1);
  if (command == gvg::eCom::SetId) return Identify(connection, gvg::FromBytes<gvg::to_server::SetId>(payload));
  if (command == gvg::eCom::RoomJoin) return Join(connection, gvg::FromBytes<gvg::RoomJoinOp>(payload));
  if (!connection.playerNo) return;
  // The rules get the whole frame, with its command, while the requests above are parsed from the
  // payload alone.
  if (command != gvg::eCom::SyncAll) return rules.Handle(*connection.playerNo, frame);
  connection.link->Send(gvg::ToFrame(gvg::from_server::SyncAll{Model().GetBytes()}));
}

void WarServer::Identify(Connection& connection, const gvg::to_server::SetId& request) {
  if (request.playerId != connection.playerId)
    return RefuseEntry(*connection.link, gvg::RoomJoinResult::WrongResponse, "The session is not that player's.");
  if (std::cmp_not_equal(request.battleFieldId, Model().gvgBattleFieldId)) {
    return RefuseEntry(*connection.link, gvg::RoomJoinResult::NoRoom, "No war is fought on this battle field.");
  }
  connection.isIdentified = true;
  // A player without a slot is identified all the same and gets kEmptyPlayerNo; Join looks the
  // slot up again and refuses if there is still none.
  const int slot = rules.SlotFor(request.playerId).value_or(gvg::kEmptyPlayerNo);
  connection.link->Send(gvg::ToFrame(gvg::from_server::SetId{request.playerId, slot, now}));
}

void WarServer::Join(Connection& connection, const gvg::RoomJoinOp& request) {
  if (!connection.isIdentified || connection.playerId != request.playerSpec.playerId) {
    return RefuseEntry(*connection.link, gvg::RoomJoinResult::WrongResponse, "This player hasn't been identified.");
  }
  const auto slot = rules.SlotFor(connection.playerId);  // ignores the guild that the client names
  if (!slot) {
    const bool isPractice = Model().gvgType == static_cast<gvg::eGvgType>(proto::GvgType::Practice);
    return RefuseEntry(*connection.link,
                       isPractice ? gvg::RoomJoinResult::JoinPracticeRoomFull : gvg::RoomJoinResult::RoomFull,
                       "The war is full.");
  }

  // This must precede rules.Join: a Disconnect after it would hit the slot that the new connection
  // has just taken.
  ForceOff(connection.playerId, &connection);
  connection.playerNo = slot;  // set first, as the player must receive their own RoomJoin frame
  try {
    auto spec = request.playerSpec;
    rules.records.correct(spec);
    rules.Join(std::move(spec));
  } catch (const engine::Error& error) {
    // Otherwise Send and Handle would go on treating the connection as joined.
    connection.playerNo.reset();
    RefuseEntry(*connection.link, gvg::RoomJoinResult::WrongResponse, error.what());
  }
}

// A player who reconnects may still have a stale connection. If it ended later, it would return the player to the
// sanctuary.
void WarServer::ForceOff(uint64_t playerId, const Connection* successor) {
  for (auto& connection : connections) {
    if (&connection == successor || connection.playerId != playerId || !connection.playerNo) continue;
    connection.link->Send(gvg::ToFrame(gvg::from_server::CmdForceClose{}));
    // The number is cleared before Disconnect runs, so frames sent meanwhile skip this connection,
    // and Step won't disconnect the player again when the link closes.
    rules.Disconnect(*std::exchange(connection.playerNo, std::nullopt));
  }
}

void WarServer::Send(const std::string& frame, const WarRules::Audience& isFor) {
  for (const auto& connection : connections) {
    if (connection.playerNo && isFor(*Model().GetPlayer(*connection.playerNo))) connection.link->Send(frame);
  }
}

}  // namespace world
