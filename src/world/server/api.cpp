#include "world/server/api.h"

#include <charconv>

#include "app/clock/time_override.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "master/master_repository.h"
#include "world/database.h"
#include "world/delta.h"
#include "world/server/answers.h"
#include "world/server/rounds.h"

namespace world {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;

std::string HeaderOf(const HttpCall& call, const std::string& name) {
  const auto found = call.headers.find(name);
  return found == call.headers.end() ? "" : found->second;
}

// Finds a reply's field by its type, since its name and number differ from reply to reply. Returns null if there is
// none.
template <class T>
T* MutablePart(google::protobuf::Message& reply) {
  const auto& type = *reply.GetDescriptor();
  for (int i = 0; i < type.field_count(); ++i) {
    if (type.field(i)->message_type() == T::descriptor())
      return static_cast<T*>(reply.GetReflection()->MutableMessage(&reply, type.field(i)));
  }
  return nullptr;
}

pcommon::Error ErrorOf(const Refusal& refusal) {
  pcommon::Error error;
  error.set_code(refusal.code);
  error.set_level(static_cast<int64_t>(refusal.level));
  error.set_detail(refusal.what());
  return error;
}

// Splits "/player/detail/8" into "/player/detail" and 8.
std::pair<std::string, uint64_t> SplitPathId(const std::string& path) {
  const size_t slash = path.rfind('/');
  if (slash == std::string::npos) return {path, 0};
  uint64_t id = 0;
  const auto [end, error] = std::from_chars(path.data() + slash + 1, path.data() + path.size(), id);
  if (error != std::errc() || end != path.data() + path.size()) return {path, 0};
  return {path.substr(0, slash), id};
}

// In tests a client shares this process. Its stored data is hidden while a handler runs, as a server can't see it.
// Rules that the handler shares with the client take the player's data as an argument; one that asks for the hidden
// data is logged.
class WithoutClientsData {
 public:
  WithoutClientsData() { std::swap(app::StoredContext::Instance(), hidden); }
  ~WithoutClientsData() { std::swap(app::StoredContext::Instance(), hidden); }
  WithoutClientsData(const WithoutClientsData&) = delete;

 private:
  app::StoredContext hidden = app::StoredContext::OutOfReach();
};

}  // namespace

HttpAnswer RecordAnswer(std::string body, int64_t unixNow, int status) {
  return {.status = status,
          .body = std::move(body),
          .headers = {{"X-Kelpa-Date", std::to_string(unixNow)}, {"Content-Type", "application/x-protobuf"}}};
}

void Api::UseTables(std::shared_ptr<const master::MasterData> master, uint32_t version) {
  settings.master = std::move(master);
  settings.version.set_master(version);
}

HttpAnswer Api::Answer(const HttpCall& call, int64_t unixNow) {
  try {
    return RecordAnswer(Dispatch(call, unixNow)->SerializeAsString(), unixNow);
  } catch (const Refusal& refusal) {
    engine::LogWarning("The world refuses " + call.path + ": " + refusal.what());
    return RecordAnswer(ErrorOf(refusal).SerializeAsString(), unixNow, 400);
  } catch (const std::exception& fault) {
    engine::LogError("The world can't answer " + call.path + ": " + fault.what());
    return RecordAnswer(ErrorOf(Refusal("see the world's log", 500)).SerializeAsString(), unixNow, 500);
  }
}

uint64_t Api::AccountOf(const HttpCall& call, int64_t unixNow) const {
  return settings.database.AccountOfSession(HeaderOf(call, "X-Kelpa-App-Session"), unixNow);
}

void Api::Edit(uint64_t playerId, int64_t unixNow, const std::function<void(Request&)>& edit) {
  Request request(Form("", ""), {settings.database, random, settings.version, settings.notify, unixNow, playerId, 0});
  const master::MasterRepository::Override worldsOwn(*settings.master);
  const WithoutClientsData serverSide;
  const app::TimeOverride worldsTime(request.Now());
  BeginRounds(request);
  edit(request);
  request.Commit(Database::IfUnsaved::SaveLater);
}

Route::Reply Api::Dispatch(const HttpCall& call, int64_t unixNow) {
  const auto [path, pathId] = SplitPathId(call.path);
  if (const Route* const route = Routes::Find(path)) return Run(*route, call, pathId, unixNow);

  auto reply = ReadAnswer(settings.answers, call.path, unixNow);
  if (!reply) reply = ReadAnswer(settings.answers, path, unixNow);
  if (!reply) throw engine::InvalidOperation("It has no handler and no answer file; see docs/world.md.");
  AddStoredData(*reply, call, Authenticate(call, Needs::Player, unixNow), false);
  return reply;
}

Route::Reply Api::Run(const Route& route, const HttpCall& call, uint64_t pathId, int64_t unixNow) {
  const uint64_t playerId = Authenticate(call, route.needs, unixNow);
  Request request(Form(call.query, call.body),
                  {settings.database, random, settings.version, settings.notify, unixNow, playerId, pathId});
  const master::MasterRepository::Override worldsOwn(*settings.master);
  const WithoutClientsData serverSide;
  const app::TimeOverride worldsTime(request.Now());
  try {
    BeginRounds(request);
    const std::string unread = UnreadOf(playerId);
    auto reply = route.handle(request);
    request.Commit(Database::IfUnsaved::Refuse);
    // The chat relay tells the client of unread posts, too, so the client no longer has those of the last reply.
    if (UnreadOf(playerId) != unread) told[playerId].isUnreadStale = true;
    AddStoredData(*reply, call, playerId, request.SendsEverything());
    return reply;
  } catch (const Refusal& refusal) {
    auto reply = route.emptyReply();
    auto* const error = refusal.isInReply ? MutablePart<pcommon::Error>(*reply) : nullptr;
    if (!error) throw;
    *error = ErrorOf(refusal);
    return reply;
  }
}

std::string Api::UnreadOf(uint64_t playerId) const {
  Records* const player = settings.database.FindPlayer(playerId);
  return player ? player->Read<proto::StoredData>().chat_unread_categories().SerializeAsString() : "";
}

uint64_t Api::Authenticate(const HttpCall& call, Needs needs, int64_t unixNow) const {
  if (needs == Needs::Nothing) return 0;
  const uint64_t account = AccountOf(call, unixNow);
  if (account == 0) throw Refusal("the session is unknown or has expired", 401, Refusal::Level::Unauthorized);
  if (needs == Needs::Session) return account;

  // Another client of the same player may have deleted them. This client is sent back to the title.
  const auto claimed = HeaderOf(call, "X-Kelpa-App-PlayerId");
  const bool isTheirs = claimed.empty() || claimed == std::to_string(account);
  if (!isTheirs || !settings.database.FindPlayer(account))
    throw Refusal("the account has no such player", net::ApiErrorCode::AccountNotFound, Refusal::Level::Panic);
  const auto tables = HeaderOf(call, kTablesHeader);
  if (needs == Needs::LatestTables && !tables.empty() && tables != std::to_string(settings.version.master()))
    throw Refusal("the client has older master data", Refusal::kInvalidRequest, Refusal::Level::MasterUpdate);
  return account;
}

// Puts the changes of the player's data into the reply, if it has a field for them; otherwise a later reply carries
// them. A client that has missed a reply sends an old generation, and gets all data.
void Api::AddStoredData(google::protobuf::Message& reply, const HttpCall& call, uint64_t playerId,
                        bool sendsEverything) {
  Records* const player = settings.database.FindPlayer(playerId);
  auto* const carried = player ? MutablePart<proto::StoredData>(reply) : nullptr;
  if (!carried) return;
  auto& known = told[playerId];
  if (player->Snapshot<proto::StoredData>() != known.latest)
    FillPlayerIds(player->Get<proto::StoredData>(), playerId);  // tests edit records without a request
  const auto current = player->Snapshot<proto::StoredData>();
  const uint64_t generation = known.latest->generation();
  const bool isInStep =
      generation != 0 && HeaderOf(call, "X-Kelpa-App-Stored-Generation") == std::to_string(generation);
  if (isInStep) known.confirmed = known.latest;
  *carried = isInStep && !sendsEverything ? Delta(*known.confirmed, *current) : Snapshot(*known.confirmed, *current);
  if (std::exchange(known.isUnreadStale, false) && current->has_chat_unread_categories())
    *carried->mutable_chat_unread_categories() = current->chat_unread_categories();
  known.latest = current;
}

}  // namespace world
