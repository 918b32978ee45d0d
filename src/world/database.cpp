#include "world/database.h"

#include <algorithm>
#include <charconv>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "master/text_tables.h"
#include "proto/account.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_data.pb.h"
#include "puser/account.pb.h"
#include "puser/player.pb.h"
#include "world/delta.h"
#include "world/refusal.h"

namespace world {
namespace {

constexpr const char* kSharedFile = "shared.txt";
constexpr std::string_view kPlayerFile = "player-";  // followed by the id

// Returns the id in the name of a player's save; 0 for other files.
uint64_t PlayerOf(const std::filesystem::path& file) {
  const std::string name = file.filename();
  uint64_t id = 0;
  if (name.starts_with(kPlayerFile)) std::from_chars(name.data() + kPlayerFile.size(), name.data() + name.size(), id);
  return id;
}

// Turns on the notices of accounts from earlier releases, which have no status: most notices had no switch in the
// settings then, but were stored as off.
constexpr const char* kWithNoticeSwitches = "notice-switches";

void SwitchNoticesOn(Records& records) {
  auto& account = records.Get<puser::Account>();
  if (account.id() == 0 || !account.status().empty()) return;
  account.set_status(kWithNoticeSwitches);
  puser::Setting& setting = *records.Get<proto::StoredData>().mutable_setting();
  for (const auto turnOn :
       {&puser::Setting::set_push_friend_request, &puser::Setting::set_push_guild_member,
        &puser::Setting::set_push_guild_role_change, &puser::Setting::set_push_mercenary_contract_expiration,
        &puser::Setting::set_push_roriz_ap_shortage, &puser::Setting::set_push_guild_dungeon,
        &puser::Setting::set_push_guild_achievement, &puser::Setting::set_push_new_chat_guild,
        &puser::Setting::set_push_new_chat_group, &puser::Setting::set_push_new_chat_direct,
        &puser::Setting::set_push_new_chat_recruit_party})
    (setting.*turnOn)(1);
}

Records WithAccount(Records records, uint64_t id, const std::string& installation) {
  records.Get<puser::Account>().set_id(id);
  records.Get<puser::Account>().set_guid(installation);
  records.Get<puser::Account>().set_status(kWithNoticeSwitches);
  return records;
}

}  // namespace

Database::Database(const std::filesystem::path& samples, std::filesystem::path saveFolder, int64_t unixNow) {
  newPlayer.MergeSamples(samples / "players/everyone", unixNow);
  startingPlayer = newPlayer;
  startingPlayer->MergeSamples(samples / "players/sample", unixNow);
  newPlayer.MergeSamples(samples / "players/new", unixNow);
  sampleShared.MergeSamples(samples / "shared", unixNow);
  shared = sampleShared;
  if (saveFolder.empty()) return;
  saves.emplace(saveFolder);
  LoadAll();
  for (const auto& file : std::filesystem::directory_iterator(saveFolder)) savedIds.insert(PlayerOf(file));
  SkipAccountsUntil(kFirstAccount);
}

void Database::LoadAll() {
  for (const auto& file : saves->Files()) {
    try {
      Load(file);
    } catch (const engine::Error& fault) {
      engine::LogError("A save can't be read and was set aside as " + engine::SetAside(file).string() +
                       ". All others are kept. " + fault.what());
    }
  }
}

void Database::SkipAccountsUntil(uint64_t id) {
  nextAccount = std::max(nextAccount, id);
  while (savedIds.contains(nextAccount)) ++nextAccount;
}

void Database::Load(const std::filesystem::path& file) {
  Records records;
  records.Merge(engine::ReadFile(file).value(), file.string());
  if (file.filename() == kSharedFile) {
    shared = std::move(records);
    return;
  }
  const uint64_t id = records.Get<proto::StoredData>().player().id();
  if (id == 0 && records.Get<puser::Account>().id() == 0)
    throw engine::FormatError(file.string() + " names no player.");
  SwitchNoticesOn(records);
  Keep(id, std::move(records));
}

void Database::Keep(uint64_t id, Records records) {
  ++playerChanges;
  const auto& account = records.Read<puser::Account>();
  if (account.id() != 0) {  // bots have none
    installations[account.id()] = account.guid();
    SkipAccountsUntil(account.id() + 1);
  }
  if (records.Read<proto::StoredData>().player().id() != 0)
    players[id] = std::move(records);
  else
    players.erase(id);  // the player was deleted; their account stays
}

// An account that was lost to a transfer or a deletion has an empty installation id, and is never found.
uint64_t Database::FindAccount(const std::string& installation) const {
  if (installation.empty()) return 0;
  for (const auto& [id, known] : installations)
    if (known == installation) return id;
  return 0;
}

uint64_t Database::OpenAccount(const std::string& installation) {
  constexpr ptrdiff_t kMostAccounts = 200;
  if (const uint64_t known = FindAccount(installation)) return known;
  const auto isUsed = [](const auto& account) { return !account.second.empty(); };
  uint64_t id = nextAccount;
  if (std::ranges::count_if(installations, isUsed) >= kMostAccounts) {
    const auto isUnplayed = [&](const auto& account) {
      return isUsed(account) && !HasWonBattle(account.first) && !lastSeen.contains(account.first);
    };
    // Each in turn, so that a newcomer who is still at the first screens isn't replaced by the next one.
    auto unplayed = std::find_if(installations.upper_bound(lastReplaced), installations.end(), isUnplayed);
    if (unplayed == installations.end()) unplayed = std::ranges::find_if(installations, isUnplayed);
    if (unplayed == installations.end()) Refuse(net::ApiErrorCode::PlayerLimitError);
    id = lastReplaced = unplayed->first;
    sessions.End(id);
    if (players.contains(id)) return id;
  }
  if (startingPlayer)
    CreatePlayer(id, installation, *startingPlayer);
  else
    Keep(id, WithAccount({}, id, installation));  // saved once the player has registered
  return id;
}

bool Database::HasWonBattle(uint64_t account) const {
  const auto player = players.find(account);
  if (player == players.end()) return false;
  const auto isVictory = [](const auto& counter) {
    return counter.second.condition_type_id() == proto::ConditionTypeID::StageClear;
  };
  return std::ranges::any_of(player->second.Read<proto::StoredData>().condition_progress().list(), isVictory);
}

Records Database::Moved(uint64_t account, const std::string& installation) {
  const Records* const player = FindPlayer(account);
  return WithAccount(player ? *player : Records(), account, installation);
}

// A new code replaces the account's earlier one.
std::string Database::OfferTransfer(uint64_t account, const std::string& password) {
  const auto [code, key] = transferKeys.Derive("", password);
  Records player = Moved(account, installations.at(account));
  player.Get<proto::AuthorizeInheritPassword>().set_code(key);
  Store({.players = {{account, std::move(player)}}});
  return code;
}

uint64_t Database::TakeOver(const std::string& code, const std::string& password, const std::string& installation) {
  const auto key = transferKeys.Derive(code, password).key;
  const auto offer = std::ranges::find_if(players, [&key](const auto& player) {
    return player.second.template Read<proto::AuthorizeInheritPassword>().code() == key;
  });
  if (offer == players.end()) return 0;
  const uint64_t account = offer->first;
  TakeTransferNotice(installation);  // it has an account again
  Changes changes;
  if (const uint64_t left = FindAccount(installation)) changes.players[left] = Moved(left, "");
  Records taken = Moved(account, installation);
  taken.Get<proto::AuthorizeInheritPassword>().Clear();
  const std::string& before = installations.at(account);
  if (!before.empty() && before != installation) taken.Get<puser::AccountList>().add_list()->set_guid(before);
  changes.players[account] = std::move(taken);
  Store(std::move(changes));
  sessions.End(account);
  return account;
}

// An account keeps the installations that don't know yet that they have lost it.
bool Database::TakeTransferNotice(const std::string& installation) {
  for (const auto& [id, player] : players) {
    const auto& unaware = player.Read<puser::AccountList>().list();
    const auto notice = std::ranges::find(unaware, installation, &puser::Account::guid);
    if (notice == unaware.end()) continue;
    Records told = player;
    told.Get<puser::AccountList>().mutable_list()->DeleteSubrange(static_cast<int>(notice - unaware.begin()), 1);
    Store({.players = {{id, std::move(told)}}});
    return true;
  }
  return false;
}

Records* Database::FindPlayer(uint64_t id) {
  const auto found = players.find(id);
  return found == players.end() ? nullptr : &found->second;
}

void Database::AddBot(uint64_t id, Records records) {
  ++playerChanges;
  bots.insert(id);
  players.try_emplace(id, std::move(records));
}

void Database::CreatePlayer(uint64_t account, const std::string& installation, Records player) {
  auto& data = player.Get<proto::StoredData>();
  data.set_generation(1);
  data.mutable_player()->set_id(account);
  data.mutable_player()->set_account_id(account);
  if (account != kFirstAccount && !data.player().nickname().empty())
    *data.mutable_player()->mutable_nickname() += std::to_string(account - kFirstAccount + 1);
  FillPlayerIds(data, account);
  Store({.players = {{account, WithAccount(std::move(player), account, installation)}}});
}

void Database::Store(Changes changes, IfUnsaved then) {
  const uint64_t deleted = changes.deletedPlayer, next = nextAccount;
  if (deleted != 0) {
    changes.players[deleted] = WithAccount({}, deleted, "");
    changes.players[next] = WithAccount({}, next, changes.heir.empty() ? installations.at(deleted) : changes.heir);
  }
  if (saves) Save(changes, then);
  for (auto& [id, records] : changes.players) Keep(id, std::move(records));
  if (changes.shared) shared = std::move(*changes.shared);
  if (deleted != 0) sessions.Move(deleted, next);
}

void Database::Save(const Changes& changes, IfUnsaved then) {
  SaveFolder::Texts texts;
  for (const auto& [id, records] : changes.players)
    texts[std::string(kPlayerFile) + std::to_string(id) + ".txt"] = records.ToText();
  if (changes.shared) texts[kSharedFile] = changes.shared->ToText();
  if (then == IfUnsaved::SaveLater) return saves->ReplaceWhenPossible(texts);
  try {
    saves->Replace(std::move(texts));
  } catch (const std::exception& problem) {
    throw Refusal(problem.what(), Refusal::kNotSaved);
  }
}

}  // namespace world
