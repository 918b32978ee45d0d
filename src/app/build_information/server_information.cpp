/*
 * Keeps the selected world and its API domain in line with the save data, and overlays the
 * addresses that the server sends. The selection is restored lazily: World() loads the saved one
 * when none is set, and CurrentWorld() goes through World(), so callers needn't select a world
 * first. Every selection passes through SetWorld(), which resolves the number to a domain and
 * saves what changed. SetEtc() then replaces the current world's entry with an adjusted copy.
 */
#include "app/build_information/server_information.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/log.h"

namespace app {

ServerInformation::ServerInformation(const std::vector<app::World>& all) {
  for (const auto& world : all) {
    // The two names share one constant object. SetEtc() replaces only the entry of the selected
    // name, so the other name keeps the addresses from before.
    const auto shared = std::make_shared<const app::World>(world);
    worlds.emplace("default", shared);  // doesn't replace an existing entry
    worlds.emplace(world.name, shared);
  }
}

const std::string& ServerInformation::World() {
  // An empty name means that nothing is selected yet. At the first run it stays empty, so the next
  // call looks at the save data again.
  if (currentWorld.empty()) SetWorldToDefaultNumber(SaveData::Instance().GetData(SaveDataKey::ApiWorld).value_or(""));
  return currentWorld;
}

std::vector<std::string> ServerInformation::WorldNames() const {
  std::vector<std::string> names;
  for (const auto& [name, world] : worlds) names.push_back(name);
  return names;
}

void ServerInformation::SetWorldToDefaultNumber(const std::string& world) {
  SetWorld(world, SaveData::Instance().GetData(SaveDataKey::ApiWorldNumber, 0u));
}

void ServerInformation::SetWorld(const std::string& world, uint32_t number) {
  currentWorld = world;
  // The domain can have another number than the requested one. The code below compares and saves
  // the number found, so a random choice is kept for later runs.
  currentApiDomain = GetApiDomain(world, number);

  auto& saved = SaveData::Instance();
  // At the first run with an empty name that no world has, both sides are "" and 0, so nothing is
  // written.
  const bool isSaved = saved.GetData(SaveDataKey::ApiWorld).value_or("") == world &&
                       saved.GetData(SaveDataKey::ApiWorldNumber, 0u) == currentApiDomain.number;
  if (!isSaved) {
    // A key without a text means that the device has files of another world, which must be downloaded anew.
    saved.SetData(SaveDataKey::MasterVersion, std::nullopt);
    saved.SetData(SaveDataKey::ResourceVersion, std::nullopt);
    saved.SetData(SaveDataKey::ApiWorld, world);
    saved.SetData(SaveDataKey::ApiWorldNumber, currentApiDomain.number);
    saved.SaveSync();
  }
  LogWorld("Set World");
}

// Returns a copy, which stays valid when SetEtc() replaces the world. An unknown name gives an
// empty domain with number 0.
ApiDomain ServerInformation::GetApiDomain(const std::string& name, uint32_t number) const {
  const auto world = worlds.find(name);
  if (world == worlds.end()) return {};
  const auto& domains = world->second->apiDomains;
  const auto found = std::ranges::find(domains, number, &ApiDomain::number);
  if (found != domains.end()) return *found;
  // Players from before the worlds were numbered play in the oldest world.
  const auto& saved = SaveData::Instance();
  // This relies on SetWorld() calling here before it saves, because saving creates both keys and a
  // player from before would no longer be recognized.
  const bool isFromBefore = saved.IsExistData(SaveDataKey::ApiWorld) && !saved.IsExistData(SaveDataKey::ApiWorldNumber);
  // New players, and those whose saved number no longer exists, are distributed: about 70% go to
  // the first domain and the rest to the second. Either call throws InvalidOperation if the world
  // has no domain.
  return isFromBefore ? world->second->GetOldestApiDomain() : world->second->GetRandomApiDomain(0.7f);
}

const app::World& ServerInformation::CurrentWorld() {
  // World() must run before the comparison with end(), since it may restore the selection.
  const auto found = worlds.find(World());
  if (found != worlds.end()) return *found->second;
  throw engine::KeyNotFound("This build has no world '" + currentWorld + "'.");
}

std::string ServerInformation::FormatGvgUrl(int gvgBattleFieldId) {
  const int hosts = etc.host().gvg_hosts();
  // Spreads the battlefields over hosts that count from 1. With 4 hosts, field 4 gives 4 and field
  // 5 gives 1; without the subtraction, field 4 would give 0. If the server names no number of
  // hosts, the field's own number is used, which also avoids a division by zero.
  return engine::Format(CurrentWorld().gvgAddress, hosts ? (gvgBattleFieldId - 1) % hosts + 1 : gvgBattleFieldId);
}

void ServerInformation::SetEtc(const proto::Etc& received) {
  // Stored first because the lines below read from `etc`. It stays stored even if CurrentWorld()
  // then throws for want of a known world.
  etc = received;
  // A copy, because the worlds in the map are constant and may be shared with "default".
  auto world = CurrentWorld();
  // Addresses that the server doesn't send stay as the build defines them.
  const auto take = [](std::string& address, const std::string& told) {
    if (!told.empty()) address = told;
  };
  take(world.multiplayAddress, etc.host().multiplay());
  take(world.chatAddress, etc.host().chat());
  take(world.realtimeUri, etc.host().realtime());
  take(world.partyAddress, etc.host().party());
  take(world.notifyAddress, etc.host().notify());
  take(world.gvgAddress, etc.host().gvg());
  // References that CurrentWorld() returned earlier don't follow this change, so callers must
  // fetch the world again.
  worlds[currentWorld] = std::make_shared<const app::World>(std::move(world));
  AppDateTime::SetTimeZone(etc.gmt());
  engine::AppServices().crashes->SetKey("world", currentWorld);
  LogWorld("Set Etc World");
}

void ServerInformation::LogWorld(std::string_view action) {
  // The first check keeps CurrentWorld() from throwing for an unknown name; the second keeps the
  // addresses out of production logs.
  if (!HasWorld(currentWorld) || BuildInformation::Instance().IsProduction()) return;
  const auto& world = CurrentWorld();
  std::string domains;
  for (const auto& domain : world.apiDomains) domains += (domains.empty() ? "" : " | ") + domain.ToString();
  std::string text = engine::Format("{0} {1}", action, currentWorld);
  for (const auto& [name, value] :
       std::initializer_list<std::pair<const char*, std::string>>{{"ApiDomains", domains},
                                                                  {"CurrentApiDomain", currentApiDomain.ToString()},
                                                                  {"MultiplayAddress", world.multiplayAddress},
                                                                  {"ChatAddress", world.chatAddress},
                                                                  {"RealtimeUri", world.realtimeUri},
                                                                  {"PartyAddress", world.partyAddress},
                                                                  {"NotifyAddress", world.notifyAddress},
                                                                  {"GvgAddress", world.gvgAddress}})
    text += engine::Format("\n  {0}:{1}", name, value);
  engine::LogInfo(text);
}

LocalizedFormatString ToWorldName(uint32_t number) { return Term("WorldLabel", number); }

}  // namespace app
