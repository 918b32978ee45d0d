// The label over a player or building of the field: its name and guild, its HP and how they change.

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
  // Instead of any other colour.
  void SetHighlighted(bool value) { isHighlighted = value; }
  void ShowIcon(engine::SpritePtr sprite);
  // None: nobody holds it.
  void ShowGuild(const GuildInfo* guild);
  // Of each character, or of the building. Returns by how much they changed, which the label shows too: the greatest
  // loss, or else the greatest gain. The first call only shows them.
  int ShowHp(std::span<const LifeStatus> lives, const engine::Color& color);
  // What stands there now is another, or as good as new: the next call only shows it.
  void ForgetHp() { shownHp.clear(); }
  // How much of a time has passed.
  void ShowTime(float share, const engine::Color& color);
  void HideTime() { timeGaugeObj->SetActive(false); }
  void ShowNote(const std::string& text);
  // That something can be done with it.
  void SetSelectable(bool isSelectable) { selectIcon->SetActive(isSelectable); }

  // Keeps it over a point of the field while that is on the screen.
  void Follow(const engine::SceneObject& target, float height, bool isWanted);
  // Raises those that would cover another.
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
