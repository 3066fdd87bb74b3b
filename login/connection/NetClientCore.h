#pragma once
#include "core/Immortal.h"
#include "net/session/QvSession.h"

struct FrontEndServerInfo;

namespace Networkapi {

using QvNet::SessionEventType;

// The client's one connection to a game server. It lives from the first sign-in to the program's end, takes in what
// came with every frame, and keeps the server from thinking that nobody is there.
class NetClientCore : public Immortal<NetClientCore> {
public:
    static constexpr double kPingSeconds = 5;

    // Leaves any connection before. `opened` hears the first event of the new one, and only that; what becomes of the
    // connection until then is for its caller alone.
    void ConnectContentsSession(std::string_view host, uint16_t port, platform::Bound<void(SessionEventType)> opened);
    void Close();

    // After something went wrong: when the connection is lost, the world gets a new one, and elsewhere the player is
    // told.
    void CheckConnection();
    // To the player, who comes back to the title screen however the message is closed.
    static void TellLoss(std::string_view textKey = "CommonUI_1013");

    bool ContentsSessionConnct() const { return session.Connected(); }
    const std::string& ContentsSessionID() const { return session.Id(); }

    // Answers whether a session took it.
    bool Send(QvNet::MessageType type, const QvNet::Envelope& message);
    void SendPing();
    // A line can be dead and stay open. In the world something comes all the time; after so long a silence the server
    // is asked, and when it doesn't answer either, the line counts as lost.
    static constexpr double kSilence = 15, kPatience = 10;
    void WatchSilence();
    void Update() { session.Update(); }

    void Init() override;
    void OnDestroy() override { session.Close(); }

private:
    void OnSessionEvent(SessionEventType event);

    QvNet::QvSession session;
    platform::Bound<void(SessionEventType)> firstEvent;
    bool isWanted = false;
    double heardAt = 0, askedAt = 0;
};

// The door to take: one that a developer opened for this very server, else the least busy one. None without any.
const FrontEndServerInfo* GetFrontEndServerInfo(const std::vector<FrontEndServerInfo>& doors, int32_t serverId);

}  // namespace Networkapi
