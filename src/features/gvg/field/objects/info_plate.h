// The label over a player or building of the field: its name, its HP and how they change.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace gvg {

class InfoPlate : public engine::Component {
 public:
  void ShowName(std::string text) { nameText->SetText(std::move(text)); }
  void SetNameColor(const engine::Color& color) { nameText->SetColor(color); }
  void ShowIcon(engine::SpritePtr sprite);
  // The first call only shows the values; a later one also says by how much they changed.
  void ShowHp(const std::vector<float>& rates, int sum, const engine::Color& color);

  // Keeps it over a point of the field while that is on the screen.
  void Follow(const engine::SceneObject& target, float height, bool isWanted);

 private:
  void ShowChange(int amount);

  engine::Ref<engine::Text> nameText{this, "nameText"}, damageTxt{this, "damageTxt"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::RefList<engine::Image> hpGauges{this, "hpGauges", 3};
  std::optional<int> shownHp;
  double changeShownUntil = 0;
};

}  // namespace gvg
