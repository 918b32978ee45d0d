// What an avatar looks like: the character of its main equipment, with the skins that are worn over it.
// A missing front, an unknown equipment or a shown skin without a character is an error.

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

// The pieces of a deck line that can be seen. 0 is an empty slot.
template <class Id>
struct Outfit {
  Id front = 0, stylishHead = 0, stylishBody = 0, costume = 0, stylishWeapon = 0, stylishDevice = 0;
  uint32_t stylishFlag = 0;  // the bits of a StylishFlag
};
using OwnedOutfit = Outfit<uint64_t>;   // puser.Equipment.id
using MasterOutfit = Outfit<uint32_t>;  // pmaster.Equipment.id

// The master id of an owned piece; 0 for one that is unknown.
using EquipmentLookup = std::function<uint32_t(uint64_t ownedId)>;
EquipmentLookup StoredEquipments(const app::StoredContext& stored);

// Over a repeated field of puser.Equipment, which must outlive the result.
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

  // Of the first deck line that has a front.
  static AvatarCreateData CreateFromStoredData(const app::StoredContext& stored);
  static AvatarCreateData CreateFromPlayerDetail(const proto::PlayerDetail& detail);
  static AvatarCreateData CreateFromFieldPlayerDetail(const proto::FieldPlayerDetail& detail);
  static AvatarCreateData CreateFromBattlePlayer(const proto::BattlePlayer& player);
  static AvatarCreateData CreateFromJobDeckAndEquipments(const puser::JobDeck& deck, const EquipmentLookup& equipments);

  // Of line 0, 1 or 2. The first gives nothing for any other index or an empty line.
  static std::optional<AvatarCreateData> CreateFromJobDeckAndIndexAndEquipments(const puser::JobDeck& deck, int index,
                                                                                const EquipmentLookup& equipments);
  static AvatarCreateData CreateFromBattlePlayer(const proto::BattlePlayer& player, int index);

  static AvatarCreateData CreateFromBattleAvatar(const realtime::messages::Avatar& avatar);
  static AvatarCreateData CreateFromPlayerEquipment(const OwnedOutfit& outfit, const EquipmentLookup& equipments);
  static AvatarCreateData CreateFromMasterEquipment(const MasterOutfit& outfit);

  // As the player dressed it if it is one of their favourites, else bare.
  static AvatarCreateData CreateWithFavoriteAndStoredEquipment(const puser::Player& player, uint32_t equipmentId,
                                                               const EquipmentLookup& equipments);

  // A later skin wins over an earlier one.
  static AvatarCreateData CreateWithSkin(const pmaster::EquipmentCharacter& main,
                                         const std::vector<SkinData>& skins = {});
  // Nothing, and an error in the log, for an unknown character. `overwrite` may be null.
  static std::optional<AvatarCreateData> CreateWithSkinFromEquipmentCharacerId(
      uint32_t characterId, const pmaster::EquipmentCharacter* overwrite);

  // Null for id 0, or if the master data lacks the character.
  static const pmaster::EquipmentCharacter* GetEquipmentCharacter(uint32_t equipmentId);
  // The same where its absence is an error.
  static const pmaster::EquipmentCharacter& GetFrontCharacter(uint32_t equipmentId);
  // What a running seasonal event dresses the member in, or null.
  static const pmaster::EquipmentCharacter* GetOverwriteSkin(uint32_t memberId);
  // Hexadecimal digits without "#"; white if they are none.
  static engine::Color GetColor(std::string_view digits);
};

}  // namespace figures
