// What the world remembers: accounts by installation id, their sessions and players, bots, and the records that all
// share. An account has at most one player, and both have the same id, which nobody else gets later.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "world/records.h"
#include "world/save_folder.h"
#include "world/sessions.h"

namespace world {

class Database {
 public:
  static constexpr uint64_t kFirstAccount = 7;

  struct Changes {
    std::map<uint64_t, Records> players = {};
    std::optional<Records> shared = {};
    // Their account goes on under a new id. Clients' own saves may still name the old one, and whoever registers next
    // is somebody else.
    uint64_t deletedPlayer = 0;
  };
  enum class IfUnsaved { Refuse, SaveLater };

  // Reads the samples below `samples` and what was saved in `saves`. Without that folder nothing is saved. A save that
  // can't be read is set aside, and the others hold.
  Database(const std::filesystem::path& samples, std::filesystem::path saves, int64_t unixNow);

  // Tells where players reach the world that uses these saves.
  void ShowAddress(const std::string& address) const {
    if (saves) saves->ShowAddress(address);
  }

  // The player that a new account gets. With none, the client registers a new player and begins the first play.
  std::optional<Records> startingPlayer;

  uint64_t FindAccount(const std::string& installation) const;  // 0: none
  uint64_t OpenAccount(const std::string& installation);        // finds or creates it; a full world refuses new ones

  std::string OpenSession(uint64_t account, int64_t unixNow) { return sessions.Open(account, unixNow); }
  // From any thread. 0: unknown or expired.
  uint64_t AccountOfSession(const std::string& token, int64_t unixNow) const {
    return sessions.AccountOf(token, unixNow);
  }

  // With the code and the password another installation can take the account over, once.
  std::string OfferTransfer(uint64_t account, const std::string& password);
  // Returns the account, or 0 if nothing was offered like that. The installation's own account is lost.
  uint64_t TakeOver(const std::string& code, const std::string& password, const std::string& installation);

  // Bots are among the players: people.h.
  std::map<uint64_t, Records>& Players() { return players; }
  Records* FindPlayer(uint64_t id);
  bool IsBot(uint64_t id) const { return bots.contains(id); }
  void AddBot(uint64_t id, Records records);  // what was saved of it holds
  std::map<uint64_t, int64_t> lastSeen;       // by player, while this world runs: Unix seconds
  // Whether a chat channel belongs to the player's party or war. The world knows, which runs them.
  std::function<bool(uint64_t playerId, const std::string& channel)> isInRoom = [](auto, auto&) { return false; };
  void CreateNewPlayer(uint64_t account) { CreatePlayer(account, installations.at(account), newPlayer); }
  Records& Shared() { return shared; }

  // All of them or none: what can't be saved is refused, and then nothing has changed. What the world does by itself
  // can't be refused, such as paying for a battle that was won; it is saved as soon as possible.
  void Store(Changes changes, IfUnsaved then = IfUnsaved::Refuse);

 private:
  void Load(const std::filesystem::path& file);
  void LoadAll();
  void Save(const Changes& changes, IfUnsaved then);
  void Keep(uint64_t id, Records records);
  void SkipAccountsUntil(uint64_t id);
  Records Moved(uint64_t account, const std::string& installation);
  void CreatePlayer(uint64_t account, const std::string& installation, Records player);

  std::optional<SaveFolder> saves;
  Records newPlayer, shared;
  uint64_t nextAccount = kFirstAccount;
  std::set<uint64_t> savedIds;                    // also of players whose saves were set aside
  std::map<uint64_t, std::string> installations;  // by account
  std::map<uint64_t, Records> players;
  std::set<uint64_t> bots;
  Sessions sessions;
};

}  // namespace world
