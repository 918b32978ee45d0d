#include "world/database.h"

#include <ranges>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/text/base64.h"
#include "engine/values/guid.h"
#include "master/text_tables.h"
#include "proto/stored_data.pb.h"
#include "puser/account.pb.h"
#include "world/delta.h"

namespace world {
namespace {

constexpr int64_t kSessionSeconds = 24 * 60 * 60;
constexpr const char* kSharedFile = "shared.txt";

}  // namespace

Database::Database(const std::filesystem::path& samples, std::filesystem::path saveFolder, int64_t unixNow)
    : saves(std::move(saveFolder)) {
  newPlayer.MergeSamples(samples / "players/everyone", unixNow);
  startingPlayer = newPlayer;
  startingPlayer->MergeSamples(samples / "players/sample", unixNow);
  newPlayer.MergeSamples(samples / "players/new", unixNow);
  shared.MergeSamples(samples / "shared", unixNow);
  for (const auto& file : master::TextFiles(saves)) Load(file);
}

void Database::Load(const std::filesystem::path& file) {
  Records records;
  records.Merge(engine::ReadFile(file).value(), file.string());
  if (file.filename() == kSharedFile) {
    shared = std::move(records);
    return;
  }
  const uint64_t id = records.Get<proto::StoredData>().player().id();
  const auto& account = records.Get<puser::Account>();
  if (id == 0 && account.id() == 0) throw engine::FormatError(file.string() + " names no player.");
  if (account.id() != 0) {  // bots have none
    installations[account.id()] = account.guid();
    nextAccount = std::max(nextAccount, account.id() + 1);
  }
  if (id != 0) players[id] = std::move(records);  // an account whose player was deleted has none
}

// The latest: after a deletion that was interrupted, the old one may still be there. Lost accounts have no
// installation.
uint64_t Database::FindAccount(const std::string& installation) const {
  if (installation.empty()) return 0;
  for (const auto& [id, known] : std::views::reverse(installations))
    if (known == installation) return id;
  return 0;
}

uint64_t Database::OpenAccount(const std::string& installation) {
  if (const uint64_t known = FindAccount(installation)) return known;
  const uint64_t id = nextAccount++;
  installations[id] = installation;
  if (startingPlayer) CreatePlayer(id, *startingPlayer);
  return id;
}

// The client reads the expiry from it as from a JWT. The last part is a secret that is looked up, not a signature.
std::string Database::OpenSession(uint64_t account, int64_t unixNow) {
  std::erase_if(sessions, [unixNow](const auto& session) { return session.second.end < unixNow; });
  const int64_t end = unixNow + kSessionSeconds;
  const auto token = engine::EncodeBase64(R"({"alg":"none"})") + "." +
                     engine::EncodeBase64(R"({"exp":)" + std::to_string(end) + "}") + "." +
                     engine::Guid::New().ToString();
  sessions[token] = {account, end};
  return token;
}

uint64_t Database::AccountOfSession(const std::string& token, int64_t unixNow) const {
  const auto found = sessions.find(token);
  return found == sessions.end() || found->second.end < unixNow ? 0 : found->second.account;
}

// A new password makes the codes before it void.
std::string Database::OfferTransfer(uint64_t account, const std::string& password) {
  constexpr size_t kCodeLength = 8;
  std::erase_if(transfers, [account](const auto& offer) { return offer.second.account == account; });
  const auto code = engine::Guid::New().ToString().substr(0, kCodeLength);
  transfers[code] = {account, password};
  return code;
}

uint64_t Database::TakeOver(const std::string& code, const std::string& password, const std::string& installation) {
  const auto offer = transfers.find(code);
  if (offer == transfers.end() || offer->second.password != password) return 0;
  const uint64_t account = offer->second.account;
  if (const uint64_t before = FindAccount(installation)) SetInstallation(before, "");
  SetInstallation(account, installation);
  transfers.erase(offer);
  std::erase_if(sessions, [account](const auto& session) { return session.second.account == account; });
  return account;
}

void Database::SetInstallation(uint64_t account, const std::string& installation) {
  Records* const player = FindPlayer(account);
  Records records = player ? *player : Records();
  records.Get<puser::Account>().set_id(account);
  records.Get<puser::Account>().set_guid(installation);
  Save(account, records);
  if (player) *player = std::move(records);
  installations[account] = installation;
}

Records* Database::FindPlayer(uint64_t id) {
  const auto found = players.find(id);
  return found == players.end() ? nullptr : &found->second;
}

void Database::AddBot(uint64_t id, Records records) {
  bots.insert(id);
  players.try_emplace(id, std::move(records));
}

void Database::CreatePlayer(uint64_t account, Records player) {
  player.Get<puser::Account>().set_id(account);
  player.Get<puser::Account>().set_guid(installations.at(account));
  auto& data = player.Get<proto::StoredData>();
  data.set_generation(1);
  data.mutable_player()->set_id(account);
  data.mutable_player()->set_account_id(account);
  if (account != kFirstAccount && !data.player().nickname().empty())
    *data.mutable_player()->mutable_nickname() += std::to_string(account - kFirstAccount + 1);
  FillPlayerIds(data, account);
  StorePlayer(account, std::move(player));
}

void Database::DeletePlayer(uint64_t id) {
  const uint64_t next = nextAccount++;
  SetInstallation(next, installations.at(id));
  if (!saves.empty()) std::filesystem::remove(FileOf(id));
  installations.erase(id);
  players.erase(id);
  std::erase_if(transfers, [id](const auto& offer) { return offer.second.account == id; });
  for (auto& [token, session] : sessions)
    if (session.account == id) session.account = next;
}

void Database::StorePlayer(uint64_t id, Records player) {
  Save(id, player);
  players[id] = std::move(player);
}

void Database::Save(uint64_t id, const Records& records) const {
  if (!saves.empty()) engine::ReplaceFile(FileOf(id), records.ToText());
}

void Database::StoreShared(Records records) {
  if (!saves.empty()) engine::ReplaceFile(saves / kSharedFile, records.ToText());
  shared = std::move(records);
}

std::filesystem::path Database::FileOf(uint64_t playerId) const {
  return saves / ("player-" + std::to_string(playerId) + ".txt");
}

}  // namespace world
