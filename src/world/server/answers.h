// Reads the replies to requests that change nothing: data/world/answers/etc.txt holds the reply to "/etc".

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>
#include <string>

namespace world {

// Returns null if the path has no file.
std::unique_ptr<google::protobuf::Message> ReadAnswer(const std::filesystem::path& folder, const std::string& path,
                                                      int64_t unixNow);

}  // namespace world
