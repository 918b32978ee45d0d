// Tells an advertising partner which milestones its players reach. This one has no partner.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct AttributionSettings {
  std::string appToken;
  std::vector<int64_t> appSecret;
  bool isProduction = false;
  int logLevel = 0;  // the partner's own scale
  bool maySuppressLog = false;
  bool sendsInBackground = false;
  bool buffersEvents = false;
  bool opensDeferredLinks = true;
};

struct Revenue {
  double amount = 0;
  std::string currency;
};

enum class TrackingPermission { Unknown = -1, NotDetermined, Restricted, Denied, Authorised };

class Attribution {
 public:
  virtual ~Attribution() = default;
  virtual void Start(const AttributionSettings& /*settings*/) {}
  virtual void Track(std::string_view /*eventToken*/, const std::optional<Revenue>& /*revenue*/ = {}) {}
  // How the partner calls this device; empty until it has a name for it.
  virtual std::string DeviceId() const { return ""; }

  virtual void RequestTrackingPermission() {}
  // Unknown where the system asks no such thing.
  virtual engine::TrackingPermission TrackingPermission() const { return engine::TrackingPermission::Unknown; }
};

}  // namespace engine
