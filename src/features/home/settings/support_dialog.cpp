/*
 * Connects the buttons of the support screen to web pages, further dialogs and tasks. The dialogs
 * and tasks that it owns are kept in the subscriptions, so they end with this dialog. Deleting the
 * user data has two stages: the question belongs to the dialog, but a confirmed deletion runs on
 * without it. The transfer password also takes two dialogs, and the result of the first fills the
 * second.
 */
#include "features/home/settings/support_dialog.h"

#include <algorithm>

#include "app/accounts/owner.h"
#include "app/save_data/save_data.h"
#include "app/settings/graphics_settings.h"
#include "app/support_contact.h"
#include "assets/downloads/cache_clear.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "features/home/settings/account_transfer.h"
#include "features/home/settings/account_views.h"
#include "net/auth/authorization.h"
#include "scene/navigation/transition.h"
#include "scene/window/window.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/radio_button_group.h"
#include "ui/dialogs/until_closed.h"
#include "ui/sounds/in_build_se.h"
#include "ui/web/web_view_request.h"

namespace home {
namespace {

using app::GraphicsSettings;
using app::Term;

// Converts the name of a tier to its position: the third name in the list gives 2. The name must
// be in the list, because otherwise the result is the number of tiers, which is no position.
void ChangeQuality(const std::string& quality) {
  const auto& tiers = app::GraphicsTiers();
  GraphicsSettings::ChangeTier(
      static_cast<int>(std::ranges::find(tiers, quality, &app::TierSetting::name) - tiers.begin()));
}

// Disposing the result closes the dialog, and so does a change of the scene.
template <class TView>
rx::Disposable OpenPart(const TView& original, ui::DialogSetup<TView> setup,
                        std::function<void(const typename TView::Result&)> then = {}) {
  return ui::Owned(typename ui::ClosableDialog<TView>::Builder(original, std::move(setup))
                       .SetButtonAction(std::move(then))
                       .SetAnimation(ui::DontMove)
                       .BuildOnWindow());
}

// This isn't cancelled with the dialog, because the saved data must be deleted together with the account.
engine::Task<> ResetAccount() {
  // The account comes first: if the request fails, the exception ends the task and the saved data
  // stays. The soft reset comes last, so the player can read the message before the screen goes
  // away.
  co_await net::Authorization::ResetAsync().With(net::RequestOption::ThrowOnError);
  co_await app::SaveData::Instance().DeleteSaveData();
  co_await ui::UntilClosed(ui::OpenOk(Term("Title/DeleteUserDataComplete")));
  scene::SoftReset::Exec();
}

}  // namespace

SupportDialog::SupportDialog() = default;
SupportDialog::~SupportDialog() = default;

std::shared_ptr<ui::BaseDialog> SupportDialog::Open(const SupportDialog& original, bool mayClearCache) {
  const auto setup = [mayClearCache](SupportDialog& view) { view.Setup(mayClearCache); };
  return ui::ClosableDialog<SupportDialog>::Builder(original, setup).SetAnimation(ui::DontMove).BuildOnWindow();
}

void SupportDialog::Setup(bool mayClearCache) {
  clearCacheButton->SetInteractable(mayClearCache);
  graphicSettingButtons->SelectByValue(GraphicsSettings::Tier().name);
}

void SupportDialog::Created() {
  guidText->SetText(app::Owner::GetDigest());
  // Keeps the function instead of its result, so the address is determined at each click and not
  // when the dialog is created.
  const auto shows = [](std::string (*url)()) { return [url](auto) { ui::WebViewRequest::Show(url()); }; };
  subscriptions << clearCacheButton->ObserveClick().Subscribe([this](auto) {
    // The dialog and the window share this handle, so the first of them to be disposed cancels the
    // clearing.
    const auto clearing = ClearCache().Owned();
    subscriptions << clearing;
    // A soft reset must cancel it, because the data that it needs is destroyed.
    scene::Window::Instance().AddDisposable(clearing);
  }) << inheritButton->ObserveClick().Subscribe([this](auto) {
    subscriptions << OpenPart<DataInheritDialog>(*inheritDialog, [](auto& view) { return view.Setup(); });
  }) << dataTransformButton->ObserveClick().Subscribe([this](auto) { OpenTransferPassword(); })
                << newsButton->ObserveClick().Subscribe(shows(ui::WebViewUrls::NoticeNewsTop))
                << contactButton->ObserveClick().Subscribe([](auto) { app::ContactSupport(); })
                << showTermButton->ObserveClick().Subscribe(shows(ui::WebViewUrls::TermOfService))
                << showPrivacyPolicyButton->ObserveClick().Subscribe(shows(ui::WebViewUrls::PrivacyPolicy))
                << deleteUserDataButton->ObserveClick().Subscribe(
                       [this](auto) { subscriptions << DeleteUserData().Owned(); })
                << copyButton->ObserveClick().Subscribe([](auto) { CopyAccountId(); })
                << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

// Subscribe only after Setup() has selected the current quality.
void SupportDialog::Started() {
  // The first value emitted is the current selection, so this begins by setting the tier that is
  // already in use.
  subscriptions << graphicSettingButtons->ObserveSelectedValue().Subscribe(ChangeQuality);
}

void SupportDialog::OpenTransferPassword() {
  // Receives the result of the password dialog. It is empty if there is no data to show, and then
  // no second dialog opens.
  const auto show = [this](const std::optional<InheritData>& data) {
    if (!data) return;
    const auto fill = [data](DataInheritInputPasswordResultDialog& view) { return view.Setup(*data); };
    subscriptions << OpenPart<DataInheritInputPasswordResultDialog>(*inheritInputPasswordResultDialog, fill);
  };
  const auto fill = [](DataInheritInputPasswordDialog& view) { return view.Setup(); };
  subscriptions << OpenPart<DataInheritInputPasswordDialog>(*inheritInputPasswordDialog, fill, show);
}

engine::Task<> SupportDialog::ClearCache() {
  rootCanvasGroup->SetInteractable(false);
  clearCacheIndicator->SetActive(true);
  // Undoes both changes when the coroutine's frame is destroyed, so the dialog becomes usable
  // again after success, an exception or a cancellation. A plain call after the await would run
  // only on success.
  rx::CompositeDisposable afterwards;
  afterwards << [this] {
    rootCanvasGroup->SetInteractable(true);
    clearCacheIndicator->SetActive(false);
  };
  co_await assets::CacheClear::Async();
}

engine::Task<> SupportDialog::DeleteUserData() {
  // The callback refers to this local variable, so the coroutine must stay alive until the
  // question is closed. Closing it in another way than with OK leaves the flag false, and nothing
  // is deleted.
  bool isConfirmed = false;
  const auto confirm = [&isConfirmed] { isConfirmed = true; };
  const auto question =
      ui::OpenOkCancel(Term("Title/DeleteUserDataConfirmBody"), Term("Title/DeleteUserData"), confirm);
  co_await ui::UntilClosed(question);
  if (isConfirmed) ResetAccount().Forget();
}

}  // namespace home
