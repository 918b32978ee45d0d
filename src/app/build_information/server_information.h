// The selected world, remembered between runs, and the addresses of its servers.

#pragma once

#include <map>
#include <memory>

#include "app/build_information/build_information.h"
#include "app/singleton.h"
#include "app/text/localized_format_string.h"
#include "proto/account.pb.h"

namespace app {

class ServerInformation : public Singleton<ServerInformation, Lifetime::Process> {
 public:
  explicit ServerInformation(const std::vector<app::World>& worlds = BuildInformation::Instance().worlds);

  // The selected world's name: the last run's if none was selected yet, empty at the first run.
  const std::string& World();
  bool HasWorld(const std::string& name) const { return worlds.contains(name); }
  // The names in the build information, and "default" for its first world.
  std::vector<std::string> WorldNames() const;
  // Selects and saves another world or number. The old world's data is then downloaded anew.
  void SetWorld(const std::string& world, uint32_t number);
  void SetWorldToDefaultNumber(const std::string& world);  // with the saved number

  // Throws KeyNotFound if no known world is selected.
  const app::World& CurrentWorld();
  // The address is empty if no known world is selected.
  const ApiDomain& CurrentApiDomain() const { return currentApiDomain; }
  std::string FormatGvgUrl(int gvgBattleFieldId);

  // Applies the addresses and the environment that the server sends.
  void SetEtc(const proto::Etc& etc);
  const std::string& StoreReviewUrl() const { return etc.storereviewurl(); }
  const proto::Revision& TermsRevision() const { return etc.revision(); }
  // True while an app store reviews this version, before its release to players.
  bool IsReview() const { return etc.environment() == "review"; }

 private:
  ApiDomain GetApiDomain(const std::string& world, uint32_t number) const;
  void LogWorld(std::string_view action);

  std::map<std::string, std::shared_ptr<const app::World>> worlds;
  std::string currentWorld;
  ApiDomain currentApiDomain;
  proto::Etc etc;
};

// The name for players: "World 2".
LocalizedFormatString ToWorldName(uint32_t number);

}  // namespace app
