// What the server is told about the device: "android;Model 5;13".

#pragma once

#include <string>

namespace engine {
class Device;
}

namespace net {

std::string UserAgent(const engine::Device& device);

}  // namespace net
