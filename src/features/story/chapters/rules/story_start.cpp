/*
 * Maps a stage and the player's situation to the start button's label and obstacle. The first
 * matching case wins, so a party or auto matching hides the fact that a stage is locked.
 */
#include "features/story/chapters/rules/story_start.h"

#include "features/story/chapters/rules/dungeon_story.h"

namespace story {

StoryStart StoryStart::For(const StoryStageData& stage, const StoryStartSituation& now) {
  using enum ButtonTextType;
  if (!stage.IsBattle()) return {};
  if (now.isParty) return {Lobby, stage.IsActiveParty() ? Obstacle::None : Obstacle::Party};
  if (now.isAutoMatching) return {Battle, Obstacle::AutoMatching};
  if (!stage.IsChallenge()) return {Battle, Obstacle::Locked};
  return {now.isActiveAroundBattle ? Around : Battle, Obstacle::None, stage.CanIntrude()};
}

}  // namespace story
