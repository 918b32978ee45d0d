// The machine that the client runs on. This one knows nothing about itself.

#pragma once

#include <cstdint>
#include <string>

namespace engine {

// The build that servers and asset folders know, on Linux too.
inline constexpr const char* PlatformName = "android";
inline constexpr const char* StoreName = "GooglePlay";

enum class Reachability { None = 0, CarrierNetwork = 1, LocalNetwork = 2 };

class Device {
 public:
  virtual ~Device() = default;

  // "Linux 6.1.0 …": name and version first.
  virtual std::string SystemDescription() const { return ""; }
  virtual std::string Model() const { return ""; }
  virtual std::string Name() const { return ""; }
  virtual int MemoryMegabytes() const { return 0; }
  virtual int ProcessorCount() const { return 1; }
  // Without one the processor draws.
  virtual bool HasGpu() const { return true; }
  // "JP"; empty if the system does not tell.
  virtual std::string CountryCode() const { return ""; }

  // 0 to 1; negative if there is no battery or no telling.
  virtual float BatteryLevel() const { return -1; }
  // How the internet can be reached at the moment, if at all.
  virtual engine::Reachability Reachability() const { return engine::Reachability::LocalNetwork; }
  // Where the client keeps its files.
  virtual int64_t FreeStorageMegabytes() const { return 1 << 20; }
};

}  // namespace engine
