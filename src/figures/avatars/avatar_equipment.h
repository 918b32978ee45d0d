// Determines an avatar's look: the character of its main equipment with the skins over it. A missing front companion,
// unknown equipment and a shown skin without a character are errors.

#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "figures/avatars/avatar_create_data.h"
#include "figures/avatars/stylish_flag.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class EquipmentCharacter;
}
namespace proto {
class BattlePlayer;
class FieldPlayerDetail;
class PlayerDetail;
}  // namespace proto
namespace puser {
class JobDeck;
class Player;
}  // namespace puser
namespace realtime::messages {
struct Avatar;
}

namespace figures {

// The visible equipment of a deck's line; 0 is an empty slot.
template <class Id>
struct Outfit {
  Id front = 0, stylishHead = 0, stylishBody = 0, costume = 0, stylishWeapon = 0, stylishDevice = 0;
  uint32_t stylishFlag = 0;  // bits of a StylishFlag
};
using OwnedOutfit = Outfit<uint64_t>;   // with ids of puser.Equipment
using MasterOutfit = Outfit<uint32_t>;  // with ids of pmaster.Equipment

// Converts an owned piece's id to its master data id; 0 if it is unknown.
using EquipmentLookup = std::function<uint32_t(uint64_t ownedId)>;
EquipmentLookup StoredEquipments(const app::StoredContext& stored);

// Searches a repeated field of puser.Equipment, which must outlive the result.
template <class Equipments>
EquipmentLookup ListedEquipments(const Equipments& equipments) {
  return [&equipments](uint64_t ownedId) -> uint32_t {
    for (const auto& equipment : equipments) {
      if (equipment.id() == ownedId) return equipment.equipment_id();
    }
    return 0;
  };
}

struct AvatarEquipment {
  struct SkinData {
    StylishFlag::Position position;
    const pmaster::EquipmentCharacter* master;
  };

  // Uses the first line of the deck that has a front companion.
  static AvatarCreateData CreateFromStoredData(const app::StoredContext& stored);
  static AvatarCreateData CreateFromPlayerDetail(const proto::PlayerDetail& detail);
  static AvatarCreateData CreateFromFieldPlayerDetail(const proto::FieldPlayerDetail& detail);
  static AvatarCreateData CreateFromBattlePlayer(const proto::BattlePlayer& player);
  static AvatarCreateData CreateFromJobDeckAndEquipments(const puser::JobDeck& deck, const EquipmentLookup& equipments);

  // Uses line 0, 1 or 2. The first function returns none for another index or an empty line.
  static std::optional<AvatarCreateData> CreateFromJobDeckAndIndexAndEquipments(const puser::JobDeck& deck, int index,
                                                                                const EquipmentLookup& equipments);
  static AvatarCreateData CreateFromBattlePlayer(const proto::BattlePlayer& player, int index);

  static AvatarCreateData CreateFromBattleAvatar(const realtime::messages::Avatar& avatar);
  static AvatarCreateData CreateFromPlayerEquipment(const OwnedOutfit& outfit, const EquipmentLookup& equipments);
  static AvatarCreateData CreateFromMasterEquipment(const MasterOutfit& outfit);

  // Uses the player's outfit if the equipment is one of their favourites, otherwise no skins.
  static AvatarCreateData CreateWithFavoriteAndStoredEquipment(const puser::Player& player, uint32_t equipmentId,
                                                               const EquipmentLookup& equipments);

  // Later skins replace earlier ones.
  static AvatarCreateData CreateWithSkin(const pmaster::EquipmentCharacter& main,
                                         const std::vector<SkinData>& skins = {});
  // None, with a logged error, for an unknown character. `overwrite` may be null.
  static std::optional<AvatarCreateData> CreateWithSkinFromEquipmentCharacerId(
      uint32_t characterId, const pmaster::EquipmentCharacter* overwrite);

  // Null for id 0 or a character that the master data lacks.
  static const pmaster::EquipmentCharacter* GetEquipmentCharacter(uint32_t equipmentId);
  // Throws if the character is missing.
  static const pmaster::EquipmentCharacter& GetFrontCharacter(uint32_t equipmentId);
  // Returns the member's outfit for a current seasonal event, or null.
  static const pmaster::EquipmentCharacter* GetOverwriteSkin(uint32_t memberId);
  // Parses hexadecimal digits without "#"; white if they are invalid.
  static engine::Color GetColor(std::string_view digits);
};

}  // namespace figures
