/*
 * Creates the gRPC channel for an address, encrypted or not by its scheme, and reports its state
 * by polling it. The channel and the session token are in a Line that is shared with running waits
 * and observers, so these may outlive the GrpcChannel. A shutdown just empties the channel
 * pointer, which State then reports as Shutdown, and this ends the waits.
 */
#include "realtime/grpc/grpc_channel.h"

#include <grpcpp/client_context.h>
#include <grpcpp/create_channel.h>
#include <grpcpp/security/credentials.h>

#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/net/trust.h"
#include "engine/net/url.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "realtime/service/session_privacy.h"

namespace realtime {
namespace {

// Only the exact scheme "https" is encrypted; any other, or none, gives a plain connection.
std::shared_ptr<grpc::ChannelCredentials> CredentialsFor(std::string_view scheme) {
  if (scheme != "https") return grpc::InsecureChannelCredentials();
  grpc::SslCredentialsOptions options;
  const auto authorities = engine::TrustedAuthorities();
  // Without a file of authorities the option stays empty, and gRPC uses its default roots.
  if (!authorities.empty()) options.pem_root_certs = engine::ReadFile(authorities).value();
  return grpc::SslCredentials(options);
}

grpc::ChannelArguments Options(const std::string& address, KeepAlive keepAlive) {
  grpc::ChannelArguments options;
  // Connect to this machine directly, without a proxy.
  if (engine::IsLoopback(address)) options.SetInt(GRPC_ARG_ENABLE_HTTP_PROXY, 0);
  // With Party's values a ping follows 20 s of silence and may take 10 s, so a dead connection is
  // noticed after about 30 s; with Notify's 60 s and 3 s, after about 63 s.
  options.SetInt("grpc.keepalive_time_ms", keepAlive.time);
  options.SetInt("grpc.keepalive_timeout_ms", keepAlive.timeout);
  options.SetInt("grpc.http2.min_time_between_pings_ms", keepAlive.time);
  // 0 lifts gRPC's limit on pings without data, which would otherwise stop them on a silent
  // stream. The next option allows pings even while no call is open.
  options.SetInt("grpc.http2.max_pings_without_data", 0);
  options.SetInt("grpc.keepalive_permit_without_calls", 1);
  return options;
}

std::shared_ptr<grpc::Channel> MakeChannel(const std::string& address, KeepAlive keepAlive) {
  const auto [scheme, target] = engine::SplitAddress(address);
  return grpc::CreateCustomChannel(std::string(target), CredentialsFor(scheme), Options(address, keepAlive));
}

}  // namespace

struct GrpcChannel::Line {
  std::string address;
  SessionToken session;                    // empty if the service may not receive it
  std::shared_ptr<grpc::Channel> channel;  // null after the shutdown

  // The cast relies on ChannelState having the same numbers as gRPC's connectivity states. With
  // `connect`, an idle channel also starts to connect.
  ChannelState State(bool connect = false) const {
    return channel ? static_cast<ChannelState>(channel->GetState(connect)) : ChannelState::Shutdown;
  }
};

GrpcChannel::GrpcChannel(const std::string& address, KeepAlive keepAlive, SessionToken session)
    : line(std::make_shared<Line>(Line{address, {}, MakeChannel(address, keepAlive)})) {
  // Decided once, so Authenticate only has to see whether a token function is there.
  if (session && MaySendSession(address, address.starts_with("https://"))) line->session = std::move(session);
}

const std::string& GrpcChannel::Address() const { return line->address; }
ChannelState GrpcChannel::State() const { return line->State(); }
void GrpcChannel::ConnectAsync() { line->State(true); }
// Drops only this reference; stubs made from Calls() hold their own.
void GrpcChannel::ShutDown() { line->channel.reset(); }
std::shared_ptr<grpc::Channel> GrpcChannel::Calls() const { return line->channel; }
void GrpcChannel::Authenticate(grpc::ClientContext& call) const {
  // The token is fetched for each call, so a renewed login takes effect with the next one.
  if (line->session) call.AddMetadata(kSessionKey, line->session());
}

engine::Task<bool> GrpcChannel::WaitForReadyStateUntilShutdownAsync() {
  // Keeps the Line alive if the GrpcChannel is destroyed during the wait. Its destructor shuts the
  // channel down, so the result is then false.
  const auto waited = line;
  const auto isOver = [waited] {
    // Asks to connect at each check, as a channel may fall back to idle. A TransientFailure
    // doesn't end the wait.
    const auto state = waited->State(true);
    return state == ChannelState::Ready || state == ChannelState::Shutdown;
  };
  co_await engine::Until(isOver);
  co_return waited->State() == ChannelState::Ready;
}

rx::Observable<ChannelState> GrpcChannel::ObserveState() const {
  return engine::rx::EveryValueChanged<ChannelState>([line = line] { return std::optional(line->State()); });
}

rx::Observable<rx::Unit> GrpcChannel::ObserveReady() const {
  // Emits again after each reconnection that is seen; a loss that begins and ends between two
  // checks goes unnoticed.
  return ObserveState().Where([](ChannelState state) { return state == ChannelState::Ready; }).AsUnit();
}

GrpcError::GrpcError(const grpc::Status& status)
    : Error("The streaming service ended the call: " + status.error_message() + " (" +
            std::to_string(status.error_code()) + ")"),
      code(status.error_code()) {}

// UNAVAILABLE and CANCELLED are expected when a connection drops, so they give only a warning;
// other codes are logged as exceptions.
bool HandleTimeout(const GrpcError& error) {
  const bool isTimeout = error.code == grpc::StatusCode::UNAVAILABLE || error.code == grpc::StatusCode::CANCELLED;
  isTimeout ? engine::LogWarning(error.what()) : engine::LogException(std::make_exception_ptr(error));
  return isTimeout;
}

}  // namespace realtime
