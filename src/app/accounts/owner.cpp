#include "app/accounts/owner.h"

#include "engine/io/preferences.h"
#include "engine/log.h"

namespace app {

engine::Guid Owner::GetGuid() {
  constexpr auto kKey = "installation";
  auto& preferences = engine::AppPreferences();
  if (const auto kept = engine::Guid::Parse(preferences.GetString(kKey))) return *kept;
  if (preferences.Has(kKey)) engine::LogError("The installation's identifier can't be read; it gets a new one.");

  const auto guid = engine::Guid::New();
  preferences.SetString(kKey, guid.ToString());
  preferences.Save();
  return guid;
}

}  // namespace app
