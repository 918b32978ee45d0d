#include "features/home/settings/account_transfer.h"

#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "net/auth/authorization.h"
#include "proto/account.pb.h"
#include "proto/player.pb.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace home {

using app::Term;

bool IsValidTransferPassword(std::string_view password) {
  const size_t length = engine::CountCharacters(password);
  return length >= 6 && length <= 12;
}

// ---- on the old device

DataInheritInputPasswordFrom::DataInheritInputPasswordFrom() = default;
DataInheritInputPasswordFrom::~DataInheritInputPasswordFrom() = default;

rx::Disposable DataInheritInputPasswordFrom::Setup(std::function<void(const InheritData&)> onSubmit) {
  passwordInputField->SetSubmitButton(*buttonToSubmit);
  const auto form = std::make_shared<rx::CompositeDisposable>();
  const auto submit = [this, form = form.get(), onSubmit = std::move(onSubmit)](auto) {
    const std::string password = passwordInputField->String();
    *form << net::Authorization::SetInhertPasswordAsync(password).Subscribe(
        [onSubmit, password](const auto& reply) { onSubmit({reply->code(), password}); });
  };
  *form << passwordInputField->ObserveText().Subscribe([this](const std::string& text) {
    buttonToSubmit->SetInteractable(IsValidTransferPassword(text));
  }) << buttonToSubmit->ObserveClick().Subscribe(submit);
  return rx::Disposable([form] { form->Dispose(); });
}

DataInheritInputPasswordDialog::~DataInheritInputPasswordDialog() = default;

rx::Disposable DataInheritInputPasswordDialog::Setup() {
  const auto form = from->Setup([this](const InheritData& data) { SendResult(data); });
  const auto close = ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  return rx::Disposable([form, close] {
    form.Dispose();
    close.Dispose();
  });
}

DataInheritInputPasswordResultDialog::DataInheritInputPasswordResultDialog() = default;
DataInheritInputPasswordResultDialog::~DataInheritInputPasswordResultDialog() = default;

rx::Disposable DataInheritInputPasswordResultDialog::Setup(const InheritData& data) {
  textOfCode->SetText(data.code);
  textOfPassword->SetText(data.password);
  return ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
}

// ---- on the new device

namespace {

// Asks for confirmation if this device has a player: without a transfer code, nobody can log in as that player
// afterwards.
engine::Task<bool> MayLeavePlayer() {
  const net::Call<proto::PlayerExist> question = net::Authorization::AskForPlayer();
  const auto known = co_await question;
  if (known->has_error()) co_return true;
  const auto& player = known->player();
  co_return co_await ui::Confirm(Term("Title/InheritConfirm", player.nickname(), player.job_level()),
                                 Term("Title/InheritSubmit"));
}

}  // namespace

DataInheritDialog::DataInheritDialog() = default;
DataInheritDialog::~DataInheritDialog() = default;

rx::Disposable DataInheritDialog::Setup() {
  for (auto* const field : {&*codeInputField, &*passwordInputField}) field->SetSubmitButton(*buttonToSubmit);
  const auto form = std::make_shared<rx::CompositeDisposable>();
  *form << buttonToSubmit->ObserveClick().Subscribe([this, form = form.get()](auto) {
    *form << InheritAsync(std::string(engine::Trim(codeInputField->String())), passwordInputField->String()).Owned();
  }) << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  return rx::Disposable([form] { form->Dispose(); });
}

engine::Task<> DataInheritDialog::InheritAsync(std::string code, std::string password) {
  if (code.empty()) co_return void(alert = ui::Owned(ui::OpenOk(Term("Title/IdIsNull"))));
  if (password.empty()) co_return void(alert = ui::Owned(ui::OpenOk(Term("Title/PasswordIsNull"))));
  if (!co_await MayLeavePlayer()) co_return;
  co_await net::Authorization::InhertAsync(code, password);
  // This message stays open after the dialog closes, and always leads to a restart.
  ui::OpenOk(Term("Title/SuccessInheriting"), [] { scene::SoftReset::Exec(); });
  SendResult();
}

}  // namespace home
