// The war server's settings file, "appsettings.json": one object for each environment.

#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace gvg {

struct ServerSettings {
  // Throw FormatError for an invalid file, and KeyNotFound for a missing environment or member.
  static ServerSettings Load(const std::filesystem::path& folder, const std::string& environment);
  static ServerSettings Parse(std::string_view json, const std::string& environment);

  std::string name, apiUrl, timeZone, logPath, actionLogPath, actionLogWroldName;
  std::string chatHost;  // not part of the file
};

}  // namespace gvg
