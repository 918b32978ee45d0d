/*
 * Holds an editable copy of a profile's favourites and turns it into a request. The characters and
 * their skins are kept in two parallel lists with the same slot numbers, so every change of a
 * character must clear or swap the skin line as well. Candidates and SkinCandidates filter what
 * can be chosen, Pick and PickSkin apply a choice, and ToRequest writes all slots back in the
 * order in which they were read.
 */
#include "features/social/profiles/requests/favorite_equipment.h"

#include <algorithm>

#include "features/character/decks/rules/deck_validators.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "pmaster/equipment.pb.h"
#include "puser/player.pb.h"

namespace social {

using app::Term;
using character::SkinDeckLine;
using character::SkinPosition;
using items::EquipmentPtr;
using items::LightweightEquipment;

namespace {

using Category = proto::EquipmentGroupCategory;

// Gathers the numbered fields in an array, so that the rest can work by slot. Each entry has the
// order id, costume, head, body, the same as in ToRequest.
std::array<net::PlayerApi::Favorite, FavoriteEquipment::Slots> FavoritesOf(const puser::Player& p) {
  return {{{p.favorite_equipment_id_1(), p.favorite_equipment_id_1_costume(), p.favorite_equipment_id_1_stylish_head(),
            p.favorite_equipment_id_1_stylish_body()},
           {p.favorite_equipment_id_2(), p.favorite_equipment_id_2_costume(), p.favorite_equipment_id_2_stylish_head(),
            p.favorite_equipment_id_2_stylish_body()},
           {p.favorite_equipment_id_3(), p.favorite_equipment_id_3_costume(), p.favorite_equipment_id_3_stylish_head(),
            p.favorite_equipment_id_3_stylish_body()}}};
}

// Compares positions, because equipment missing in the master data has no category. It is kept and sent back unchanged.
character::FavoriteSkinDeck SkinsOf(const puser::Player& player, const character::FindEquipment& find) {
  character::FavoriteSkinDeck::AllLines lines;
  const auto favorites = FavoritesOf(player);
  for (size_t slot = 0; slot < lines.size(); ++slot) {
    const std::pair<SkinPosition, uint64_t> skins[] = {{SkinPosition::Head, favorites[slot].stylishHead},
                                                       {SkinPosition::Body, favorites[slot].stylishBody},
                                                       {SkinPosition::Costume, favorites[slot].costume}};
    for (const auto& [position, id] : skins) {
      // An id of 0 stands for an empty position and is skipped.
      if (const EquipmentPtr worn = find(id); worn->Id() != 0) lines[slot].Equip(position, worn);
    }
  }
  return character::FavoriteSkinDeck(std::move(lines));
}

// Only these two categories count as characters, and so can be favourites.
bool IsCharacter(const LightweightEquipment& piece) {
  return piece.Category() == Category::Weapon || piece.Category() == Category::Armor;
}

}  // namespace

// The skins are read in the initializer and the characters in the body, both by slot. The pointers
// in equipments are null until the transform has run, and afterwards the methods rely on none
// being null.
FavoriteEquipment::FavoriteEquipment(const puser::Player& player, const character::FindEquipment& find)
    : skins(SkinsOf(player, find)) {
  std::ranges::transform(FavoritesOf(player), equipments.begin(),
                         [&](const auto& favorite) { return find(favorite.equipmentId); });
}

// Empty slots may come before filled ones: with empty, A, B the result is 1.
int FavoriteEquipment::FirstSlot() const {
  const auto found = std::ranges::find_if(equipments, [](const EquipmentPtr& piece) { return piece->HasValue(); });
  return found == equipments.end() ? -1 : static_cast<int>(found - equipments.begin());
}

items::EquipmentList FavoriteEquipment::Candidates(const items::EquipmentList& owned) {
  items::EquipmentList fitting;
  std::ranges::copy_if(owned, std::back_inserter(fitting),
                       [](const EquipmentPtr& piece) { return IsCharacter(*piece); });
  return fitting;
}

// The skins from owned that go into this position and fit the character in the slot. An empty slot
// has nothing to fit, so its list is empty.
items::EquipmentList FavoriteEquipment::SkinCandidates(int slot, SkinPosition position,
                                                       const items::EquipmentList& owned) const {
  items::EquipmentList fitting;
  const LightweightEquipment& favorite = *At(slot);
  if (!favorite.HasValue()) return fitting;
  std::ranges::copy_if(owned, std::back_inserter(fitting), [&](const EquipmentPtr& piece) {
    // The order matters: the position is asked only for categories that are stylish.
    return items::IsStylish(piece->Category()) && items::ToStylishFlagPosition(piece->Category()) == position &&
           character::SkinValidator::ValidateEquipment(favorite, *piece);
  });
  return fitting;
}

// Returns a text if the choice is refused, and nothing if it was applied. Both refusals come
// before any change, so the copy is then as it was.
FavoriteEquipment::Refusal FavoriteEquipment::Pick(int slot, const EquipmentPtr& piece) {
  if (!piece->HasValue()) throw engine::ArgumentError("New equipment is empty.", "piece");
  EquipmentPtr& current = equipments.at(static_cast<size_t>(slot));
  // Has to come before the search in all slots, which would find the piece in its own slot and
  // swap it with itself.
  if (piece->Id() == current->Id()) {
    if (!CanRemove(piece->Id())) return Term("Dialog/FavoriteCharacterCantRemove");
    skins.GetLine(slot).RemoveAll();
    current = LightweightEquipment::Empty();
    return std::nullopt;
  }
  if (const int other = GetIndex(piece->Id()); other != -1) {
    // With A, B, C, picking B for slot 0 gives B, A, C. If the current slot is empty, the
    // character simply moves there. The set of characters stays the same, so the rule about
    // members needs no check.
    std::swap(current, equipments[static_cast<size_t>(other)]);
    skins.SwapLine(slot, other);
    return std::nullopt;
  }
  // The slot itself is left out of the check, so a character can be replaced by another one of the
  // same member.
  if (!CanEquip(slot, piece->Master().member_id())) return Term("Dialog/FavoriteCharacterSameMember");
  // The skins were chosen for the previous character, so they go with it.
  skins.GetLine(slot).RemoveAll();
  current = piece;
  return std::nullopt;
}

// Works as a switch: picking the skin that is already worn takes it off, another one is put on.
// Whether it fits the character is tested in SkinCandidates, not here.
void FavoriteEquipment::PickSkin(int slot, const EquipmentPtr& piece) {
  if (!piece->HasValue()) throw engine::ArgumentError("New equipment is empty.", "piece");
  SkinDeckLine& line = skins.GetLine(slot);
  const SkinPosition position = items::ToStylishFlagPosition(piece->Category());
  line.GetEquipment(position)->Id() == piece->Id() ? line.Remove(position) : line.Equip(piece);
}

// Includes empty slots too, so that a removed favourite is also sent.
std::array<net::PlayerApi::Favorite, FavoriteEquipment::Slots> FavoriteEquipment::ToRequest() const {
  std::array<net::PlayerApi::Favorite, Slots> favorites;
  for (int slot = 0; slot < Slots; ++slot) {
    const SkinDeckLine& line = GetSkinLine(slot);
    favorites[static_cast<size_t>(slot)] = {At(slot)->Id(), line.GetEquipment(SkinPosition::Costume)->Id(),
                                            line.GetEquipment(SkinPosition::Head)->Id(),
                                            line.GetEquipment(SkinPosition::Body)->Id()};
  }
  return favorites;
}

// Id 0 is ruled out because empty slots would match it, and a search for nothing would then return
// the first empty slot.
int FavoriteEquipment::GetIndex(uint64_t id) const {
  const auto found = std::ranges::find(equipments, id, &LightweightEquipment::Id);
  return id == 0 || found == equipments.end() ? -1 : static_cast<int>(found - equipments.begin());
}

// True if another slot holds a character. With A and two empty slots, A has to stay.
bool FavoriteEquipment::CanRemove(uint64_t id) const {
  return std::ranges::any_of(equipments,
                             [id](const EquipmentPtr& piece) { return piece->HasValue() && piece->Id() != id; });
}

bool FavoriteEquipment::CanEquip(int slot, uint32_t memberId) const {
  for (int other = 0; other < Slots; ++other) {
    // HasValue is tested first, so the master row is asked only of filled slots. Two different
    // pieces can share a member, which a comparison of ids would miss.
    if (other != slot && At(other)->HasValue() && At(other)->Master().member_id() == memberId) return false;
  }
  return true;
}

}  // namespace social
