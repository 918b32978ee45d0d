// Fills a name plate with the player's own name and title as they change, and with their guild once.

#pragma once

#include "engine/task/task_owner.h"
#include "features/home/field/characters/field_player_info_view.h"

namespace home {

class FieldPlayerInfoPresenter : public engine::TaskOwner {
 public:
  explicit FieldPlayerInfoPresenter(FieldPlayerInfoView& plate);

 private:
  engine::Task<> ShowGuild(uint64_t playerId);

  engine::Weak<FieldPlayerInfoView> view;
};

}  // namespace home
