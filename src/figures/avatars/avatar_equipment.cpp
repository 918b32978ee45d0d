/*
 * Works out which models an avatar wears from decks, favourites or battle messages. A deck line or
 * favourite becomes an OwnedOutfit, and an EquipmentLookup turns its owned ids into ids of the
 * master data. CreateFromMasterEquipment then finds the character of the front equipment and the
 * skins worn over it, and CreateWithSkin merges their models. An id of 0 stands for an empty slot
 * at every stage, and a lookup also returns 0 for an owned id it can't find.
 */
#include "figures/avatars/avatar_equipment.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/event.pb.h"
#include "proto/battle_enter.pb.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"
#include "proto/stored_character.pb.h"
#include "realtime/messages/deck_response.h"

namespace figures {
namespace {

using engine::Format;
using pmaster::EquipmentCharacter;
using Position = StylishFlag::Position;

constexpr int kDeckLines = 3;

// The values are assigned by position, so they must follow the order of OwnedOutfit's members, and
// the number of lines must match kDeckLines, which the index checks rely on.
std::array<OwnedOutfit, kDeckLines> LinesOf(const puser::JobDeck& d) {
  return {{{d.line1_main_front(), d.line1_main_stylish_head(), d.line1_main_stylish_body(), d.line1_main_costume(),
            d.line1_main_stylish_weapon(), d.line1_main_stylish_device(), d.line1_stylish_flag()},
           {d.line2_main_front(), d.line2_main_stylish_head(), d.line2_main_stylish_body(), d.line2_main_costume(),
            d.line2_main_stylish_weapon(), d.line2_main_stylish_device(), d.line2_stylish_flag()},
           {d.line3_main_front(), d.line3_main_stylish_head(), d.line3_main_stylish_body(), d.line3_main_costume(),
            d.line3_main_stylish_weapon(), d.line3_main_stylish_device(), d.line3_stylish_flag()}}};
}

// A line counts as in use once it has a front equipment, whatever its other slots contain. With
// the fronts 0, 7 and 9, the second line is returned.
std::optional<OwnedOutfit> FirstLineInUse(const puser::JobDeck& deck) {
  for (const OwnedOutfit& line : LinesOf(deck)) {
    if (line.front != 0) return line;
  }
  return std::nullopt;
}

// For a favourite, all pieces are shown.
OwnedOutfit FavoriteOutfit(uint64_t front, uint64_t head, uint64_t body, uint64_t costume) {
  // The player's record has no flags for favourites, so they are derived from the filled slots.
  // Weapon and device stay 0 without a flag, which leaves them to the front's character. If a
  // costume is set, SkinsOf still ignores head and body.
  StylishFlag shown;
  shown.SetFlag(Position::Head, head != 0);
  shown.SetFlag(Position::Body, body != 0);
  shown.SetFlag(Position::Costume, costume != 0);
  return {.front = front, .stylishHead = head, .stylishBody = body, .costume = costume, .stylishFlag = shown.Raw()};
}

std::array<OwnedOutfit, 3> FavoritesOf(const puser::Player& p) {
  return {FavoriteOutfit(p.favorite_equipment_id_1(), p.favorite_equipment_id_1_stylish_head(),
                         p.favorite_equipment_id_1_stylish_body(), p.favorite_equipment_id_1_costume()),
          FavoriteOutfit(p.favorite_equipment_id_2(), p.favorite_equipment_id_2_stylish_head(),
                         p.favorite_equipment_id_2_stylish_body(), p.favorite_equipment_id_2_costume()),
          FavoriteOutfit(p.favorite_equipment_id_3(), p.favorite_equipment_id_3_stylish_head(),
                         p.favorite_equipment_id_3_stylish_body(), p.favorite_equipment_id_3_costume())};
}

EquipmentLookup EquipmentsOf(const proto::BattlePlayer& player) {
  // Refers to the map inside the message instead of copying it, so the lookup must not outlive the
  // player.
  return [&equipments = player.equipment()](uint64_t ownedId) {
    const auto found = equipments.find(ownedId);
    return found == equipments.end() ? 0 : found->second.equipment_id();
  };
}

const pmaster::Equipment& RequireEquipment(uint32_t id) {
  const auto equipment = master::Find<pmaster::Equipment>(id);
  if (!equipment) throw engine::KeyNotFound(Format("The master data has no equipment {0}.", id));
  return *equipment;
}

// GetEquipmentCharacter returns null for an id of 0 and for a character that the master data
// lacks. Both become an exception here that names the slot, so a piece whose flag is set must have
// a valid id.
const EquipmentCharacter& RequireCharacter(const char* slot, uint32_t equipmentId) {
  const EquipmentCharacter* character = AvatarEquipment::GetEquipmentCharacter(equipmentId);
  if (!character)
    throw engine::InvalidOperation(Format("{0} equipment character not found. id:{1}.", slot, equipmentId));
  return *character;
}

// Collects the skins in the order in which CreateWithSkin applies them, where a later one wins. A
// costume excludes stylish head and body, and the seasonal skin is worn only if none of these
// three is shown. The ids of slots without a flag are ignored, even if they are set.
std::vector<AvatarEquipment::SkinData> SkinsOf(const MasterOutfit& outfit) {
  std::vector<AvatarEquipment::SkinData> skins;
  const auto wear = [&](Position position, const char* slot, uint32_t id) {
    if (StylishFlag::HasFlag(outfit.stylishFlag, position)) skins.push_back({position, &RequireCharacter(slot, id)});
  };
  wear(Position::Costume, "Costume", outfit.costume);
  if (skins.empty()) {
    wear(Position::Head, "Stylish head", outfit.stylishHead);
    wear(Position::Body, "Stylish body", outfit.stylishBody);
  }
  if (skins.empty()) {
    if (const auto* seasonal = AvatarEquipment::GetOverwriteSkin(RequireEquipment(outfit.front).member_id()))
      skins.push_back({Position::Overwrite, seasonal});
  }
  // Added after the checks for an empty list, so that a stylish weapon or device alone doesn't
  // suppress the seasonal skin.
  wear(Position::Weapon, "Stylish weapon", outfit.stylishWeapon);
  wear(Position::Device, "Stylish device", outfit.stylishDevice);
  return skins;
}

// A skin has 0 for a model it doesn't change, so the slot keeps what it had.
void Cover(uint32_t& slot, uint32_t modelId) {
  if (modelId != 0) slot = modelId;
}

}  // namespace

EquipmentLookup StoredEquipments(const app::StoredContext& stored) {
  // Keeps a reference to the context and searches it at each call, so the context must outlive the
  // lookup.
  return [&stored](uint64_t ownedId) {
    const auto equipment = app::FindRecord(stored.Get<proto::StoredEquipment>(), ownedId);
    return equipment ? equipment->equipment_id() : 0;
  };
}

AvatarCreateData AvatarEquipment::CreateFromStoredData(const app::StoredContext& stored) {
  const auto deck = app::CurrentJobDeck(stored);
  if (!deck) throw engine::InvalidOperation("The player's current job has no deck.");
  return CreateFromJobDeckAndEquipments(*deck, StoredEquipments(stored));
}

AvatarCreateData AvatarEquipment::CreateFromPlayerDetail(const proto::PlayerDetail& detail) {
  return CreateFromJobDeckAndEquipments(detail.current_job_deck(), ListedEquipments(detail.equipments()));
}

AvatarCreateData AvatarEquipment::CreateFromFieldPlayerDetail(const proto::FieldPlayerDetail& detail) {
  return CreateFromJobDeckAndEquipments(detail.current_job_deck(), ListedEquipments(detail.equipments()));
}

AvatarCreateData AvatarEquipment::CreateFromBattlePlayer(const proto::BattlePlayer& player) {
  const auto line = FirstLineInUse(player.job_deck());
  if (!line) throw engine::InvalidOperation("Deck is empty.");
  return CreateFromPlayerEquipment(*line, EquipmentsOf(player));
}

AvatarCreateData AvatarEquipment::CreateFromJobDeckAndEquipments(const puser::JobDeck& deck,
                                                                 const EquipmentLookup& equipments) {
  const auto line = FirstLineInUse(deck);
  if (!line) throw engine::ArgumentError("Main deck does not set.", "deck");
  return CreateFromPlayerEquipment(*line, equipments);
}

std::optional<AvatarCreateData> AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(
    const puser::JobDeck& deck, int index, const EquipmentLookup& equipments) {
  // An index out of range and a line without a front both give an empty result here, whereas the
  // overload for battle players throws for them.
  if (index < 0 || index >= kDeckLines) return std::nullopt;
  const OwnedOutfit line = LinesOf(deck)[static_cast<size_t>(index)];
  if (line.front == 0) return std::nullopt;
  return CreateFromPlayerEquipment(line, equipments);
}

AvatarCreateData AvatarEquipment::CreateFromBattlePlayer(const proto::BattlePlayer& player, int index) {
  if (index < 0 || index >= kDeckLines) throw engine::InvalidOperation(Format("Invalid deck index. index:{0}.", index));
  // An empty line isn't filtered out here. If its front is looked up as 0,
  // CreateFromMasterEquipment throws an ArgumentError.
  return CreateFromPlayerEquipment(LinesOf(player.job_deck())[static_cast<size_t>(index)], EquipmentsOf(player));
}

AvatarCreateData AvatarEquipment::CreateFromBattleAvatar(const realtime::messages::Avatar& avatar) {
  // These ids go straight to the master data, as no owned ids are involved and no lookup is
  // needed.
  return CreateFromMasterEquipment({avatar.Front(), avatar.StylishHead(), avatar.StylishBody(), avatar.StylishCostume(),
                                    avatar.StylishWeapon(), avatar.StylishDevice(), avatar.stylishFlag});
}

AvatarCreateData AvatarEquipment::CreateFromPlayerEquipment(const OwnedOutfit& outfit,
                                                            const EquipmentLookup& equipments) {
  return CreateFromMasterEquipment({equipments(outfit.front), equipments(outfit.stylishHead),
                                    equipments(outfit.stylishBody), equipments(outfit.costume),
                                    equipments(outfit.stylishWeapon), equipments(outfit.stylishDevice),
                                    outfit.stylishFlag});
}

AvatarCreateData AvatarEquipment::CreateFromMasterEquipment(const MasterOutfit& outfit) {
  // This also catches a front whose owned id the lookup didn't find, as that arrives as 0.
  if (outfit.front == 0) throw engine::ArgumentError("Front is required.", "outfit");
  const EquipmentCharacter& main = GetFrontCharacter(outfit.front);
  return CreateWithSkin(main, SkinsOf(outfit));
}

AvatarCreateData AvatarEquipment::CreateWithFavoriteAndStoredEquipment(const puser::Player& player,
                                                                       uint32_t equipmentId,
                                                                       const EquipmentLookup& equipments) {
  // Favourites contain owned ids, so each front is looked up before it is compared with the master
  // id. The first match wins and brings its own head, body and costume.
  for (const OwnedOutfit& favorite : FavoritesOf(player)) {
    // Empty favourites are skipped first, as their front could otherwise match an `equipmentId` of
    // 0.
    if (favorite.front != 0 && equipments(favorite.front) == equipmentId)
      return CreateFromPlayerEquipment(favorite, equipments);
  }
  // Without a matching favourite the character appears in its own models, without even a seasonal
  // skin.
  return CreateWithSkin(GetFrontCharacter(equipmentId));
}

// Starts with the models of the main character and lets each skin cover them in turn. If the main
// character's head is 11, a first skin has 22 and a second has 0, the head ends up as 22. Hair,
// face and skin colour come from the main character alone.
AvatarCreateData AvatarEquipment::CreateWithSkin(const EquipmentCharacter& main, const std::vector<SkinData>& skins) {
  uint32_t weapon = main.weapon_model_id(), head = main.head_model_id(), upper = main.upper_body_model_id(),
           lower = main.lower_body_model_id(), device = main.device_model_id();
  // Decided before the loop from the main character alone, so a skin can't give a device to a
  // character without one.
  const bool hasDeviceSlot = device != 0;
  if (!hasDeviceSlot) engine::LogError(Format("EquipmentCharacter.device_model_id is 0. id:{0}.", main.id()));

  for (const auto& [position, skin] : skins) {
    // The avatar keeps the main character's type of weapon, so a skin made for another type
    // changes only the other models.
    if (skin->weapon_type() == main.weapon_type()) Cover(weapon, skin->weapon_model_id());
    Cover(head, skin->head_model_id());
    Cover(upper, skin->upper_body_model_id());
    Cover(lower, skin->lower_body_model_id());
    // Other skins may have a device model too, but only the one worn in the device slot counts.
    if (hasDeviceSlot && position == Position::Device) Cover(device, skin->device_model_id());
  }

  AvatarCreateData avatar{.hairId = main.hair_model_id(), .faceId = main.face_model_id()};
  // The fixed order matters, as comparing two AvatarCreateData compares their artifacts in
  // sequence.
  for (const uint32_t modelId : {weapon, head, upper, lower, device}) {
    // Keeps the last five digits, which ArtifactData expects: 7123456 becomes 23456. Hair and face
    // above keep their full ids.
    if (modelId != 0) avatar.artifacts.emplace_back(modelId % 100'000);
  }
  const std::string& skinColor = main.default_skin_rgb();
  // A blank text or "0" leaves the colour to the preset. Other text sets the flag even if it can't
  // be parsed, and GetColor then returns white.
  avatar.shouldUseDefaultSkinColor = !engine::IsBlank(skinColor) && skinColor != "0";
  if (avatar.shouldUseDefaultSkinColor) avatar.defaultSkinColor = GetColor(skinColor);
  return avatar;
}

// Reports an unknown character in the log and by an empty result instead of an exception. The
// optional skin is applied at the Overwrite position, so it can replace clothes and a weapon of
// the same type, but not the device.
std::optional<AvatarCreateData> AvatarEquipment::CreateWithSkinFromEquipmentCharacerId(
    uint32_t characterId, const EquipmentCharacter* overwrite) {
  const auto character = master::Find<pmaster::EquipmentCharacter>(characterId);
  if (!character) {
    engine::LogError(Format("CreateWithSkinFromEquipmentCharacerId {0} is Nothing ", characterId));
    return std::nullopt;
  }
  return overwrite ? CreateWithSkin(*character, {{Position::Overwrite, overwrite}}) : CreateWithSkin(*character);
}

// Returns null for an id of 0 or a character that the master data lacks. An unknown equipment
// throws KeyNotFound, and one that names no character throws ArgumentError, so null doesn't cover
// these cases.
const EquipmentCharacter* AvatarEquipment::GetEquipmentCharacter(uint32_t equipmentId) {
  if (equipmentId == 0) return nullptr;
  const uint32_t characterId = RequireEquipment(equipmentId).equipment_character_id();
  if (characterId == 0)
    throw engine::ArgumentError(Format("equipment_character_id is not set. id:{0}.", equipmentId), "equipmentId");
  return master::Find<pmaster::EquipmentCharacter>(characterId);
}

const EquipmentCharacter& AvatarEquipment::GetFrontCharacter(uint32_t equipmentId) {
  return RequireCharacter("Front", equipmentId);
}

// Null means that the member has no replacement at present or that its character is missing;
// SkinsOf then adds no seasonal skin.
const EquipmentCharacter* AvatarEquipment::GetOverwriteSkin(uint32_t memberId) {
  const auto member = master::AprilFoolMaster::FindMemberInSession(memberId);
  if (!member) return nullptr;
  return master::Find<pmaster::EquipmentCharacter>(member->equipment_character_id());
}

engine::Color AvatarEquipment::GetColor(std::string_view digits) {
  return engine::ParseColor(digits).value_or(engine::kWhite);
}

}  // namespace figures
