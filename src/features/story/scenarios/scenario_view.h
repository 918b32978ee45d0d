// Shows a scenario: background, speakers, message window, choices and movies. The scene "adventure" has one that fills
// the screen; tutorials lay one without background and figures over a menu.

#pragma once

#include "engine/graphics/texture.h"
#include "engine/rx/property.h"
#include "engine/scene/component.h"
#include "features/story/scenarios/rules/scenario_player.h"
#include "features/story/scenarios/rules/scenario_sound.h"

namespace engine {
class Button;
class MovieSurface;
class RawImage;
}  // namespace engine

namespace story {

class AdventureMessageDisplay;

class ScenarioView : public engine::Component {
 public:
  ScenarioView();
  ~ScenarioView() override;

  // For parameters, and for commands of the owner's.
  ScenarioPlayer& Player() { return player; }
  // Like the player's; the message window closes when they are done.
  engine::Task<> StartScenario(std::shared_ptr<const Scenario> scenario, std::string label = {});
  engine::Task<> ResumeScenario();

  // A tap: brings back a hidden message window, or shows the rest of the line, or else turns the page.
  void Input();
  void SetAuto(bool value) { isAuto = value; }
  // While the message window is hidden, auto mode turns no page.
  void SetWindowVisible(bool isVisible) { isWindowVisible = isVisible; }
  rx::Observable<bool> ObserveWindowVisible() const { return isWindowVisible; }
  // Until the next line.
  void CloseMessage();

 private:
  void Created() override;
  void Destroyed() override;

  void BindWindow();
  engine::Task<> Say(ScenarioRow row);
  engine::Task<size_t> Choose(std::vector<std::string> texts);
  engine::Task<> ShowBackground(ScenarioRow row);
  engine::Task<> PlayMovie(ScenarioRow row);
  void StopMovie();
  void SpotlightFigure(const std::string& speaker, const engine::TexturePtr& picture);
  void RemoveFigure(const std::string& speaker);
  // True if a tap came first.
  engine::Task<bool> UntilTapOr(std::function<bool(double seconds)> isDone);

  engine::Ref<engine::RawImage> background{this, "background", engine::Optional};
  engine::RefList<engine::RawImage> figures{this, "figures", 2, engine::Optional};
  engine::Ref<engine::MovieSurface> movieController{this, "movieController"};
  engine::Ref<engine::Button> tapArea{this, "tapArea", engine::Optional};
  engine::Ref<AdventureMessageDisplay> messageWindow{this, "messageWindow"};
  engine::Ref<engine::SceneObject> choices{this, "choices"};
  engine::Template<engine::Button> choice{this, "choice"};

  ScenarioPlayer player;
  ScenarioSound sound;
  std::vector<std::string> figureNames;  // who stands at each place
  size_t lastSpeakerPlace = 1;
  rx::Subject<rx::Unit> taps;
  rx::ReactiveProperty<bool> isWindowVisible{true};
  bool isAuto = false;
};

}  // namespace story
