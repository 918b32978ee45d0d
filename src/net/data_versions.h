// The newest versions of the master data and of the resource list that the server has told of.

#pragma once

#include <cstdint>

#include "app/singleton.h"

namespace net {

struct DataVersion {
  int64_t wanted = 0;
  bool isNews = false;  // it was raised since somebody last looked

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
