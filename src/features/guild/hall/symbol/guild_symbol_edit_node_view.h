// A choice in the symbol editor, shown as the whole symbol that it would result in.

#pragma once

#include "features/common/icons/players/guild_symbol_icon_view.h"

namespace guild {

class GuildSymbolEditNodeView : public engine::Component {
 public:
  void Set(const assets::GuildSymbolData& data, bool isSelected) {
    icon->Load(data);
    selected->SetActive(isSelected);
  }
  rx::Observable<rx::Unit> ObserveTapEvent() const { return icon->ObserveOnTapButton(); }

 private:
  engine::Ref<common::GuildSymbolIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
};

}  // namespace guild
