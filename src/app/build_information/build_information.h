// Describes this build and its servers. Each build has its own data/resources/Boot/BuildInformation.json with the
// members below as keys; a missing key means the default here.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/device/attribution.h"
#include "engine/values/date_time.h"

namespace app {

// One numbered world, which players choose, and the address of its API.
struct ApiDomain {
  uint32_t number = 0;
  std::string domain;
  std::string openUtcHex;  // when the world opened, as a server date

  engine::DateTime OpenDate() const;
  std::string ToString() const;
};

// A group of numbered worlds and the services that they share.
struct World {
  std::string name;
  std::vector<ApiDomain> apiDomains;
  // The address of the battle rooms. The connection is encrypted, except on this machine.
  std::string multiplayAddress;
  std::string chatAddress;
  std::string realtimeUri;
  std::string partyAddress, notifyAddress;  // encrypted with "https://"
  std::string gvgAddress;                   // {0} is the number of the war's host

  // The domain that opened last; the first one if several did. Both functions throw InvalidOperation if the world has
  // no domain.
  const ApiDomain& GetLatestApiDomain() const;
  const ApiDomain& GetOldestApiDomain() const;
  // Distributes new players over the first two domains: the first gets the share `ratioSelectW1`.
  const ApiDomain& GetRandomApiDomain(float ratioSelectW1) const;
};

// An event for the advertising partner, reported once the player reaches `target`.
struct TrackingEvent {
  uint32_t target = 0;
  std::string token;
};

struct AdsConfig {
  engine::AttributionSettings partner;
  std::string tutorialToken, salesToken;
  // Each list is sorted by target, lowest first.
  std::vector<TrackingEvent> trackingEventPowers, trackingEventEquipmentEnhancement, trackingEventClearStory;
  std::string rewardedVideo;  // the video network's id for this client's ad placement
};

// The key (32 characters) and initialization vector (16) for cached master data and asset lists. After a change, the
// cached files are downloaded again.
struct CacheCipher {
  std::string key, iv;
};

// Identifies this client to the guild war servers, which have the same values: 16 characters each.
struct GvgSignature {
  std::string key, iv;
};

struct BuildInformation {
  std::string environment = "Development";
  std::string number = "private";
  std::string version = "0.0.0";
  std::vector<World> worlds;
  std::string cdnUri;                  // server of the downloadable assets
  std::string noticeUri;               // server of the pages in the web view
  std::string multiplayApplicationId;  // this game's id at the battle room service
  AdsConfig ads;
  CacheCipher cacheCipher;
  GvgSignature gvgSignature;

  static const BuildInformation& Instance();
  // Matches "Production", "ProductionHK", "PrivateProduction" and other names that contain the word.
  bool IsProduction() const { return environment.find("Production") != std::string::npos; }
};

}  // namespace app
