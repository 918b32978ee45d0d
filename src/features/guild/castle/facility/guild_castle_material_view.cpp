#include "features/guild/castle/facility/guild_castle_material_view.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace guild {

void GuildCastleMaterialView::SetQuantity(uint64_t quantity) const {
  Show(/*isNeeded=*/false);
  textQuantity->SetText(app::ToSymbolNumber(static_cast<int64_t>(quantity)));
}

void GuildCastleMaterialView::SetNeedLv(uint64_t need, uint64_t have) const {
  Show(/*isNeeded=*/true);
  textNeedQuantity->SetText(app::ToCommaString(static_cast<int64_t>(need)));
  textHaveQuantity->SetText(app::ToSymbolNumber(static_cast<int64_t>(have)));
  textHaveQuantity->SetColor(engine::ThemeColor(have < need ? "bad" : "text"));
}

void GuildCastleMaterialView::HideQuantity() const {
  Show(/*isNeeded=*/false);
  textQuantity->SetText("-");
}

void GuildCastleMaterialView::Show(bool isNeeded) const {
  textQuantity->Object().SetActive(!isNeeded);
  rootTextNeedLv->SetActive(isNeeded);
}

}  // namespace guild
