// The device's description for the server: "android;Model 5;13".

#pragma once

#include <string>

namespace engine {
class Device;
}

namespace net {

std::string UserAgent(const engine::Device& device);

}  // namespace net
