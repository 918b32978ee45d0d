/*
 * Posts the player's configured chat lines for battle events, reading the settings anew for each
 * message.
 */
#include "features/battle/flow/routine/auto_talk_interactor.h"

#include <utility>

#include "features/social/chat/rules/chat_setting.h"

namespace battle {

void AutoTalkInteractor::Start() {
  // Clears the flag before sending, so a second call posts nothing even if the first send threw.
  if (std::exchange(startFirst, false)) repository.SendMessage(social::ChatSetting::Instance().startBattle);
}

void AutoTalkInteractor::Dead() { repository.SendMessage(social::ChatSetting::Instance().loss); }

void AutoTalkInteractor::Win() { repository.SendMessage(social::ChatSetting::Instance().win); }

}  // namespace battle
