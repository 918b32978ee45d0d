/*
 * Works out what a character should look like and packs that with its kind and ids. The player
 * functions settle on a favourite equipment or the current deck and ask AvatarEquipment for the
 * avatar, where a current event's skin can replace the usual outfit. An NPC takes another path: it
 * gets a model id and no avatar data. A missing login, favourite or NPC ends in an exception, not
 * in a partly filled result.
 */
#include "figures/composers/create_character_data.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/npc.pb.h"
#include "proto/battle_enter.pb.h"

namespace figures {
namespace {

const pmaster::Equipment& FirstFavorite(const puser::Player& player, const EquipmentLookup& equipments) {
  // The favourite is looked up among the given equipments, so the same code serves the logged-in
  // player's stored ones and the list that comes with another player.
  const auto equipment = master::Find<pmaster::Equipment>(equipments(app::GetFirstFavorite(player)));
  if (!equipment) throw engine::InvalidOperation("The player has no favourite equipment to show.");
  return *equipment;
}

// Returns the character without skins, or with that of a current event.
AvatarCreateData InSeason(const pmaster::Equipment& equipment) {
  std::vector<AvatarEquipment::SkinData> skins;
  if (const auto* const seasonal = AvatarEquipment::GetOverwriteSkin(equipment.member_id()))
    skins.push_back({StylishFlag::Position::Overwrite, seasonal});
  return AvatarEquipment::CreateWithSkin(AvatarEquipment::GetFrontCharacter(equipment.id()), skins);
}

// An event's skin has priority over the player's own.
AvatarCreateData AsOwnFavorite(const pmaster::Equipment& equipment, const app::StoredContext& stored) {
  if (AvatarEquipment::GetOverwriteSkin(equipment.member_id())) return InSeason(equipment);
  return AvatarEquipment::CreateWithFavoriteAndStoredEquipment(*stored.Get<puser::Player>(), equipment.id(),
                                                               StoredEquipments(stored));
}

}  // namespace

CreateCharacterData CreateCharacterData::ForPlayer(const app::StoredContext& stored, bool useFavorite) {
  const auto player = stored.Get<puser::Player>();
  if (!player) throw engine::InvalidOperation("Nobody is logged in.");
  return {SpawnCharacterType::Player,
          useFavorite ? AsOwnFavorite(FirstFavorite(*player, StoredEquipments(stored)), stored)
                      : AvatarEquipment::CreateFromStoredData(stored),
          player->id()};
}

// AsOwnFavorite takes the outfit from the StoredContext, which belongs to the logged-in player, so
// another player's favourite goes through InSeason instead.
CreateCharacterData CreateCharacterData::ForOtherPlayer(const proto::FieldPlayerDetail& detail, bool useFavorite) {
  return {SpawnCharacterType::OtherPlayer,
          useFavorite ? InSeason(FirstFavorite(detail.player(), ListedEquipments(detail.equipments())))
                      : AvatarEquipment::CreateFromFieldPlayerDetail(detail),
          detail.player().id()};
}

// playerId stays 0, as an avatar alone doesn't tell whose it is.
CreateCharacterData CreateCharacterData::ForAvatar(AvatarCreateData avatar) {
  return {SpawnCharacterType::OtherPlayer, std::move(avatar)};
}

// Goes through ForAvatar, so the result counts as OtherPlayer with id 0 even when it wears the
// logged-in player's outfit.
CreateCharacterData CreateCharacterData::ForEquipment(const pmaster::Equipment& equipment, bool useFavorite) {
  return ForAvatar(useFavorite ? AsOwnFavorite(equipment, app::StoredContext::Instance())
                               : AvatarEquipment::CreateWithSkin(AvatarEquipment::GetFrontCharacter(equipment.id())));
}

CreateCharacterData CreateCharacterData::ForNpc(uint32_t npcId) {
  const auto npc = master::Find<pmaster::Npc>(npcId);
  if (!npc) throw engine::KeyNotFound("The master data has no NPC " + std::to_string(npcId) + ".");
  return {
      .characterType = SpawnCharacterType::StoryNpc, .npcCharacterType = TypeOf(*npc), .npcModelId = npc->model_id()};
}

}  // namespace figures
