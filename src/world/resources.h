// What the players of the local world download: a file for each resource that the tables name and for each scene. Its
// content is made from what the resource's number says it is; a bundle that people write,
// data/world/resources/NUMBER.json, takes its place.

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
  // Another one for other files.
  uint32_t Version() const { return version; }
  // By the end of its address: "android/" or "share/", and the MD5 of the content. None if there is none.
  const std::string* Find(const std::string& address) const;

 private:
  pcommon::Resources list;
  uint32_t version = 0;
  std::unordered_map<std::string, std::string> files;
};

// For versions: a number that changes with the content.
uint32_t NumberOf(const std::string& content);

}  // namespace world
