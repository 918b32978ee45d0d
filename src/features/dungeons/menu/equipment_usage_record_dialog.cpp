#include "features/dungeons/menu/equipment_usage_record_dialog.h"

#include "features/common/icons/equipment_icon_view.h"
#include "features/dungeons/stages/detail/show_cells.h"
#include "features/items/equipment/equipment_detail_max_parameter_dialog.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/job.pb.h"
#include "proto/equipment.pb.h"

namespace dungeons {

namespace {

// The most used first; 0 is an empty place.
std::array<uint32_t, 5> RankedEquipmentIds(const pmisc::EquipmentRecordSummary& s, bool isFront) {
  if (isFront) {
    return {s.equipment_id_front1(), s.equipment_id_front2(), s.equipment_id_front3(), s.equipment_id_front4(),
            s.equipment_id_front5()};
  }
  return {s.equipment_id_rear1(), s.equipment_id_rear2(), s.equipment_id_rear3(), s.equipment_id_rear4(),
          s.equipment_id_rear5()};
}

// The last summary of that job, or an empty one.
const pmisc::EquipmentRecordSummary& SummaryOf(const proto::EquipmentRecordList& records, uint32_t jobId) {
  const auto* found = &pmisc::EquipmentRecordSummary::default_instance();
  for (const auto& summary : records.equipment_list()) {
    if (summary.job_id() == jobId) found = &summary;
  }
  return *found;
}

}  // namespace

void EquipmentJobUsagesNode::SetUp(const pmaster::Job& job, const pmisc::EquipmentRecordSummary& summary,
                                   bool isFront) {
  jobText->SetText(master::MasterUtil::GetText(job.text_name()));
  noRecordText->SetActive(true);
  taps.Clear();
  const auto ids = RankedEquipmentIds(summary, isFront);
  for (size_t place = 0; place < ids.size(); ++place) {
    auto& icon = *rankingIcons[place];
    const auto row = ids[place] == 0 ? nullptr : master::Find<pmaster::Equipment>(ids[place]).get();
    icon.Object().SetActive(row != nullptr);
    if (!row) continue;
    noRecordText->SetActive(false);
    icon.SetRank(static_cast<int>(place) + 1);
    icon.EquipmentIcon().SetEquipment(*items::LightweightEquipment::SimulateMaxGrowth(*row));
    taps << icon.EquipmentIcon().ObserveClicked().Subscribe(
        [this, id = ids[place]](auto) { detail = items::EquipmentDetailMaxParameterDialog::Open(id); });
  }
}

rx::Disposable EquipmentUsageRecordDialog::Open(std::shared_ptr<const proto::EquipmentRecordList> records) {
  return ui::OpenClosable<EquipmentUsageRecordDialog>([records](EquipmentUsageRecordDialog& view) {
    view.records = records;
    view.ShowLine(true);
  });
}

void EquipmentUsageRecordDialog::Created() {
  InformationDialogView::Created();
  subscriptions << frontButton->ObserveClick().Subscribe([this](auto) { ShowLine(true); });
  subscriptions << rearButton->ObserveClick().Subscribe([this](auto) { ShowLine(false); });
}

void EquipmentUsageRecordDialog::ShowLine(bool isFront) {
  frontSelected->SetActive(isFront);
  rearSelected->SetActive(!isFront);
  const auto jobs = master::JobMaster::All();
  ShowCells<EquipmentJobUsagesNode>(*jobNodes, master::List<pmaster::Job>(jobs.begin(), jobs.end()),
                                    [this, isFront](EquipmentJobUsagesNode& node, const pmaster::Job* job) {
                                      node.SetUp(*job, SummaryOf(*records, job->id()), isFront);
                                    });
}

}  // namespace dungeons
