#include "assets/loading/slot.h"

#include <charconv>

#include "engine/errors.h"

namespace assets {
namespace {

uint32_t ReadId(const std::string& path) {
  uint32_t id = 0;
  const char* const end = path.data() + path.size();
  const auto read = std::from_chars(path.data(), end, id);
  if (read.ec == std::errc() && read.ptr == end) return id;
  throw engine::ArgumentError("Invalid AssetBundleName. (" + path + ")", "dataPath");
}

}  // namespace

Slot::Slot(AssetRequest request)
    : wanted(std::move(request)),
      key(wanted.names.size() == 1 ? MakeKey(wanted.dataPath, wanted.names.front()) : wanted.dataPath),
      isInPackage(IsBundle() && Is(Option::FromStreamingAssets)) {
  if (IsBundle() && !isInPackage) id = ReadId(wanted.dataPath);
}

bool Slot::IsBundleItself() const {
  return IsBundle() && !Is(Option::AllRead) && !Is(Option::OnlyGetServer) &&
         std::ranges::all_of(wanted.names, &std::string::empty);
}

float Slot::Progress() const {
  const float fetched = isInPackage || !IsBundle() ? 1 : download ? download->progress : 0;
  if (Is(Option::OnlyGetServer) || !IsBundle()) return fetched;
  return (fetched + (bundle || left.IsDone() ? 1.f : 0.f)) / 2;
}

void Slot::Cancel() {
  isCancelled = true;
  fetching.Dispose();
  download.reset();
}

}  // namespace assets
