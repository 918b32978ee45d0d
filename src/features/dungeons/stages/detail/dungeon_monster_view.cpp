#include "features/dungeons/stages/detail/dungeon_monster_view.h"

#include "app/text/localized_format_string.h"
#include "features/common/rewards/popups/monster_detail_popup.h"
#include "features/common/unlocks/rules/monster_repository.h"
#include "master/master_util.h"
#include "pmaster/monster.pb.h"

namespace dungeons {

namespace {

bool IsLevelVisible(const pmaster::Monster& monster) {
  return monster.lv() != master::MasterUtil::GetConstantValue<uint32_t>("hidden_monster_level", 999);
}

}  // namespace

void DungeonMonsterView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (!monster) return;
    popup = common::MonsterDetailPopup::Create(button->Rectangle(), *monster->row, monster->isBoss, monster->isEvent,
                                               IsLevelVisible(*monster->row));
  });
}

void DungeonMonsterView::Show(const ShownMonster& value) {
  monster = value;
  const auto& row = *value.row;
  picture->Show(common::Monster(row).IconThumbnailAssetPath(), row.rarity());
  raceMarkView->SetRace(common::Monster(row).Race());
  bossIcon->SetActive(value.isBoss);
  eventIcon->SetActive(value.isEvent);
  breakerIndicator->SetActive(row.monster_break_id() != 0);
  levelText->SetText(IsLevelVisible(row) ? app::Term("Dungeon/MonsterLevel", row.lv()).ToString() : "");
}

}  // namespace dungeons
