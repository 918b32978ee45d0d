// While it lives, no file grows beyond that size: what is larger can't be written, as on a disk that has no room for
// it.

#pragma once

#include <sys/resource.h>

#include <csignal>
#include <iostream>

namespace support {

class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes = 0) {
    std::signal(SIGXFSZ, SIG_IGN);  // it comes along with the error
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit limit{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before);
    std::clog.clear();  // the log may be a file, too
  }
  FullDisk(const FullDisk&) = delete;

 private:
  rlimit before;
};

}  // namespace support
