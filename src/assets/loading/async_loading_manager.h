// Loads all assets. Files that the device lacks are downloaded first. Assets are loaded in the order of the requests,
// but optional ones don't delay others while they are being downloaded. Requests for the same asset share it. Unused
// assets are released when there is nothing to load.
//
// Screens load their pictures with an AssetLoader (assets/loaders/asset_loader.h), which is simpler.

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

  // Throws ArgumentError if the path of a downloadable bundle isn't a number.
  AsyncLoadingRequest Request(AssetRequest wanted);

  // Returns an asset that any request has loaded with that path and name, or null.
  template <class T>
  std::shared_ptr<const T> GetData(const std::string& dataPath, const std::string& name) const {
    const auto asset = Held(MakeKey(dataPath, name));
    return asset ? asset->template As<T>() : nullptr;
  }

  // Returns the loaded assets of a scope and level by key.
  const LoadedData::Level& GetLoadedDataList(Scope scope, CacheLevel level) const { return data.At(scope, level); }
  void ClearData(Scope scope, CacheLevel level);
  // Releases one reference to the asset.
  void ClearData(Scope scope, CacheLevel level, const std::string& key);
  // Releases the assets of the previous scene after a scene change.
  void Resolve();

  size_t GetRequestListNum() const { return queue.size(); }
  // The number of requests whose progress is displayed.
  size_t GetRequestListAddDLIndicatorCount() const;
  float GetCurrentRequestProgress() const;
  engine::Task<> IsFinishLoading() const;
  // Prepares a scene change: cancels requests that only this scene needs, and waits for the others except for pictures.
  engine::Task<> FinishForNextScene() const;
  void ClearAllRequest();

  // Controls failures. A picture that can't be loaded is left out: its request completes without data. For other assets
  // the player chooses between retrying and the title; if the server still lacks the file, it is left out as well
  // unless it is required.
  // While a guard is held, the player isn't asked, such as on a screen that shows purchased items. Releasing it cancels
  // pictures that are still missing.
  rx::Guard TolerateFailures();
  // Tells whether an asset was left out since the first current or last guard was taken.
  bool HasLeftOut() const { return hasLeftOut; }

  // Releases everything and ignores further requests; called before a soft reset.
  void Destroy();

 private:
  friend AsyncLoadingRequest;
  using SlotPtr = std::shared_ptr<Slot>;

  // ---- The stages of a request.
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

  // ---- Loaded assets.
  void Hold(Slot& slot, const std::string& key, std::shared_ptr<LoadedAsset> asset, BundlePtr bundle = nullptr);
  std::shared_ptr<LoadedAsset> Held(const std::string& key) const;
  void Release(Loaded& loaded);
  void Tidy();
  void DropUnusedAssets();

  std::deque<SlotPtr> queue;
  SlotPtr current;  // the last request that was started
  LoadedData data;
  std::unordered_map<std::string, std::shared_ptr<LoadedAsset>> assets;  // by key, for all scopes
  std::unordered_set<std::string> missing;                               // keys that their bundles lack
  std::unordered_set<uint32_t> askedAbout;  // files that failed even after the player chose to retry
  OpenBundles bundles;
  int quietFrames = 0;  // frames without requests since an asset was released
  bool isDestroying = false;
  bool hasLeftOut = false;
  std::shared_ptr<int> tolerated = std::make_shared<int>(0);  // guards may outlive the manager
  engine::Task<> working;
};

}  // namespace assets
