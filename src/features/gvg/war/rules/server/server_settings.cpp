/*
 * Turns the JSON object of one environment into a ServerSettings. Load reads the file and hands
 * its text to Parse, which picks the environment's object and then each member, and throws at the
 * first one that is missing.
 */
#include "features/gvg/war/rules/server/server_settings.h"

#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/files.h"

namespace gvg {
namespace {

const nlohmann::json& MemberOf(const nlohmann::json& object, const std::string& name) {
  // The check must come first, as operator[] on a constant JSON object has undefined behaviour for
  // a missing key.
  if (!object.contains(name)) throw engine::KeyNotFound("The war server's settings lack \"" + name + "\".");
  return object[name];
}

}  // namespace

ServerSettings ServerSettings::Load(const std::filesystem::path& folder, const std::string& environment) {
  const auto file = folder / "appsettings.json";
  const auto json = engine::ReadFile(file);
  if (!json) throw engine::Error("The war server's settings can't be read: " + file.string());
  return Parse(*json, environment);
}

ServerSettings ServerSettings::Parse(std::string_view json, const std::string& environment) {
  // With false as the last argument, a syntax error gives a discarded value instead of nlohmann's
  // own exception.
  const auto file = nlohmann::json::parse(json, nullptr, false);
  if (file.is_discarded()) throw engine::FormatError("The war server's settings are no JSON.");
  const auto text = [&chosen = MemberOf(file, environment)](const std::string& name) {
    const auto& value = MemberOf(chosen, name);
    // Other values become their JSON text, so the number 9 gives "9".
    return value.is_string() ? value.get<std::string>() : value.dump();
  };
  // The order must match the declaration of the members; chatHost comes last and stays empty.
  return {text("Name"),    text("APIUrl"),        text("TimeZone"),
          text("LogPath"), text("ActionLogPath"), text("ActionLogWroldName")};
}

}  // namespace gvg
