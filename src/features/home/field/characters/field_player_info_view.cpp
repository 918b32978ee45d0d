#include "features/home/field/characters/field_player_info_view.h"

namespace home {

void FieldPlayerInfoView::SetGuildName(std::string name) {
  guildNameObject->SetActive(!name.empty());
  guildName->SetText(std::move(name));
}

}  // namespace home
