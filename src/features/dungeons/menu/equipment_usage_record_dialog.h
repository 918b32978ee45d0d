// The equipment that players use most on a stage, for each job and line.

#pragma once

#include "engine/ui/text.h"
#include "features/common/icons/equipment_slot_views.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace pmaster {
class Job;
}
namespace pmisc {
class EquipmentRecordSummary;
}
namespace proto {
class EquipmentRecordList;
}

namespace dungeons {

class EquipmentJobUsagesNode : public engine::Component {
 public:
  void SetUp(const pmaster::Job& job, const pmisc::EquipmentRecordSummary& summary, bool isFront);

 private:
  engine::Ref<engine::Text> jobText{this, "jobText"};
  engine::Ref<engine::SceneObject> noRecordText{this, "noRecordText"};
  engine::RefList<common::RankingIconView> rankingIcons{this, "rankingIcons", 5};

  rx::CompositeDisposable taps;
  rx::SerialDisposable detail;
};

class EquipmentUsageRecordDialog : public ui::InformationDialogView {
 public:
  // The dialog closes when the result is disposed.
  static rx::Disposable Open(std::shared_ptr<const proto::EquipmentRecordList> records);

 private:
  void Created() override;
  void ShowLine(bool isFront);

  engine::Ref<engine::Button> frontButton{this, "frontButton"}, rearButton{this, "rearButton"};
  engine::Ref<engine::SceneObject> frontSelected{this, "frontSelected"}, rearSelected{this, "rearSelected"};
  engine::Ref<ui::VerticalScrollView> jobNodes{this, "jobNodes"};

  std::shared_ptr<const proto::EquipmentRecordList> records;
};

}  // namespace dungeons
