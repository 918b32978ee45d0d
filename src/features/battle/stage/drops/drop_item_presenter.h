// Shows the boxes that enemies drop one after another, and limits their number on the screen.

#pragma once

#include <deque>

#include "engine/scene/scene_object.h"
#include "features/battle/characters/character_events.h"

namespace battle {

class DropItemView;

class DropItemPresenter {
 public:
  DropItemPresenter();

  // Ignores boxes for which the battle settings have no position.
  void Request(const engine::Transform& root, const std::vector<BoxColor>& colors);
  void Clear();  // removes all boxes, those to come included
  void SetSlow(float seconds) { slowRemainingTime = seconds; }

 private:
  struct DropItemRequest {
    BoxColor color;
    glm::vec3 startPos;
    float height;
    float reserveTimer;  // remaining seconds until the box may appear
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
