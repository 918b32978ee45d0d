#include "world/party/notice_service.h"

#include <grpcpp/create_channel.h>
#include <gtest/gtest.h>

#include <thread>

#include "loopback/grpc_host.h"

namespace world {
namespace {

using namespace std::chrono_literals;

struct NoticeServiceTest : testing::Test {
  // A client's stream, until it is destroyed.
  struct Stream {
    explicit Stream(NoticeServiceTest& test) {
      context.set_deadline(std::chrono::system_clock::now() + 20s);
      LumoNotify::NotifyRequest request;
      request.set_userid("7");
      reader = LumoNotify::LumoNotify::NewStub(test.channel)->Notify(&context, request);
    }
    ~Stream() { context.TryCancel(); }

    std::string Next() {
      LumoNotify::NotifyEvent event;
      return reader->Read(&event) ? event.ticker() : "the stream's end";
    }

    grpc::ClientContext context;
    std::unique_ptr<grpc::ClientReader<LumoNotify::NotifyEvent>> reader;
  };

  static std::shared_ptr<grpc::Channel> Connect(const std::string& address) {
    grpc::ChannelArguments options;
    options.SetInt(GRPC_ARG_ENABLE_HTTP_PROXY, 0);
    return grpc::CreateCustomChannel(address, grpc::InsecureChannelCredentials(), options);
  }

  void WaitForListeners(size_t count) {
    while (service.Listeners().size() != count) std::this_thread::sleep_for(1ms);
  }
  bool Send(const std::string& ticker) {
    LumoNotify::NotifyEvent event;
    event.set_ticker(ticker);
    return service.Send(7, event);
  }

  NoticeService service{[](const auto&) { return NoticeService::Caller{7, "session"}; }};
  loopback::GrpcHost host{&service};
  const std::shared_ptr<grpc::Channel> channel = Connect(host.Address());
};

// The service can't know that a client has lost its connection.
TEST_F(NoticeServiceTest, NoticeOnADeadConnectionIsRepeated) {
  const Stream dead(*this);
  WaitForListeners(1);
  EXPECT_TRUE(Send("news"));
  std::this_thread::sleep_for(1100ms);
  Stream next(*this);
  EXPECT_EQ(next.Next(), "news");
}

TEST_F(NoticeServiceTest, NoticeOfAPauseIsRepeated) {
  {
    const Stream first(*this);
    WaitForListeners(1);
  }
  WaitForListeners(0);
  EXPECT_TRUE(Send("news"));
  for (int i = 0; i < 2; ++i) {
    {
      Stream next(*this);
      EXPECT_EQ(next.Next(), "news");
    }
    WaitForListeners(0);
  }
}

}  // namespace
}  // namespace world
