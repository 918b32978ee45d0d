#include "features/battle/hud/notices/party_bonus_view.h"

#include <algorithm>

#include "app/text/localized_format_string.h"

namespace battle {

void PartyBonusView::ChangeBonus(int count, int percent) {
  SetActive(count > 1);
  if (count <= 1) return;
  partyCount->SetText(std::to_string(count));
  boostRate->SetText(app::Term("Battle/LabelPartyBonus", percent));

  const engine::Color color = colors->at(std::min(static_cast<size_t>(count - 2), colors->size() - 1));
  partyCount->SetColor(color);
  boostRate->SetColor(color);
}

}  // namespace battle
