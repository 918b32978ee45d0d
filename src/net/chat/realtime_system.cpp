/*
 * Manages one connection to the realtime relay: opens it, authenticates with the API's session,
 * restores chat channels and reports errors, with null for none. Connect comes before any use of
 * channels, and after a reconnection Resume restores them. Both run as static coroutines that hold
 * the State by shared pointer, so it stays valid even if the RealtimeSystem is destroyed
 * meanwhile. Single chat requests also block input through Busy; connecting and resuming don't.
 */
#include "net/chat/realtime_system.h"

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "net/auth/authorization_sequence.h"
#include "net/errors/error_dialogs.h"
#include "net/web_config.h"
#include "realtime/relay/network_manager.h"
#include "realtime/service/connect_patiently.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/session_privacy.h"

namespace net {
namespace {

using app::Term;
using engine::Task;
using realtime::ConnectionState;
using realtime::ErrorCode;

bool Is(const zuzoderaz::Error& error, ErrorCode code) { return error.code() == static_cast<int32_t>(code); }

RelayError MakeError(ErrorCode code, std::string message) {
  auto error = std::make_shared<zuzoderaz::Error>();
  error->set_code(static_cast<int32_t>(code));
  error->set_msg(std::move(message));
  return error;
}

// Sends a request and shows the client as busy until the reply arrives.
template <class T>
Task<realtime::AsyncReply<T>> Busy(Task<realtime::AsyncReply<T>> request) {
  // Both guards live in this coroutine, so input is freed once the reply arrives or the task ends
  // otherwise.
  const auto lock = app::LockInput(app::InteractableMask::Connecting);
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Realtime);
  co_return co_await request;
}

Task<RelayError> ErrorOf(Task<realtime::AsyncReply<zuzoderaz::Empty>> request) {
  const auto reply = co_await request;
  co_return reply.error;
}

// Turns exceptions into false, so that Authenticate can end without an error of its own.
Task<bool> AuthorizeAnew() {
  try {
    co_await AuthorizationSequence::Authorize("realtime");
    co_return true;
  } catch (const std::exception&) {
    engine::LogError("Error API Auth");
    co_return false;
  }
}

// Takes the alert by value, because callers forget the task and return while the dialog is still
// open.
Task<> ShowThenRestart(Alert alert, bool restarts) {
  co_await ErrorDialogs::Current().Show(alert);
  if (restarts) ErrorDialogs::Current().SoftReset();
}

}  // namespace

struct RealtimeSystem::State {
  explicit State(const std::string& url) : url(url), manager(url) {}

  static Task<RelayError> Authenticate(std::shared_ptr<State> state);
  static Task<bool> Connect(std::shared_ptr<State> state);
  static Task<RelayError> Resume(std::shared_ptr<State> state);
  // An open connection doesn't count until the relay has accepted the session.
  bool IsEstablished() const { return manager.State() == ConnectionState::Open && isAuthorized; }

  const std::string url;
  realtime::NetworkManager manager;
  bool isAuthorized = false;
};

// Renews the session up to twice if the relay refuses it.
Task<RelayError> RealtimeSystem::State::Authenticate(std::shared_ptr<State> state) {
  constexpr int kAttempts = 2;
  // Reset first, or a reconnection would inherit the acceptance of the previous connection.
  state->isAuthorized = false;
  for (int attempt = 0; attempt < kAttempts; ++attempt) {
    const auto reply = co_await state->manager.AuthenticateAsync(ProtoHttpConfig::GetSessionId());
    state->isAuthorized = !reply.HasError();
    // Only the Auth code leads to another round. Two such refusals renew the session twice and end
    // below in AuthRetryFailed; other errors are returned at once.
    if (state->isAuthorized || !Is(*reply.error, ErrorCode::Auth)) co_return reply.error;
    const bool isRenewed = co_await AuthorizeAnew();
    // Null isn't success here: `isAuthorized` is still false, and Connect therefore returns false.
    if (!isRenewed) co_return nullptr;  // the player has already seen a message
  }
  co_return MakeError(ErrorCode::AuthRetryFailed, engine::Format("Error realtime authenticate retry:{0}", kAttempts));
}

Task<bool> RealtimeSystem::State::Connect(std::shared_ptr<State> state) {
  // Checked before connecting, because Authenticate sends the session id over this connection. A
  // refusal shows no dialog here.
  if (!realtime::MaySendSession(state->url, state->url.starts_with("wss://"))) co_return false;
  co_await state->manager.ConnectAsync();
  if (state->manager.State() != ConnectionState::Open) co_return false;
  const auto error = co_await Authenticate(state);
  // Uncompleted gets no dialog here, as the caller may simply try again.
  if (error && !Is(*error, ErrorCode::Uncompleted)) OpenErrorDialog(*error);
  // A missing error doesn't prove success: the renewal may have failed, or the connection may have
  // closed meanwhile.
  co_return state->IsEstablished();
}

// If one channel is full or closed, the relay refuses the whole list. Subscribe to the others one by one.
Task<RelayError> RealtimeSystem::State::Resume(std::shared_ptr<State> state) {
  auto& chat = state->manager.Chat();
  RelayError error = co_await ErrorOf(chat.ResumeAsync());
  // Uncompleted is treated as a lost connection, so single channels aren't tried.
  if (!error || Is(*error, ErrorCode::Uncompleted)) co_return error;
  for (const auto& channel : chat.Lost()) {
    error = co_await ErrorOf(chat.SubscribeAsync({channel}));
    if (!error) continue;
    if (Is(*error, ErrorCode::Uncompleted)) co_return error;
    engine::LogWarning(engine::Format("The relay no longer admits to {0}: {1}", channel, error->code()));
    // If guild_5 is admitted and grp_8 refused, only grp_8 is given up and the result is still
    // null. Callers find such gaps with IsSubscribed.
    chat.GiveUp(channel);
  }
  co_return nullptr;
}

RealtimeSystem::RealtimeSystem(const std::string& url) : state(std::make_shared<State>(url)) {
  engine::LogInfo("Realtime server url " + url);
}

RealtimeSystem::~RealtimeSystem() = default;

bool RealtimeSystem::ConnectionWasEstablished() const { return state->IsEstablished(); }

Task<bool> RealtimeSystem::ConnectUntilSuccessAsync(std::shared_ptr<realtime::MultiplayView> view) {
  // Captures the State rather than `this`, so that a retry doesn't depend on this object's life.
  const auto connecting = realtime::ConnectPatiently(view, realtime::ExternalErrorCode::FailedConnectRealtime(),
                                                     [state = state] { return State::Connect(state); });
  const bool isEstablished = co_await connecting;
  if (!isEstablished) view->ShowOverRetry();
  co_return isEstablished;
}

// Makes a single attempt, unlike ConnectUntilSuccessAsync; the caller decides when to try again.
Task<bool> RealtimeSystem::ReconnectAsync() { return State::Connect(state); }
Task<RelayError> RealtimeSystem::ResumeAsync() { return State::Resume(state); }
bool RealtimeSystem::IsSubscribed(const std::string& channel) const {
  return state->manager.Chat().Subscribed().contains(channel);
}
Task<> RealtimeSystem::NetworkCloseAsync() { return state->manager.CloseAsync(); }

Task<RelayError> RealtimeSystem::ChatSubscribeAsync(const std::string& channel) {
  // Busy covers the time until the reply; ErrorOf then drops the body, so null means success.
  return ErrorOf(Busy(state->manager.Chat().SubscribeAsync({channel})));
}

Task<RelayError> RealtimeSystem::ChatUnsubscribeAsync(const std::string& channel) {
  return ErrorOf(Busy(state->manager.Chat().UnsubscribeAsync({channel})));
}

Task<RelayError> RealtimeSystem::ChatBadgeSubscribeAsync(uint64_t playerId) {
  return ErrorOf(Busy(state->manager.Chat().SubscribeBageAsync(playerId)));
}

Task<RelayError> RealtimeSystem::ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body) {
  return ErrorOf(Busy(state->manager.Chat().PublishAsync({channel}, body)));
}

Task<realtime::AsyncReply<zuzoderaz::StatNumSub>> RealtimeSystem::StatNumSubAsync(
    const std::vector<std::string>& channels) {
  return Busy(state->manager.StatNumSubAsync(channels));
}

rx::Observable<ChatPost> RealtimeSystem::ObservePosts() const { return state->manager.Chat().ObservePosts(); }
rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> RealtimeSystem::ObserveBadges() const {
  return state->manager.Chat().ObserveBadges();
}
rx::Observable<std::string> RealtimeSystem::ObserveClosedChannels() const {
  // A notice of a closed channel arrives as an error whose message is the channel's name.
  return state->manager.Chat().ObserveClosedChannels().Select([](const RelayError& error) { return error->msg(); });
}
rx::Observable<rx::Unit> RealtimeSystem::ObserveClosed() const { return state->manager.ObserveClosed(); }

void RealtimeSystem::OpenErrorDialog(const zuzoderaz::Error& error) {
  if (Is(error, ErrorCode::Uncompleted)) {
    const Alert lost{.body = Term("ServerError/BodyNetwork"), .positive = Term("Close"), .isBoundToScene = true};
    return ShowThenRestart(lost, false).Forget();
  }
  // A ChatPermission error only offers to close the dialog; other codes, such as AuthRetryFailed,
  // restart the client once it is closed.
  const bool mayNotChat = Is(error, ErrorCode::ChatPermission);
  const std::string reason = mayNotChat ? Term("ServerError/Body15001") : Term("ServerError/Body1001");
  ShowThenRestart({.body = Term("{0}", engine::Format("{0}\n[ERROR CODE]: {1}", reason, error.code())),
                   .positive = mayNotChat ? Term("Close") : Term("ErrorBackToAuth"),
                   .isBoundToScene = true},
                  !mayNotChat)
      .Forget();
}

// Doesn't restart the client, since another channel can still be chosen.
void RealtimeSystem::OpenRoomFullErrorDialog(const std::string& channel) {
  ShowThenRestart(
      {.body = Term("Chat/LabelChannelOverInfo", channel), .positive = Term("Close"), .isBoundToScene = true}, false)
      .Forget();
}

}  // namespace net
