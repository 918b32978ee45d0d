// The character book, which lists all visitors, and the page of one visitor.

#pragma once

#include "features/common/icons/avatar/avatar_view.h"
#include "features/home/housing/book/roriz_reward_row_view.h"
#include "features/home/housing/rules/chara_book.h"
#include "ui/buttons/badge_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/lists/scroll_list_controller.h"

namespace home {

// The task lasts as long as the dialog run that it awaits.
engine::Task<> OpenCharaBook();

// The picture is darkened if the visitor hasn't come yet.
void ShowVisitorPicture(ui::AssetBundleImage& image, const CharaBookData& entry);
// The name comes from the equipment record with the entry's id, so that record must exist in the
// master data.
std::string VisitorName(const CharaBookData& entry);

// A cell of the book. It doesn't keep the entry: Setup copies what it needs into the views, and
// can run again for another entry.
class RorizCharaBookNodeView : public engine::Component {
 public:
  // The date decides on the badge for new entries, so it must be the one from before the current
  // opening.
  void Setup(const CharaBookData& entry, engine::DateTime lastOpenDate, std::function<void()> onTap);

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> imageChara{this, "imageChara"};
  engine::Ref<engine::Text> charaName{this, "charaName"}, textClosenessCount{this, "textClosenessCount"};
  engine::Ref<engine::SceneObject> badgeNew{this, "badgeNew"}, badgeEnableReceive{this, "badgeEnableReceive"};
  engine::Ref<engine::SceneObject> badgeComplete{this, "badgeComplete"};
  // Holds one click handler at a time, which the next Setup replaces.
  rx::SerialDisposable taps;
};

class RorizCharaBookDialogView : public ui::InformationDialogView {
 public:
  void Setup();

 private:
  void Refresh();

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> buttonCompleteReward{this, "buttonCompleteReward"};
  engine::Ref<engine::SceneObject> badgeReceiveCompleteReward{this, "badgeReceiveCompleteReward"};
  engine::Ref<engine::Text> completeCounter{this, "completeCounter"};
  // Empty until Setup, because it needs the scroll view. Refresh must not run before that.
  std::optional<ui::ScrollListController<RorizCharaBookNodeView, CharaBookData>> cells;
  std::vector<CharaBookData> charas;  // keeps its order while the dialog is open
  // The date of the previous opening, not of this one.
  engine::DateTime lastOpenDate;
  // Carries the equipment id of a tapped cell to the subscription that opens its page.
  rx::Subject<uint32_t> tapped;
};

// The page of one visitor. It keeps only the id and looks the entry up at each Refresh, so it
// doesn't show a stale copy after an update.
class RorizCharaBookDetailDialogView : public ui::InformationDialogView {
 public:
  void Setup(uint32_t equipmentId);

 private:
  void Refresh();
  engine::Task<> Receive(const pmaster::RorizVisitorPointReward* reward);

  engine::Ref<engine::Text> charaName{this, "charaName"}, textDescription{this, "textDescription"};
  engine::Ref<engine::Text> textClosenessCount{this, "textClosenessCount"}, textVisitCount{this, "textVisitCount"};
  engine::Ref<ui::AssetBundleImage> imageChara{this, "imageChara"};
  engine::Ref<common::AvatarView> avatar{this, "avatar"};
  engine::Ref<ui::VerticalScrollView> rewardList{this, "rewardList"};
  // Created by Setup before the first Refresh, which dereferences it.
  std::optional<ui::ScrollListController<RorizRewardRowView, CharaBookData::RewardData>> rows;
  // Set at the start of Setup, since Refresh and Receive both depend on it.
  uint32_t equipmentId = 0;
  // Carries the reward of a tapped row to Receive. The pointer doesn't own the record.
  rx::Subject<const pmaster::RorizVisitorPointReward*> tapped;
};

}  // namespace home
