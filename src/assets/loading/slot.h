// The state of a request, shared by the loading manager and the request's handles. Only these two use it.

#pragma once

#include <optional>

#include "assets/downloads/downloads.h"
#include "assets/loading/loaded_data.h"

namespace assets {

struct Slot {
  explicit Slot(AssetRequest request);

  bool Is(Option option) const { return Has(wanted.option, option); }
  bool IsBundle() const { return wanted.category == Category::AssetBundle; }
  // Tells whether the bundle was requested without any asset in it.
  bool IsBundleItself() const;
  // Tells whether a picture is still being downloaded, so that later requests may overtake it.
  bool IsLatePicture() const;
  // From 0 to 1; the download is the first half.
  float Progress() const;
  void Cancel();

  const AssetRequest wanted;
  const std::string key;
  uint32_t id = 0;           // number of a downloadable resource
  bool isInPackage = false;  // in the client's package
  bool isCancelled = false;
  bool isForNobody = false;  // set if all requests are cancelled at once, which also cancels awaiting tasks

  std::shared_ptr<const Download> download;
  std::string problem;         // reason for a failed download
  bool isUnavailable = false;  // the server lacks the file
  bool isUnsaved = false;      // the device can't save the file
  bool isSecondCopy = false;   // the first one couldn't be opened
  BundlePtr bundle;
  engine::Task<> fetching;  // runs until the bundle is open

  std::vector<LoadedPtr> loaded;
  engine::TaskSource<> left;  // completes when the request leaves the queue for any reason
};

}  // namespace assets
