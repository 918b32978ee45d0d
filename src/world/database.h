// Stores accounts by installation id, their sessions and players, bots, and the records that all players share. An
// account has at most one player. Both have the same id, which is never given again once they have played.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "world/records.h"
#include "world/save_folder.h"
#include "world/sessions.h"
#include "world/transfer_keys.h"

namespace proto {
class StoredData;
}

namespace world {

class Database {
 public:
  static constexpr uint64_t kFirstAccount = 7;

  struct Changes {
    std::map<uint64_t, Records> players = {};
    std::optional<Records> shared = {};
    // Deletes this player. Their account gets a new id, since other players and the client's own save may still name
    // the old one.
    uint64_t deletedPlayer = 0;
    std::string heir = {};  // the installation that gets the account of the deleted player, if it is another one
  };
  enum class IfUnsaved { Refuse, SaveLater };

  // Reads the sample records below `samples` and the saves. With an empty path for `saves` nothing is saved. A save
  // that can't be read is renamed, and the others are kept.
  Database(const std::filesystem::path& samples, std::filesystem::path saves, int64_t unixNow);

  // Notes the world's address in the save folder, for the error of a second world that is started with it.
  void ShowAddress(const std::string& address) const {
    if (saves) saves->ShowAddress(address);
  }

  // A copy of this player is given to new accounts. If unset, the client registers a player and begins the first play.
  std::optional<Records> startingPlayer;

  uint64_t FindAccount(const std::string& installation) const;  // 0: none
  // Finds or creates an account. In a full world, a new one replaces one whose player has never won a battle and wasn't
  // online since the world started, or is refused. If FindAccount() doesn't find the returned one, the caller must
  // delete that player first: others may know them.
  uint64_t OpenAccount(const std::string& installation);

  std::string OpenSession(uint64_t account, int64_t unixNow) { return sessions.Open(account, unixNow); }
  // May be called on any thread. Returns 0 for an unknown or expired session.
  uint64_t AccountOfSession(const std::string& token, int64_t unixNow) const {
    return sessions.AccountOf(token, unixNow);
  }

  TransferKeys transferKeys;
  // Returns a code. With it and the password another installation can take the account over, once.
  std::string OfferTransfer(uint64_t account, const std::string& password);
  // Returns the account, or 0 for a wrong code or password. The installation loses the account that it had.
  uint64_t TakeOver(const std::string& code, const std::string& password, const std::string& installation);
  // Returns, once, whether another installation has taken over the account of this one.
  bool TakeTransferNotice(const std::string& installation);

  // All players, including bots (people.h).
  std::map<uint64_t, Records>& Players() { return players; }
  uint64_t PlayerChanges() const { return playerChanges; }  // how often one was stored or added
  Records* FindPlayer(uint64_t id);
  bool IsBot(uint64_t id) const { return bots.contains(id); }
  void AddBot(uint64_t id, Records records);  // a save of the bot takes precedence
  std::map<uint64_t, int64_t> lastSeen;       // Unix seconds by player, since this world started
  // The power of players with the data that it was calculated from, for PowerOf().
  struct KnownPower {
    std::shared_ptr<const proto::StoredData> player;
    std::string castle;
    uint32_t power = 0;
  };
  std::map<uint64_t, KnownPower> powers;
  uint64_t lastIdOfWorld = 0;  // of what the world itself has made, such as prizes
  // Returns whether a chat channel belongs to the player's party or war. GameWorld sets this.
  std::function<bool(uint64_t playerId, const std::string& channel)> isInRoom = [](auto, auto&) { return false; };
  void CreateNewPlayer(uint64_t account) { CreatePlayer(account, installations.at(account), newPlayer); }
  Records& Shared() { return shared; }
  const Records& SampleShared() const { return sampleShared; }  // as in a new world

  // Stores all changes or none. If the disk is full, `Refuse` throws a Refusal and changes nothing. `SaveLater` keeps
  // the changes and saves them as soon as possible: for what the world does by itself, such as paying out a won battle.
  void Store(Changes changes, IfUnsaved then = IfUnsaved::Refuse);

 private:
  void Load(const std::filesystem::path& file);
  void LoadAll();
  void Save(const Changes& changes, IfUnsaved then);
  void Keep(uint64_t id, Records records);
  void SkipAccountsUntil(uint64_t id);
  bool HasWonBattle(uint64_t account) const;
  Records Moved(uint64_t account, const std::string& installation);
  void CreatePlayer(uint64_t account, const std::string& installation, Records player);

  std::optional<SaveFolder> saves;
  Records newPlayer, sampleShared, shared;
  uint64_t nextAccount = kFirstAccount;
  std::set<uint64_t> savedIds;                    // includes players whose saves can't be read
  std::map<uint64_t, std::string> installations;  // by account
  uint64_t lastReplaced = 0;                      // the account that a new one replaced last
  std::map<uint64_t, Records> players;
  uint64_t playerChanges = 1;
  std::set<uint64_t> bots;
  Sessions sessions;
};

}  // namespace world
