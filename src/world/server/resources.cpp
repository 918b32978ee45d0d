#include "world/server/resources.h"

#include <google/protobuf/descriptor.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "app/asset_names/resource_prefix.h"
#include "app/bytes/md5.h"
#include "engine/io/asset_bundle.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/io/resources.h"
#include "engine/scene/layout.h"
#include "pmaster/all.pb.h"
#include "world/art/figure_art.h"
#include "world/art/icon_art.h"
#include "world/art/portrait_art.h"
#include "world/art/room_art.h"
#include "world/art/stage_art.h"
#include "world/art/voice_art.h"
#include "world/art/war_art.h"
#include "world/server/kept_contents.h"

namespace world {
namespace {

using app::IsResourceType;
using app::ResourcePrefix;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

bool NamesResource(const FieldDescriptor& field) {
  const std::string& name = field.name();
  return name.find("resource_id") != std::string::npos || name == "icon_m" || name == "icon_l" || name == "icon_ll" ||
         name == "icon_xl";
}

void Collect(const Message& row, std::set<uint32_t>& ids) {
  const auto& access = *row.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  access.ListFields(row, &fields);
  for (const auto* field : fields) {
    if (!NamesResource(*field)) continue;
    const bool isSigned = field->cpp_type() == FieldDescriptor::CPPTYPE_INT32;
    ids.insert(isSigned ? static_cast<uint32_t>(access.GetInt32(row, field)) : access.GetUInt32(row, field));
  }
}

std::set<uint32_t> NamedResources(const Message& tables) {
  std::set<uint32_t> ids;
  const auto& access = *tables.GetReflection();
  for (int table = 0; table < tables.GetDescriptor()->field_count(); ++table) {
    const auto* field = tables.GetDescriptor()->field(table);
    for (int row = 0; row < access.FieldSize(tables, field); ++row)
      Collect(access.GetRepeatedMessage(tables, field, row), ids);
  }
  for (const auto& group : dynamic_cast<const pmaster::All&>(tables).login_bonus_group()) {
    ids.insert(static_cast<uint32_t>(std::stoul(group.image())));
  }
  return ids;
}

std::string MakeContent(uint32_t id) {
  if (IsResourceType(id, ResourcePrefix::Sound)) return "[]";
  if (auto picture = PictureBundle(id)) return std::move(*picture);
  return nlohmann::json{{std::to_string(id) + ".prefab", nlohmann::json::object()}}.dump();
}

// Returns an empty scene: its views build their parts themselves.
std::string MakeScene(const std::string& name) {
  return nlohmann::json{{"Scenes/" + name + ".json", nlohmann::json::object()}}.dump();
}

// Returns JSON files, which hold a bundle, and films as they are. Any other file, such as "111001_bridge.txt", becomes
// the only asset of a bundle that is named by its number.
std::string ReadBundle(const std::filesystem::path& file) {
  const std::string content = engine::ReadFile(file).value();
  if (file.extension() == ".json" || file.extension() == ".webm") return content;
  const std::string name = std::to_string(std::stoul(file.stem().string()));
  return engine::PackAssetBundle(name, {{name + file.extension().string(), "", content, ""}});
}

std::string FolderOf(uint32_t id) {
  return IsResourceType(id, ResourcePrefix::Movie) || IsResourceType(id, ResourcePrefix::Sound) ? "share/" : "android/";
}

constexpr uint32_t kVoiceSheet = 993100000;
constexpr char kProgram[] = "/proc/self/exe";  // the program that runs, even if a newer build has replaced its file

// Serializes the tables without their dates, which change with each round of events.
std::string SerializeUndated(const Message& tables) {
  const std::unique_ptr<Message> undated(tables.New());
  undated->CopyFrom(tables);
  std::vector<const FieldDescriptor*> filled;
  undated->GetReflection()->ListFields(*undated, &filled);
  for (const auto* table : filled) {
    for (int row = 0; row < undated->GetReflection()->FieldSize(*undated, table); ++row) {
      auto& each = *undated->GetReflection()->MutableRepeatedMessage(undated.get(), table, row);
      for (int i = 0; i < each.GetDescriptor()->field_count(); ++i) {
        const auto* field = each.GetDescriptor()->field(i);
        if (field->name().ends_with("_date")) each.GetReflection()->ClearField(&each, field);
      }
    }
  }
  return undated->SerializeAsString();
}

// Returns a hash of all that the contents are made from: the tables, the program, the art, and the client's theme,
// glyphs and avatar.
std::string SourceOf(const Message& tables, const std::filesystem::path& folder) {
  app::Md5 source;
  source.Add(SerializeUndated(tables))
      .Add(std::to_string(std::filesystem::last_write_time(kProgram).time_since_epoch().count()))
      .Add(engine::LoadResource("Theme")->content);
  const auto builtIn = engine::AppFolders().Resources();
  for (const auto& data : {folder, folder.parent_path() / "art", builtIn / "Glyphs", builtIn / "Avatar"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(data)) {
      if (file.is_regular_file()) source.Add(file.path().string()).Add(engine::ReadFile(file.path()).value());
    }
  }
  return source.Digest();
}

Contents MakeContents(const Message& tables, const std::filesystem::path& folder) {
  Contents contents;
  for (const uint32_t id : NamedResources(tables)) contents[id] = MakeContent(id);
  for (auto& [id, icon] : IconBundles(dynamic_cast<const pmaster::All&>(tables))) contents[id] = std::move(icon);
  for (auto& [id, portrait] : PortraitBundles(dynamic_cast<const pmaster::All&>(tables), folder.parent_path() / "art"))
    contents[id] = std::move(portrait);
  for (auto& [id, poster] : PosterBundles(folder.parent_path() / "art")) contents[id] = std::move(poster);
  for (auto& [id, bundle] : MakeFigureBundles(tables, folder.parent_path() / "art")) contents[id] = std::move(bundle);
  for (auto& [id, map] : MakeStageBundles(dynamic_cast<const pmaster::All&>(tables), folder.parent_path() / "art"))
    contents[id] = std::move(map);
  for (auto& [id, bundle] : MakeRoomBundles(dynamic_cast<const pmaster::All&>(tables), folder.parent_path() / "art"))
    contents[id] = std::move(bundle);
  for (auto& [id, bundle] : MakeWarBundles(dynamic_cast<const pmaster::All&>(tables), folder.parent_path() / "art"))
    contents[id] = std::move(bundle);
  contents[kVoiceSheet] = MakeVoiceSheet(folder.parent_path() / "art");
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    if (file.is_regular_file()) contents[std::stoul(file.path().stem().string())] = ReadBundle(file.path());
  }
  return contents;
}

}  // namespace

uint32_t NumberOf(const std::string& content) {
  constexpr int kDigits = 7;  // and never 1, which means something else to clients
  return 2 + static_cast<uint32_t>(std::stoul(app::Md5().Add(content).Digest().substr(0, kDigits), nullptr, 16));
}

Resources::Resources(const Message& tables, const std::filesystem::path& folder) {
  Contents contents = KeptContents(std::filesystem::read_symlink(kProgram).string() + ".resources",
                                   SourceOf(tables, folder), [&] { return MakeContents(tables, folder); });
  const engine::Layout scenes = engine::LoadLayout("SceneNameCrcData");
  for (const auto& name : scenes.Names()) contents.emplace(std::stoul(scenes[name].Text()), MakeScene(name));

  std::string hashes;
  for (auto& [id, content] : contents) {
    const std::string hash = app::Md5().Add(content).Digest();
    hashes += std::to_string(id) + hash;
    auto& info = (*list.mutable_resource())[id];
    info.set_hash(hash);
    info.set_size(static_cast<uint32_t>(content.size()));
    files[FolderOf(id) + hash] = std::move(content);
  }
  version = NumberOf(hashes);
}

const std::string* Resources::Find(const std::string& address) const {
  const size_t name = address.rfind('/');
  if (name == std::string::npos || name == 0) return nullptr;
  const auto found = files.find(address.substr(address.rfind('/', name - 1) + 1));
  return found == files.end() ? nullptr : &found->second;
}

}  // namespace world
