// A proxy through which clients must go, as in many offices. It takes every host for this machine, so that tests can
// give their servers names of other machines.

#pragma once

#include <memory>
#include <string>
#include <vector>

namespace support {

class ForwardProxy {
 public:
  // While it exists, the environment names it, with a user and a password.
  ForwardProxy();
  ~ForwardProxy();

  std::string Address() const;  // "127.0.0.1:PORT"
  // The requests so far, with their headers: "CONNECT host:port HTTP/1.1…". Others are refused.
  std::vector<std::string> Requests() const;

 private:
  struct Server;
  std::unique_ptr<Server> server;
};

}  // namespace support
