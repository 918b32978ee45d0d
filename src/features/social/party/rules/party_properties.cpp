#include "features/social/party/rules/party_properties.h"

#include <algorithm>

#include "streaming/party.pb.h"

namespace social::party {
namespace {

using Entries = std::map<std::string, std::string>;

void SetOrErase(Entries& entries, const std::string& key, const std::string& value) {
  if (value.empty()) {
    entries.erase(key);
  } else {
    entries[key] = value;
  }
}

std::string EntriesText(const Entries& entries) {
  std::string text;
  for (const auto& [key, value] : entries) text += (text.empty() ? "" : ",") + key + '=' + value;
  return text;
}

}  // namespace

CustomProperty PropertyBase::GetDeltaCustomProperty() const {
  Entries servers = confirmed;
  for (const auto& [key, value] : sent) SetOrErase(servers, key, value);
  CustomProperty delta;
  auto& changes = *delta.mutable_map();
  for (const auto& [key, value] : servers) {
    if (!local.contains(key)) changes[key] = "";
  }
  for (const auto& [key, value] : local) {
    const auto known = servers.find(key);
    if (known == servers.end() || known->second != value) changes[key] = value;
  }
  for (const auto& key : repeated) changes[key] = Text(key);
  return delta;
}

void PropertyBase::Sent(const CustomProperty& changes) {
  sent.insert(changes.map().begin(), changes.map().end());
  repeated.clear();
}

void PropertyBase::Refused(const CustomProperty& changes) {
  for (const auto& [key, value] : changes.map()) {
    const auto refused = std::ranges::find(sent, std::pair<const std::string, std::string>(key, value));
    if (refused != sent.end()) sent.erase(refused);
  }
}

void PropertyBase::Update(const CustomProperty& announced) {
  for (const auto& [key, value] : announced.map()) {
    SetOrErase(confirmed, key, value);
    const auto own = sent.lower_bound(key);
    const bool isOwn = own != sent.end() && own->first == key;
    const bool hasChangedSince = isOwn && own->second != Text(key);
    if (isOwn) sent.erase(own);
    if (!hasChangedSince) SetOrErase(local, key, value);
  }
}

void PropertyBase::DropChanges() {
  local = confirmed;
  sent.clear();
  repeated.clear();
}

void PropertyBase::ClearServerProperties() {
  confirmed.clear();
  sent.clear();
}

std::string PropertyBase::ToStringFull() const {
  return "local:[" + EntriesText(local) + "], custom:[" + EntriesText(confirmed) + "]";
}

std::string PropertyBase::Text(const std::string& key) const {
  const auto found = local.find(key);
  return found == local.end() ? "" : found->second;
}

void PropertyBase::Replace(const std::string& key, const std::string& value) { SetOrErase(local, key, value); }

CustomProperty RoomProperty::Default() {
  CustomProperty property;
  (*property.mutable_map())["leader_hope"] = "1";
  return property;
}

CustomProperty RoomProperty::With(int32_t visibility) {
  CustomProperty property = Default();
  (*property.mutable_map())["visibility"] = std::to_string(visibility);
  return property;
}

CustomProperty RoomProperty::With(int32_t visibility, int32_t maxPlayers) {
  CustomProperty property = With(visibility);
  (*property.mutable_map())["max_players"] = std::to_string(maxPlayers);
  return property;
}

void PlayerProperty::Initialize() {
  for (const char* key : {"stage_id", "in_lobby", "playable", "ready"}) Replace(key, "0");
}

}  // namespace social::party
