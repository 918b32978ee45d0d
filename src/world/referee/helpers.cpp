#include "world/referee/helpers.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/stored_data.pb.h"
#include "world/arena/arena_league.h"
#include "world/database.h"
#include "world/people.h"
#include "world/referee/battles.h"
#include "world/referee/raid_battle.h"
#include "world/referee/roster.h"

namespace world {
namespace {

constexpr int16_t kPlaces = 4;

// Mercenaries may not join raids, where players are ranked by damage, nor guild wars.
bool IsForParties(const Fight& fight) {
  constexpr uint32_t kAloneOnly = 1;
  const auto content = master::GetContentType(fight.stage);
  return fight.stage.party_type() != kAloneOnly && content != proto::ContentsType::Arena &&
         !RaidBattle::HasBoss(fight) && content != proto::ContentsType::Fortress;
}

std::vector<const proto::MercenaryHire*> RunningHires(Request& request) {
  std::vector<const proto::MercenaryHire*> hires;
  for (const auto& [id, hire] : request.Data().mercenary_hire().list()) {
    const auto end = app::AppDateTime::TryParseDateTime(hire.expired_at());
    const bool isKnown = hire.battle_player().has_job_deck() || request.World().database.FindPlayer(id);
    if (end && request.Now() < *end && isKnown) hires.push_back(&hire);
  }
  std::ranges::sort(hires, {}, &proto::MercenaryHire::mercenary_id);
  return hires;
}

// A deck stays hired if its owner deletes their data.
Contestant OwnerOf(Request& request, const proto::MercenaryHire& hire) {
  return FindContestant(request, hire.mercenary_id())
      .value_or(Contestant{.player = hire.battle_player().player_summary(), .isDummy = true});
}

// The mercenary's records with the deck that was hired, which may differ from the current one.
proto::StoredData AsHired(Request& request, const Contestant& owner, const proto::MercenaryHire& hire) {
  proto::StoredData data =
      owner.isDummy ? MakeUpRecords(owner.player).Get<proto::StoredData>() : request.DataOf(hire.mercenary_id());
  const auto& hired = hire.battle_player();
  if (!hired.has_job_deck()) return data;
  for (const auto& [id, piece] : hired.equipment()) (*data.mutable_equipment()->mutable_list())[id] = piece;
  data.mutable_job_deck()->clear_list();
  UseDeck(data, hired.job_deck());
  (*data.mutable_job()->mutable_list())[hired.job_deck().job_id()].set_level(hired.player_summary().job_level());
  return data;
}

std::optional<int16_t> FreePlace(const Fight& fight) {
  for (int16_t place = 1; place <= kPlaces; ++place)
    if (!fight.Find(place)) return place;
  return std::nullopt;
}

}  // namespace

// An NPC of level 0 has the first player's level.
void AddStageNpcs(Fight& fight) {
  // The demo's player has no id, and a player who is cut off has no actor.
  const auto isPlayers = [](const auto& deck) { return deck.actorNr != 0 || deck.playerId != 0; };
  const auto player = std::ranges::find_if(fight.decks, isPlayers);
  const auto playersLevel = static_cast<uint32_t>(player->Front().look.level);
  for (const auto& [npcId, level] : {std::pair(fight.stage.npc_id_1(), fight.stage.npc_lv1()),
                                     std::pair(fight.stage.npc_id_2(), fight.stage.npc_lv2()),
                                     std::pair(fight.stage.npc_id_3(), fight.stage.npc_lv3())}) {
    const auto place = FreePlace(fight);
    if (npcId != 0 && place) fight.decks.push_back(NpcDeck({npcId}, level != 0 ? level : playersLevel, *place));
  }
}

void AddMercenaries(Fight& fight, Battles& battles) {
  if (!IsForParties(fight)) return;
  uint64_t employer = 0;
  for (const auto& deck : fight.decks) {
    if (deck.OwnerId() == 0) continue;
    if (employer != 0) return;
    employer = deck.playerId;
  }
  if (employer == 0) return;
  battles.Edit(employer, [&](Request& request) {
    for (const auto* hire : RunningHires(request)) {
      const auto place = FreePlace(fight);
      if (!place) return;
      const auto owner = OwnerOf(request, *hire);
      auto deck = DeckOfAbsent(request, owner, AsHired(request, owner, *hire), *place);
      deck.hiredId = hire->mercenary_id();
      fight.decks.push_back(std::move(deck));
    }
  });
}

}  // namespace world
