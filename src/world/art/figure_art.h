// The bundles of all characters that the master data names: avatar parts, monsters and NPCs, and the timelines of their
// states and skills. docs/figures.md says which id gives which look.

#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace google::protobuf {
class Message;
}

namespace world {

// By resource id. `tables` is a pmaster.All, `folder` is data/world/art.
std::map<uint32_t, std::string> MakeFigureBundles(const google::protobuf::Message& tables,
                                                  const std::filesystem::path& folder);

}  // namespace world
