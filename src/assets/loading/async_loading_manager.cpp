/*
 * Takes each request from its arrival to its assets. Request answers from memory or queues a slot
 * and starts its Fetch, so files are downloaded side by side; Work then handles the slots one at a
 * time, and Load waits for the slot's file, retries it if necessary and lets TakeFromSource hold
 * the assets. `assets` has one entry per key for everybody, while `data` counts the references to
 * it; entries that only `assets` still holds are dropped by Tidy, Resolve or Destroy. Cancelling
 * marks a slot, and Work removes it from the queue.
 */
#include "assets/loading/async_loading_manager.h"

#include <algorithm>
#include <array>

#include "app/asset_names/resource_prefix.h"
#include "app/text/localized_format_string.h"
#include "assets/downloads/patience.h"
#include "assets/downloads/storage.h"
#include "assets/loading/slot.h"
#include "assets/loading/tutorial_bundles.h"
#include "engine/device/device.h"
#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/io/resources.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "net/errors/error_dialogs.h"

namespace assets {
namespace {

using engine::Format;
using engine::Task;

std::filesystem::path PackagePath(const std::string& name) {
  const auto folder = engine::AppFolders().Package() / engine::PlatformName;
  for (const char* singleAsset : {".txt", ".svg"}) {
    if (exists(folder / (name + singleAsset))) return folder / (name + singleAsset);
  }
  return folder / name;
}

// An asset with its key. The asset is null if it is missing.
struct Piece {
  std::string key;
  engine::AssetPointer content;
};

// The exact name goes first, then the first path that ends with it as a whole file name: "map.png"
// finds "ui/map.png" but not "ui/bigmap.png". Null if neither is there.
engine::AssetPointer FindIn(const engine::AssetBundle& bundle, const std::string& name) {
  if (const auto asset = bundle.Load(name)) return asset;
  for (const auto& path : bundle.AssetPaths()) {
    if (path.ends_with('/' + name)) return bundle.Load(path);
  }
  return nullptr;
}

std::vector<Piece> PiecesOf(const Slot& slot) {
  const auto& [path, names] = std::tie(slot.wanted.dataPath, slot.wanted.names);
  const std::string name = names.size() == 1 ? names.front() : "";
  // With exactly one name, parts are keyed below it: part "a" of "icons" becomes "icons.a". With
  // none or several the prefix is empty.
  const std::string prefix = name.empty() ? "" : name + '.';
  std::vector<Piece> pieces;
  if (slot.Is(Option::AllRead)) {
    for (const auto& asset : slot.IsBundle() ? slot.bundle->content->LoadAll() : engine::LoadAllResources(path))
      pieces.push_back({MakeKey(path, prefix + asset->name), asset});
  } else if (!slot.IsBundle()) {
    pieces.push_back({slot.key, engine::LoadResource(path)});
  } else if (slot.Is(Option::AllSubAssets)) {
    // The named asset comes first, under the slot's own key and even if it is null, so that
    // TakeFromSource notices its absence. The comparison below keeps it from being listed twice.
    pieces.push_back({slot.key, FindIn(*slot.bundle->content, name)});
    for (const auto& part : slot.bundle->content->LoadWithParts(name)) {
      if (part != pieces.front().content) pieces.push_back({MakeKey(path, prefix + part->name), part});
    }
  } else {
    for (const auto& each : names) {
      if (!each.empty()) pieces.push_back({MakeKey(path, each), FindIn(*slot.bundle->content, each)});
    }
  }
  return pieces;
}

// Every wait must end with its request, as a soft reset waits for the queue.
template <class T>
engine::Wait DoneOrCancelled(std::shared_ptr<const Slot> slot, Task<T> task) {
  // Ends without telling which of the two happened and without passing on a failure, so callers
  // check isCancelled before they use the task.
  return engine::Until([slot, task] { return slot->isCancelled || task.IsDone(); });
}

engine::Wait CancelledWithin(std::shared_ptr<const Slot> slot, double seconds) {
  const double end = engine::FrameLoop::Current().Time().unscaled + seconds;
  return engine::Until(
      [slot, end] { return slot->isCancelled || engine::FrameLoop::Current().Time().unscaled >= end; });
}

bool IsPicture(const Slot& slot) {
  using enum app::ResourcePrefix;
  return std::ranges::any_of(std::array{IconFirst, BannerShopAll, BannerEventAll, BannerOtherAll},
                             [&](auto prefix) { return app::IsResourceType(slot.id, prefix); });
}

// Other files are left out after a retry, at the latest.
bool IsRequired(const Slot& slot) {
  return !slot.Is(Option::Optional) && !slot.Is(Option::OnlyGetServer) && !IsPicture(slot);
}

// The client's own package is damaged: this request blocks those behind it until it is cancelled.
Task<> Block(std::shared_ptr<const Slot> slot) {
  while (!slot->isCancelled) {
    engine::LogError(Format("The client lacks the AssetBundle {0}. Nothing else is loaded meanwhile. ({1})",
                            slot->wanted.dataPath, slot->key));
    co_await CancelledWithin(slot, 60);
  }
}

}  // namespace

// `working` is declared last, so the queue and the other members exist before Work starts and
// outlive its coroutine.
AsyncLoadingManager::AsyncLoadingManager() : working(Work()) {}
AsyncLoadingManager::~AsyncLoadingManager() { Destroy(); }

AsyncLoadingRequest AsyncLoadingManager::Request(AssetRequest wanted) {
  const auto slot = std::make_shared<Slot>(std::move(wanted));
  if (isDestroying) {
    engine::LogWarning("Request in Destroying. AssetBundle:" + slot->key);
    return AsyncLoadingRequest();
  }
  // A request with a callback is queued even if its asset is in memory: Complete then calls it
  // from Work and not from within Request.
  if (!slot->wanted.complete && TakeLoaded(*slot)) {
    slot->left.SetResult();
    return slot->loaded.empty() ? AsyncLoadingRequest() : AsyncLoadingRequest(slot);
  }

  if (slot->IsBundle() && !slot->isInPackage)
    slot->isInPackage = IsTutorialInBuild(slot->wanted.dataPath) && exists(PackagePath(slot->wanted.dataPath));
  queue.push_back(slot);
  // A file in the package or the list is fetched at once. Otherwise `fetching` stays empty, which
  // tells Load to look for the file in a new list.
  quietFrames = 0;
  if (slot->isInPackage || Storage::Instance().IsExistResourceList(slot->id))
    slot->fetching = Fetch(*slot);
  else if (slot->IsBundle())
    Storage::Instance().DeleteResourceListCache();
  return AsyncLoadingRequest(slot);
}

// Downloads a request's file, in parallel to other requests and before its turn.
Task<> AsyncLoadingManager::Fetch(Slot& slot) {
  std::filesystem::path file = PackagePath(slot.wanted.dataPath);
  if (!slot.isInPackage) {
    slot.download = Downloads::Instance().Fetch(
        slot.id, slot.Is(Option::ReadFromShareFolder) ? ContentFolder::Share : ContentFolder::Platform);
    const auto arriving = slot.download->finish.GetTask();
    try {
      co_await arriving;
    } catch (const std::exception& problem) {
      // The failure is kept in the slot until its turn, when Load reads it. The flags choose the
      // message and help to decide whether the file can be left out.
      slot.problem = problem.what();
      slot.isUnavailable = dynamic_cast<const FileUnavailable*>(&problem) != nullptr;
      slot.isUnsaved = dynamic_cast<const FileUnsaved*>(&problem) != nullptr;
      co_return;
    }
    file = Storage::Instance().FileOf(slot.id);
  }
  if (slot.Is(Option::OnlyGetServer)) co_return;
  const auto opening = bundles.Open(slot.wanted.dataPath, file, slot.Is(Option::Async));
  slot.bundle = co_await opening;
  // A null bundle means that the file couldn't be opened. A downloaded file is then deleted and
  // fetched once more; as isSecondCopy is set by now, the repeated Fetch ends here even without a
  // bundle, and Load deals with it.
  if (slot.bundle || slot.isInPackage || std::exchange(slot.isSecondCopy, true)) co_return;
  Storage::Instance().DeleteCache(slot.id);  // it is damaged
  const auto again = Fetch(slot);
  co_await again;
}

Task<> AsyncLoadingManager::Work() {
  while (true) {
    // Slots for which IsLatePicture holds are passed over and looked at again later, so the others
    // needn't wait for them.
    const auto next = std::ranges::find_if(queue, [](const SlotPtr& slot) { return !slot->IsLatePicture(); });
    if (next == queue.end()) {
      if (queue.empty()) Tidy();
      co_await engine::NextFrame();
      continue;
    }
    current = *next;
    const SlotPtr slot = current;
    // Asks again, because a request ahead in the queue may have loaded the same asset meanwhile.
    bool isLoaded = !slot->isCancelled && TakeLoaded(*slot);
    if (!slot->isCancelled && !isLoaded) isLoaded = co_await Load(slot);
    // Erased by value: the queue may have grown during Load, which invalidates the iterator
    // `next`.
    std::erase(queue, slot);
    slot->bundle.reset();
    // If all requests were cancelled at once, whoever awaits this one gets Cancelled as an error.
    // The result is set before Complete, as IsExistData is false for the callback while the
    // request is running.
    slot->isForNobody ? slot->left.SetError(std::make_exception_ptr(engine::Cancelled())) : slot->left.SetResult();
    if (isLoaded) Complete(slot);
  }
}

// Returns false if the request ends without its asset.
Task<bool> AsyncLoadingManager::Load(SlotPtr slot) {
  if (slot->wanted.delaySeconds > 0) co_await engine::Seconds(slot->wanted.delaySeconds);
  if (!slot->IsBundle()) {
    if (TakeFromSource(*slot)) co_return true;
    engine::LogError("Failed Load Resources! Resources:" + slot->wanted.dataPath);
    co_return false;
  }

  Patience patience;
  int retryCount = 0;
  while (true) {
    if (!slot->fetching) {
      if (slot->Is(Option::Optional)) co_return true;
      // The new list doesn't contain the file either.
      if (slot->Is(Option::OnlyGetServer) && askedAbout.contains(slot->id)) co_return false;
      co_await FindInNewList(slot);
      if (!slot->fetching) co_return false;
    }
    co_await DoneOrCancelled(slot, slot->fetching);
    if (slot->isCancelled) co_return false;
    // If the player retries, FetchLostAgain resets this slot along with the others. Should no list
    // arrive, `problem` is still set and the next pass asks again.
    if (!slot->problem.empty()) {
      const auto message =
          slot->isUnsaved ? app::Term("Dialog/ErrorFileSaveError") : app::Term("Dialog/ErrorFileDLMessage", "");
      if (!co_await OfferRetry(slot, message, slot->problem)) co_return false;
      co_await FetchLostAgain(slot);
      if (slot->isCancelled) co_return false;
      continue;
    }
    if (TakeFromSource(*slot)) co_return true;
    if (slot->isInPackage && !slot->bundle) {
      co_await Block(slot);
      co_return false;
    }

    const auto problem = Format("{0} can't be loaded from its AssetBundle. Retry:{1}", slot->key, retryCount);
    if (retryCount == 0) engine::LogWarning(problem);
    // The first failure deletes a downloaded file, unless Fetch has already done so. Later passes
    // wait a second and try again until `patience` runs out. A retry by the player clears
    // isSecondCopy, so a fresh copy is allowed once more.
    if (!slot->isInPackage && !std::exchange(slot->isSecondCopy, true)) {
      Storage::Instance().DeleteCache(slot->id);  // it is then downloaded again
    } else if (CanDoWithout(*slot) || patience.IsOver(retryCount)) {
      if (!co_await OfferRetry(slot, app::Term("Dialog/ErrorFileLoadingMessage", ""), problem)) co_return false;
      patience = Patience();
      retryCount = 0;
      slot->isSecondCopy = false;
    } else {
      co_await engine::Seconds(1);
    }
    ++retryCount;
    // The slot's own reference goes first, as it would otherwise keep the bundle in use and Fetch
    // couldn't open the file anew.
    slot->bundle.reset();
    bundles.CloseUnused();
    slot->fetching = Fetch(*slot);
  }
}

// Repeats all downloads that have failed meanwhile, so that the player is asked only once. Unfinished downloads start
// again behind them: if the connection stays dead, the player shouldn't have to wait until every file has failed. The
// resource list is downloaded first, as it may be the cause; without a connection the files stay failed.
Task<> AsyncLoadingManager::FetchLostAgain(SlotPtr slot) {
  const auto listing = Storage::Instance().RequestResourceList(true);
  co_await DoneOrCancelled(slot, listing);
  if (slot->isCancelled || listing.HasFailed() || !listing.Get()) co_return;
  for (const auto& lost : queue) {
    const bool isArriving = lost->download && !lost->download->finish.IsDone();
    if (lost->isCancelled || (lost->problem.empty() && !isArriving)) continue;
    // The old Fetch ends before the slot is reset, or it could still write its failure into it.
    lost->fetching.Dispose();
    lost->fetching = {};
    lost->download.reset();
    lost->problem.clear();
    lost->isUnavailable = lost->isUnsaved = false;
    // From now on CanDoWithout may leave the file out if it is unavailable and not required.
    askedAbout.insert(lost->id);
    if (IsRequired(*lost)) Storage::Instance().TryHarmfulAgain(lost->id);
    if (Storage::Instance().IsExistResourceList(lost->id)) lost->fetching = Fetch(*lost);
  }
}

// The master data may refer to resources that are newer than the list.
Task<> AsyncLoadingManager::FindInNewList(SlotPtr slot) {
  constexpr int kAttempts = 4;
  constexpr double kSecondsBetweenAttempts = 10;
  // `attempt` runs from 0 to 3 before the player is asked, with a pause of 10 seconds after each
  // list that couldn't be had: about 40 seconds if all four fail. A list that arrives without the
  // file is followed by the next attempt at once.
  for (int attempt = 0; !Storage::Instance().IsExistResourceList(slot->id); ++attempt) {
    if (attempt == kAttempts) {
      const auto problem =
          Format("The resource list lacks the AssetBundle {0}. ({1})", slot->wanted.dataPath, slot->key);
      if (!co_await OfferRetry(slot, app::Term("Dialog/ErrorFileDLMessage", ""), problem)) co_return;
      attempt = 0;
    }
    const auto listing = Storage::Instance().RequestResourceList(true);
    co_await DoneOrCancelled(slot, listing);
    if (slot->isCancelled) co_return;
    const bool isListed = !listing.HasFailed() && listing.Get();
    if (!isListed) co_await CancelledWithin(slot, kSecondsBetweenAttempts);
    if (slot->isCancelled) co_return;
  }
  slot->fetching = Fetch(*slot);
}

bool AsyncLoadingManager::CanDoWithout(const Slot& slot) const {
  if (*tolerated > 0) return true;
  // A picture that was only to be downloaded falls under the last rule instead, so it is kept
  // until the player has retried.
  if (IsPicture(slot) && !slot.Is(Option::OnlyGetServer)) return true;
  if (slot.Is(Option::Optional) && slot.wanted.scope == Scope::Current) return true;
  // If a file was only to be downloaded, the screen that needs it will request it again.
  return slot.isUnavailable && askedAbout.contains(slot.id) && !IsRequired(slot);
}

// Returns false if the request ends without its asset because it was left out or cancelled, or the session ends.
Task<bool> AsyncLoadingManager::OfferRetry(SlotPtr slot, app::LocalizedFormatString message, std::string problem) {
  if (CanDoWithout(*slot)) {
    engine::LogWarning(Format("{0} is left out: {1}", slot->key, problem));
    hasLeftOut = true;
    co_return false;
  }
  engine::LogWarning(Format("{0} is missing: {1}", slot->key, problem));
  const auto closing = net::ErrorDialogs::Current().Show({.body = message,
                                                          .positive = app::Term("Retry"),
                                                          .negative = app::Term("ErrorBackToAuth"),
                                                          .backKey = std::nullopt});
  co_await DoneOrCancelled(slot, closing);
  // Must come before Get(), as the dialog may still be open after a cancellation.
  if (slot->isCancelled) co_return false;
  if (closing.Get() == net::AlertButton::Positive) co_return true;
  net::ErrorDialogs::Current().SoftReset();
  ClearAllRequest();
  engine::LogWarning("ALM SoftReset : " + problem);
  co_return false;
}

// Returns true if there is nothing to load: the asset is in memory, or known to be missing.
bool AsyncLoadingManager::TakeLoaded(Slot& slot) {
  // Nothing is held for such a key, so the request ends without data. Keys stay in `missing` until
  // Destroy.
  if (missing.contains(slot.key)) return true;
  if (slot.IsBundleItself()) {
    const auto bundle = bundles.Find(slot.wanted.dataPath);
    if (bundle) Hold(slot, slot.key, nullptr, bundle);
    return bundle != nullptr;
  }
  if (slot.wanted.names.size() > 1 || slot.Is(Option::AllRead) || slot.Is(Option::AllSubAssets)) return false;
  const auto found = assets.find(slot.key);
  if (found != assets.end()) Hold(slot, slot.key, found->second);
  return found != assets.end();
}

// Returns false if a required asset is missing.
bool AsyncLoadingManager::TakeFromSource(Slot& slot) {
  if (slot.Is(Option::OnlyGetServer)) return true;
  // An optional bundle in the package that doesn't open counts as done without data; any other
  // missing bundle is left to Load.
  if (slot.IsBundle() && !slot.bundle) return slot.isInPackage && slot.Is(Option::Optional);
  const auto pieces = PiecesOf(slot);
  const bool mayMiss = slot.Is(Option::Optional) || slot.wanted.names.size() > 1;
  // Checked before the loop, so that a failed attempt leaves neither held assets nor keys in
  // `missing` behind.
  if (!mayMiss && !std::ranges::all_of(pieces, [](const Piece& piece) { return piece.content != nullptr; }))
    return false;
  for (const auto& piece : pieces) {
    if (!piece.content) {
      // If "a" and "b" are requested and the bundle has only "a", then "a" is held, "b" is noted
      // here, and the request succeeds.
      missing.insert(piece.key);
      continue;
    }
    auto& asset = assets[piece.key];
    if (!asset) asset = std::make_shared<LoadedAsset>(piece.content, slot.bundle ? slot.bundle->file : "");
    Hold(slot, piece.key, asset);
  }
  if (slot.IsBundleItself()) Hold(slot, slot.key, nullptr, slot.bundle);
  return true;
}

void AsyncLoadingManager::Hold(Slot& slot, const std::string& key, std::shared_ptr<LoadedAsset> asset,
                               BundlePtr bundle) {
  const auto scope = slot.wanted.scope;
  // Resident assets go to the System level, whatever the request says. Each entry in `loaded`
  // stands for one reference that ClearLoadedData gives back.
  const auto level = scope == Scope::Resident ? CacheLevel::System : slot.wanted.cacheLevel;
  slot.loaded.push_back(data.Add({key, scope, level, std::move(asset), std::move(bundle)}));
}

void AsyncLoadingManager::Complete(const SlotPtr& slot) const {
  if (!slot->wanted.complete) return;
  // An exception that got out would end Work, and no later request would be handled.
  try {
    slot->wanted.complete(AsyncLoadingRequest(slot));
  } catch (...) {
    engine::LogError("The request for " + slot->key + " is done, but its callback failed:");
    engine::LogException(std::current_exception());
  }
}

void AsyncLoadingManager::Tidy() {
  constexpr int kFramesForAssets = 1, kFramesForBundles = 4;
  // Runs once a frame while the queue is empty: the first frame drops assets, the fourth closes
  // bundles, and then nothing happens until a request or a release sets the count back to 0.
  if (quietFrames == kFramesForBundles) return;
  ++quietFrames;
  if (quietFrames == kFramesForAssets) DropUnusedAssets();
  if (quietFrames == kFramesForBundles) bundles.CloseUnused();
}

void AsyncLoadingManager::DropUnusedAssets() {
  // A count of 1 is the map's own reference.
  std::erase_if(assets, [](const auto& entry) { return entry.second.use_count() == 1; });
}

std::shared_ptr<LoadedAsset> AsyncLoadingManager::Held(const std::string& key) const {
  const auto found = assets.find(key);
  // An asset that only the map still holds counts as released, though it hasn't been dropped yet.
  return found != assets.end() && found->second.use_count() > 1 ? found->second : nullptr;
}

void AsyncLoadingManager::Release(Loaded& loaded) {
  data.Release(loaded);
  quietFrames = 0;
}

void AsyncLoadingManager::ClearData(Scope scope, CacheLevel level) {
  data.Clear(scope, level);
  quietFrames = 0;
}

void AsyncLoadingManager::ClearData(Scope scope, CacheLevel level, const std::string& key) {
  // `loaded` is a copy of the pointer, which keeps the entry alive while Release takes it out of
  // its level.
  if (const auto loaded = data.Find(scope, level, key)) Release(*loaded);
}

void AsyncLoadingManager::Resolve() {
  // The references of the old scene must go first, or its assets would still count as used. This
  // doesn't wait for the quiet frames of Tidy.
  data.Resolve();
  DropUnusedAssets();
  bundles.CloseUnused();
}

size_t AsyncLoadingManager::GetRequestListAddDLIndicatorCount() const {
  return std::ranges::count_if(queue, [](const SlotPtr& slot) { return slot->Is(Option::AddLoadIndicator); });
}

float AsyncLoadingManager::GetCurrentRequestProgress() const { return current ? current->Progress() : 0; }

Task<> AsyncLoadingManager::IsFinishLoading() const {
  co_await engine::Until([] { return Instance().queue.empty(); });
}

Task<> AsyncLoadingManager::FinishForNextScene() const {
  for (const auto& slot : queue) {
    // Optional requests and mere downloads of this scene are neither cancelled here nor waited for
    // below.
    if (slot->wanted.scope != Scope::Current || slot->Is(Option::Optional) || slot->Is(Option::OnlyGetServer)) continue;
    slot->Cancel();
    slot->isForNobody = true;
  }
  co_await engine::Until([] {
    return std::ranges::all_of(Instance().queue, [](const SlotPtr& slot) {
      return slot->isCancelled || slot->wanted.scope == Scope::Current || slot->Is(Option::Optional);
    });
  });
}

void AsyncLoadingManager::ClearAllRequest() {
  for (const auto& slot : queue) {
    slot->Cancel();
    slot->isForNobody = true;
  }
}

rx::Guard AsyncLoadingManager::TolerateFailures() {
  // Only the first of several overlapping guards starts afresh; a second one keeps what has been
  // noted since.
  if ((*tolerated)++ == 0) hasLeftOut = false;
  // The guard shares the counter, so it can be released after the manager is gone. The queue needs
  // the manager, hence Exists().
  return rx::Guard([count = tolerated] {
    --*count;
    if (!Exists()) return;
    for (const auto& slot : Instance().queue) {
      if (slot->wanted.scope == Scope::Current && slot->Is(Option::Optional)) slot->Cancel();
    }
  });
}

void AsyncLoadingManager::Destroy() {
  // Set first, so that nothing new is queued while the rest is released. `data` is then cleared
  // before the assets, whose use counts would otherwise keep them.
  isDestroying = true;
  ClearAllRequest();
  data.Clear();
  missing.clear();
  DropUnusedAssets();
  bundles.CloseUnused();
}

}  // namespace assets
