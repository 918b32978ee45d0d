#include "world/handlers/dungeons/equipment_records.h"

#include <algorithm>
#include <map>

#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "proto/equipment.pb.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/routes.h"

namespace world {
namespace {

using Record = pmisc::EquipmentRecord;
using Summary = pmisc::EquipmentRecordSummary;

Record EquipmentOf(const proto::StoredData& data) {
  const auto& deck = CurrentDeck(data);
  const auto& owned = data.equipment().list();
  const auto rowOf = [&owned](uint64_t id) {
    const auto piece = owned.find(id);
    return piece == owned.end() ? 0 : piece->second.equipment_id();
  };
  Record record;
  record.set_job_id(deck.job_id());
  record.set_equipment_id_front1(rowOf(deck.line1_main_front()));
  record.set_equipment_id_front2(rowOf(deck.line2_main_front()));
  record.set_equipment_id_front3(rowOf(deck.line3_main_front()));
  record.set_equipment_id_rear1(rowOf(deck.line1_main_rear()));
  record.set_equipment_id_rear2(rowOf(deck.line2_main_rear()));
  record.set_equipment_id_rear3(rowOf(deck.line3_main_rear()));
  return record;
}

// Counts how often each piece was in a winning deck, by its master id.
class Uses {
 public:
  void Add(std::initializer_list<uint32_t> pieces) {
    for (const uint32_t id : pieces)
      if (id != 0) ++counts[id];
  }
  template <size_t N>
  void WriteMostUsed(Summary& summary, void (Summary::* const (&places)[N])(uint32_t)) const {
    std::vector<std::pair<uint32_t, int>> ranked(counts.begin(), counts.end());
    std::ranges::stable_sort(ranked, std::greater(), &std::pair<uint32_t, int>::second);
    for (size_t i = 0; i < std::min(N, ranked.size()); ++i) (summary.*places[i])(ranked[i].first);
  }

 private:
  std::map<uint32_t, int> counts;
};

struct JobUses {
  Uses front, rear;
};

// Bots never fight here: each counts for one victory wherever it is strong enough.
std::vector<Record> VictoriesOn(Request& request, const pmaster::Stage& stage) {
  std::vector<Record> victories;
  for (const auto& record : request.Shared<pmisc::EquipmentRecordList>().list())
    if (record.stage_id() == stage.id()) victories.push_back(record);
  for (const uint64_t id : People(request))
    if (IsBot(request, id) && PowerOf(request, id) >= stage.power())
      victories.push_back(EquipmentOf(request.DataOf(id)));
  return victories;
}

proto::EquipmentRecordList ListRecords(Request& request) {
  const auto stage = master::Find<pmaster::Stage>(request.Number("stage_id"));
  if (!stage) return {};
  std::map<uint32_t, JobUses> jobs;
  for (const auto& won : VictoriesOn(request, *stage)) {
    auto& uses = jobs[won.job_id()];
    uses.front.Add({won.equipment_id_front1(), won.equipment_id_front2(), won.equipment_id_front3()});
    uses.rear.Add({won.equipment_id_rear1(), won.equipment_id_rear2(), won.equipment_id_rear3()});
  }
  proto::EquipmentRecordList reply;
  for (const auto& [jobId, uses] : jobs) {
    auto& summary = *reply.add_equipment_list();
    summary.set_stage_id(stage->id());
    summary.set_job_id(jobId);
    uses.front.WriteMostUsed(summary, {&Summary::set_equipment_id_front1, &Summary::set_equipment_id_front2,
                                       &Summary::set_equipment_id_front3, &Summary::set_equipment_id_front4,
                                       &Summary::set_equipment_id_front5});
    uses.rear.WriteMostUsed(
        summary, {&Summary::set_equipment_id_rear1, &Summary::set_equipment_id_rear2, &Summary::set_equipment_id_rear3,
                  &Summary::set_equipment_id_rear4, &Summary::set_equipment_id_rear5});
  }
  return reply;
}

const Routes equipmentRecordRoutes = {{"/equipment/record", ListRecords}};

}  // namespace

void RecordEquipment(Request& request, const pmaster::Stage& stage) {
  constexpr int kKept = 500;  // of all stages
  if (stage.is_equipment_record() == 0) return;
  auto& records = *request.Shared<pmisc::EquipmentRecordList>().mutable_list();
  auto& added = *records.Add() = EquipmentOf(request.Data());
  added.set_id(request.NewId());
  added.set_stage_id(stage.id());
  if (records.size() > kKept) records.DeleteSubrange(0, records.size() - kKept);
}

}  // namespace world
