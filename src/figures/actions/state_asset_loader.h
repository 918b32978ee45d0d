// Loads the timelines of a character's states. Composers share loaders through their caches.

#pragma once

#include "engine/task/task.h"
#include "figures/actions/state_asset_names.h"
#include "figures/actions/state_machine.h"

namespace figures {

class BundleRequest;

// Starts loading at once. A timeline that the bundle lacks is left out, because few characters have all states; but if
// it has none of them, and `standIn` is set, each becomes an empty one and the log says so.
class StateAssetLoader {
 public:
  explicit StateAssetLoader(StateAssetNames names, bool standIn = true);
  ~StateAssetLoader();
  StateAssetLoader(const StateAssetLoader&) = delete;
  StateAssetLoader& operator=(const StateAssetLoader&) = delete;

  bool IsLoaded() const { return loading.IsDone(); }
  engine::Task<> WaitLoad() const { return loading; }

  // Once it is loaded. A skill's loader has one.
  const StateAssets& States() const { return states; }
  // Once it is loaded, in each scene that plays the states: makes their effect ready.
  void Create() const;

 private:
  engine::Task<> Load(bool standIn);

  StateAssetNames names;
  StateAssets states;
  std::unique_ptr<BundleRequest> effect;
  engine::Task<> loading;
};

struct MergeBaseState {
  // Unique states replace base states of the same name. `unique` may be null.
  static StateAssets Merge(const StateAssetLoader& base, const StateAssetLoader* unique);
};

}  // namespace figures
