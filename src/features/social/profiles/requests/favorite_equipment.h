// The three favourite characters of a profile and their costumes. Changes apply to this copy; send all of it to save
// them.

#pragma once

#include <array>
#include <optional>

#include "app/text/localized_format_string.h"
#include "features/character/decks/rules/skin_deck.h"
#include "net/api/player_api.h"

namespace puser {
class Player;
}  // namespace puser

namespace social {

class FavoriteEquipment {
 public:
  static constexpr int Slots = 3;
  // The positions of skins that a favourite can wear. Weapons and armour count as costumes.
  static constexpr std::array Positions{character::SkinPosition::Head, character::SkinPosition::Body,
                                        character::SkinPosition::Costume};
  using Refusal = std::optional<app::LocalizedFormatString>;

  FavoriteEquipment(const puser::Player& player, const character::FindEquipment& find);

  const items::EquipmentPtr& At(int slot) const { return equipments.at(static_cast<size_t>(slot)); }
  const character::SkinDeckLine& GetSkinLine(int slot) const { return skins.GetLine(slot); }
  // The slot that represents the player in lists and chats; -1 if all are empty.
  int FirstSlot() const;

  static items::EquipmentList Candidates(const items::EquipmentList& owned);
  items::EquipmentList SkinCandidates(int slot, character::SkinPosition position,
                                      const items::EquipmentList& owned) const;

  // Picks a character for a slot. Picking the slot's own character removes it; picking one from another slot swaps both
  // with their costumes. The last favourite can't be removed, and no character appears twice.
  Refusal Pick(int slot, const items::EquipmentPtr& piece);
  void PickSkin(int slot, const items::EquipmentPtr& piece);

  std::array<net::PlayerApi::Favorite, Slots> ToRequest() const;

 private:
  int GetIndex(uint64_t id) const;
  bool CanRemove(uint64_t id) const;
  bool CanEquip(int slot, uint32_t memberId) const;

  std::array<items::EquipmentPtr, Slots> equipments;
  character::FavoriteSkinDeck skins;
};

}  // namespace social
