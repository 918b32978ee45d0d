// The label over a player or building: name, guild, HP and damage.

#pragma once

#include <span>

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/war/rules/player/life_status.h"

namespace gvg {

class InfoPlate : public engine::Component {
 public:
  void ShowName(std::string text) { nameText->SetText(std::move(text)); }
  void SetNameColor(const engine::Color& color) { nameText->SetColor(isHighlighted ? kHighlight : color); }
  // The highlight replaces any other colour.
  void SetHighlighted(bool value) { isHighlighted = value; }
  void ShowIcon(engine::SpritePtr sprite);
  // Null if nobody holds the object.
  void ShowGuild(const GuildInfo* guild);
  // `lives` are the player's characters, or the building. Returns and shows the greatest loss of HP since the last
  // call, or else the greatest gain; 0 for the first call.
  int ShowHp(std::span<const LifeStatus> lives, const engine::Color& color);
  // Call it when the object was replaced or renewed: the next ShowHp shows no change.
  void ForgetHp() { shownHp.clear(); }
  // `share` is the part of the time that has passed.
  void ShowTime(float share, const engine::Color& color);
  void HideTime() { timeGaugeObj->SetActive(false); }
  void ShowNote(const std::string& text);
  // Shows that the object has an action menu.
  void SetSelectable(bool isSelectable) { selectIcon->SetActive(isSelectable); }

  // Places the label over the target while that is on the screen.
  void Follow(const engine::SceneObject& target, float height, bool isWanted);
  // Raises labels that would cover others.
  static void Spread(const std::vector<InfoPlate*>& plates);

 private:
  static constexpr engine::Color kHighlight{0, 1, 1, 1};
  void ShowChange(int amount);

  engine::Ref<engine::SceneObject> selectIcon{this, "selectIcon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, damageTxt{this, "damageTxt"}, noteText{this, "noteText"};
  engine::Ref<common::GuildSymbolIconView> guildIcon{this, "guildIcon"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::RefList<engine::Image> hpGauges{this, "hpGauges", 3};
  engine::Ref<engine::SceneObject> timeGaugeObj{this, "timeGaugeObj"};
  engine::Ref<engine::Image> timeGaugeBar{this, "timeGaugeBar"};
  std::vector<int> shownHp;
  double changeShownUntil = 0;
  glm::vec2 place{0};
  float lift = 0;
  bool isHighlighted = false;
};

}  // namespace gvg
