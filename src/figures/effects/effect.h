// Plays visual effects. An effect is a prefab with a VfxInstance, whose copies are pooled. Effects are unloaded when
// the scene changes.
//
//   Effect::Instance().LoadRequestBattleCommon();
//   if (auto* spark = Effect::Instance().Play("400000001", {.trigger = 1}))
//   spark->Object().Transform().SetPosition(at);

#pragma once

#include <functional>
#include <map>
#include <set>
#include <span>

#include "engine/effects/vfx_instance.h"
#include "engine/scene/scene_object.h"
#include "engine/task/task.h"

namespace figures {

// Groups of copies that can be hidden and shown together.
enum class EffectShowFlag { Default = 1, CutinView = 2 };

// An originator that every filter allows.
inline constexpr int64_t kUniversalOriginator = -32768;

struct EffectPlayOptions {
  int trigger = 0;                            // 0 plays from the start
  int64_t originator = kUniversalOriginator;  // id of the character that causes the effect
  bool isPlayer = true;                       // if false, the player's settings may hide it
  EffectShowFlag showFlag = EffectShowFlag::Default;
  std::function<void(engine::VfxInstance&)> onStopped = {};  // called once at any kind of end
};

// Describes the current playback of a pooled copy.
class EffectInstance : public engine::Component {
 public:
  // Changes with each playback, so that an old handle never affects the copy's next user. 0 while the copy is idle.
  uint64_t PlayId() const { return playId; }
  void OnStopped(std::function<void(engine::VfxInstance&)> run) { onStopped.push_back(std::move(run)); }

 private:
  friend class Effect;

  std::string effectName;
  uint64_t playId = 0;
  EffectShowFlag showFlag = EffectShowFlag::Default;
  std::vector<std::function<void(engine::VfxInstance&)>> onStopped;
};

class Effect : public engine::Component {
 public:
  static constexpr int kDefaultInstanceMax = 32;

  static Effect& Instance();

  // ---- The player's settings.
  bool IsEnableAndDisplay() const;
  bool ShouldPlay(bool isPlayer, bool isPlayEnemyOnly) const;
  // Once an originator is allowed, the effects of all others are rejected: for skill cut-ins.
  void AllowOriginator(int16_t id) { allowedOriginators.insert(id); }
  void AllowAll() { allowedOriginators.clear(); }

  // ---- Loading. `prepared` copies are created in advance. If `instanceMax` copies are playing, the next one replaces
  // the oldest.
  // Returns false if the effect is already loaded or loading. An effect that is missing in its bundle stays unknown.
  bool LoadRequest(const std::string& bundle, const std::string& name, int prepared = 0,
                   int instanceMax = kDefaultInstanceMax);
  // Loads the common battle effects, which ship with the client.
  void LoadRequestBattleCommon();
  engine::Task<> WaitLoad();
  // The caller must keep the prefab alive. Throws ArgumentError if the name exists.
  void AddEffect(const engine::SceneObject& prefab, const std::string& name, int prepared = 0,
                 int instanceMax = kDefaultInstanceMax);
  bool IsLoaded(const std::string& name) const { return library.contains(name); }
  void UnLoad(const std::string& name);  // throws ArgumentError if it isn't loaded
  void UnloadAll();

  // ---- Playing.
  // Returns null if a filter rejects the effect. An unknown effect or trigger also logs an error.
  engine::VfxInstance* Play(const std::string& name, EffectPlayOptions options = {});
  // Returns the copy to the pool; false if it isn't playing.
  bool Stop(engine::VfxInstance& copy);
  void StopAll();
  void ShowAll(EffectShowFlag flag) { SetShown(flag, true, {}); }
  void HideAll(EffectShowFlag flag, std::span<engine::VfxInstance* const> excludes = {}) {
    SetShown(flag, false, excludes);
  }
  int ActiveCount(const std::string& name) const;

  // ---- The pool.
  void ClearCache();     // destroys all copies; the effects stay loaded
  void ResetCacheNum();  // restores the number of prepared copies

  // ---- Properties of effects.
  int GetTriggerLifeLength(const std::string& name, int trigger) const;  // in frames; 0 if unknown
  bool IsHasBindAttachPoint(const std::string& name, std::string_view sender, std::string_view receiver);
  // An empty name returns the first point. Null if there is none.
  static engine::VfxBindPoint* GetAttachPoint(std::vector<engine::VfxBindPoint>& points, std::string_view name);

  bool isEnable = true;

 private:
  struct EffectInfos {
    engine::Weak<const engine::SceneObject> prefab;
    std::shared_ptr<const void> keepsPrefab = {};
    int instanceMax = 0, prepared = 0;
    std::vector<engine::Weak<engine::VfxInstance>> actives = {};  // oldest first
  };

  engine::Task<> Load(std::string bundle, std::string name, int prepared, int instanceMax);
  void Register(std::shared_ptr<const engine::SceneObject> prefab, const std::string& name, int prepared,
                int instanceMax);
  bool TopUp(const std::string& name, int prepared);
  engine::VfxInstance& Spawn(const std::string& name, EffectInfos& effect, EffectShowFlag showFlag);
  void StopCopiesOf(const std::string& name);
  std::vector<std::string> LoadedNames() const;
  void SetShown(EffectShowFlag flag, bool shown, std::span<engine::VfxInstance* const> excludes);

  std::map<std::string, EffectInfos> library;
  std::map<std::string, engine::Task<>> loads;
  std::set<int64_t> allowedOriginators;
  uint64_t plays = 0;
};

}  // namespace figures
