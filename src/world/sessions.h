// The sessions of accounts that have logged in. Thread-safe, since the streaming services use threads of their own.

#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>

namespace world {

class Sessions {
 public:
  std::string Open(uint64_t account, int64_t unixNow);
  uint64_t AccountOf(const std::string& token, int64_t unixNow) const;  // 0 if unknown or expired
  void End(uint64_t account);                                           // ends all sessions of the account
  void Move(uint64_t account, uint64_t newAccount);

 private:
  struct Session {
    uint64_t account;
    int64_t end;
  };

  mutable std::mutex guard;
  std::map<std::string, Session> sessions;  // by token
};

}  // namespace world
