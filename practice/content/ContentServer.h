#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

// Serves the version document, the game's tables and the bundles on this machine, from the folder that the build
// filled. A test can make it misbehave.
class ContentServer {
public:
    // Port 0 takes a free one. Throws std::runtime_error when it can't listen.
    explicit ContentServer(std::string folder, uint16_t port = 0);
    ~ContentServer();

    std::string Address() const;  // "http://127.0.0.1:8440"

    // What the version document says about the other servers.
    void SetLoginServer(std::string address, uint16_t port);
    void SetTradeServer(std::string address, uint16_t port);
    void SetStatus(int status, std::string message = {});
    void SetForTesters(bool to);  // shows them their tools

    enum class Fault : uint8_t {
        None,
        Delay,   // a moment late
        Cut,     // the connection ends in the middle
        Damage,  // some bytes are wrong
        Refuse,  // an error status
    };
    // Every answer to an address with this in it misbehaves, so many times.
    void Misbehave(std::string_view part, Fault fault, int times = 1 << 30);
    int Requests(std::string_view part = {}) const;  // since the last Forget
    void Forget();                                   // faults and counts

private:
    struct State;
    std::unique_ptr<State> state;
};
