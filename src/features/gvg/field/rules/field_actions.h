// Finds the actions that the own player has for an object on the field in the current state of the war.

#pragma once

#include <optional>

#include "features/gvg/war/rules/war.h"
#include "proto/enum_guild.pb.h"

namespace gvg {

// `id` is the number of a player, or the id of a facility, beast or battle.
struct ActionTarget {
  eActionTargetType type{};
  int id = 0;

  bool operator==(const ActionTarget&) const = default;
};

struct ActionOffer {
  using Message = proto::GvgGeneralMessage;

  eActionMenu menu = eActionMenu::None;
  int battleId = kNoneBattleId;                  // the battle to join or to cheer
  std::optional<Message::Enum> refusal;          // the reason for having no menu, if the player should see it
  int freePlaces = 0, cheerCoolDownSeconds = 0;  // in that battle, for the own side
};

ActionOffer OfferFor(const War& war, const Player& own, ActionTarget target);

// Tells whether the player is free to act, near enough, and sees the target.
bool CanAction(const War& war, const Player& own, Pos target);
// The position of a target; none if it no longer exists.
std::optional<Pos> PositionOf(const War& war, ActionTarget target);

}  // namespace gvg
