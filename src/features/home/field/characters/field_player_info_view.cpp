#include "features/home/field/characters/field_player_info_view.h"

#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/achievement.pb.h"

namespace home {

void FieldPlayerInfoView::SetGuildName(std::string name) {
  guildNameObject->SetActive(!name.empty());
  guildName->SetText(std::move(name));
}

void FieldPlayerInfoView::SetPlayerTitle(uint32_t titleId) {
  const auto row = titleId != 0 ? master::Find<pmaster::Title>(titleId) : nullptr;
  title->Object().SetActive(static_cast<bool>(row));
  if (row) title->SetText(master::MasterUtil::GetText(row->text_name()));
}

}  // namespace home
