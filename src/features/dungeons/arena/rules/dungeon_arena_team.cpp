/*
 * Gathers the avatars and weapons of the arena deck from the stored data. The constructor finds
 * the deck, reads its job and name, and has MemberOf build each line, with kLines telling which
 * deck fields belong to it. A line is either complete or empty.
 */
#include "features/dungeons/arena/rules/dungeon_arena_team.h"

#include "app/stored_data/job_deck_queries.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "features/character/decks/rules/deck_helper.h"
#include "figures/avatars/avatar_equipment.h"

namespace dungeons {

namespace {

struct LineFields {
  uint64_t (puser::JobDeck::*front)() const;
  uint64_t (puser::JobDeck::*stylishWeapon)() const;
};
// Indexed by line from 0, so the order must match the lines of the deck.
constexpr LineFields kLines[] = {{&puser::JobDeck::line1_main_front, &puser::JobDeck::line1_main_stylish_weapon},
                                 {&puser::JobDeck::line2_main_front, &puser::JobDeck::line2_main_stylish_weapon},
                                 {&puser::JobDeck::line3_main_front, &puser::JobDeck::line3_main_stylish_weapon}};

std::optional<DungeonArenaTeam::Member> MemberOf(const puser::JobDeck& deck, int line,
                                                 const app::StoredContext& stored) {
  const auto equipments = figures::StoredEquipments(stored);
  const auto avatar = figures::AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(deck, line, equipments);
  const auto front = app::FindRecord(stored.Get<proto::StoredEquipment>(), (deck.*kLines[line].front)());
  if (!avatar || !front) return std::nullopt;
  // The id and the enhancement come from the front piece; the stylish weapon is looked up
  // separately and isn't required by the check above.
  const auto weapon = battle::DataTranslator::Weapon(front->equipment_id(), front->enhancement(),
                                                     equipments((deck.*kLines[line].stylishWeapon)()));
  if (!weapon) return std::nullopt;
  return DungeonArenaTeam::Member{*avatar, *weapon};
}

}  // namespace

DungeonArenaTeam::DungeonArenaTeam(const app::StoredContext& stored) {
  const auto deck = app::JobDeckArea(stored);
  // Without a deck the team keeps its defaults: job 0, no name and three empty lines.
  if (!deck) return;
  const auto job = app::FindRecord(stored.Get<proto::StoredJob>(), deck->job_id());
  jobId = deck->job_id();
  // The job id comes from the deck, so it is set even when the job's record is missing and the
  // level is 0.
  jobLevel = job ? job->level() : 0;
  deckName = character::DeckHelper::GetDeckName(*deck);
  for (int line = 0; line < std::ssize(lines); ++line) lines[static_cast<size_t>(line)] = MemberOf(*deck, line, stored);
}

}  // namespace dungeons
