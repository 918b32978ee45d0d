#include "features/social/lobby/party_chat_balloon_view.h"

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace social {

PartyChatBalloonView::PartyChatBalloonView() = default;

void PartyChatBalloonView::Created() {
  tween->Object().SetActive(false);
  if (durationM > durationN)
    throw engine::ArgumentError(engine::Format("Invalid time. m:{0}, n:{1}", durationM.Get(), durationN.Get()), "m");
}

void PartyChatBalloonView::EnqueueMessage(std::string text) {
  constexpr size_t kMostWaiting = 5;
  if (messageQueue.size() == kMostWaiting) messageQueue.pop_front();
  messageQueue.push_back(std::move(text));
}

void PartyChatBalloonView::Update() {
  if (!isShowing && !messageQueue.empty()) Run(ShowLines());
}

engine::Task<> PartyChatBalloonView::ShowLines() {
  isShowing = true;
  tween->Object().SetActive(true);
  for (float shown = 0; shown < durationN;) {
    message->SetText(std::move(messageQueue.front()));
    messageQueue.pop_front();
    co_await tween->PlayAnimationForEnter();
    for (shown = 0; shown < durationN && (shown <= durationM || messageQueue.empty());) {
      co_await engine::NextFrame();
      shown += static_cast<float>(engine::FrameLoop::Current().Time().delta);
    }
  }
  co_await tween->PlayAnimationForExit();
  tween->Object().SetActive(false);
  isShowing = false;
}

}  // namespace social
