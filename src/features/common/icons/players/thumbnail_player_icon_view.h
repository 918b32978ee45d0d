// A player in a list: their favourite equipment, with their job and its level.
//
//   thumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(summary));

#pragma once

#include "assets/icons/thumbnail_player.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/icon_picture.h"
#include "features/common/icons/scaled_face.h"

namespace common {

class ThumbnailPlayerIconView : public engine::Component {
 public:
  void LoadPlayer(const assets::ThumbnailPlayerData& data, bool isDim = false);
  rx::Observable<rx::Unit> ObserveOnTapButton() const;  // never emits when the layout leaves the button out
  void EnableButton(bool isEnabled);

 private:
  engine::Ref<ScaledFace> face{this, "face"};
  engine::Ref<IconPicture> icon{this, "icon"};
  engine::Ref<engine::SceneObject> jobIconRoot{this, "jobIconRoot"}, beginnerIcon{this, "beginnerIcon"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> jobLevel{this, "jobLevel"};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};
};

}  // namespace common
