// The title, the first screen. A tap logs in, and opens the loading scene, or the introduction for new players.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace ui {
class TextButton;
}

namespace home {

class AppCloseDialog;
class BackgroundProgressDialog;
class CurrentWorldView;
class GraphicsDialog;
class SupportDialog;
class TitleBackgroundOverwrite;
class TitleTermDialog;
class WorldSelectDialog;

class TitleRootBehaviour : public scene::RootBehaviour {
 public:
  TitleRootBehaviour();
  ~TitleRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;
  // Logs in and loads the data without a tap, for scenes that skip the title.
  engine::Task<> WaitForAuthAndLoad(scene::Scene& scene);

 protected:
  void Created() override;

 private:
  // ---- the screen
  void Setup(scene::Scene& scene);
  void SetupWorld();
  void ShowWorldList();
  void SelectWorld(const std::string& world);
  void ChangeWorldNumber(uint32_t number);
  void OpenWorldSelectDialog();
  void BlinkTapScreenText();
  void ReActiveTapScreen();

  // ---- the way on, from a tap
  engine::Task<> OnTapScreen(scene::Scene& scene);
  engine::Task<> EnterGame(scene::Scene& scene);
  engine::Task<bool> AgreeToTerms();
  engine::Task<> AskForTracking();
  engine::Task<> TellAboutAccountReset();
  engine::Task<> TransitionScene();

  // In drawing order, from the back.
  engine::Ref<TitleBackgroundOverwrite> backgroundOverwirte{this, "backgroundOverwirte"};
  engine::Ref<engine::Button> tapScreen{this, "tapScreen"};
  engine::Ref<engine::Text> tapScreenText{this, "tapScreenText", engine::Under{"tapScreen"}};
  engine::Ref<engine::Button> supportButton{this, "supportButton"}, graphicsButton{this, "graphicsButton"};
  engine::Ref<engine::Text> versionText{this, "versionText"}, uidText{this, "uidText"};
  engine::Ref<engine::SceneObject> worldList{this, "worldList"};
  engine::Ref<engine::SceneObject> worldListContents{this, "worldListContents", engine::Under{"worldList"}};
  engine::Template<ui::TextButton> worldButton{this, "worldButton"};
  engine::Ref<engine::SceneObject> loadIndicator{this, "loadIndicator"};
  engine::Ref<CurrentWorldView> currentWorldView{this, "currentWorldView"};
  engine::Ref<GraphicsDialog> graphicsDialog{this, "graphicsDialog"};

  engine::Template<TitleTermDialog> titleTermDialog{this, "titleTermDialog"};
  engine::Template<SupportDialog> supportDialog{this, "supportDialog"};
  engine::Template<AppCloseDialog> appCloseDialog{this, "appCloseDialog"};
  engine::Template<WorldSelectDialog> worldSelectDialog{this, "worldSelectDialog"};
  engine::Template<BackgroundProgressDialog> backgroundProgressDialog{this, "backgroundProgressDialog"};

  rx::SerialDisposable openWorldSelectDialog;
};

}  // namespace home
