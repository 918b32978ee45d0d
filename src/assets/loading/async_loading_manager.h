// The one way to assets. What is asked for is downloaded if the device lacks it, and loaded in the order of the
// requests, except that optional files are passed over until they have come. Requests for the same asset share it. What
// nobody holds any more goes once there is nothing to load.
//
// Screens get their pictures from an AssetLoader (assets/loaders/asset_loader.h), which is simpler.

#pragma once

#include <deque>
#include <unordered_set>

#include "app/singleton.h"
#include "assets/loading/async_loading_request.h"
#include "assets/loading/loaded_data.h"
#include "engine/errors.h"

namespace app {
class LocalizedFormatString;
}

namespace assets {

class AsyncLoadingManager : public app::Singleton<AsyncLoadingManager> {
 public:
  AsyncLoadingManager();
  ~AsyncLoadingManager();

  // ArgumentError for the path of a downloadable bundle that is no number.
  AsyncLoadingRequest Request(AssetRequest wanted);

  // What any request holds under that path and name, or none.
  template <class T>
  std::shared_ptr<const T> GetData(const std::string& dataPath, const std::string& name) const {
    const auto asset = Held(MakeKey(dataPath, name));
    return asset ? asset->template As<T>() : nullptr;
  }

  // What is held in a scope and level, by key.
  const LoadedData::Level& GetLoadedDataList(Scope scope, CacheLevel level) const { return data.At(scope, level); }
  void ClearData(Scope scope, CacheLevel level);
  // One request less holds it.
  void ClearData(Scope scope, CacheLevel level, const std::string& key);
  // The scenes have changed: what belonged to the old one goes.
  void Resolve();

  size_t GetRequestListNum() const { return queue.size(); }
  // Those whose progress is shown.
  size_t GetRequestListAddDLIndicatorCount() const;
  float GetCurrentRequestProgress() const;
  engine::Task<> IsFinishLoading() const;
  // For the way to the next scene: cancels what only this one needs, and waits for the rest. Pictures aren't waited
  // for.
  engine::Task<> FinishForNextScene() const;
  void ClearAllRequest();

  // A picture that can't be had is left out: its request ends without data. For anything else the player chooses
  // between another try and the title. What the server still lacks then is left out too, if the game can do without.
  // While one of these guards is held, nobody is asked: for a screen that shows what the player has paid for. The
  // release cancels the pictures still missing.
  rx::Guard TolerateFailures();
  // Whether something was left out since the last time that the first such guard was taken.
  bool HasLeftOut() const { return hasLeftOut; }

  // Before a soft reset: from now on it holds nothing and loads nothing.
  void Destroy();

 private:
  friend AsyncLoadingRequest;
  using SlotPtr = std::shared_ptr<Slot>;

  // ---- the way of a request
  engine::Task<> Fetch(Slot& slot);
  engine::Task<> Work();
  engine::Task<bool> Load(SlotPtr slot);
  engine::Task<> FindInNewList(SlotPtr slot);
  engine::Task<> FetchLostAgain(SlotPtr slot);
  bool TakeLoaded(Slot& slot);
  bool TakeFromSource(Slot& slot);
  void Complete(const SlotPtr& slot) const;
  bool CanDoWithout(const Slot& slot) const;
  engine::Task<bool> OfferRetry(SlotPtr slot, app::LocalizedFormatString message, std::string problem);

  // ---- what is held
  void Hold(Slot& slot, const std::string& key, std::shared_ptr<LoadedAsset> asset, BundlePtr bundle = nullptr);
  std::shared_ptr<LoadedAsset> Held(const std::string& key) const;
  void Release(Loaded& loaded);
  void Tidy();
  void DropUnusedAssets();

  std::deque<SlotPtr> queue;
  SlotPtr current;  // the last one whose turn came
  LoadedData data;
  std::unordered_map<std::string, std::shared_ptr<LoadedAsset>> assets;  // by key, whoever holds them
  std::unordered_set<std::string> missing;                               // keys that their bundles don't have
  std::unordered_set<uint32_t> askedAbout;  // files that couldn't be had, though the player wanted another try
  OpenBundles bundles;
  int quietFrames = 0;  // without requests, since something was released
  bool isDestroying = false;
  bool hasLeftOut = false;
  std::shared_ptr<int> tolerated = std::make_shared<int>(0);  // guards may outlive the manager
  engine::Task<> working;
};

}  // namespace assets
