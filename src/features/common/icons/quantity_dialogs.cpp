/*
 * Puts together the name, the upper limit and the icon factory that a quantity dialog needs for an
 * item or a rune. The icon's data is worked out up front and captured by value, so the factory can
 * run later without a reference to the item or rune it was made from.
 */
#include "features/common/icons/quantity_dialogs.h"

#include "engine/scene/build.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/equipment/rules/lightweight_rune.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "pmaster/rune.pb.h"

namespace common {
namespace {

// Makes the icon a child that fills the place. The null leaves out the icon's own button, which
// has no use inside the dialog.
template <class Icon>
Icon& BuildFillingIcon(engine::SceneObject& place) {
  return engine::Build<Icon>(
      {.parent = &place, .layout = engine::Layout::Parse(R"({ "@at": "Fill", "button": null })")});
}

}  // namespace

ui::QuantityQuestion ItemQuantityQuestion(const pmaster::Item& item, uint32_t held, uint32_t max) {
  return {
      .name = master::MasterUtil::GetText(item.text_name()),
      .max = max,
      .buildIcon = [data = ItemIconData::From(item, held, master::IsUseInfinite(item))](engine::SceneObject& place) {
        auto& icon = BuildFillingIcon<ItemIconView>(place);
        icon.SetItemIconData(data);
        return &icon.Object();
      }};
}

ui::QuantityQuestion RuneQuantityQuestion(const items::LightweightRune& rune, uint32_t max) {
  return {.name = master::MasterUtil::GetText(rune.Master().text_name()),
          .max = max,
          .buildIcon = [data = RuneIconData::From(rune)](engine::SceneObject& place) {
            auto& icon = BuildFillingIcon<RuneIconView>(place);
            icon.SetIconData(data);
            return &icon.Object();
          }};
}

}  // namespace common
