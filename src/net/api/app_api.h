// Requests of the client itself: settings, push tokens, logs, tutorials, questionnaires.

#pragma once

#include "app/settings/configurations.h"
#include "net/call.h"

namespace proto {
class ActionLogList;
class Empty;
class Etc;
class Nocontent;
class SurveyCheckResponse;
class SurveySendRequest;
class SurveySendResponse;
}  // namespace proto

namespace net {

struct EtcApi {
  static Call<proto::Etc> Etc();
};

struct SettingApi {
  // Saves those settings that the server keeps.
  static Call<proto::Nocontent> Update(const app::Configurations& configurations);
};

struct SerialCodeApi {
  // Redeems a campaign's serial code.
  static Call<proto::Nocontent> Add(std::string_view code);
};

struct FcmApi {
  // Registers this device's push token.
  static Call<proto::Nocontent> Add(std::string_view token);
};

struct ActionLogApi {
  // Logs are sent in the background.
  static void SendActionLog(const proto::ActionLogList& log);
  static Call<proto::Empty> SendTutorialActionLog(const proto::ActionLogList& log);
};

struct FunctionalTutorialApi {
  static Call<proto::Nocontent> Set(uint32_t functionId, uint32_t step);
};

struct SurveyApi {
  static Call<proto::SurveyCheckResponse> CheckSurveyAnswerd(uint32_t surveyId);
  static Call<proto::SurveySendResponse> SendSurveyAnswer(const proto::SurveySendRequest& answers);
};

}  // namespace net
