// The servers that the client talks to: the chosen world, remembered between two runs, and its services.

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

  // The chosen world's name: the one of the last run if none was chosen yet; empty if there never was one.
  const std::string& World();
  bool HasWorld(const std::string& name) const { return worlds.contains(name); }
  // The build's names, and "default" for its first world.
  std::vector<std::string> WorldNames() const;
  // Choosing another world or number is saved at once, and the data of the old one will be fetched anew.
  void SetWorld(const std::string& world, uint32_t number);
  void SetWorldToDefaultNumber(const std::string& world);  // with the number that was saved

  // Throws KeyNotFound while no known world is chosen.
  const app::World& CurrentWorld();
  // Without an address while no known world is chosen.
  const ApiDomain& CurrentApiDomain() const { return currentApiDomain; }
  std::string FormatGvgUrl(int gvgBattleFieldId);

  // Takes over what the server says about itself and its services.
  void SetEtc(const proto::Etc& etc);
  const std::string& StoreReviewUrl() const { return etc.storereviewurl(); }
  const proto::Revision& TermsRevision() const { return etc.revision(); }
  // Whether a store is looking at this version before players may.
  bool IsReview() const { return etc.environment() == "review"; }

 private:
  ApiDomain GetApiDomain(const std::string& world, uint32_t number) const;
  void LogWorld(std::string_view action);

  std::map<std::string, std::shared_ptr<const app::World>> worlds;
  std::string currentWorld;
  ApiDomain currentApiDomain;
  proto::Etc etc;
};

// "World 2"
LocalizedFormatString ToWorldName(uint32_t number);

}  // namespace app
