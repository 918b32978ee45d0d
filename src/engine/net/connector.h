// Opens a TCP connection, through a proxy if the environment names one: the same as for HTTP requests.

#pragma once

#include <memory>
#include <optional>
#include <string>

namespace engine {

class Connector {
 public:
  // An IPv6 address has its brackets. `isEncrypted` chooses between the proxies for "http" and "https"; encrypting is
  // up to the caller.
  Connector(const std::string& host, const std::string& port, bool isEncrypted);
  ~Connector();

  // To be called until it returns the socket, which the caller must close. Never blocks. Throws if there is no way to
  // the server.
  std::optional<int> Poll();

 private:
  struct Transfer;
  std::unique_ptr<Transfer> transfer;
};

}  // namespace engine
