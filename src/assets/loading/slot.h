// One request on its way, shared by the loading manager and whoever made it. For these two only.

#pragma once

#include <optional>

#include "assets/downloads/downloads.h"
#include "assets/loading/loaded_data.h"

namespace assets {

struct Slot {
  explicit Slot(AssetRequest request);

  bool Is(Option option) const { return Has(wanted.option, option); }
  bool IsBundle() const { return wanted.category == Category::AssetBundle; }
  // Whether it wants the bundle and no asset in it.
  bool IsBundleItself() const;
  // Whether it still waits for a file that the next requests needn't wait for.
  bool IsLatePicture() const;
  // 0 to 1: half of it is the way to the device.
  float Progress() const;
  void Cancel();

  const AssetRequest wanted;
  const std::string key;
  uint32_t id = 0;           // of a downloadable resource
  bool isInPackage = false;  // of the client
  bool isCancelled = false;
  bool isForNobody = false;  // all were cancelled at once: the scene ends, and whoever waits ends with it

  std::shared_ptr<const Download> download;
  std::string problem;         // why the file did not come
  bool isUnavailable = false;  // the server doesn't have it
  BundlePtr bundle;
  engine::Task<> fetching;  // until the bundle is open

  std::vector<LoadedPtr> loaded;
  engine::TaskSource<> left;  // the queue, one way or the other
};

}  // namespace assets
