// A row in the list of worlds.

#pragma once

#include "engine/rx/observable.h"
#include "engine/scene/component.h"
#include "engine/ui/layout_values.h"
#include "engine/values/color.h"
#include "engine/values/date_time.h"

namespace engine {
class Button;
class Image;
class Plate;
class Text;
}  // namespace engine
namespace proto {
class PlayerExist;
class PlayerSummary;
}  // namespace proto

namespace home {

class WorldInformation;

// Keeps no reference to the WorldInformation it shows, just its number and the subscription to its
// reply.
class WorldSelectNodeView : public engine::Component {
 public:
  WorldSelectNodeView();
  ~WorldSelectNodeView() override;

  // Shows a world, first as loading and then with its server's reply.
  void Show(const WorldInformation& world);
  // Emits the number of the world that the row shows at the moment of the click.
  rx::Observable<uint32_t> ObserveClicked() const;

 private:
  // A plate with two colours, one for the current world and one for the rest. The row and its
  // description each have their own, with separate settings.
  struct ColorFrame : engine::Block {
    ColorFrame();
    void Setup(bool isCurrent);
    engine::Ref<engine::Plate> frame{this, "frame"};
    // The setting is called "default", which is a C++ keyword and can't name the field.
    engine::Setting<engine::Color> normal{this, "default", engine::Color{0.16f, 0.2f, 0.32f, 0.95f}};
    engine::Setting<engine::Color> selected{this, "selected", engine::Color{0.3f, 0.36f, 0.56f, 0.95f}};
  };
  // Each state shows exactly one of playerInfo, generalMessage and maintenance. Loading and Empty
  // share generalMessage, so they differ in messageText and in whether the button reacts.
  enum class State { Loading, Maintenance, Empty, Player };

  void SetWorld(const WorldInformation& world);
  void ShowResponse(const proto::PlayerExist& response);
  void SetState(State state);
  void SetDescription(const std::string& description);  // hides the frame if the text is empty
  void SetPlayerEmpty(const std::string& description);
  void SetPlayerInfo(const proto::PlayerSummary& player, const std::string& description);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Nested<ColorFrame> frame{this, "frame"};
  engine::Ref<engine::SceneObject> currentFrame{this, "currentFrame"};
  engine::Ref<engine::Text> worldName{this, "worldName"}, openDate{this, "openDate"};
  engine::Ref<engine::SceneObject> newIcon{this, "newIcon"};
  // Its colour follows the current world like the row's frame, but its plate's object is active
  // only while there is a description.
  engine::Nested<ColorFrame> descriptionFrame{this, "descriptionFrame"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Ref<engine::SceneObject> playerInfo{this, "playerInfo"};
  engine::Ref<engine::Image> playerJob{this, "playerJob", engine::Under{"playerInfo"}};
  engine::Ref<engine::Text> playerLevel{this, "playerLevel", engine::Under{"playerInfo"}};
  engine::Ref<engine::Text> playerName{this, "playerName", engine::Under{"playerInfo"}};
  engine::Ref<engine::Text> playerPower{this, "playerPower", engine::Under{"playerInfo"}};
  engine::Ref<engine::SceneObject> generalMessage{this, "generalMessage"};
  engine::Ref<engine::Text> messageText{this, "messageText", engine::Under{"generalMessage"}};
  engine::Ref<engine::SceneObject> maintenance{this, "maintenance"};

  // 0 until the first Show, the same value that the dialog returns for no selection.
  uint32_t number = 0;
  // Declared last, so it is destroyed first, before the views that its callback writes to.
  rx::SerialDisposable waiting;  // the subscription to the shown world's reply
};

}  // namespace home
