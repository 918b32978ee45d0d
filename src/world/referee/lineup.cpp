#include "world/referee/lineup.h"

#include <algorithm>
#include <limits>

#include "pmaster/stage.pb.h"
#include "realtime/messages/progress_messages.h"
#include "world/arena/arena_league.h"
#include "world/referee/battles.h"
#include "world/referee/helpers.h"
#include "world/referee/roster.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {

using realtime::EvCode;

namespace {

// The monsters of a wave come and go with it.
bool ComesWithWave(const FightingDeck& deck) { return !deck.IsAlly() && deck.OwnerId() == 0; }

}  // namespace

void Lineup::Gather(int32_t leaderNr) {
  battle.fight->leaderId = battle.PlayerIdOf(leaderNr);
  std::vector<int32_t> bots;
  for (const auto& player : battle.room.State().players) {
    // The leader may have no data yet, in the demo.
    const bool isGone = player.actorNr != leaderNr && !battle.battles.HasPlayer(battle.PlayerIdOf(player.actorNr));
    if (player.isInactive || isGone) continue;
    if (!battle.room.HasClient(player.actorNr)) {
      bots.push_back(player.actorNr);
      continue;
    }
    AddPlayer(player.actorNr, FreeId(kind.TeamOf(player.actorNr), false),
              player.actorNr == leaderNr || !IsPaidByLeader(battle.fight->stage));
    battle.followers.insert(player.actorNr);
  }
  Require(!battle.followers.empty(), "no player is connected");  // a bot may lead
  for (const int32_t bot : bots) AddBot(bot, false);
  AddStageNpcs(*battle.fight);
  if (battle.terms.partyId.empty()) AddMercenaries(*battle.fight, battle.battles);
}

void Lineup::AddPlayer(int32_t actorNr, int16_t deckId, bool paysEntry) {
  auto& deck = battle.fight->decks.emplace_back(kind.Admit(battle.PlayerIdOf(actorNr), deckId, paysEntry));
  deck.actorNr = actorNr;
  // Repeated battles often run unattended, so skills don't wait for orders in each of them.
  const auto last = battle.battles.unattended.extract(deck.playerId);
  if (last && last.mapped() == battle.fight->stage.id()) deck.sinceOrder = std::numeric_limits<float>::infinity();
  kind.Prepare(deck);
}

// Bots bring the team that they have in the arena, and the referee plays for them.
bool Lineup::AddBot(int32_t actorNr, bool isMidway) {
  const int team = kind.TeamOf(actorNr);
  if (std::ssize(battle.fight->Team(team == 0)) >= kind.Places()) return false;
  const uint64_t playerId = battle.PlayerIdOf(actorNr);
  battle.battles.Edit(battle.FirstPlayer().playerId, [&](Request& request) {
    auto& deck = battle.fight->decks.emplace_back(ArenaDeck(request, playerId, FreeId(team, isMidway)));
    deck.botId = playerId;
    kind.Prepare(deck);
  });
  return true;
}

// An id's last digit is the deck's place. A deck that takes over a place gets a new id, since clients may still show
// the old deck.
int16_t Lineup::FreeId(int team, bool isMidway) {
  for (int place = 1; place <= kind.Places(); ++place) {
    const auto standsThere = [=](const FightingDeck& deck) { return deck.id / 1000 == team && deck.id % 10 == place; };
    if (std::ranges::none_of(battle.fight->decks, standsThere))
      return static_cast<int16_t>(1000 * team + (isMidway ? 10 * (++midwayJoins % 100) : 0) + place);
  }
  throw Refusal("the battle is full");
}

void Lineup::Join(int32_t actorNr) {
  auto& decks = battle.fight->decks;
  if (!battle.room.HasClient(actorNr)) {
    const bool isHere = std::ranges::count(decks, battle.PlayerIdOf(actorNr), &FightingDeck::botId) > 0;
    if (!isHere && AddBot(actorNr, true)) Introduce(decks.back());
    return;
  }
  Require(!battle.fight->FindActor(actorNr), "the player is in the battle already");
  AddPlayer(actorNr, FreeId(kind.TeamOf(actorNr), true), true);
  Introduce(decks.back());
}

void Lineup::JoinCopyOf(uint64_t playerId) {
  Introduce(battle.fight->decks.emplace_back(battle.battles.DeckOf(playerId, FreeId(0, true), battle.fight->stage)));
}

void Lineup::Introduce(FightingDeck& deck) {
  deck.hasJoined = false;
  ShareSkills(battle.fight->decks);
  if (battle.phase == Battle::Phase::Fighting) ShowRaisedStats();
  newcomers[deck.id] = {battle.followers};
  for (const int32_t actorNr : battle.followers) known[actorNr].insert(deck.id);
  battle.Tell(EvCode::IntrudeRequest, deck.ToResponse());
}

void Lineup::ShowRaisedStats() {
  for (auto& deck : battle.fight->decks) {
    if (!deck.hasJoined) continue;
    for (auto& fighter : deck.fighters)
      if (!fighter.TakeChanges().empty()) battle.Tell(EvCode::CharacterPropertySync, fighter.Properties());
  }
}

void Lineup::OnShown(int16_t deckId, int32_t actorNr) {
  const auto found = newcomers.find(deckId);
  if (found != newcomers.end()) found->second.awaitedActors.erase(actorNr);
}

void Lineup::AdmitNewcomers(float seconds) {
  for (auto entry = newcomers.begin(); entry != newcomers.end();) {
    auto& [id, newcomer] = *entry;
    auto& deck = *battle.fight->Find(id);
    newcomer.patience -= seconds;
    const bool isShown = newcomer.awaitedActors.empty() || newcomer.patience <= 0;
    if (!isShown || (deck.actorNr != 0 && !battle.followers.contains(deck.actorNr))) {
      ++entry;
      continue;
    }
    deck.hasJoined = true;
    for (const int32_t actorNr : battle.followers) {
      if (actorNr == deck.actorNr) {
        battle.Tell(EvCode::MidwayStart, {}, actorNr);
      } else {
        battle.Tell(EvCode::IntrudeJoin, deck.id, actorNr);
      }
    }
    entry = newcomers.erase(entry);
  }
}

void Lineup::Describe(const FightingDeck& deck, EvCode code) {
  auto& decks = known[deck.actorNr];
  decks.clear();
  for (const auto& each : battle.fight->decks)
    if (!ComesWithWave(each)) decks.insert(each.id);
  battle.Tell(code, battle.Describe(deck), deck.actorNr);
}

// Lists the players who joined or left since the client was sent the battle. Returns the decks that it has to load.
std::vector<int16_t> Lineup::SendChanges(const FightingDeck& deck) {
  auto& decks = known[deck.actorNr];
  std::erase_if(decks, [&](int16_t id) {
    if (battle.fight->Find(id)) return false;
    battle.Tell(EvCode::BattleRetire, id, deck.actorNr);
    return true;
  });
  std::vector<int16_t> added;
  for (const auto& each : battle.fight->decks) {
    if (ComesWithWave(each) || !decks.insert(each.id).second) continue;
    battle.Tell(EvCode::IntrudeRequest, each.ToResponse(), deck.actorNr);
    battle.Tell(EvCode::IntrudeJoin, each.id, deck.actorNr);
    added.push_back(each.id);
  }
  return added;
}

void Lineup::CatchUp(FightingDeck& deck, uint8_t wave) {
  const auto& fight = *battle.fight;
  const auto tell = [&](EvCode code, realtime::Content content) {
    battle.Tell(code, std::move(content), deck.actorNr);
  };
  const bool isInWave = wave == fight.wave;
  const auto added = isInWave ? SendChanges(deck) : std::vector<int16_t>();
  messages::MidwayReadyResponse answer{.success = isInWave && added.empty(),
                                       .state = static_cast<uint8_t>(battle.phase == Battle::Phase::Fighting ? 2 : 1),
                                       .elapsedTime = fight.elapsed,
                                       .nextWave = {fight.wave, {}},
                                       .characterIds = added};
  if (!isInWave) answer.nextWave.enemies = fight.Team(false);
  tell(EvCode::MidwayReady, answer);
  if (!answer.success) return;

  battle.followers.insert(deck.actorNr);
  deck.isAway = false;
  deck.reservedSkills.clear();
  for (const auto& each : fight.decks) {
    for (const auto& fighter : each.fighters) {
      tell(EvCode::CharacterPropertySync, fighter.Properties());
      tell(EvCode::CharacterAccumPropertySync, fighter.StackProperties());
    }
  }
  if (fight.Find(kEscortId)) tell(EvCode::BattleFieldBattleStatusSync, fight.escortSpell.ElapsedTime());
  if (fight.treasure.IsCounting()) tell(EvCode::TreasureBattleStatusSync, fight.treasure.Status());
  if (deck.hasJoined) tell(EvCode::MidwayStart, {});
}

void Lineup::Remove(int16_t deckId) {
  newcomers.erase(deckId);
  for (const int32_t actorNr : battle.followers) known[actorNr].erase(deckId);
  std::erase_if(battle.fight->decks, [deckId](const auto& deck) { return deck.id == deckId; });
}

}  // namespace world
