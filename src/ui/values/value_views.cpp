#include "ui/values/value_views.h"

#include <cmath>

#include "app/stored_data/stored_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"

namespace ui {

CampaignDiscountFlagView::CampaignDiscountFlagView() = default;
CampaignDiscountFlagView::~CampaignDiscountFlagView() = default;

void CampaignDiscountFlagView::SetShow(bool isShown) { Object().SetActive(isShown); }

void CampaignDiscountFlagView::SetValueByRate(float rate) {
  textCampaignValue->SetText(std::to_string(std::lround(rate * -100)));
}

void CampaignDiscountFlagView::Follow(proto::BoostSourceMain::Enum costs) {
  subscriptions << master::BoostMaster::ObserveBoostAvailable(app::StoredContext::Instance(), costs)
                       .Subscribe([this](const pmaster::Boost* campaign) {
                         SetShow(campaign != nullptr);
                         if (campaign) SetValueByRate(campaign->op_value());
                       });
}

BeforeAfterValueView::BeforeAfterValueView() = default;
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
