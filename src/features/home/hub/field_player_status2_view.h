// Shows a player's name, title, job level, experience and combat power, on the hub and in a visited room.

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace social {
class PlayerTitleDefinitionView;
}

namespace home {

class FieldPlayerStatus2View : public engine::Component {
 public:
  struct Status {
    uint64_t playerId;  // the view can be tapped only if this is the player
    std::string playerName;
    uint32_t titleId;  // 0 if there is none
    uint32_t jobId, jobLevel;
    float expRate;  // the progress to the next level, from 0 to 1
    uint32_t power;
  };

  FieldPlayerStatus2View();
  ~FieldPlayerStatus2View() override;

  void Setup(const Status& status);
  // Shows the player's own status and updates it.
  void FollowPlayer();

 private:
  void Created() override;

  engine::Ref<engine::Text> playerName{this, "playerName"};
  engine::Ref<social::PlayerTitleDefinitionView> playerTitle{this, "playerTitle"};
  engine::Ref<engine::Text> level{this, "level"};
  engine::Ref<engine::Text> cp{this, "cp"};
  engine::Ref<engine::Image> expBar{this, "expBar"}, classIcon{this, "classIcon"};
  engine::Ref<engine::Button> buttonName{this, "buttonName"}, buttonTitle{this, "buttonTitle"};
  engine::Ref<engine::Button> buttonClass{this, "buttonClass"};
};

}  // namespace home
