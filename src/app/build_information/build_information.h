// What this build is and which servers it may talk to. Each build has its own
// data/resources/Boot/BuildInformation.json; its keys are the names of the members here, and what it leaves out has the
// value given here.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/device/attribution.h"
#include "engine/values/date_time.h"

namespace app {

// One numbered world that players choose between, and the address of its API.
struct ApiDomain {
  uint32_t number = 0;
  std::string domain;
  std::string openUtcHex;  // when it opened, as servers write dates

  engine::DateTime OpenDate() const;
  std::string ToString() const;
};

// A group of servers: several numbered worlds and the services that they share.
struct World {
  std::string name;
  std::vector<ApiDomain> apiDomains;
  // Of the battle rooms: encrypted unless it says "ws://" or is this machine.
  std::string multiplayAddress;
  std::string chatAddress;
  std::string realtimeUri;
  std::string partyAddress, notifyAddress;  // encrypted with "https://"
  std::string gvgAddress;                   // {0} is the number of the war's host

  // The first of equal ones. They throw InvalidOperation when the world has no domain.
  const ApiDomain& GetLatestApiDomain() const;
  const ApiDomain& GetOldestApiDomain() const;
  // New players spread over the first two: the first gets `ratioSelectW1` of them.
  const ApiDomain& GetRandomApiDomain(float ratioSelectW1) const;
};

// An event for the advertising partner, reported once `target` is reached.
struct TrackingEvent {
  uint32_t target = 0;
  std::string token;
};

struct AdsConfig {
  engine::AttributionSettings partner;
  std::string tutorialToken, salesToken;
  // In ascending order of their targets.
  std::vector<TrackingEvent> trackingEventPowers, trackingEventEquipmentEnhancement, trackingEventClearStory;
  std::string rewardedVideo;  // how the video network calls the place where this build shows videos
};

// How the client encrypts the tables and lists that it keeps: a key of 32 characters and a first block of 16. What was
// written with others is fetched anew.
struct CacheCipher {
  std::string key, iv;
};

// By what the servers of guild wars know requests of this client: 16 characters each, which they have too.
struct GvgSignature {
  std::string key, iv;
};

struct BuildInformation {
  std::string environment = "Development";
  std::string number = "private";
  std::string version = "0.0.0";
  std::vector<World> worlds;
  std::string cdnUri;                  // downloadable resources
  std::string noticeUri;               // pages of the web view
  std::string multiplayApplicationId;  // by which the service of the battle rooms knows this game
  AdsConfig ads;
  CacheCipher cacheCipher;
  GvgSignature gvgSignature;

  static const BuildInformation& Instance();
  // "Production", "ProductionHK", "PrivateProduction" and whatever else is called so.
  bool IsProduction() const { return environment.find("Production") != std::string::npos; }
};

}  // namespace app
