// Simulates a full disk: while it exists, writing fails beyond that file size.

#pragma once

#include <sys/resource.h>

#include <csignal>
#include <iostream>

namespace support {

class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes = 0) {
    std::signal(SIGXFSZ, SIG_IGN);  // the system sends it with the error
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit limit{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before);
    std::clog.clear();  // the log may be a file whose writes have failed, too
  }
  FullDisk(const FullDisk&) = delete;

 private:
  rlimit before;
};

}  // namespace support
