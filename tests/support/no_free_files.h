// Connects to a server in this process while the process can't open another file or socket.

#pragma once

#include <netinet/in.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace support {

inline void ConnectWithoutFreeFiles(uint16_t port) {
  const int line = ::socket(AF_INET, SOCK_STREAM, 0);
  rlimit before;
  getrlimit(RLIMIT_NOFILE, &before);
  const rlimit none{3, before.rlim_max};  // only the standard streams
  setrlimit(RLIMIT_NOFILE, &none);
  const sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  ::connect(line, reinterpret_cast<const sockaddr*>(&address), sizeof address);
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  setrlimit(RLIMIT_NOFILE, &before);
  ::close(line);
}

}  // namespace support
