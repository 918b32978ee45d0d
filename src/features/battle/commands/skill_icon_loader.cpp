/*
 * Brings the cached skill icons in line with a list of characters. It collects the distinct icon
 * names, requests those not yet loaded, waits for them, clears the cached leftovers and returns
 * the textures by name.
 */
#include "features/battle/commands/skill_icon_loader.h"

#include <set>

#include "assets/loading/async_loading_manager.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace battle {
namespace {

// Skills marked `normal` are skipped before the name check, so a missing name is logged only for
// the others. The set makes a shared icon count once.
std::set<std::string> SkillIconNames(const std::vector<CharacterPtr>& characters) {
  std::set<std::string> names;
  for (const CharacterPtr& character : characters) {
    for (const SkillData& skill : character->skills) {
      if (skill.normal) continue;
      if (skill.iconName.empty()) {
        engine::LogError(engine::Format("Skill icon name is empty. id:{0}.", skill.id));
      } else {
        names.insert(skill.iconName);
      }
    }
  }
  return names;
}

}  // namespace

engine::Task<SkillIcons> SkillIconLoader::LoadPlayerCharacters(std::vector<CharacterPtr> characters) {
  constexpr auto kScope = assets::Scope::Cache;
  constexpr auto kLevel = assets::CacheLevel::SkillIcon;
  auto& manager = assets::AsyncLoadingManager::Instance();

  // Starts with all loaded keys and loses those still needed. With a and b loaded and b and c
  // needed, b is kept, c requested and a cleared.
  std::set<std::string> unusedKeys;
  for (const auto& [key, loaded] : manager.GetLoadedDataList(kScope, kLevel)) unusedKeys.insert(key);

  const auto names = SkillIconNames(characters);
  std::vector<assets::AsyncLoadingRequest> requests;
  for (const std::string& name : names) {
    if (unusedKeys.erase(assets::MakeKey(name, name)) > 0) continue;
    requests.push_back(manager.Request({.dataPath = name, .names = {name}, .scope = kScope, .cacheLevel = kLevel}));
  }
  for (const auto& request : requests) co_await request;
  for (const std::string& key : unusedKeys) manager.ClearData(kScope, kLevel, key);

  SkillIcons icons;
  for (const std::string& name : names) {
    // An icon without a texture gets no entry, so a lookup in the result can miss.
    if (auto texture = manager.GetData<engine::Texture>(name, name)) icons[name] = std::move(texture);
  }
  co_return icons;
}

}  // namespace battle
