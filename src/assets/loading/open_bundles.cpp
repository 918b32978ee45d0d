#include "assets/loading/open_bundles.h"

#include "engine/io/file_in_use.h"
#include "engine/task/waits.h"

namespace assets {
namespace {

BundlePtr OpenFile(const std::filesystem::path& file) {
  const engine::FileInUse mark(file);
  auto content = engine::AssetBundle::Open(file);
  return content ? std::make_shared<const OpenBundle>(std::move(content), file) : nullptr;
}

}  // namespace

BundlePtr OpenBundles::Find(const std::string& name) const {
  const auto found = open.find(name);
  return found == open.end() ? nullptr : found->second;
}

engine::Task<BundlePtr> OpenBundles::Open(std::string name, std::filesystem::path file, bool isAsync) {
  if (const auto found = Find(name)) return engine::Finished(found);
  if (const auto found = opening.find(name); found != opening.end()) return found->second;
  const auto reading = Read(name, std::move(file), isAsync);
  if (!reading.IsDone()) opening[name] = reading;
  return reading;
}

engine::Task<BundlePtr> OpenBundles::Read(std::string name, std::filesystem::path file, bool isAsync) {
  BundlePtr bundle;
  if (isAsync) {
    const auto reading = engine::OnWorker([file] { return OpenFile(file); });
    bundle = co_await reading;
  } else {
    bundle = OpenFile(file);
  }
  opening.erase(name);
  if (bundle) open[name] = bundle;
  co_return bundle;
}

void OpenBundles::CloseUnused() {
  std::erase_if(open, [](const auto& entry) { return entry.second.use_count() == 1; });
}

}  // namespace assets
