// Decides what the start button of the story screen offers for a stage.

#pragma once

namespace story {

struct StoryStageData;

enum class ButtonTextType { Battle, Story, Lobby, Around };

struct StoryStartSituation {
  bool isParty = false;
  bool isAutoMatching = false;
  bool isActiveAroundBattle = false;  // a repeat battle is set up
};

struct StoryStart {
  enum class Obstacle { None, Locked, Party, AutoMatching };

  ButtonTextType label = ButtonTextType::Story;
  Obstacle obstacle = Obstacle::None;
  bool offersIntrusion = false;
  bool operator==(const StoryStart&) const = default;

  static StoryStart For(const StoryStageData& stage, const StoryStartSituation& now);
};

}  // namespace story
