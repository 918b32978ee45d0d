#include "features/home/settings/account_views.h"

#include "app/accounts/owner.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/text/blank.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "features/home/settings/campaign_code.h"
#include "proto/stored_data.pb.h"
#include "ui/messages/general_message.h"

namespace home {

using app::Term;

void CopyAccountId() {
  engine::AppServices().system->CopyToClipboard(app::Owner::GetDigest());
  ui::GeneralMessage::Instance().PostFront(Term("GuidCopied"));
}

AccountUUIDView::AccountUUIDView() = default;
AccountUUIDView::~AccountUUIDView() = default;

void AccountUUIDView::Created() {
  textComponent->SetText(app::Owner::GetDigest());
  subscriptions << buttonToCopyToClipboard->ObserveClick().Subscribe([](auto) { CopyAccountId(); });
}

OrbDetailsView::OrbDetailsView() = default;
OrbDetailsView::~OrbDetailsView() = default;

void OrbDetailsView::Created() {
  const auto show = [this](const std::shared_ptr<const proto::Currency>& orbs) {
    if (!orbs) return;
    freeBlueOrbQuantityView->SetText(app::ToCommaString(orbs->free_blue_orb()));
    paidBlueOrbQuantityView->SetText(app::ToCommaString(orbs->paid_blue_orb()));
    redOrbQuantityView->SetText(app::ToCommaString(orbs->red_orb()));
  };
  subscriptions << app::StoredContext::Instance().ObserveStoredData<proto::Currency>().Subscribe(show);
}

CampaignCodeForm::CampaignCodeForm() = default;
CampaignCodeForm::~CampaignCodeForm() = default;

void CampaignCodeForm::Created() {
  codeInputField->SetSubmitButton(*buttonToSubmit);
  subscriptions << codeInputField->ObserveText().Subscribe([this](const std::string& code) {
    buttonToSubmit->SetInteractable(!engine::IsBlank(code));
  }) << buttonToSubmit->ObserveClick().Subscribe([this](auto) {
    if (!submitting || submitting.IsDone())
      submitting = UseCampaignCode(std::string(engine::Trim(codeInputField->String())));
  });
}

}  // namespace home
