// Loads the timelines of a character's states. Composers share loaders through caches.

#pragma once

#include "engine/task/task.h"
#include "figures/actions/state_asset_names.h"
#include "figures/actions/state_machine.h"

namespace figures {

class BundleRequest;

// Starts loading at once. Missing timelines are skipped, as few characters have all states. If the bundle has none at
// all and `standIn` is set, every state gets an empty timeline, which is logged.
class StateAssetLoader {
 public:
  explicit StateAssetLoader(StateAssetNames names, bool standIn = true);
  ~StateAssetLoader();
  StateAssetLoader(const StateAssetLoader&) = delete;
  StateAssetLoader& operator=(const StateAssetLoader&) = delete;

  bool IsLoaded() const { return loading.IsDone(); }
  engine::Task<> WaitLoad() const { return loading; }

  // Available after loading. The loader for a skill has one state.
  const StateAssets& States() const { return states; }
  // Prepares the states' effect. Call it after loading, in each scene that plays them.
  void Create() const;

 private:
  engine::Task<> Load(bool standIn);

  StateAssetNames names;
  StateAssets states;
  std::unique_ptr<BundleRequest> effect;
  engine::Task<> loading;
};

struct MergeBaseState {
  // States in `unique`, which may be null, replace base states of the same name.
  static StateAssets Merge(const StateAssetLoader& base, const StateAssetLoader* unique);
};

}  // namespace figures
