#include "features/social/lobby/rules/auto_talk_interactor.h"

#include "features/social/chat/rules/chat_setting.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

AutoTalkInteractor::AutoTalkInteractor(IChatRepository& repository) : repository(repository) {
  subscriptions << repository.ObserveMessage().Subscribe(
      [this](const IChatRepository::Message& line) { linesByPlayer[line->uid()].OnNext(line->message()); });
}

void AutoTalkInteractor::SendReady() { repository.SendMessage(ChatSetting::Instance().ready); }

}  // namespace social
