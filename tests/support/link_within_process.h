// A connection within this process: returns both ends.

#pragma once

#include <deque>
#include <memory>
#include <utility>

#include "realtime/service/link.h"

namespace support {

inline std::pair<std::unique_ptr<realtime::Link>, std::unique_ptr<realtime::Link>> LinkWithinProcess() {
  struct Line {
    std::deque<std::string> frames[2];  // by receiving end
    bool isOpen = true;
  };
  class LineEnd : public realtime::Link {
   public:
    LineEnd(std::shared_ptr<Line> line, int end) : line(std::move(line)), end(end) {}
    ~LineEnd() override { line->isOpen = false; }

    realtime::LinkState State() const override {
      return line->isOpen ? realtime::LinkState::Open : realtime::LinkState::Closed;
    }
    bool Send(std::string frame) override {
      if (line->isOpen) line->frames[1 - end].push_back(std::move(frame));
      return line->isOpen;
    }
    std::optional<std::string> Receive() override {
      auto& arrived = line->frames[end];
      if (arrived.empty()) return {};
      auto frame = std::move(arrived.front());
      arrived.pop_front();
      return frame;
    }

   private:
    std::shared_ptr<Line> line;
    int end;
  };

  const auto line = std::make_shared<Line>();
  return {std::make_unique<LineEnd>(line, 0), std::make_unique<LineEnd>(line, 1)};
}

}  // namespace support
