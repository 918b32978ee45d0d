// The one way to play visual effects. An effect is a prefab with a VfxInstance; its copies are pooled. Effects are
// unloaded when the scene changes.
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

// Groups of copies that are hidden and shown together.
enum class EffectShowFlag { Default = 1, CutinView = 2 };

// Passes every originator filter.
inline constexpr int64_t kUniversalOriginator = -32768;

struct EffectPlayOptions {
  int trigger = 0;                            // 0: from the start
  int64_t originator = kUniversalOriginator;  // the id of the character that causes it
  bool isPlayer = true;                       // false: the player may have chosen not to see it
  EffectShowFlag showFlag = EffectShowFlag::Default;
  std::function<void(engine::VfxInstance&)> onStopped = {};  // once, however it ends
};

// Stands on every pooled copy and describes its current play.
class EffectInstance : public engine::Component {
 public:
  // Differs for each play, so that a handle to a past play never reaches the copy's next user. 0 while it is idle.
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

  // ---- what the player wants to see
  bool IsEnableAndDisplay() const;
  bool ShouldPlay(bool isPlayer, bool isPlayEnemyOnly) const;
  // Once somebody is allowed, effects of all others are refused: for skill cut-ins.
  void AllowOriginator(int16_t id) { allowedOriginators.insert(id); }
  void AllowAll() { allowedOriginators.clear(); }

  // ---- loading. `prepared` copies are made in advance; the oldest of `instanceMax` playing ones makes way.
  // False if it is loaded or loading already. An effect that its bundle lacks stays unknown.
  bool LoadRequest(const std::string& bundle, const std::string& name, int prepared = 0,
                   int instanceMax = kDefaultInstanceMax);
  // The effects that ship with the client and that any battle may play.
  void LoadRequestBattleCommon();
  engine::Task<> WaitLoad();
  // The caller keeps the prefab alive. ArgumentError if the name is taken.
  void AddEffect(const engine::SceneObject& prefab, const std::string& name, int prepared = 0,
                 int instanceMax = kDefaultInstanceMax);
  bool IsLoaded(const std::string& name) const { return library.contains(name); }
  void UnLoad(const std::string& name);  // ArgumentError if it isn't loaded
  void UnloadAll();

  // ---- playing
  // Null if a filter refuses it, or with an error in the log if the effect or its trigger is unknown.
  engine::VfxInstance* Play(const std::string& name, EffectPlayOptions options = {});
  // Returns the copy to the pool. False if it isn't playing.
  bool Stop(engine::VfxInstance& copy);
  void StopAll();
  void ShowAll(EffectShowFlag flag) { SetShown(flag, true, {}); }
  void HideAll(EffectShowFlag flag, std::span<engine::VfxInstance* const> excludes = {}) {
    SetShown(flag, false, excludes);
  }
  int ActiveCount(const std::string& name) const;

  // ---- the pool
  void ClearCache();     // destroys all copies; the effects stay loaded
  void ResetCacheNum();  // back to the number of prepared copies

  // ---- what an effect declares
  int GetTriggerLifeLength(const std::string& name, int trigger) const;  // in frames; 0 if unknown
  bool IsHasBindAttachPoint(const std::string& name, std::string_view sender, std::string_view receiver);
  // An empty name means the first. Null if there is none.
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
