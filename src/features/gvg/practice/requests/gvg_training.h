// The practice battles of the player's guild: the server's last information, and the requests that change it. It lives
// as long as the scene "gvg_training".

#pragma once

#include <optional>

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/gvg/practice/rules/practice_info.h"
#include "features/gvg/practice/rules/training_conditions.h"
#include "features/gvg/practice/rules/training_schedule.h"
#include "features/gvg/practice/rules/training_status.h"
#include "net/call.h"

namespace gvg {

class GvGTraining : public engine::TaskOwner {
 public:
  GvGTraining();

  // Call UpdateInformation first.
  const GvgPracticeInfo& Info() const { return info.value(); }
  const GvGTrainingSchedule& Schedule() const { return schedule; }
  TrainingStatus Status() const { return status; }
  rx::Observable<rx::Unit> ObserveChange() const { return changes; }  // of the information or the status

  void UpdateStatus();                 // recalculates the status for the current time
  engine::Task<> UpdateInformation();  // reloads the player's guild, too
  engine::Task<> FollowOthers();       // reloads when other members or guilds have changed something

  // The requests return whether the server has accepted them. If not, the player has seen the reason, and everything
  // has been reloaded.
  engine::Task<bool> RequestCreateRoom(TrainingConditions conditions, std::string roomName, std::string password);
  engine::Task<bool> RequestRandomMatch();
  engine::Task<bool> RequestMatch(std::string password, uint64_t matchGuildId);
  engine::Task<bool> RequestCancel();

 private:
  bool SetInfo(const proto::GvgPracticeInfo& reply);
  engine::Task<bool> Send(net::Call<proto::GvgPracticeInfo> request);

  const uint32_t gvgId;
  GvGTrainingSchedule schedule;
  std::optional<GvgPracticeInfo> info;
  TrainingStatus status = TrainingStatus::None;
  rx::Subject<rx::Unit> changes;
};

}  // namespace gvg
