// What the own player can do with a thing of the field, as the war is now.

#pragma once

#include <optional>

#include "features/gvg/war/rules/war.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

// By the number of a player or the id of a facility, beast or battle.
struct ActionTarget {
  eActionTargetType type{};
  int id = 0;

  bool operator==(const ActionTarget&) const = default;
};

struct ActionOffer {
  using Message = proto::GvgGeneralMessage;

  eActionMenu menu = eActionMenu::None;
  int battleId = kNoneBattleId;                  // of the battle to join or to cheer
  std::optional<Message::Enum> refusal;          // why there is no menu, where the player should know
  int freePlaces = 0, cheerCoolDownSeconds = 0;  // in that battle, for the own side
};

ActionOffer OfferFor(const War& war, const Player& own, ActionTarget target);

// Near enough, in plain sight, and free to act.
bool CanAction(const War& war, const Player& own, Pos target);
// Where a target stands; none once it has gone.
std::optional<Pos> PositionOf(const War& war, ActionTarget target);

}  // namespace gvg
