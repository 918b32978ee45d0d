#include "assets/loading/slot.h"

#include "engine/errors.h"
#include "engine/text/parse_number.h"

namespace assets {
namespace {

uint32_t ReadId(const std::string& path) {
  if (const auto id = engine::ParseNumber<uint32_t>(path)) return *id;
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

bool Slot::IsLatePicture() const { return Is(Option::Optional) && !isCancelled && fetching && !fetching.IsDone(); }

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
