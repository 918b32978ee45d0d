// Adds up the progress of several downloads, for a single gauge.

#pragma once

#include <cstdint>

#include "engine/rx/property.h"

namespace ui {

class LoadingProgressReporter {
 public:
  LoadingProgressReporter(int totalCount, uint64_t totalSize) : totalCount(totalCount), totalSize(totalSize) {}

  int TotalCount() const { return totalCount; }
  rx::Observable<int> ObserveCount() const { return count; }
  rx::Observable<float> ObserveProgress() const { return progress; }

  void ReportProgress(float value) { progress = value; }
  // Reports a completed download. The progress never decreases.
  void Done(uint64_t size);

  float CalculateDownloadedProgress() const { return Share(doneSize); }
  // Returns the contribution of a running download.
  float CalculateDownloadingProgress(uint64_t size, float done) const { return Share(size) * done; }

 private:
  float Share(uint64_t size) const {
    return totalSize == 0 ? 1 : static_cast<float>(size) / static_cast<float>(totalSize);
  }

  const int totalCount;
  const uint64_t totalSize;
  uint64_t doneSize = 0;
  rx::ReactiveProperty<int> count;
  rx::ReactiveProperty<float> progress;
};

inline void LoadingProgressReporter::Done(uint64_t size) {
  count = count.Value() + 1;
  doneSize += size;
  if (CalculateDownloadedProgress() > progress.Value()) progress = CalculateDownloadedProgress();
}

}  // namespace ui
