// The three favourites of a profile, and what each of them wears. A change holds for this copy only: send all of it.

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
  // The skins that a favourite can wear. A weapon or an armour is a costume.
  static constexpr std::array Positions{character::SkinPosition::Head, character::SkinPosition::Body,
                                        character::SkinPosition::Costume};
  using Refusal = std::optional<app::LocalizedFormatString>;

  FavoriteEquipment(const puser::Player& player, const character::FindEquipment& find);

  const items::EquipmentPtr& At(int slot) const { return equipments.at(static_cast<size_t>(slot)); }
  const character::SkinDeckLine& GetSkinLine(int slot) const { return skins.GetLine(slot); }
  // The first one stands for the player in lists and chats. -1: there is none.
  int FirstSlot() const;

  static items::EquipmentList Candidates(const items::EquipmentList& owned);
  items::EquipmentList SkinCandidates(int slot, character::SkinPosition position,
                                      const items::EquipmentList& owned) const;

  // Picking the slot's own piece takes it off; picking that of another slot swaps the two, with what they wear. The
  // last favourite stays, and nobody is there twice.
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
