// Schedules the boxes that enemies drop: a short hold, then one after another, and never too many at once.

#pragma once

#include <deque>

#include "engine/scene/scene_object.h"
#include "features/battle/characters/character_events.h"

namespace battle {

class DropItemView;

class DropItemPresenter {
 public:
  DropItemPresenter();

  // At most one box for each position of the battle settings.
  void Request(const engine::Transform& root, const std::vector<BoxColor>& colors);
  void SetSlow(float seconds) { slowRemainingTime = seconds; }

 private:
  struct DropItemRequest {
    BoxColor color;
    glm::vec3 startPos;
    float height;
    float reserveTimer;  // seconds of its hold that are left
  };

  void Update(float dt);
  void UpdateSpawning(float dt);
  DropItemView& TakeView();
  void Rush();
  void AdvanceViews(float dt, float slowRate);

  std::deque<DropItemRequest> reserved, queued;
  std::vector<engine::Weak<DropItemView>> activeViews, idleViews;  // the oldest first
  float dropTimer = 0, slowRemainingTime = 0;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
