/*
 * Turns the deck data of the server into characters, and clears the enemies away after a wave. The
 * first two methods set up the decks of the whole battle: a deck that already has a controller is
 * only brought up to date, a missing one is created, and newcomers are handled last.
 * InitializeWave creates the enemies of the field's current wave. ReleaseWave removes them and
 * ends what refers to them, so it has to run before the next wave is built. Each creation is
 * awaited before the next one starts.
 */
#include "features/battle/sequence/waves/wave_builder.h"

#include "app/collections/shuffle.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/sequence/battle_composition.h"
#include "features/battle/state/rules/server/battle_data_helper.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "features/battle/state/rules/stage/wave_enemy_position.h"

namespace battle {
namespace {

using engine::Format;
using engine::Task;

// The sizes are listed in the order of the decks, so the decks must already be in their final
// order. `random` is a reference: draws made here continue the caller's sequence.
WaveEnemyPositionData LayoutOf(const WaveData& wave, const std::vector<DeckPtr>& decks, engine::SeededRandom& random) {
  std::vector<CharacterSize> sizes;
  for (const auto& deck : decks) sizes.push_back(deck->ActiveCharacter().characterSize);
  return WaveEnemyPositionDataTranslator::Fit(wave.enemyPatternNum, sizes, random, wave.enemyDistance);
}

}  // namespace

// ---- The decks of the whole battle

Task<> WaveBuilder::InitializeBattleCharacter(const Entry& entry) {
  // Decks with a controller are skipped after the update, so running this again creates no ally
  // twice.
  for (const auto& response : entry.GetTeam(static_cast<size_t>(battle.field.AllyTeam().teamNr))) {
    if (IsJoining(response) || ResumeIfPresent(response, entry)) continue;
    for (const auto& character : response.characters) {
      if (character.IsNpc()) battle.story.AddNpcId(response.id, character.dataId);
    }
    const DeckPtr deck = co_await PrepareDeck(response, entry, true);
    co_await battle.createFlow.CreateAllyAsync(deck, BattleCharacterCreator::ComposersOf(response));
  }
  for (const auto& enemy : entry.GetTeam(static_cast<size_t>(battle.field.EnemyTeam().teamNr)))
    ResumeIfPresent(enemy, entry);  // the enemy may have switched its character
  for (const auto& guest : entry.Guests()) {
    if (battle.supplier.ExistsCharacterController(guest.id)) continue;
    co_await battle.createFlow.CreateGimickAsync(DeckDataCreator::Create(guest, true, false, true),
                                                 BattleCharacterCreator::ComposersOf(guest));
  }
  co_await AdmitNewcomers(entry);
}

Task<> WaveBuilder::InitializeAllTeams(const Entry& entry) {
  ArrangeAlliesAroundMonster(entry.GetTeam(static_cast<size_t>(battle.field.AllyTeam().teamNr)));
  for (size_t team = 0; team < entry.teams.size(); ++team) {
    // The index in `teams` is the team number. Here both teams are created, while
    // InitializeBattleCharacter creates allies and guests and only updates enemies.
    const bool isAlly = static_cast<int>(team) == battle.field.AllyTeam().teamNr;
    for (const auto& response : entry.teams[team]) {
      if (IsJoining(response) || ResumeIfPresent(response, entry)) continue;
      const DeckPtr deck = co_await PrepareDeck(response, entry, isAlly);
      co_await battle.createFlow.CreateAsync(deck, BattleCharacterCreator::ComposersOf(response), isAlly, isAlly);
    }
  }
  co_await AdmitNewcomers(entry);
}

// Must run before characters are placed: the usual patterns don't have enough places for a building's monsters and all
// defenders.
void WaveBuilder::ArrangeAlliesAroundMonster(const Decks& allies) {
  // The first deck with a monster decides, and its index selects the arrangement. Without a
  // monster, the pattern isn't touched.
  const auto monster = std::ranges::find_if(allies, [](const auto& deck) {
    return std::ranges::any_of(deck.characters, &messages::CharacterResponse::IsMonster);
  });
  if (monster != allies.end())
    battle.mapView.SetAllyPatternGvg(battle.field.CurrentWave().positionNo, BattleDeckData::IdToIndex(monster->id));
}

// True for a newcomer whose deck is being created elsewhere. Newcomers wait until the player's own deck exists.
bool WaveBuilder::IsJoining(const messages::DeckResponse& response) const {
  // The player's own deck is excluded even if it was requested. The creation loops skip joining
  // decks, and would otherwise skip the one that the newcomers wait for.
  return response.id != battle.supplier.PlayerCharacterId() &&
         battle.intrudeInteractor.Requested().contains(response.id);
}

// Shows players who have joined while the client was disconnected. No event reports them.
Task<> WaveBuilder::AdmitNewcomers(const Entry& entry) {
  for (const auto& response : entry.GetTeam(static_cast<size_t>(battle.field.AllyTeam().teamNr))) {
    // Comes before the lookup, so that a requested deck has been dealt with when its controller is
    // needed. Join is called only for allies whose model is still hidden since its creation, so
    // visible ones don't join again.
    co_await battle.intrudeInteractor.WaitForRequest({response.id});
    const auto ally = battle.supplier.GetCharacterController(response.id);
    if (ally && ally->ActiveCharacter().IsHideFlag(ModelHideType::Create)) battle.intrudePresenter.Join(response.id);
  }
  battle.actors.Follow(entry);  // only affects decks that exist
}

// Returns false if the deck has no controller, which tells the creation loops to create it.
bool WaveBuilder::ResumeIfPresent(const messages::DeckResponse& response, const Entry& entry) {
  const auto controller = battle.supplier.GetCharacterController(response.id);
  if (!controller) return false;
  BattleDeckData& deck = *controller->Deck();
  // Must come before the commands are resumed. An equal index is left alone, so a deck that is up
  // to date doesn't switch.
  if (deck.activeIndex.Value() != response.activeIndex) controller->Switch(response.activeIndex);
  if (deck.IsPlayer()) {
    BattleDataHelper::ResumePotions(deck, response);
    BattleDataHelper::ResumeCommands(deck, response.characters, entry.resume);  // seals belong to the active character
  }
  return true;
}

Task<DeckPtr> WaveBuilder::PrepareDeck(const messages::DeckResponse& response, const Entry& entry, bool isAlly) {
  const bool isPlayer = response.id == battle.supplier.PlayerCharacterId();
  const DeckPtr deck = DeckDataCreator::Create(response, isAlly, isPlayer, false);
  // Finished before the deck is returned, so the player's character is created with its commands
  // restored and its icons loaded.
  if (isPlayer) {
    BattleDataHelper::ResumeCommands(*deck, response.characters, entry.resume);
    co_await battle.playerUI.LoadSkillIcons(deck);
  }
  co_return deck;
}

// ---- The enemies of one wave

Task<> WaveBuilder::InitializeWave(Decks enemies) {
  const WaveData& wave = battle.field.CurrentWave();
  battle.arrangement.SetContactPosition(wave.positionNo);

  std::vector<messages::CharacterResponse> monsters;
  for (const auto& enemy : enemies)
    std::ranges::copy_if(enemy.characters, std::back_inserter(monsters), &messages::CharacterResponse::IsMonster);
  // Set before the enemies are created, because each of them is looked up in specialMonsters
  // below.
  battle.specialMonsters.SetMonsters(monsters);

  // The shuffle and the layout draw from this generator one after the other. Another draw in
  // between, or a different order, would change the arrangement for the same seed.
  engine::SeededRandom random = battle.WaveRandom();
  // Must happen before the decks are built: `decks` and `enemies` are paired by index below, and
  // the layout follows the same order.
  if (wave.enemyPatternNum == 0) app::Shuffle(random, enemies);
  std::vector<DeckPtr> decks;
  for (const auto& enemy : enemies) decks.push_back(DeckDataCreator::Create(enemy, false, false, false));
  IntroduceToStory(enemies);
  battle.mapView.SetEnemyPosition(wave.positionNo, LayoutOf(wave, decks, random));

  for (size_t i = 0; i < decks.size(); ++i) {
    co_await battle.createFlow.CreateEnemyAsync(decks[i], BattleCharacterCreator::ComposersOf(enemies[i]),
                                                battle.contentsType == proto::ContentsType::Arena);
  }

  auto created = battle.Enemies();
  for (const auto& enemy : created) {
    // An enemy with a mount takes the position of the mount instead of its place in the layout.
    if (auto* const mount = battle.specialMonsters.GetArrangementLocation(*enemy))
      enemy->SetBasePosition(mount->Transform().Position());
  }
  // Keeps decks without a living character from becoming camera targets. Only this list loses
  // them; their controllers stay.
  std::erase_if(created, [](const auto& enemy) { return enemy->Deck()->IsAllDead(); });
  battle.camera.InitializeTargetEnemy(created);
  // Ends the pause that ReleaseWave has set, now that the camera has targets again.
  battle.camera.SetBaseUpdatePause(false);
}

void WaveBuilder::IntroduceToStory(const Decks& enemies) {
  for (const auto& enemy : enemies) {
    for (const auto& character : enemy.characters) {
      // Divides as float, so 30 of 120 HP gives 0.25 and not 0. The lower limit of 1 avoids a
      // division by zero if maxHp is 0.
      const float hpRate = static_cast<float>(character.currentHp) / static_cast<float>(std::max(character.maxHp, 1));
      battle.story.SetEnemyId(battle.field.CurrentWave().stageSequenceId, character.id, character.dataId, hpRate);
    }
  }
}

// The camera and the allies let go of their targets before the enemies are removed, so that
// neither still refers to a controller that is gone. The camera is paused before it loses its
// targets and stays so until InitializeWave has set new ones.
void WaveBuilder::ReleaseWave() {
  battle.specialMonsters.ResetWave();
  battle.camera.SetBaseUpdatePause(true);
  battle.camera.ClearTargetEnemy();
  for (const auto& ally : battle.Allies()) {
    ally->targetController.reset();
    ally->Deck()->target.enemyId = 0;
    // Shows the deaths that an unfinished skill has delayed.
    for (const auto& character : ally->Deck()->characters) character->hp.SetDisapprovalDeath(false);
  }
  for (const auto& enemy : battle.Enemies()) {
    const int16_t id = enemy->GetId();
    // A failed removal is an error, because the old enemy would still be among the enemies when
    // the next wave is built.
    if (!battle.supplier.Remove(id)) throw engine::InvalidOperation(Format("Failed to remove {0}", id));
  }
}

}  // namespace battle
