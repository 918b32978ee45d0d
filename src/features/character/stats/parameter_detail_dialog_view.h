// All stats of a character or a deck that aren't zero.

#pragma once

#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "features/character/stats/parameter_list_view.h"
#include "ui/dialogs/open_closable.h"

namespace character {

class ParameterDetailDialogView : public ui::InformationDialogView {
 public:
  static rx::Disposable Open(const std::string& title, const ParameterSet& values);

  void SetTitle(const std::string& title) { titleText->SetText(title); }
  void SetParameter(const ParameterSet& values);

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  // The special, the basic and the other stats.
  engine::RefList<ParameterListView> lists{this, "lists", 3, engine::Under{"scrollRect/content"}};
};

}  // namespace character
