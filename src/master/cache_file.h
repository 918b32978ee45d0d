// The file that keeps the master data between two runs: a header with the format's version, then the encrypted tables.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>

#include "app/build_information/build_information.h"

namespace master {

struct CacheFile {
  std::filesystem::path path;
  app::CacheCipher cipher;

  // Throws if the file is incomplete, has another format or was written with another cipher.
  std::shared_ptr<const google::protobuf::Message> Read() const;
  // Replaces the old file only once the new one is complete.
  void Write(const google::protobuf::Message& tables) const;
};

}  // namespace master
