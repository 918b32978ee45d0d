// The tables as they lie on the device between two runs: encrypted, behind a header that tells their format.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>

#include "app/build_information/build_information.h"

namespace master {

struct CacheFile {
  std::filesystem::path path;
  app::CacheCipher cipher;

  // Fails unless the file is whole, of this format and written with this cipher.
  std::shared_ptr<const google::protobuf::Message> Read() const;
  // The old file stays until the new one is whole.
  void Write(const google::protobuf::Message& tables) const;
};

}  // namespace master
