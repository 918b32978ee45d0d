/*
 * Takes each requested box through three stages: reserved until its delay is over, queued until
 * there is room for it, and active while its view plays. Each frame advances the delays, then the
 * visible views, then starts at most one queued box and finally speeds up the oldest ones if too
 * many are waiting. Finished views are deactivated and kept for reuse. Slow motion stretches the
 * delays, the spawn interval and the views alike.
 */
#include "features/battle/stage/drops/drop_item_presenter.h"

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "features/battle/stage/drops/drop_item_view.h"
#include "figures/data/preset.h"
#include "figures/presets/battle_settings.h"

namespace battle {

using figures::BattleSettings;

DropItemPresenter::DropItemPresenter() {
  engine::FrameLoop& loop = engine::FrameLoop::Current();
  subscriptions << loop.Every(engine::Phase::Update, [this, &loop] { Update(static_cast<float>(loop.Time().delta)); });
  // `subscriptions` is the last member and so is destroyed first, which means that Clear still
  // finds the lists alive.
  subscriptions << rx::Guard([this] { Clear(); });
}

void DropItemPresenter::Clear() {
  reserved.clear();
  queued.clear();
  for (auto* const views : {&activeViews, &idleViews}) {
    for (const auto& view : *views) {
      if (view) view->Object().Destroy();
    }
    views->clear();
  }
}

void DropItemPresenter::Request(const engine::Transform& root, const std::vector<BoxColor>& colors) {
  const BattleSettings& settings = BattleSettings::Settings();
  for (size_t i = 0; i < std::min(colors.size(), settings.dropItemPositionList.size()); ++i) {
    const glm::vec3 place = settings.dropItemPositionList[i];
    // Only x and z of the place shift the start, along the right and forward directions of the
    // root. Its y is passed on as the height to rise.
    const glm::vec3 start = root.Position() + root.Forward() * place.z + root.Right() * place.x;
    reserved.push_back({colors[i], start, place.y, settings.dropItemReserveTime});
  }
}

void DropItemPresenter::Update(float dt) {
  // The slow motion itself runs out in unslowed time; only the values multiplied by `slowRate` are
  // stretched.
  slowRemainingTime = std::max(slowRemainingTime - dt, 0.f);
  const float slowRate = slowRemainingTime > 0 ? BattleSettings::Settings().slowFactor : 1;

  // All boxes wait for the same time, so the first in the list is due first.
  for (DropItemRequest& request : reserved) request.reserveTimer -= dt * slowRate;
  for (; !reserved.empty() && reserved.front().reserveTimer <= 0; reserved.pop_front())
    queued.push_back(reserved.front());

  // Views advance before spawning, so a box that ends in this frame makes room for a new one and
  // its view can be reused at once.
  AdvanceViews(dt, slowRate);
  UpdateSpawning(dt * slowRate);
  Rush();
}

void DropItemPresenter::AdvanceViews(float dt, float slowRate) {
  std::erase_if(activeViews, [&](const engine::Weak<DropItemView>& view) {
    // A view that was destroyed elsewhere is dropped and doesn't become idle. Rush relies on this
    // when it uses the entries without a check.
    if (!view) return true;
    view->Advance(dt, slowRate);
    if (!view->IsOver()) return false;
    view->Object().SetActive(false);
    idleViews.push_back(view);
    return true;
  });
}

void DropItemPresenter::UpdateSpawning(float dt) {
  const BattleSettings& settings = BattleSettings::Settings();
  dropTimer -= dt;
  // While nothing is queued, the timer can't fall below one interval, so a long quiet time doesn't
  // release a burst. With an interval of 0.2 and frames of 0.02, the first box starts at -0.22 and
  // leaves -0.02, the next starts at -0.04 and leaves 0.16, and the third has to wait.
  if (queued.empty()) dropTimer = std::max(dropTimer, -settings.dropItemInterval);
  if (queued.empty() || dropTimer >= 0 || std::ssize(activeViews) >= settings.dropItemMax) return;

  dropTimer += settings.dropItemInterval;
  const DropItemRequest request = queued.front();
  queued.pop_front();
  TakeView().Play(request.color, request.startPos, request.height);
}

// Reuses an idle view or builds one, and appends it to the active list, which keeps that list
// ordered by age for Rush.
DropItemView& DropItemPresenter::TakeView() {
  if (idleViews.empty())
    idleViews.emplace_back(&engine::Build<DropItemView>({.layout = engine::LoadLayout("Battle/DropItem")}));
  activeViews.push_back(idleViews.back());
  idleViews.pop_back();
  activeViews.back()->Object().SetActive(true);
  return *activeViews.back();
}

// Speeds up the oldest boxes if others are waiting.
void DropItemPresenter::Rush() {
  const BattleSettings& settings = BattleSettings::Settings();
  const auto excess = std::ssize(activeViews) + std::ssize(queued) - settings.dropItemMax;
  // With a maximum of 5, 5 active and 2 queued boxes, the excess is 2: the three oldest boxes each
  // gain twice the acceleration in this frame, up to the rush rate.
  for (ptrdiff_t i = 0; i <= excess && i < std::ssize(activeViews); ++i) {
    float& rate = activeViews[static_cast<size_t>(i)]->overRate;
    rate = std::min(rate + settings.dropItemRushAcceleration * static_cast<float>(excess), settings.dropItemRushRate);
  }
}

}  // namespace battle
