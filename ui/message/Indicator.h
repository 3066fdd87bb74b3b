#pragma once
#include <string_view>

// The sign that the game waits. It stays until the last of the requests that show it was answered.
namespace UIMgr {

// A request of that name goes out, or its answer came. Notices never touch the sign.
void EnableIndicatorByServer(bool show, std::string_view packetName, float startDelay = 0.5f);
void EnableIndicator(bool show, float imageDelay = 0.5f, float lifeTime = 60);

// The sign for as long as it lives.
class Waiting {
public:
    explicit Waiting(float imageDelay = 0.5f) { EnableIndicator(true, imageDelay); }
    ~Waiting() { EnableIndicator(false); }
    Waiting(const Waiting&) = delete;
};

}  // namespace UIMgr
