#include "features/guild/castle/facility/guild_castle_material_view.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace guild {

void GuildCastleMaterialView::SetQuantity(uint64_t quantity) const {
  HideQuantity();
  textQuantity->Object().SetActive(true);
  textQuantity->SetText(app::ToSymbolNumber(static_cast<int64_t>(quantity)));
}

void GuildCastleMaterialView::SetNeedLv(uint64_t need, uint64_t have) const {
  HideQuantity();
  rootTextNeedLv->SetActive(true);
  textNeedQuantity->SetText(app::ToCommaString(static_cast<int64_t>(need)));
  textHaveQuantity->SetText(app::ToSymbolNumber(static_cast<int64_t>(have)));
  textHaveQuantity->SetColor(engine::ThemeColor(have < need ? "bad" : "text"));
}

void GuildCastleMaterialView::HideQuantity() const {
  textQuantity->Object().SetActive(false);
  rootTextNeedLv->SetActive(false);
}

}  // namespace guild
