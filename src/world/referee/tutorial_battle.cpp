#include "world/referee/tutorial_battle.h"

#include "app/stored_data/player_queries.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"

namespace world {
namespace {

bool IsDemo(const pmaster::Stage& stage) { return master::GetContentType(stage) == proto::ContentsType::Demo; }

FightingDeck DemoDeck(int16_t id) {
  const auto constant = [](const char* key) { return master::MasterUtil::GetConstantValue<uint32_t>(key); };
  return NpcDeck({constant("player_npc_id1"), constant("player_npc_id2"), constant("player_npc_id3")},
                 constant("player_npc_level"), id);
}

// The first battle's tutorial needs three lines, and a new player has one.
void LendCompanions(FightingDeck& deck) {
  for (auto& companion : DemoDeck(deck.id).fighters) {
    if (deck.fighters.size() == 3) break;
    companion.look.index = static_cast<uint8_t>(deck.fighters.size());
    deck.fighters.push_back(std::move(companion));
  }
  deck.potions.clear();
}

}  // namespace

bool TutorialBattle::IsTaughtOn(const pmaster::Stage& stage) {
  return IsDemo(stage) || stage.id() == master::TutorialStage::Battle1();
}

FightingDeck TutorialBattle::Admit(uint64_t playerId, int16_t deckId, bool paysEntry) {
  if (IsDemo(battle.fight->stage)) {
    isHeld = true;
    return DemoDeck(deckId);
  }
  auto deck = BattleKind::Admit(playerId, deckId, paysEntry);
  bool isFirstBattle = false;
  battle.battles.Edit(playerId, [&](Request& request) {
    isFirstBattle = !app::IsTutorialDone(request.Player());
    // The first battle isn't resumed: after a restart it begins anew, with its tutorial.
    if (isFirstBattle) CloseBattle(request, battle.room.State().name);
  });
  if (isFirstBattle) LendCompanions(deck);
  isHeld |= isFirstBattle;
  return deck;
}

EventResult TutorialBattle::OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) {
  if (code != realtime::EvCode::Tutorial && code != realtime::EvCode::TimeControlInput) return EventResult::Unknown;
  if (actorNr != battle.room.State().masterClientId) return EventResult::Done;
  if (code == realtime::EvCode::Tutorial) {
    Follow(ContentAs<std::vector<int32_t>>(content));
  } else {
    isStopped = ContentAs<bool>(content);
  }
  // Also to the player, whose tutorial waits for it even while their client reconnects.
  battle.room.Raise(code, content);
  return EventResult::Done;
}

// The clock stands still while the player reads.
void TutorialBattle::Advance(float) {
  auto& elapsed = battle.fight->elapsed;
  if (isHeld) {
    elapsed = heldAt;
  } else {
    heldAt = elapsed;
  }
}

// `parameters` are pairs of a TutorialType and its value. Compensation isn't used here.
void TutorialBattle::Follow(const std::vector<int32_t>& parameters) {
  for (size_t i = 0; i + 1 < parameters.size(); i += 2) {
    const auto type = static_cast<messages::TutorialType>(parameters[i]);
    if (type == messages::TutorialType::FreePlay) isHeld = parameters[i + 1] == 0;
    if (type == messages::TutorialType::ForceHit) forcesHits = parameters[i + 1] != 0;
    if (type != messages::TutorialType::UseSkill) continue;
    if (auto* const deck = battle.fight->Find(static_cast<int16_t>(parameters[i + 1]))) {
      battle.fight->EndAilments(*deck);  // the tutorial's last skill may have stunned it
      deck->reservedSkills.push_back(deck->Front().skills.back().Id());
    }
  }
  InstructFighters();
}

void TutorialBattle::InstructFighters() {
  for (auto& deck : battle.fight->decks) {
    for (auto& fighter : deck.fighters) {
      fighter.isSpared = isHeld;
      fighter.neverMisses = forcesHits;
    }
  }
}

}  // namespace world
