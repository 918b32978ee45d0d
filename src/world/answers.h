// Answer files, for paths that only read: data/world/answers/field/top.txt holds the record that "/field/top" gets.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>
#include <string>

namespace world {

// Null when the path has no file.
std::unique_ptr<google::protobuf::Message> ReadAnswer(const std::filesystem::path& folder, const std::string& path,
                                                      int64_t unixNow);

}  // namespace world
