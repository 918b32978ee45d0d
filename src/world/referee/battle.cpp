#include "world/referee/battle.h"

#include <algorithm>

namespace world {

void Battle::Tell(realtime::EvCode code, realtime::Content content, int32_t actorNr) const {
  const auto to = actorNr != 0 ? std::vector{actorNr} : std::vector(followers.begin(), followers.end());
  if (!to.empty()) room.Raise(code, std::move(content), to);
}

uint64_t Battle::PlayerIdOf(int32_t actorNr) const { return std::stoull(room.State().FindPlayer(actorNr)->userId); }

FightingDeck& Battle::FirstPlayer() const {
  return *std::ranges::find_if(fight->decks, [](const auto& deck) { return deck.actorNr != 0; });
}

messages::BattleEnterResponse Battle::Describe(const FightingDeck& deck) const {
  auto response = terms;
  response.startWave = fight->wave;
  response.continueCount = deck.continueCount;
  response.teams = {fight->Team(true), fight->Team(false), {}};
  if (const auto* escort = fight->Find(kEscortId)) response.teams.back().push_back(escort->ToResponse());
  response.resume.targetResume = {deck.allyTarget, deck.enemyTarget};
  if (deck.potionCoolLeft > 0) response.resume.potionCommandResumes = {{1, deck.potionCoolLeft}};
  response.resume.skillCommandResume.sealNumbers = deck.Front().SealedSlots();
  if (deck.reservedSwitch) response.resume.switchCommandResume = {true, deck.fighters[*deck.reservedSwitch].look.index};
  return response;
}

}  // namespace world
