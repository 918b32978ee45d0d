// Makes the models of gachas from the master data and the player's histories.

#pragma once

#include "features/economy/gacha/rules/gacha_model.h"
#include "scene/args/economy_args.h"

namespace economy {

struct GachaRepository {
  static constexpr uint32_t TutorialGachaId = scene::GachaTopArg::kTutorialGachaId;

  // All open gachas: those that can be drawn first, then by priority and id.
  static std::vector<GachaModel> CreateAllInSession(bool isTutorial);
  static GachaModel CreateById(uint32_t id);  // NullReference for an id that the master data lacks
  static GachaModel CreateGacha(const pmaster::Gacha& row);

  static master::List<pmaster::GachaPickup> FindPickups(uint32_t gachaId);  // highest priority first
  static master::Rows<pmaster::GachaPool> FindPools(uint32_t gachaPoolId);
};

}  // namespace economy
