// The latest versions of the master data and the resource list that the server has announced.

#pragma once

#include <cstdint>

#include "app/singleton.h"

namespace net {

struct DataVersion {
  int64_t wanted = 0;
  bool isNews = false;  // raised since the last check

  void Raise(int64_t told) {
    if (told <= wanted) return;
    wanted = told;
    isNews = true;
  }
};

struct DataVersions : app::Singleton<DataVersions> {
  DataVersion master, resource;
};

}  // namespace net
