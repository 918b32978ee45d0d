// Shows a notice from its way in to its way out. Whoever drops the task takes it away at once.

#pragma once

#include "ui/messages/notice_views.h"

namespace ui {

engine::Task<> ShowNotice(std::string text);
engine::Task<> ShowNotice(OneButtonDialog value);
engine::Task<> ShowNotice(TwoButtonDialog value);
engine::Task<> ShowNotice(TwoButtonCurrencyDialog value);

}  // namespace ui
