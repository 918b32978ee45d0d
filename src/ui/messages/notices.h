// Shows a notification including its animations. Cancelling the task removes it at once.

#pragma once

#include "ui/messages/notice_views.h"

namespace ui {

engine::Task<> ShowNotice(std::string text);
engine::Task<> ShowNotice(OneButtonDialog value);
engine::Task<> ShowNotice(TwoButtonDialog value);
engine::Task<> ShowNotice(TwoButtonCurrencyDialog value);

// Returns once no dialog, notice, draw, battle or war is open and input is free, for notices that would cover these.
engine::Task<> UntilScreenIsFree();
// Waits for that, and posts the text to GeneralMessage.
engine::Task<> PostNoticeOnceScreenIsFree(std::string text);

}  // namespace ui
