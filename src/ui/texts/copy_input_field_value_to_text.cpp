#include "ui/texts/copy_input_field_value_to_text.h"

#include "engine/ui/input_field.h"
#include "engine/ui/text.h"

namespace ui {

CopyInputFieldValueToText::CopyInputFieldValueToText() = default;
CopyInputFieldValueToText::~CopyInputFieldValueToText() = default;

void CopyInputFieldValueToText::Created() {
  if (!source || !target) return;
  subscriptions << source->ObserveText().Subscribe([this](const std::string& text) {
    if (target) target->SetText(text);
  });
}

}  // namespace ui
