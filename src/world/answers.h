// Answers that people write: data/world/answers/player/list.txt is what "/player/list" gets, a record with its name,
// `proto.PlayerList { players { id: 7 } }`.

#pragma once

#include <google/protobuf/message.h>

#include <filesystem>
#include <memory>
#include <string>

namespace world {

// None if nobody wrote one.
std::unique_ptr<google::protobuf::Message> ReadAnswer(const std::filesystem::path& folder, const std::string& path);

}  // namespace world
