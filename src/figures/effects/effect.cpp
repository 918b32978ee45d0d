/*
 * Keeps a library of effect prefabs and plays pooled copies of them. Prefabs enter the library
 * through Register or AddEffect, which also hand them to the spawning pool; Play then spawns a
 * copy, lists it as active and kicks a trigger. Stop, called directly or when the effect ends by
 * itself, takes the copy off that list, runs its callbacks and returns it to the pool. Unloading
 * goes through the pool, whose removal callback stops the remaining copies and erases the library
 * entry.
 */
#include "figures/effects/effect.h"

#include "app/asset_names/resource_prefix.h"
#include "app/settings/graphics_settings.h"
#include "assets/spawning_pool.h"
#include "engine/scene/instantiate.h"
#include "engine/scene/scene_world.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "figures/data/bundle_request.h"
#include "figures/data/prefab.h"
#include "figures/data/preset.h"

namespace figures {

using assets::SpawningPool;
using engine::SceneObject;
using engine::VfxInstance;
using engine::Weak;

namespace {

constexpr int kPreparedResidents = 5;

void LogUnknownEffect(const std::string& name) { engine::LogError("No Resource : " + name); }
void LogUnknownTrigger(const std::string& name, int trigger) {
  engine::LogError(engine::Format("No Trigger : {0}/{1}", name, trigger));
}

}  // namespace

Effect& Effect::Instance() {
  static Weak<Effect> instance;
  if (!instance) {
    SceneObject& object = SceneObject::Make("Effect");
    object.DontDestroyOnLoad();
    instance = object.Add<Effect>();
  }
  return *instance;
}

bool Effect::IsEnableAndDisplay() const {
  return isEnable && app::GraphicsSettings::EffectDisplayMode() != app::EffectModes::None;
}

// Play passes true for isPlayEnemyOnly, so EnemyOnly mode doesn't stop it; a caller that wants
// that mode respected has to ask here first.
bool Effect::ShouldPlay(bool isPlayer, bool isPlayEnemyOnly) const {
  const app::EffectModes mode = app::GraphicsSettings::EffectDisplayMode();
  if (!isEnable || mode == app::EffectModes::None) return false;
  if (mode == app::EffectModes::SelfOnly) return isPlayer;
  return mode != app::EffectModes::EnemyOnly || isPlayEnemyOnly;
}

bool Effect::TopUp(const std::string& name, int prepared) {
  if (!IsLoaded(name)) return false;
  // With 5 wanted and 3 in the cache, this asks for 2 more.
  SpawningPool::Scene().CreateCache(name, prepared - SpawningPool::Scene().GetCacheNum(name));
  return true;
}

bool Effect::LoadRequest(const std::string& bundle, const std::string& name, int prepared, int instanceMax) {
  // Forgetting finished loads first lets a load that failed be requested again.
  std::erase_if(loads, [](const auto& load) { return load.second.IsDone(); });
  if (TopUp(name, prepared) || loads.contains(name)) return false;
  loads[name] = Load(bundle, name, prepared, instanceMax);
  return true;
}

// The strings are taken by value, as the coroutine still needs them after the caller's have gone.
engine::Task<> Effect::Load(std::string bundle, std::string name, int prepared, int instanceMax) {
  const BundleRequest request(bundle, {name}, assets::CacheLevel::Effect);
  co_await request;
  // Another path may have added the effect during the wait; registering it again would replace its
  // entry.
  if (!IsLoaded(name)) Register(request.Get<SceneObject>(name), name, prepared, instanceMax);
}

void Effect::LoadRequestBattleCommon() {
  if (!IsEnableAndDisplay()) return;
  static const auto residents = LoadPreset<std::vector<std::string>>("EffectResidentSettings");
  const std::string battlePrefix = std::to_string(static_cast<int>(app::ResourcePrefix::EffectBattleCommon));
  for (const std::string& name : residents) {
    if (name.starts_with(battlePrefix) && !TopUp(name, kPreparedResidents))
      Register(LoadPrefab("Effect/Resident/" + name), name, kPreparedResidents, kDefaultInstanceMax);
  }
}

engine::Task<> Effect::WaitLoad() {
  // Ends when the Effect is destroyed. The map is read anew at each check, so loads requested
  // meanwhile are awaited too.
  co_await engine::Until([self = Weak(this)] {
    return !self || std::ranges::all_of(self->loads, [](const auto& load) { return load.second.IsDone(); });
  });
}

void Effect::Register(std::shared_ptr<const SceneObject> prefab, const std::string& name, int prepared,
                      int instanceMax) {
  if (!prefab) return;
  if (!prefab->Get<VfxInstance>()) return engine::LogError("The effect " + name + " has no VfxInstance.");
  AddEffect(*prefab, name, prepared, instanceMax);
  // AddEffect leaves ownership with its caller. Here the entry takes a share of it, so the prefab
  // lives at least as long as the entry.
  library.at(name).keepsPrefab = std::move(prefab);
}

void Effect::AddEffect(const SceneObject& prefab, const std::string& name, int prepared, int instanceMax) {
  if (!prefab.Get<VfxInstance>()) throw engine::ArgumentError("The effect " + name + " has no VfxInstance.", "prefab");
  SpawningPool::Scene().AddPrefab(name, prefab, [self = Weak(this), name] {
    if (!self) return;
    self->StopCopiesOf(name);
    self->library.erase(name);
  });
  // The limit is at least 1, since with 0 Spawn would take the front of an empty list.
  library[name] = {.prefab = prefab, .instanceMax = std::max(instanceMax, 1), .prepared = prepared};
  TopUp(name, prepared);
}

void Effect::UnLoad(const std::string& name) {
  if (!IsLoaded(name)) throw engine::ArgumentError("No Resource : " + name, "name");
  SpawningPool::Scene().RemovePrefab(name);
}

void Effect::UnloadAll() {
  // LoadedNames returns a copy, as unloading erases entries from the library.
  for (const std::string& name : LoadedNames()) UnLoad(name);
}

VfxInstance* Effect::Play(const std::string& name, EffectPlayOptions options) {
  if (!ShouldPlay(options.isPlayer, true)) return nullptr;
  const auto found = library.find(name);
  if (found == library.end() || !found->second.prefab) {
    LogUnknownEffect(name);
    return nullptr;
  }
  const bool isAllowed = options.originator == kUniversalOriginator || allowedOriginators.empty() ||
                         allowedOriginators.contains(options.originator);
  if (!isAllowed) return nullptr;

  VfxInstance& copy = Spawn(name, found->second, options.showFlag);
  if (!copy.KickTrigger(options.trigger)) {
    LogUnknownTrigger(name, options.trigger);
    Stop(copy);
    return nullptr;
  }
  // Set after the trigger has succeeded, so the Stop above for an unknown trigger doesn't call it.
  if (options.onStopped) copy.Object().Get<EffectInstance>()->OnStopped(std::move(options.onStopped));
  return &copy;
}

VfxInstance& Effect::Spawn(const std::string& name, EffectInfos& effect, EffectShowFlag showFlag) {
  std::erase_if(effect.actives, [](const auto& copy) { return !copy; });
  // Copies are appended as they start, so the front is the oldest. With a limit of 3 and 3
  // playing, it is stopped to make room for the new one.
  if (std::ssize(effect.actives) >= effect.instanceMax) Stop(*effect.actives.front());

  SceneObject& object = *SpawningPool::Scene().Spawn(name, &Object());
  object.SetName(name);
  // A pooled object may still have the transform, speed and visibility of its last use, so they
  // are reset here and below.
  object.Transform().CopyFrom(effect.prefab->Transform());
  auto& play = object.GetOrAdd<EffectInstance>();
  play.effectName = name;
  play.playId = ++plays;
  play.showFlag = showFlag;

  VfxInstance& copy = *object.Get<VfxInstance>();
  copy.playSpeed = 1;
  copy.SetShown(0, true);
  copy.OnStopped([self = Weak(this)](VfxInstance& ended) {
    if (self) self->Stop(ended);
  });
  effect.actives.push_back(copy);
  return copy;
}

bool Effect::Stop(VfxInstance& copy) {
  SceneObject& object = copy.Object();
  auto* const play = object.Get<EffectInstance>();
  if (!play || play->playId == 0) return false;

  // Cleared before the callbacks run, so that a nested Stop returns false at the check above
  // instead of returning the copy to the pool twice.
  play->playId = 0;
  if (const auto found = library.find(play->effectName); found != library.end())
    std::erase(found->second.actives, Weak(copy));
  copy.OnStopped(nullptr);
  copy.Stop();
  // The list is emptied first, so the callbacks run once and don't carry over to the next use of
  // the copy.
  for (const auto& run : std::exchange(play->onStopped, {})) run(copy);
  // A copy that was attached to a model may be destroyed with it.
  return object.IsDestroyed() || SpawningPool::Scene().ReturnToCache(object);
}

void Effect::StopCopiesOf(const std::string& name) {
  const auto found = library.find(name);
  if (found == library.end()) return;
  // Stop erases from actives, so the loop runs over a list taken out beforehand.
  for (const auto& copy : std::exchange(found->second.actives, {})) {
    if (copy) Stop(*copy);
  }
}

void Effect::StopAll() {
  for (const std::string& name : LoadedNames()) StopCopiesOf(name);
}

int Effect::ActiveCount(const std::string& name) const {
  const auto found = library.find(name);
  if (found == library.end()) return 0;
  // Copies destroyed with their parent stay in the list as empty handles until the next Spawn, so
  // they are not counted.
  return static_cast<int>(std::ranges::count_if(found->second.actives, [](const auto& copy) { return bool(copy); }));
}

void Effect::ClearCache() {
  // Stopping first returns the playing copies to the pool, so that they are cleared as well.
  StopAll();
  for (const auto& [name, effect] : library) SpawningPool::Scene().ClearCache(name);
}

void Effect::ResetCacheNum() {
  for (const auto& [name, effect] : library) SpawningPool::Scene().ResetCacheNum(name, effect.prepared);
}

std::vector<std::string> Effect::LoadedNames() const {
  std::vector<std::string> names;
  for (const auto& [name, effect] : library) names.push_back(name);
  return names;
}

void Effect::SetShown(EffectShowFlag flag, bool shown, std::span<VfxInstance* const> excludes) {
  for (const auto& [name, effect] : library) {
    for (const auto& copy : effect.actives) {
      if (!copy || std::ranges::find(excludes, copy.Get()) != excludes.end()) continue;
      const EffectShowFlag own = copy->Object().Get<EffectInstance>()->showFlag;
      // One shared bit is enough: 3 & 2 is 2, so a call with flag 3 also reaches a copy flagged 2.
      if (static_cast<int>(own) & static_cast<int>(flag)) copy->SetShown(0, shown);
    }
  }
}

int Effect::GetTriggerLifeLength(const std::string& name, int trigger) const {
  if (!IsEnableAndDisplay()) return 0;
  const auto found = library.find(name);
  if (found == library.end()) {
    LogUnknownEffect(name);
    return 0;
  }
  const std::vector<int> lengths = found->second.prefab->Get<VfxInstance>()->TriggerLifeLengths();
  // Trigger 0 is refused: with 3 lengths, only 1 and 2 are valid.
  if (trigger > 0 && trigger < std::ssize(lengths)) return lengths[static_cast<size_t>(trigger)];
  LogUnknownTrigger(name, trigger);
  return 0;
}

bool Effect::IsHasBindAttachPoint(const std::string& name, std::string_view sender, std::string_view receiver) {
  if (!IsLoaded(name)) return false;
  // Use a copy, as the bind points only exist on an active object.
  SceneObject& object = *SpawningPool::Scene().Spawn(name, &Object());
  VfxInstance& copy = *object.Get<VfxInstance>();
  const bool hasBoth =
      GetAttachPoint(copy.senderBindPoints, sender) && GetAttachPoint(copy.receiverBindPoints, receiver);
  SpawningPool::Scene().ReturnToCache(object);
  return hasBoth;
}

// An empty name matches the first point, so it gives null only if there are no points.
engine::VfxBindPoint* Effect::GetAttachPoint(std::vector<engine::VfxBindPoint>& points, std::string_view name) {
  const auto found =
      std::ranges::find_if(points, [name](const auto& point) { return name.empty() || point.name == name; });
  return found == points.end() ? nullptr : &*found;
}

}  // namespace figures
