// Saving, switching and naming decks.

#include <set>

#include "app/stored_data/job_deck_queries.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/deck_validators.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "world/first_play.h"
#include "world/routes.h"

namespace world {
namespace {

using character::DeckConstants;

puser::JobDeck* FindStoredDeck(Request& request, uint32_t jobId, uint32_t index) {
  for (auto& [id, deck] : *request.Data().mutable_job_deck()->mutable_list()) {
    if (deck.job_id() == jobId && deck.idx() == index) return &deck;
  }
  return nullptr;
}

puser::JobDeck& NamedDeck(Request& request) {
  auto* const deck = FindStoredDeck(request, request.Number("job_id"), request.Number("idx"));
  Require(deck != nullptr, "the player has no such deck");
  return *deck;
}

// Refuses the request for a piece that the player doesn't own.
character::EditedDeck ResolveDeck(Request& request, const puser::JobDeck& record) {
  const character::FindEquipment find = [&](uint64_t id) -> items::EquipmentPtr {
    if (id == 0) return items::LightweightEquipment::Empty();
    const auto& piece = Owned(*request.Data().mutable_equipment(), id);
    return std::make_shared<items::LightweightEquipment>(
        Existing(master::Find<pmaster::Equipment>(piece.equipment_id())), std::make_shared<puser::Equipment>(piece));
  };
  return {{std::make_shared<puser::JobDeck>(record), find}, {record, find}, {record, find}};
}

void CheckMainPositions(const character::MainDeck& deck, const character::MainDeckLock& lock) {
  bool hasFront = false;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    hasFront |= deck.GetLine(line).Front()->HasValue();
    for (const auto category : DeckConstants::EquipmentCategories) {
      const auto& piece = *deck.GetLine(line).GetByCategory(category);
      if (!piece.HasValue()) continue;
      Require(piece.Category() == category && lock.GetLine(line).IsUnlocked(category), "a main position is misused");
      Require(character::MainDeckValidator::ValidateSameMember(deck, line, piece), "a member is in the deck twice");
    }
  }
  Require(hasFront, "the deck has no front");
}

void CheckSubSlots(const character::SubDeck& deck, const character::SubDeckSlot& slots) {
  character::ForEachSubSlot([&](int line, character::DeckCategory category, int slot) {
    const auto& piece = *deck.GetLine(line).GetEquipment(category, slot);
    Require(!piece.HasValue() || (piece.Category() == category && slots.GetSlotLine(line).IsUnlocked(category, slot)),
            "a sub slot is misused");
  });
}

void CheckSkins(const character::EditedDeck& deck) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    const auto& front = *deck.main.GetLine(line).Front();
    for (const auto position : figures::StylishFlag::Positions) {
      const auto& skin = *deck.skins.GetLine(line).GetEquipment(position);
      if (!skin.HasValue()) continue;
      Require(items::IsStylish(skin.Category()) && items::ToStylishFlagPosition(skin.Category()) == position &&
                  front.HasValue() && character::SkinValidator::Fits(front, skin) &&
                  character::SkinValidator::ValidateOtherEquipped(deck.skins, line, skin),
              "a skin doesn't fit");
    }
  }
}

void CheckDeck(Request& request, const puser::JobDeck& record, const puser::Job& job) {
  Require(record.idx() >= 1 && DeckConstants::MaxDeckGroup() >= character::DeckHelper::GetGroupIndex(record.idx()),
          "there is no such deck number");
  Require(!character::MainDeckEditor::ValidateName(record.label()), "the name is not allowed");
  auto ids = app::MainEquipmentIds(record);
  std::ranges::copy(app::SubEquipmentIds(record), std::back_inserter(ids));
  Require(std::set(ids.begin(), ids.end()).size() == ids.size(), "a piece is in two slots");

  uint32_t totalJobLevel = 0;
  for (const auto& [id, learned] : request.Data().job().list()) totalJobLevel += learned.level();
  const auto deck = ResolveDeck(request, record);
  CheckMainPositions(deck.main, character::MainDeckLock::Create(totalJobLevel));
  CheckSubSlots(deck.sub, {job.job_id(), job.level()});
  CheckSkins(deck);
}

// A new deck becomes the job's current one.
void SetDeck(Request& request) {
  auto record = request.Body<puser::JobDeck>();
  auto& job = Owned(*request.Data().mutable_job(), record.job_id());
  CheckDeck(request, record, job);
  const auto* const stored = FindStoredDeck(request, record.job_id(), record.idx());
  if (!stored) job.set_job_deck_idx(record.idx());
  record.set_id(stored ? stored->id() : request.NewId());
  (*request.Data().mutable_job_deck()->mutable_list())[record.id()] = record;
  PassFirstPlayStep(request, proto::Tutorial::Deck);
}

void ChangeDeck(Request& request) {
  const auto& deck = NamedDeck(request);
  Owned(*request.Data().mutable_job(), deck.job_id()).set_job_deck_idx(deck.idx());
}

std::string DeckLabel(Request& request) {
  const std::string label = request.Text("label");
  Require(!character::MainDeckEditor::ValidateName(label), "the name is not allowed");
  return label;
}

void RenameDeck(Request& request) { NamedDeck(request).set_label(DeckLabel(request)); }

void RenameDeckGroup(Request& request) {
  const uint32_t jobId = Owned(*request.Data().mutable_job(), request.Number("job_id")).job_id();
  const uint32_t index = request.Number("idx");
  Require(index >= 1 && index <= DeckConstants::MaxDeckGroup(), "there is no such group");
  auto& groups = *request.Data().mutable_job_deck_group()->mutable_list();
  const auto named = std::find_if(groups.begin(), groups.end(), [&](const auto& entry) {
    return entry.second.job_id() == jobId && entry.second.idx() == index;
  });
  const uint64_t id = named == groups.end() ? request.NewId() : named->first;
  auto& group = groups[id];
  group.set_id(id);
  group.set_job_id(jobId);
  group.set_idx(index);
  group.set_label(DeckLabel(request));
}

void RemoveFromLine(character::EditedDeck& deck, int line, const items::LightweightEquipment& piece) {
  auto& skins = deck.skins.GetLine(line);
  for (const auto position : figures::StylishFlag::Positions) {
    if (skins.GetEquipment(position)->Id() == piece.Id()) skins.Remove(position);
  }
  if (deck.main.GetIndex(piece) != line) return;
  if (!character::MainDeckValidator::ValidateRemoval(deck.main, piece))
    RefuseInReply(net::ApiErrorCode::CharacterTopDeleteOrganizationError);
  deck.main.GetLine(line).Remove(piece.Category());
  if (piece.Category() == proto::EquipmentGroupCategory::Weapon) skins.RemoveAll();
}

void RemoveFromAllDecks(Request& request) {
  const auto& user = Owned(*request.Data().mutable_equipment(), request.Id("equipment_id"));
  const items::LightweightEquipment piece(Existing(master::Find<pmaster::Equipment>(user.equipment_id())),
                                          std::make_shared<puser::Equipment>(user));
  for (auto& [id, record] : *request.Data().mutable_job_deck()->mutable_list()) {
    if (!app::IsEquipedAny(record, piece.Id())) continue;
    auto deck = ResolveDeck(request, record);
    deck.sub.Remove(piece);
    for (int line = 0; line < DeckConstants::Lines; ++line) RemoveFromLine(deck, line, piece);
    record = deck.ToRecord();
  }
}

const Routes deckRoutes = {{"/job/deck/set", SetDeck},
                           {"/job/deck/change", ChangeDeck},
                           {"/job/deck/label/change", RenameDeck},
                           {"/job/group/label/change", RenameDeckGroup},
                           {"/job/deck/equipment/remove/all", RemoveFromAllDecks}};

}  // namespace
}  // namespace world
