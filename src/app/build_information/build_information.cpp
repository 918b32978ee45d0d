/*
 * Loads the build's JSON resource at the first use and keeps it for the rest of the run. The
 * macros map JSON keys to members of the same names, nested types included. The other functions
 * choose one of a world's API domains, by opening date or by chance, and all of them go through
 * Domains(), which rejects a world without any.
 */
#include "app/build_information/build_information.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/random/random.h"
#include "engine/text/format.h"

namespace engine {
// The macro stands in the namespace of its type because the JSON library finds the conversion
// functions by argument-dependent lookup.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(AttributionSettings, appToken, appSecret, isProduction, logLevel,
                                                maySuppressLog, sendsInBackground, buffersEvents, opensDeferredLinks)
}

namespace app {

// A member that isn't listed in these macros silently keeps its default, so a new member must be
// added here too. Renaming one changes its JSON key.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ApiDomain, number, domain, openUtcHex)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(World, name, apiDomains, multiplayAddress, chatAddress, realtimeUri,
                                                partyAddress, notifyAddress, gvgAddress)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(TrackingEvent, target, token)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(AdsConfig, partner, tutorialToken, salesToken, trackingEventPowers,
                                                trackingEventEquipmentEnhancement, trackingEventClearStory,
                                                rewardedVideo)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(CacheCipher, key, iv)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(GvgSignature, key, iv)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(BuildInformation, environment, number, version, worlds, cdnUri,
                                                noticeUri, multiplayApplicationId, ads, cacheCipher, gvgSignature)

namespace {

BuildInformation Load() {
  const auto asset = engine::LoadResource("Boot/BuildInformation");
  // Without the resource, the defaults apply: a "Development" build with no worlds.
  if (!asset) return {};
  try {
    return nlohmann::json::parse(asset->content).get<BuildInformation>();
  } catch (const nlohmann::json::exception& problem) {
    // Both malformed JSON and a value of the wrong type end here; the new error adds the
    // resource's name.
    throw engine::FormatError("Boot/BuildInformation: " + std::string(problem.what()));
  }
}

// The result refers into `world`, so it lives only as long as that. The check must come first,
// because the callers dereference an element that an empty list doesn't have.
const std::vector<ApiDomain>& Domains(const World& world) {
  if (!world.apiDomains.empty()) return world.apiDomains;
  throw engine::InvalidOperation("ApiDomains is null or empty. Name:" + world.name + ".");
}

}  // namespace

const BuildInformation& BuildInformation::Instance() {
  // The language runs this initialization once, even with several threads. If Load() throws, the
  // next call tries again.
  static const auto information = Load();
  return information;
}

engine::DateTime ApiDomain::OpenDate() const { return AppDateTime::ParseDateTime(openUtcHex); }
std::string ApiDomain::ToString() const {
  return engine::Format("Number:{0},Domain:{1},OpenUtcHex:{2}", number, domain, openUtcHex);
}

const ApiDomain& World::GetLatestApiDomain() const {
  return *std::ranges::max_element(Domains(*this), {}, &ApiDomain::OpenDate);
}
const ApiDomain& World::GetOldestApiDomain() const {
  return *std::ranges::min_element(Domains(*this), {}, &ApiDomain::OpenDate);
}
const ApiDomain& World::GetRandomApiDomain(float ratioSelectW1) const {
  const auto& domains = Domains(*this);
  // With a ratio of 0.7, a draw of 0.5 selects the first domain and 0.9 the second. A single
  // domain is taken without a draw, and domains after the second are never chosen.
  const bool isSecond = domains.size() > 1 && engine::SharedRandom().Range(0.f, 1.f) > ratioSelectW1;
  return domains[isSecond ? 1 : 0];
}

}  // namespace app
