// Shows the player's own name, title and guild on a name plate. Name and title are updated when they change.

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
