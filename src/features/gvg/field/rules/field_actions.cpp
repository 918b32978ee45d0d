/*
 * Maps a target on the field to a menu, a refusal message or an empty offer, without changing the
 * war. OfferFor finds the target's position, rules out facilities that can't be fought over,
 * checks reach and sight with CanAction, and then lets OfferInReach branch by the target's type.
 * Players and beasts that are already fighting lead to OfferForBattle, the same offer that a
 * battle itself gives.
 */
#include "features/gvg/field/rules/field_actions.h"

#include <algorithm>

#include "features/gvg/field/rules/sight.h"

namespace gvg {
namespace {

using Message = ActionOffer::Message;
using enum eActionMenu;

bool IsJoinable(const War& war, const Player& own, int battleId) {
  const auto battle = war.FindBattle(battleId);
  return battle && battle->CanJoin(own) == BattleErr::None;
}

ActionOffer OfferForBattle(const War& war, const Player& own, int battleId) {
  const auto battle = war.FindBattle(battleId);
  if (!battle) return {};
  const auto error = battle->CanJoin(own);
  // Only these two errors hide the battle. Any other error still gives the menu, but with
  // freePlaces at 0.
  if (error == BattleErr::CantJoinToEnemyPvE || error == BattleErr::CantJoinToEnemyNeutralPvM) return {};
  // The places that still hold kEmptyPlayerNo are the free ones. The own team must have an entry
  // in `sides`, as `at` throws otherwise.
  const auto& places = battle->sides.at(own.team).joinPlayerHistory;
  const auto free = static_cast<int>(std::ranges::count(places, kEmptyPlayerNo));
  return {.menu = BreakInto_Cheer_Menu,
          .battleId = battleId,
          .refusal = {},
          .freePlaces = error == BattleErr::None ? free : 0,
          .cheerCoolDownSeconds = std::max(0, battle->RemainCheerCoolDownTime(own.team))};
}

ActionOffer OfferForPlayer(const War& war, const Player& own, const Player& target) {
  if (target.IsDead()) return {};
  // This comes before the team check, so a fighting player of the own side also leads to the
  // battle's offer. The own side and the sanctuary matter only for players who aren't fighting.
  if (target.battleId != kNoneBattleId) return OfferForBattle(war, own, target.battleId);
  if (target.team == own.team || war.TargetIsInSanctuary(target)) return {};
  return {.menu = Battle_Menu};
}

ActionOffer OfferForOwnFacility(const War& war, const Player& own, const Facility& facility) {
  if (facility.battleIds.empty()) return {.menu = IsConstruction(facility.mapObjType) ? Dismantle_LongTap : None};
  const auto isJoinable = [&](int id) { return IsJoinable(war, own, id); };
  if (std::ranges::any_of(facility.battleIds, isJoinable)) return {.menu = Defense_Menu};
  // No battle can be joined here, so the last one alone decides the message. The list can't be
  // empty, because that case returned above.
  const auto last = war.FindBattle(facility.battleIds.back());
  const bool isFull = last && last->CanJoin(own) == BattleErr::Full;
  return {.refusal = isFull ? Message::FacilityDefenseLimitMember : Message::UnknownJoinDefenseBattle};
}

ActionOffer OfferForFacility(const War& war, const Player& own, const Facility& facility) {
  if (facility.occupiedTeam == own.team) return OfferForOwnFacility(war, own, facility);
  const auto& battles = facility.battleIds;
  const bool isCrowded = std::ssize(battles) >= kMaxFacilityBattle;
  if (facility.occupiedTeam == eTeam::None) {
    const bool isOwnFight = std::ranges::any_of(battles, [&](int id) {
      const auto battle = war.FindBattle(id);
      return battle && battle->battleMasterTeam == own.team;
    });
    // A neutral facility is never refused for being crowded. It gets the larger menu if the own
    // side already leads a battle there or the limit is reached. A single battle led by the other
    // side, below the limit, still gives the plain Battle_Menu.
    return {.menu = isOwnFight || isCrowded ? BreakInto_Battle_Menu : Battle_Menu};
  }
  const bool hasPlace = std::ranges::any_of(battles, [&](int id) { return IsJoinable(war, own, id); });
  // At the limit, only a battle that the player can join keeps the menu. Below it, the menu stays
  // even if none can be joined.
  if (isCrowded && !hasPlace) return {.refusal = Message::FacilityAttackLimitMember};
  return {.menu = battles.empty() ? Battle_Menu : BreakInto_Battle_Menu};
}

ActionOffer OfferInReach(const War& war, const Player& own, ActionTarget target) {
  switch (target.type) {
    case eActionTargetType::Player:
      // The lookups in this switch don't check for a missing target. They rely on OfferFor, which
      // has already found the target through PositionOf.
      return OfferForPlayer(war, own, *war.GetPlayer(target.id));
    case eActionTargetType::Facility:
      return OfferForFacility(war, own, *war.GetFacility(target.id));
    case eActionTargetType::Beast: {
      const int battleId = war.beasts.at(target.id)->battleId;
      return battleId == kNoneBattleId ? ActionOffer{.menu = Battle_Menu} : OfferForBattle(war, own, battleId);
    }
    case eActionTargetType::Battle:
      return OfferForBattle(war, own, target.id);
    default:
      return {};
  }
}

}  // namespace

bool CanAction(const War& war, const Player& own, Pos target) {
  // The distance is compared first, so the walk along the line of sight runs only for targets
  // within view. A target exactly at the view length is near enough.
  return PosUtil::Distance(own.nowPos, target) <= own.CurrentViewLength() &&
         !EnemySearch::ExistObstacleToTarget(war, own.nowPos, target) && own.state == ePlayerState::Field;
}

std::optional<Pos> PositionOf(const War& war, ActionTarget target) {
  // Serves each container that is keyed by id. `position` is called only for an entry that exists.
  const auto find = [&](const auto& things, auto position) {
    const auto found = things.find(target.id);
    return found == things.end() ? std::nullopt : std::optional(position(*found->second));
  };
  const auto ofCell = [](const auto& thing) { return GetPosFromCellId(thing.cellId); };
  switch (target.type) {
    case eActionTargetType::Player: {
      const auto player = war.GetPlayer(target.id);
      return player ? std::optional(player->nowPos) : std::nullopt;
    }
    case eActionTargetType::Facility:
      return find(war.facilities, ofCell);
    case eActionTargetType::Beast:
      return find(war.beasts, ofCell);
    case eActionTargetType::Battle:
      return find(war.battles, [](const Battle& battle) { return battle.battleFieldPos; });
    default:
      return std::nullopt;
  }
}

ActionOffer OfferFor(const War& war, const Player& own, ActionTarget target) {
  const auto position = PositionOf(war, target);
  if (!position) return {};
  if (target.type == eActionTargetType::Facility) {
    const auto& facility = *war.GetFacility(target.id);
    const bool isEnemys = facility.occupiedTeam != eTeam::None && facility.occupiedTeam != own.team;
    // The facility checks come before CanAction, so the message about invincibility appears even
    // for a facility out of reach. It concerns enemy facilities only; an invincible one of the own
    // side goes on to the normal offer.
    if (!BattleTypeTable(facility.mapObjType) || !facility.HasHp()) return {};
    if (isEnemys && facility.IsInvincible()) return {.refusal = Message::InvincibleFacilityNotAttack};
  }
  return CanAction(war, own, *position) ? OfferInReach(war, own, target) : ActionOffer();
}

}  // namespace gvg
