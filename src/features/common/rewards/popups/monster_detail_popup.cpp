#include "features/common/rewards/popups/monster_detail_popup.h"

#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/monster_repository.h"
#include "master/enumeration_texts.h"
#include "master/queries/monsters.h"
#include "pmaster/monster.pb.h"
#include "proto/enum_system.pb.h"
#include "ui/styles/color_palette.h"

namespace common {
namespace {

engine::Color MonsterCategoryColor(uint32_t category) {
  using enum ui::TextColorPalette::ColorName;
  constexpr std::array kNames{MonsterType_None, MonsterType_Normal, MonsterType_Elite, MonsterType_Boss};
  return ui::TextColorPalette::ToColor(category < kNames.size() ? kNames[category] : MonsterType_Normal);
}

}  // namespace

rx::Disposable MonsterDetailPopup::Create(engine::RectTransform& target, const pmaster::Monster& monster, bool isBoss,
                                          bool isEvent, bool isLevelVisible) {
  return ui::ShowPopup<MonsterDetailPopup>(target, [&](MonsterDetailPopup& popup) {
    popup.Show(monster);
    popup.bossMark->SetActive(isBoss);
    popup.eventMark->SetActive(isEvent);
    popup.levelRoot->SetActive(isLevelVisible);
  });
}

void MonsterDetailPopup::Show(const pmaster::Monster& monster) {
  iconImage->SetAssetPath(Monster(monster).IconThumbnailAssetPath());
  nameText->SetText(master::Name(monster));
  levelText->SetText(std::to_string(monster.lv()));
  categoryText->SetText(master::Localize(proto::EnumGroup::MonsterCategory, monster.category_id()));
  categoryText->SetColor(MonsterCategoryColor(monster.category_id()));
  raceText->SetText(master::Localize(proto::EnumGroup::Race, monster.race_id()));
  breakerText->SetText(monster.monster_break_id() != 0 ? app::Term("HardnessHad") : app::Term("HardnessNone"));
}

}  // namespace common
