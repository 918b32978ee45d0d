// A fixture with a client and a scripted server.

#pragma once

#include <gmock/gmock.h>

#include "app/build_information/build_information.h"
#include "app/singleton.h"
#include "engine/log.h"
#include "engine/text/localization.h"
#include "loopback/http_host.h"
#include "net/web_config.h"
#include "pcommon/common.pb.h"
#include "schema/record.h"
#include "support/fake_error_dialogs.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "support/record.h"
#include "support/temporary_folder.h"

namespace net {

inline const engine::HttpHeaders kDate = {{"X-Kelpa-Date", "1700000000"}};

inline loopback::HttpAnswer Replies(const google::protobuf::Message& record) {
  return {.body = schema::Encode(record), .headers = kDate};
}

// An answer with an error such as "level: 3 code: 7001".
inline loopback::HttpAnswer Refuses(const std::string& error) {
  auto headers = kDate;
  headers["Content-Type"] = "application/x-protobuf";
  return {.status = 400, .body = schema::Encode(Record<pcommon::Error>(error)), .headers = headers};
}

struct ApiTest : testing::Test {
  ApiTest() { ProtoHttpConfig::ChangeWorld({.domain = server.Url()}); }
  ~ApiTest() override { app::Hanger::ResetProcessState(); }

  bool StepUntil(const std::function<bool()>& done) { return support::StepInRealTime(loop, done); }

  template <class T>
  bool Succeeds(const engine::Task<T>& task) {
    EXPECT_TRUE(StepUntil([&] { return task.IsDone(); }));
    try {
      task.Get();
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }

  const support::TemporaryFolder folder;
  const support::FakeServices services;
  engine::FrameLoop loop;
  loopback::HttpHost server;
  const std::shared_ptr<support::FakeErrorDialogs> dialogs = support::FakeErrorDialogs::Use();
  rx::CompositeDisposable subscriptions;
};

}  // namespace net
