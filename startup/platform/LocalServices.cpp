#include "core/GameCoreSetting.h"
#include "platform/base/Log.h"
#include "platform/storage/Folders.h"
#include "startup/platform/CrashReport.h"
#include "startup/platform/OutsideServices.h"

using platform::Log;
using platform::Task;

namespace {

class LocalServices final : public OutsideServices {
public:
    Task<Reply> Ask(Request request, std::string argument) override {
        Reply reply;
        reply.player.playerId = GameCoreSetting::instance()->PlayerId;
        reply.player.playerName = "Player " + std::to_string(reply.player.playerId);
        reply.player.did = "local";
        if (request == Request::WritePushConsent) {
            push = argument.starts_with('1');
            pushAtNight = argument.ends_with('1');
        }
        reply.push = push;
        reply.pushAtNight = pushAtNight;
        co_return reply;
    }
    Task<Permission> AskPermission(std::string name) override { co_return Permission::AlreadyGranted; }
    void Track(std::string_view event, std::string_view token) override { Log::Info("Attribution", "{}", event); }
    void StartCrashReports() override { WriteCrashReports(platform::DataFolder() + "/crash.txt"); }
    bool CallActivity(std::string_view method, std::string_view text) override { return false; }

private:
    bool push = false, pushAtNight = false;
};

std::unique_ptr<OutsideServices> current = std::make_unique<LocalServices>();

}  // namespace

OutsideServices& OutsideServices::Current() { return *current; }

std::unique_ptr<OutsideServices> OutsideServices::Use(std::unique_ptr<OutsideServices> services) {
    if (!services) services = std::make_unique<LocalServices>();
    return std::exchange(current, std::move(services));
}
