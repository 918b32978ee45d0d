// Leads to the live-streaming service, to broadcast or to watch.

#pragma once

#include "engine/ui/text.h"
#include "ui/dialogs/open_closable.h"

namespace common {

class LiveStreamDialog : public ui::InformationDialogView {
 public:
  enum class Type { Banner, GlobalMenu };  // where it was opened

  static void Show(Type type);

 private:
  void Setup(Type type);
  engine::Task<> TransitionURL(const char* constantKey);

  engine::Ref<engine::Text> textTitle{this, "textTitle"};
  engine::Ref<engine::Button> buttonBroadcast{this, "buttonBroadcast"};
  engine::Ref<engine::Button> buttonWatch{this, "buttonWatch"};
};

}  // namespace common
