/*
 * Loads the timelines of one bundle in a task and stores them by state name, so that a state
 * machine can be built from them. The constructor starts the task, which requests the assets,
 * waits for them and then for its turn to read them. The states are complete only when the task is
 * done, so merging and creating come after it.
 */
#include "figures/actions/state_asset_loader.h"

#include "engine/loop/per_loop.h"
#include "engine/task/waits.h"
#include "figures/actions/timeline_asset.h"
#include "figures/data/bundle_request.h"
#include "figures/effects/effect.h"

namespace figures {
namespace {

// Loaders of several characters often get their bundles at once. Reading all their timelines takes longer than a frame,
// so each frame reads only some of them.
engine::Task<> WaitForTurn(size_t timelines) {
  constexpr size_t kMostInFrame = 80;
  struct Turn {
    uint64_t frame = 0;
    size_t timelines = 0;
  };
  auto& turn = engine::PerLoop<Turn>();
  // The count is checked before it is raised, so a large set is never stuck. With 79 timelines
  // counted, a loader of 30 still goes and makes it 109; the next one waits for another frame,
  // where the first to arrive resets the count.
  do {
    co_await engine::NextFrame();
    const uint64_t frame = engine::FrameLoop::Current().Time().frame;
    if (std::exchange(turn.frame, frame) != frame) turn.timelines = 0;
  } while (turn.timelines >= kMostInFrame);
  turn.timelines += timelines;
}

}  // namespace

// The task uses the names, so they are declared, and thus initialized, before it. Without
// timelines nothing is requested.
StateAssetLoader::StateAssetLoader(StateAssetNames assetNames, bool standIn)
    : names(std::move(assetNames)), loading(names.timelines.empty() ? engine::Finished() : Load(standIn)) {}

// The task writes to members, so it is disposed of before they are destroyed.
StateAssetLoader::~StateAssetLoader() { loading.Dispose(); }

engine::Task<> StateAssetLoader::Load(bool standIn) {
  // Keep the bundle open while reading the timelines, as they may refer to motions in it.
  const BundleRequest bundle(names.bundle, {});
  // This request is a member, unlike the other two, so it lasts as long as the loader.
  if (!names.effect.empty())
    effect = std::make_unique<BundleRequest>(names.bundle, std::vector{names.effect}, assets::CacheLevel::Effect);
  const BundleRequest timelines(names.bundle, names.timelines);
  co_await bundle;
  if (effect) co_await *effect;
  co_await timelines;
  co_await WaitForTurn(names.timelines.size());

  for (const std::string& name : names.timelines) {
    if (const auto asset = timelines.Get<engine::Asset>(name))
      states[StateNameResolver::ResolveFromAssetName(name)] = ReadTimelineAsset(name, asset->content);
  }
  if (!states.empty() || !standIn) co_return;
  engine::LogWarning("The bundle " + names.bundle + " lacks " + names.timelines.front() + "; its states end at once.");
  for (const std::string& name : names.timelines)
    states[StateNameResolver::ResolveFromAssetName(name)] = StandInTimeline(name);
}

void StateAssetLoader::Create() const {
  constexpr int kPreparedCopies = 3;
  if (!names.effect.empty() && Effect::Instance().IsEnableAndDisplay())
    Effect::Instance().LoadRequest(names.bundle, names.effect, kPreparedCopies);
}

StateAssets MergeBaseState::Merge(const StateAssetLoader& base, const StateAssetLoader* unique) {
  StateAssets merged = base.States();
  if (!unique) return merged;
  for (const auto& [name, timeline] : unique->States()) {
    // The second value is false if a base state was replaced.
    if (!merged.insert_or_assign(name, timeline).second)
      engine::LogWarning("BaseState contains the unique target state. stete:" + name + ".");
  }
  return merged;
}

}  // namespace figures
