// The files that clients of the local world download: one for each resource id in the master data, and one for each
// scene. Their contents are generated from the kind of resource that the id stands for, unless data/world/resources has
// a file of that number.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <string>
#include <unordered_map>

#include "pcommon/common.pb.h"

namespace world {

class Resources {
 public:
  Resources(const google::protobuf::Message& tables, const std::filesystem::path& folder);

  const pcommon::Resources& List() const { return list; }
  // Changes with the contents of the files.
  uint32_t Version() const { return version; }
  // Finds a file by the end of its address: "android/" or "share/", followed by the MD5 of the content. Null if
  // unknown.
  const std::string* Find(const std::string& address) const;

 private:
  pcommon::Resources list;
  uint32_t version = 0;
  std::unordered_map<std::string, std::string> files;
};

// Returns a version number that changes with the content.
uint32_t NumberOf(const std::string& content);

}  // namespace world
