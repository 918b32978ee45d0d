#include "ui/values/value_views.h"

#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"

namespace ui {

CampaignDiscountFlagView::CampaignDiscountFlagView() : textCampaignValue(this, "textCampaignValue") {}
CampaignDiscountFlagView::~CampaignDiscountFlagView() = default;

void CampaignDiscountFlagView::SetShow(bool isShown) { Object().SetActive(isShown); }

void CampaignDiscountFlagView::SetValueByRate(float rate) {
  textCampaignValue->SetText(std::to_string(std::lround(rate * -100)));
}

BeforeAfterValueView::BeforeAfterValueView()
    : defaultValue(this, "defaultValue"),
      rootDifference(this, "rootDifference"),
      beforeValue(this, "beforeValue", engine::Under{"rootDifference"}),
      afterValue(this, "afterValue", engine::Under{"rootDifference"}),
      maxText(this, "maxText") {}
BeforeAfterValueView::~BeforeAfterValueView() = default;

void BeforeAfterValueView::SwitchText(DispType type) {
  Object().SetActive(true);
  defaultValue->Object().SetActive(type == DispType::Default);
  rootDifference->SetActive(type == DispType::Difference);
  maxText->SetActive(type == DispType::MaxText);
}

void BeforeAfterValueView::SetDefaultValue(std::string value) {
  SwitchText(DispType::Default);
  defaultValue->SetText(std::move(value));
}

void BeforeAfterValueView::SetDifferenceValue(std::string before, std::string after) {
  SwitchText(DispType::Difference);
  beforeValue->SetText(std::move(before));
  afterValue->SetText(std::move(after));
}

void BeforeAfterValueView::SetMaxText() { SwitchText(DispType::MaxText); }

}  // namespace ui
