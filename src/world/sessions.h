// Which account has logged in with which session. Thread-safe: the streaming services ask from threads of their own.

#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>

namespace world {

class Sessions {
 public:
  std::string Open(uint64_t account, int64_t unixNow);
  uint64_t AccountOf(const std::string& token, int64_t unixNow) const;  // 0: unknown or expired
  void End(uint64_t account);                                           // all of the account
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
