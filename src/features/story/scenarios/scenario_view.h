// Shows a scenario: background, speakers, message window, choices and movies. In the scene "adventure" it fills the
// screen; tutorials show it over a menu, without background and figures.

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

  // Gives access to the parameters, and lets the owner register commands.
  ScenarioPlayer& Player() { return player; }
  // Like ScenarioPlayer's functions; the message window closes at the end.
  engine::Task<> StartScenario(std::shared_ptr<const Scenario> scenario, std::string label = {});
  engine::Task<> ResumeScenario();

  // Handles a tap: shows a hidden message window, or else the rest of the line, or else turns the page.
  void Input();
  void SetAuto(bool value) { isAuto = value; }
  // Auto mode doesn't turn pages while the message window is hidden.
  void SetWindowVisible(bool isVisible) { isWindowVisible = isVisible; }
  rx::Observable<bool> ObserveWindowVisible() const { return isWindowVisible; }
  // Closes the message window until the next line.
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
  // Waits for a tap or until `isDone`. Returns true if the tap came first.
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
  std::vector<std::string> figureNames;  // the character at each position
  size_t lastSpeakerPlace = 1;
  rx::Subject<rx::Unit> taps;
  rx::ReactiveProperty<bool> isWindowVisible{true};
  bool isAuto = false;
};

}  // namespace story
