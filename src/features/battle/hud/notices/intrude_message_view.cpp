#include "features/battle/hud/notices/intrude_message_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/task/waits.h"

namespace battle {

engine::Task<> IntrudeMessageView::ShowRequests() {
  while (true) {
    co_await engine::Until([this] { return !queue.empty() && !IsShown(); });
    const IntrudeMessageData data = std::move(queue.front());
    queue.pop_front();
    message->SetText(app::Term("Battle/BreakIntoMessage", data.nickname));
    jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(data.jobId));
    jobName->SetText(data.jobName);
    jobLevel->SetText(app::Term("Battle/LabelLevel", data.jobLevel));
    Restart();
  }
}

}  // namespace battle
