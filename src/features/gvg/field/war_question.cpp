#include "features/gvg/field/war_question.h"

#include "engine/task/waits.h"
#include "features/gvg/session/war_sgl.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {

engine::Task<bool> ConfirmDuringWar(std::string question) {
  const auto answer = ui::Confirm(std::move(question));
  co_await engine::Until([&answer] { return answer.IsDone() || WarSgl::Instance().myState == eWarState::WarIsOver; });
  co_return answer.IsDone() && answer.Get();
}

}  // namespace gvg
