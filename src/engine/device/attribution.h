// The interface to an advertising partner that tracks players' milestones. This default does nothing.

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
  int logLevel = 0;  // in the partner's own scale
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
  // The partner's id for this device; empty if there is none yet.
  virtual std::string DeviceId() const { return ""; }

  virtual void RequestTrackingPermission() {}
  // Returns Unknown on systems that don't ask for this permission.
  virtual engine::TrackingPermission TrackingPermission() const { return engine::TrackingPermission::Unknown; }
};

}  // namespace engine
