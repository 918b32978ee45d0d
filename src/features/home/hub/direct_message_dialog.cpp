#include "features/home/hub/direct_message_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "net/api/friend_api.h"
#include "proto/nocontent.pb.h"

namespace home {
namespace {

// Returns an empty text for an invalid date, so that the message still shows.
std::string DateText(std::string_view date, const char* pattern) {
  const auto parsed = app::AppDateTime::TryParseDateTime(date);
  return parsed ? parsed->ToString(pattern) : "";
}

std::string OpenDate(const proto::DirectMessage& message) { return DateText(message.open_date(), "yyyy-MM-dd"); }

std::string CloseDate(const proto::DirectMessage& message) {
  return app::Term("Field/TimeDisplayMessage").ToString() + " " + DateText(message.close_date(), "yyyy-MM-dd HH:mm");
}

bool HasUnread(const DirectMessageDialogView::Messages& messages) {
  return !std::ranges::all_of(messages, &proto::DirectMessage::is_read);
}

}  // namespace

void DirectMessageNodeView::Setup(const proto::DirectMessage& message) {
  titleText->SetText(message.title());
  timeText->SetText(OpenDate(message));
  timeRemainText->SetText(CloseDate(message));
  message.is_read() ? badgeView->Hide() : badgeView->Show(0);
}

void DirectMessageDialogView::Created() {
  list.emplace(*scrollView);
  messageInfoGroup->SetActive(false);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) {
    if (!messageInfoGroup->IsActive()) return SendResult();
    messageInfoGroup->SetActive(false);
    scrollViewGroup->SetActive(true);
  });
  subscriptions << urlButton->ObserveClick().Subscribe([this](auto) {
    if (!url.empty()) engine::AppServices().system->OpenAddress(url);
  });
}

proto::DirectMessage& DirectMessageDialogView::Find(uint64_t id) {
  return *std::ranges::find(messages, id, &proto::DirectMessage::id);
}

void DirectMessageDialogView::Setup(Messages value) {
  messages = std::move(value);
  list->SetList(
      messages,
      [this](DirectMessageNodeView& row, const proto::DirectMessage& message) {
        row.Setup(message);
        if (Find(message.id()).is_read()) row.HideBadge();  // the player has read it since the list was filled
      },
      [this](DirectMessageNodeView& row, const proto::DirectMessage&) {
        ofRows << row.ObserveTap().Subscribe([this, &row](auto) {
          row.HideBadge();
          ShowMessage(Find(list->GetPair(row)->model.id()));
        });
      });
}

void DirectMessageDialogView::ShowMessage(const proto::DirectMessage& message) {
  messageInfoGroup->SetActive(true);
  scrollViewGroup->SetActive(false);
  titleText->SetText(message.title());
  detailText->SetText(message.detail());
  timeText->SetText(OpenDate(message));
  timeRemainText->SetText(CloseDate(message));
  url = message.url();
  urlButton->Object().SetActive(!url.empty());
  textScrollRect->SetVerticalPosition(1);
  if (!message.is_read()) Read(message.id());
}

// The request continues if the dialog closes.
void DirectMessageDialogView::Read(uint64_t messageId) {
  net::DirectMessageApi::ReadDirectMessage(messageId).InBackground().Forget();
  Find(messageId).set_is_read(true);
  read.OnNext(HasUnread(messages));
}

engine::Task<> DirectMessageDialog::Open(OnChanged onChanged) {
  const auto reply = co_await net::DirectMessageApi::GetDirectMessage();
  const DirectMessageDialogView::Messages messages(reply->messages().begin(), reply->messages().end());
  onChanged(!messages.empty(), HasUnread(messages));
  if (messages.empty()) co_return;
  const ui::DialogSetup<DirectMessageDialogView> setup = [=](DirectMessageDialogView& view) {
    view.Setup(messages);
    return view.ObserveRead().Subscribe([onChanged](bool hasUnread) { onChanged(true, hasUnread); });
  };
  ui::ClosableDialog<DirectMessageDialogView>::Builder(ui::ResidentView<DirectMessageDialogView>(), setup)
      .SetSpawner(ui::NoObjectPooling)
      .BuildOnWindow();
}

}  // namespace home
